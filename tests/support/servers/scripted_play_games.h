// A game platform that is there, for tests. It notes what it is asked, and answers when it is told to.
//
//   ScriptedPlayGames& service = ScriptedPlayGames::Install();
//   service.IsSignedIn = true;
#pragma once

#include <map>

#include "engine/base/text.h"
#include "social/services/play_games_service.h"

class ScriptedPlayGames : public PlayGamesService {
 public:
  // Ownership goes to SetActive, so the caller gets only a reference.
  static ScriptedPlayGames& Install() {
    SetActive(std::make_unique<ScriptedPlayGames>());
    return static_cast<ScriptedPlayGames&>(Active());
  }

  void AnswerSignIns(bool success) {
    IsSignedIn = success;
    // The list is emptied before the answers are called, so a sign-in begun by one of them waits
    // for the next AnswerSignIns. IsSignedIn is set first, so they already see the new state.
    std::exchange(mSignIns, {})(success);
  }
  void AnswerReports(bool success) { std::exchange(mReports, {})(success); }

  bool IsSignedIn = false;
  std::vector<std::string> Calls;  // "score Tier1Quarter 12500"
  std::map<std::string, std::string> IDs;

 private:
  // Requests add up until the test answers, and one answer then serves all of them.
  void Authenticate(const Answer& answer) override { mSignIns += answer; }
  bool IsAuthenticated() const override { return IsSignedIn; }
  std::string UserID() const override { return IsSignedIn ? "g100" : ""; }
  std::string UserName() const override { return "Robin"; }
  void AddIdMapping(Text name, Text serviceID) override { IDs[name] = serviceID; }
  void ReportProgress(Text achievement, double, const Answer& answer) override {
    Calls.push_back("earned " + Bare(achievement));
    mReports += answer;
  }
  // The answer is dropped: AnswerReports reaches only achievements.
  void ReportScore(int64_t score, Text board, const Answer&) override {
    Calls.push_back(Format("score {0} {1}", Bare(board), score));
  }
  void ShowAchievementsUI() override { Calls.emplace_back("show achievements"); }
  void ShowLeaderboardUI(Text board) override {
    Calls.push_back("show " + (board.empty() ? "boards" : Bare(board)));
  }

  // Keeps what follows the last dot: "a.b.Tier1Quarter" gives "Tier1Quarter". Without a dot, npos
  // + 1 wraps to 0 and the whole name stays.
  static std::string Bare(Text name) { return name.substr(name.rfind('.') + 1); }

  Answer mSignIns, mReports;
};
