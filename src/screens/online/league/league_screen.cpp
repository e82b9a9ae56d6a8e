/*
 * Runs one showing of the ladder, from activation until the buttons appear or another screen takes
 * over. OnActivate lays out the ladder, copies the streak into mLeague, mWins and mWonRace, and
 * lets Begin choose one routine from these and Mode. ContinueLeague hands on to AfterWin or
 * AfterLoss, which end at the buttons, the bank or the prizes. Mode is static and outlives a
 * showing, so it must be set before the screen is pushed.
 */
#include "screens/online/league/league_screen.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "core/metrics_log.h"
#include "data/currency_database.h"
#include "economy/fuel_manager.h"
#include "engine/app/screen.h"
#include "engine/base/at_start.h"
#include "handover/race.h"
#include "handover/results.h"
#include "online/network_replay_manager.h"
#include "online/season_flow_manager.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "race_scene/race/clean_down_manager.h"
#include "race_scene/race/race_controller.h"
#include "screens/online/league/league_advice.h"
#include "screens/online/league/league_bank.h"
#include "screens/online/league/league_header.h"
#include "screens/online/league/league_popups.h"
#include "screens/online/league/league_race.h"
#include "screens/online/league/league_screen_scroll_tracker.h"
#include "screens/prizes/derev_a_durad_screen.h"
#include "ui/controls/button_chooser.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

COMPONENT(LeagueScreen)

AT_START {
  // GoOn is static, so this event can open the screen while no instance of it exists.
  DerevADuradScreen::StreakGoesOn.Add(&LeagueScreen::GoOn);
}

using enum LeagueScreen::eMode;
using Lights = LeagueFrameLights::LightMode;

// ---- Arriving

void LeagueScreen::GoOn() {
  Mode = eMode::CONTINUE_LEAGUE;
  VexaScreenManager::Instance()->PushScreen(ScreenID::League);
}

void LeagueScreen::StartBankFlow() {
  CleanDownManager::Instance()->OnEnterLeagueFromRaceResults();
  GoOn();
}

// The order matters: FitToScreen divides by the frame that SetUpLadder stores, and Begin decides
// by what ReadStreak has read. The buttons are hidden before Begin, whose routines bring them back
// when their show is over.
void LeagueScreen::OnActivate(bool) {
  mConditional.EvaluateAll();
  SetUpLadder();
  Screen::Resized.Add(this, &LeagueScreen::FitToScreen);
  ReadStreak();
  HideAllButtons();
  Begin();
  CommonUI::Instance()->SetRankBars(eRankBarMode::MULTIPLAYER_RANK, true);
}

// DoBankSequence disables the buttons of the navigation bar and leaves them so; they come back
// here. The top bar is released too, in case the screen goes before that sequence has reached its
// end.
void LeagueScreen::OnDeactivate() {
  LeagueBank::LockTopBar(false);
  CommonUI::Instance()->NavBar()->EnableAllButtonOperability();
}

void LeagueScreen::OnFrame() {
  mConditional.OfferNextPopUp();
}

void LeagueScreen::SetUpLadder() {
  mFrame = LeagueFrameRect::OfScreen();
  std::vector<Ref<LeagueHeader>> lower;
  // Each header gets those below it, nearest first: the third receives the second, then the first.
  // Headers must therefore run from the lowest league up.
  for (const Ref<LeagueHeader>& header : Headers) {
    header->Init(mFrame, ScrollTracker, lower);
    lower.insert(lower.begin(), header);
  }
  for (LeagueRaceHighlight* highlight : {CurrentRaceBarHighlight, LostRaceBarHighlight})
    highlight->SetWidth(mFrame.Width);
}

// The ladder keeps the width that it was laid out for, and shrinks into a window that has become narrower.
void LeagueScreen::FitToScreen() {
  // A ladder laid out at width 4 is scaled by 0.75 in a window of width 3, and stays at 1 in one
  // of width 5.
  const float scale = std::min(LeagueFrameRect::OfScreen().Width / mFrame.Width, 1.0f);
  Owner()->SetLocalScale({scale, scale, 1});
}

// Who has lost his league to a failure of the network, or has paid for it and closed the game, begins in it again.
void LeagueScreen::ReadStreak() {
  mWins = StreakManager::CurrentStreak();
  mWonRace = StreakManager::HasBanked() || RaceResultsTracker::HasWon();
  // The league is restored before mLeague is read below, so that this showing already uses it. A
  // KickedOutOfLeague of 0 restores nothing.
  if (Mode == STARTING_NEW_LEAGUE && StreakManager::CurrentTripleStreak() == 0 &&
      Player().Online().KickedOutOfLeague > 0)
    StreakManager::SetCurrentLeague(
        std::min(Player().Online().KickedOutOfLeague, static_cast<int>(LeagueType::GOLD)));
  // The clamp keeps the number within the leagues from 0 to gold, as HeaderOf uses it for an
  // index.
  mLeague = static_cast<LeagueType>(
      std::clamp(StreakManager::CurrentLeague(), 0, static_cast<int>(LeagueType::GOLD)));
}

void LeagueScreen::Begin() {
  const bool isFresh = Mode == STARTING_NEW_LEAGUE && mLeague == LeagueType::BRONZE && mWins == 0;
  const bool isFolded = isFresh || Mode == OFFERING_RESTART;
  // The exchange hands out the delay from before the step: three folded headers start at 0, 0.2
  // and 0.4 seconds. The current header, if skipped, uses up no delay; ContinueLeague unfolds it
  // instead.
  for (float delay = 0; LeagueHeader * header : Headers)
    if (isFolded || header != &CurrentHeader()) header->ShowCards(std::exchange(delay, delay + 0.2f));
  StartRoutine(Mode == OFFERING_RESTART ? ShowPlayAgainPopup()
               : isFresh                ? StartLeague(0.5f)
                                        : ContinueLeague());
}

LeagueHeader& LeagueScreen::HeaderOf(LeagueType league) const {
  return *Headers.at(static_cast<size_t>(league));
}

// ---- While the streak goes on

Routine LeagueScreen::StartLeague(float delay) {
  if (delay > 0) co_await Seconds(delay);
  co_await PopUpManager::NoPopUp();
  co_await CurrentHeader().StartLeague(CurrentRaceBarHighlight);
  ShowButtons(false);
}

Routine LeagueScreen::ContinueLeague() {
  const bool isAfterRace = Mode != STARTING_NEW_LEAGUE, isWon = isAfterRace && mWonRace,
             isLost = isAfterRace && !mWonRace;
  FrameLights->Mode = isWon ? Lights::WON : isLost ? Lights::LOST : Lights::NEW_LEAGUE;
  // mWins already counts the race just won, so the ladder opens as it stood before it. With 3 wins
  // it is shown at 2, and AfterWin then climbs to the next race.
  CurrentHeader().ShowUnfolded(isWon ? mWins - 1 : mWins,
                               isLost ? LostRaceBarHighlight : CurrentRaceBarHighlight);
  co_await PopUpManager::NoPopUp();
  if (isWon && mWins >= StreakManager::RacesPerLeague) co_await WonPopup->Show(mLeague);
  co_await Seconds(0.5f);
  if (isAfterRace) co_return co_await (isWon ? AfterWin() : AfterLoss());
  co_await CurrentHeader().PulseHighlight();
  ShowButtons(false);
}

// The bank opens without being asked for when the streak was banked earlier, the season has
// changed or the league is full. Otherwise the player chooses, and may bank once he has a win.
Routine LeagueScreen::AfterWin() {
  co_await (mWins > 0 ? CurrentHeader().ClimbToNextRace() : CurrentHeader().PulseHighlight());
  co_await LeagueAdvice::OnWin(mWins);
  if (StreakManager::HasBanked() || SeasonFlowManager::EndOfRaceSeasonChangeTriggered ||
      mWins >= StreakManager::RacesPerLeague)
    co_await BankByItself();
  else
    ShowButtons(mWins > 0);
}

Routine LeagueScreen::AfterLoss() {
  co_await CurrentHeader().LoseRace();
  AudioManager::PlaySound(AudioEvent::Multiplayer_StreakLoss);
  co_await LeagueAdvice::OnLoss(mWins);
  // The sum is taken before the replays end the streak and LoseStreak closes it, because GetRPBank
  // reads from both managers.
  const int saved = GetRPBank(mWins, false);
  NetworkReplayManager& replays = NetworkReplayManager::Instance();
  // A multiplier of 0 leaves nothing to save from a lost streak, so the show of the bank is left
  // out.
  if (replays.GetCurrentBloggerMultiplier() != 0) co_await DoBankSequence(true);
  replays.EndStreakAndSendToServer();
  StreakManager::LoseStreak(saved);
  // Set before the prizes are pushed, so that the next showing of this screen offers another
  // start.
  Mode = OFFERING_RESTART;
  GoOnToPrizes();
}

// The race button stands at the bar of the next race and the bank button at the one before it:
// after 3 wins, at bars 3 and 2, counted from 0. Without a win the latter would be bar -1, so
// callers pass mayBank only after one.
void LeagueScreen::ShowButtons(bool mayBank) {
  const auto popUp = [this](Ref<DummyTextButton> button, int race, float delay) {
    button->Owner()->SetLocalPosition(CurrentHeader().GetButtonPos(race));
    StartRoutine(Tween::Play({.Delay = delay,
                              .Length = 1.0f / 3,
                              .Ease = Tween::BackOut,
                              .Apply = Tween::Scale(button->Owner(), 0.01f, 0.85f),
                              .OnBegin = [=] { button->Show(true); }}));
  };
  // A full league has no next bar, so the last one is used.
  const int next = std::min(mWins, StreakManager::RacesPerLeague - 1);
  popUp(RaceButton, next, 0);
  if (mayBank) popUp(BankButton, next - 1, 0.1f);
  Chooser->Offer({RaceButton, BankButton});
}

void LeagueScreen::HideAllButtons() {
  RaceButton->Show(false);
  BankButton->Show(false);
}

// ---- The buttons

void LeagueScreen::OnContinue() {
  // Too little fuel comes first and leaves the buttons as they are, for the player's return.
  // Outside a race the list of opponents can be pushed at once; from a race it is only noted, and
  // opens when the frontend is there.
  const Ref screens = VexaScreenManager::Instance();
  if (FuelManager::Instance().GetFuel() <
      CurrencyDatabase::FuelCostForEvent(RaceEventInfo::Instance().CurrentEvent))
    return screens->PushScreen(ScreenID::GetMoreFuel);
  if (!RaceController::IfThere()) return screens->PushScreen(ScreenID::PlayerList);
  HideAllButtons();
  VexaScreenManager::ScreenToPushWhenInFrontend = ScreenID::PlayerList;
  Handover::FrontendWanted();
}

// This only asks; nothing is banked until OnPopupConfirmBank is called.
void LeagueScreen::OnBank() {
  LeagueAdvice::AskWhetherToBank({this, &LeagueScreen::OnPopupConfirmBank});
}

void LeagueScreen::OnPopupConfirmBank() {
  LeagueAdvice::LogWhileLearning(Events::Bank);
  StartRoutine(BankEarly());
}

bool LeagueScreen::HasBackButton() const {
  return Mode == STARTING_NEW_LEAGUE && mLeague == LeagueType::BRONZE;
}

// After another start there is no map behind it.
void LeagueScreen::RequestBackup() {
  // A restart is checked first, since it holds whatever the streak is. With at least one win a
  // pop-up asks before the screen is popped.
  if (Handover::Results.PlayingAgain) return LeaveOnlineRacing(ScreenID::Invalid);
  if (StreakManager::CurrentStreak() < 1) return VexaScreen::RequestBackup();
  PopUp popUp = PopUp::Named("League/BackOut");
  popUp.ConfirmAction = +[] { VexaScreenManager::Instance()->PopScreen(); };
  PopUpManager::Instance()->TryShowPopUp(popUp);
}
