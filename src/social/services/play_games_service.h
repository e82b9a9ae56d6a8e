// The game platform's own service. Until one is set nobody is there, and every request fails.
#pragma once

#include <memory>
#include <string>

#include "engine/object/callback.h"

class PlayGamesService {
 public:
  using Text = const std::string&;
  using Answer = Callback<bool>;  // whether it worked; at once, or later on the game's thread

  virtual ~PlayGamesService() = default;
  static PlayGamesService& Active() {
    static PlayGamesService nobody;
    return IsThere() ? *Slot() : nobody;
  }
  static bool IsThere() { return Slot() != nullptr; }
  static void SetActive(std::unique_ptr<PlayGamesService> service) { Slot() = std::move(service); }

  virtual void Authenticate(const Answer& answer) { answer(false); }
  virtual bool IsAuthenticated() const { return false; }
  virtual std::string UserID() const { return ""; }  // none where players have no pictures
  virtual std::string UserName() const { return ""; }

  virtual void AddIdMapping(Text name, Text serviceID) {}  // the calls below take the name
  virtual void ReportProgress(Text achievement, double percent, const Answer& answer) { answer(false); }
  virtual void ReportScore(int64_t score, Text board, const Answer& answer) { answer(false); }
  virtual void ShowAchievementsUI() {}
  virtual void ShowLeaderboardUI(Text board) {}  // all of them for an empty name

 private:
  static std::unique_ptr<PlayGamesService>& Slot() {
    static std::unique_ptr<PlayGamesService> service;
    return service;
  }
};
