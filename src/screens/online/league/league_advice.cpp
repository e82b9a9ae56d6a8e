/*
 * Chooses which advice to show around a streak and records in the profile what has been said. Each
 * routine first checks its record, then shows a pop-up and waits. Promotion and replay advice is
 * recorded only if the pop-up was really shown and not killed, so otherwise it can come again; a
 * win is recorded beforehand, a loss after the screen is free.
 */
#include "screens/online/league/league_advice.h"

#include "metrics/log_later.h"
#include "offers/pop_up_database.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "profile/topics/player_seen.h"
#include "ui/popups/pop_up_manager.h"

namespace {

std::string TextOf(const std::string& topic, const char* part) {
  return Format("TEXT_POPUPS_MULTIPLAYER_TUTORIAL_{0}_{1}", topic, part);
}

// The topic is taken by value because the routine outlives the call that starts it.
Routine Say(std::string topic, std::function<void()> onHeard) {
  const auto exit = std::make_shared<PopUpExitState>();
  co_await PopUpManager::Instance()->TryShowPopUpRoutine(
      PopUpDatabase::Common.NewStargazerPopup(TextOf(topic, "TITLE"), TextOf(topic, "BODY")),
      PopUpFeatures::Confirm, exit, PopUpPriority::Default);
  if (exit->Value != PopUpExit::CouldNotShow && exit->Value != PopUpExit::Killed) onHeard();
}

}  // namespace

void LeagueAdvice::LogWhileLearning(Events event) {
  if (!Player().Seen().MultiplayerTutorial_SuccessfullyCompletedStreak) Log::AnEvent(event);
}

void LeagueAdvice::AskWhetherToBank(const Callback<>& onBank) {
  LogWhileLearning(Events::ConfirmBank);
  // Cancelling only logs, and that only while he is learning; confirming runs onBank.
  PopUpDatabase::Common.ShowStargazerPopupCancelConfirm(
      "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_BANK_IT_CONFIRM_TITLE",
      "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_BANK_IT_CONFIRM_BODY", +[] { LogWhileLearning(Events::UnBank); },
      onBank);
}

Routine LeagueAdvice::OnWin(int wins) {
  static constexpr Events kEvents[] = {Events::GreatJob,    Events::TwoDown,     Events::NextOneCard,
                                       Events::OneCardGood, Events::GonnaBeRich, Events::VerazazFeelsFine};
  // The bound of 0 turns away a count below 1 even if the stored best is negative, so wins - 1 is
  // a valid index below.
  if (wins <= std::max(Player().Online().BestEverMultiplayerWinStreak, 0)) co_return;
  Player().Online().BestEverMultiplayerWinStreak = wins;
  // There are six events but pop-ups for one to five wins only. Five wins use kEvents[4] and texts
  // ending in _5; from six on, a new best is just logged.
  if (wins >= std::ssize(kEvents)) co_return Log::AnEvent(Events::VerazazFeelsFine);
  const std::string number = "_" + std::to_string(wins);
  PopUpDatabase::Common.ShowStargazerPopup(TextOf("WINSTREAK", "TITLE") + number,
                                           TextOf("WINSTREAK", "BODY") + number, Logs(kEvents[wins - 1]));
  co_await PopUpManager::NoPopUp();
}

Routine LeagueAdvice::OnLoss(int wins) {
  if (wins < 1 || Player().Seen().MultiplayerTutorial_LostWinStreakCompleted) co_return;
  PopUpDatabase::Common.ShowStargazerPopup(TextOf("WINSTREAK_LOST", "TITLE"),
                                           TextOf("WINSTREAK_LOST", "BODY"), Logs(Events::IKnowHowToLose));
  co_await PopUpManager::NoPopUp();
  Player().Seen().MultiplayerTutorial_LostWinStreakCompleted = true;
}

Routine LeagueAdvice::OnPromotionFrom(LeagueType league) {
  const bool toSilver = league == LeagueType::BRONZE;
  // Returns a reference into the profile, looked up at each call, so none is held across the wait.
  const auto times = [=]() -> int& {
    return toSilver ? Player().Seen().MultiplayerTutorial_IntroduceSilver
                    : Player().Seen().MultiplayerTutorial_IntroduceGold;
  };
  // Counts 0 and 1 let it speak, so it is heard twice at most; only the first time is logged.
  if (times() > 1) co_return;
  co_await Say(toSilver ? "SILVER_PROMOTE" : "GOLD_PROMOTE", [=] {
    if (times()++ == 0) Log::AnEvent(toSilver ? Events::IntroduceSilver : Events::IntroduceGold);
  });
}

Routine LeagueAdvice::OnPlayingAgainAfter(LeagueType league) {
  const bool isSilver = league == LeagueType::SILVER;
  const auto isKnown = [=]() -> bool& {
    return isSilver ? Player().Seen().MultiplayerTutorial_PayForBetterLeagueSilver
                    : Player().Seen().MultiplayerTutorial_PayForBetterLeagueGold;
  };
  // Silver and gold have a flag each, so the advice can be heard once after either; bronze has
  // none.
  if (league == LeagueType::BRONZE || isKnown()) co_return;
  co_await Say("PLAY_AGAIN", [=] {
    Log::AnEvent(isSilver ? Events::IntroducePayForBetterLeagueSilver
                          : Events::IntroducePayForBetterLeagueGold);
    isKnown() = true;
  });
}
