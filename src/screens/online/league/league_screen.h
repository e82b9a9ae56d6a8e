// The hub of online racing between races: the ladder of the three leagues. After each race it shows how the streak
// stands, and leads on: to the next race, to the bank, to the next league, or to a new start.
#pragma once

#include "data/league_type.h"
#include "guidance/screen_conditionals.h"
#include "screens/online/league/league_frame.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen.h"

class ButtonChooser;
class DummyTextButton;
class LeagueBank;
class LeagueHeader;
class LeagueRaceHighlight;
class LeagueScreenScrollTracker;
class LeagueWonPopup;
class NextLeaguePopup;
class PlayLeagueAgainPopup;

class LeagueScreen : public VexaScreen {
 public:
  CLASS_ENUM(eMode, CONTINUE_LEAGUE, STARTING_NEW_LEAGUE, OFFERING_RESTART)

  // What its next showing does. Who opens it says so; it says so itself before the cards and the ranking.
  static inline eMode Mode = eMode::CONTINUE_LEAGUE;

  // ---- Here, where the streak goes on
  static void GoOn();
  static void StartBankFlow();  // from the results of a race, or the list of opponents

  ScreenKey ID() const override { return ScreenID::League; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  bool HasBackButton() const override;
  void RequestBackup() override;

 private:
  void OnFrame() override;

  // ---- Arriving
  void SetUpLadder();
  void FitToScreen();
  void ReadStreak();
  void Begin();
  LeagueHeader& HeaderOf(LeagueType league) const;
  LeagueHeader& CurrentHeader() const { return HeaderOf(mLeague); }

  // ---- While the streak goes on
  Routine StartLeague(float delay);
  Routine ContinueLeague();
  Routine AfterWin();
  Routine AfterLoss();
  void ShowButtons(bool mayBank);
  void HideAllButtons();
  void OnContinue();
  void OnBank();
  void OnPopupConfirmBank();

  // ---- Its end (league_screen_endings.cpp)
  Routine BankEarly();
  Routine BankByItself();
  Routine DoBankSequence(bool waitForTransitionOut);
  int GetRPBank(int raceIndex, bool includeBonus) const;
  Routine OfferNextLeague();
  static void GoOnToPrizes();
  static void LeaveOnlineRacing(ScreenKey next);
  Routine ShowPlayAgainPopup();
  void BuyRestart(LeagueType league);
  void Restart(LeagueType league);

  std::vector<Ref<LeagueHeader>> Headers;  // by the league
  Ref<LeagueScreenScrollTracker> ScrollTracker;
  Ref<LeagueFrameLights> FrameLights;
  Ref<LeagueRaceHighlight> CurrentRaceBarHighlight, LostRaceBarHighlight;
  Ref<LeagueBank> Bank;
  Ref<LeagueWonPopup> WonPopup;
  Ref<NextLeaguePopup> NextPopup;
  Ref<PlayLeagueAgainPopup> PlayAgainPopup;
  Ref<DummyTextButton> RaceButton, BankButton;
  Ref<ButtonChooser> Chooser;

  LeagueScreenConditional mConditional;
  LeagueFrameRect mFrame;
  LeagueType mLeague = LeagueType::BRONZE;
  int mWins = 0;  // in this league
  bool mWonRace = false;

  FIELDS(VexaScreen, Headers, ScrollTracker, FrameLights, CurrentRaceBarHighlight, LostRaceBarHighlight, Bank,
         WonPopup, NextPopup, PlayAgainPopup, RaceButton, BankButton, Chooser)
  METHODS(VexaScreen, OnContinue, OnBank)
};
