// The whole engine, headless, for a test. Two lines are enough:
//
//   TestGame game;                // or game(TestGame::Drawing), to look at pictures
//   game.Play("tap 640,360");
//
// Every run is the same: frames of 1/60 s, a set clock, random numbers from one seed, a data folder that goes
// with the test, background work that ends within its frame (unless WorkBeside is called), and no sound. An error in
// the log fails the test, unless it is expected, or the test reads the log itself with a LogCapture.
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>

#include "engine/app/app.h"
#include "engine/app/input_script.h"
#include "engine/base/background.h"
#include "engine/base/log.h"

class TestGame {
 public:
  enum Picture { NoDrawing, Drawing };

  explicit TestGame(Picture picture = NoDrawing, int width = 1280, int height = 720)
      : mApp({.Headless = true, .Drawing = picture == Drawing, .Width = width, .Height = height}) {}
  explicit TestGame(AppOptions options) : mApp(std::move(options)) {}
  ~TestGame() {
    if (mWorksBeside) FinishBackgroundWork();
  }

  // From now on background work runs on other threads, as when somebody plays. It falls behind by a few frames at
  // most, however slow the machine is.
  void WorkBeside() {
    mWorksBeside = true;
    DoBackgroundWorkAtOnce(false);
  }

  void ExpectError(std::string part) { mExpected.push_back(std::move(part)); }  // from now on, however often

  void Close() { mApp.Close(); }  // and step no more

  void Step(int frames = 1) {
    while (frames-- > 0) RunFrame();
  }
  // False when it didn't come about in this many frames.
  bool StepUntil(const std::function<bool()>& condition, int most = 600) {
    while (!condition() && most-- > 0) RunFrame();
    return condition();
  }
  // What the player does, as engine/app/input_script.h writes it. Returns after the frame in which its end
  // arrived.
  void Play(std::string_view script) {
    InputScript player(script);
    while (!player.IsDone()) {
      player.Step(1.0 / 60.0);
      RunFrame();
    }
  }

 private:
  void RunFrame() {
    mApp.RunFrame();
    constexpr int kMostBehind = 10;
    if (mWorksBeside && ++mFrames % kMostBehind == 0) FinishBackgroundWork();
  }
  void OnError(std::string_view text) const {
    if (std::ranges::none_of(mExpected,
                             [&](const std::string& part) { return text.find(part) != text.npos; }))
      ADD_FAILURE() << "an error in the log: " << text;
  }

  std::vector<std::string> mExpected;
  const ErrorListener mErrors{[this](std::string_view text) { OnError(text); }};
  App mApp;
  bool mWorksBeside = false;
  int mFrames = 0;
};
