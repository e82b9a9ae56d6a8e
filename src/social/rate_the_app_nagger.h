// Asks the player now and then to rate the game in its shop. The desktop has none to rate it in.
//
// STAND-IN: it never asks.
#pragma once

class RateTheAppNagger {
 public:
  enum class Occasion { BEATCREWMEMBER, BUYACAR, TIERPROGRESS };

  static void Init() {}  // the time until the first question begins

  static bool ShouldShowPrompt(Occasion /*occasion*/) { return false; }
  static void DoShowPrompt() {}
  static void TryShowPrompt(Occasion /*occasion*/) {}
};
