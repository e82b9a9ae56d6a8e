// The opponents of an online streak, as cards. It fetches them from the race server when the streak has none yet, and
// lets the player look at one or race him.
#pragma once

#include "core/metrics_log.h"
#include "screens/online/opponents/opponent_card_manager.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen.h"

class DummyTextButton;
class TextSprite;
struct ServerReply;

class PlayerListScreen : public VexaScreen {
 public:
  using Opponent = OpponentCardManager::Opponent;
  CLASS_ENUM(Phase, RequestingServerTime, RequestingMatches, Failed, RenderingCards, Choosing, EnteringRace)

  ScreenKey ID() const override { return ScreenID::PlayerList; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  bool HasBackButton() const override;  // only while he has nothing to lose
  void RequestBackup() override;
  void OnAndroidBackButton() override;

  void ShowOpponentProfile(Opponent opponent);
  void StartRace(Opponent opponent);
  void OnHireTeam();
  void OnBankButtonClicked();
  void DontLeaveMe();  // asks, and then banks

 private:
  void OnFrame() override;
  void SetWidth();
  void ShowLeague();
  void Enter(Phase phase);
  void ShowStatus(const TextId& text);  // none hides it
  void StepPips();
  void ShowAllButtons();
  void Bankit();

  // ---- From the server (player_list_screen_fetch.cpp)
  void FetchNewOpponents();
  void FetchOpponentsFromServer();
  void Await(Phase answer);
  void OnServerTimeRequestFinished(bool success, DateTime serverTime);
  void OnPlayerMatchResults(const ServerReply& reply);
  void TakeOpponents(std::vector<Opponent> opponents);
  void DisplayNetworkErrorDialog();
  void OnQuitAfterError();

  // ---- The cards
  void CreateOpponentCards();
  void OpponentCardsReady();
  void MysteryRacerIntroPopup();
  void MysteryRacerUseItOrLoseItPopup();
  void HireTeamButtonEnable();
  void Explain(const char* topic, bool& isKnown, Events event);

  Ref<DummyTextButton> BankButton, HireTeamButton, LeaveButton;
  Ref<TextSprite> StatusText, RaceTypeText, LoadingPips, CurrentLeagueText;
  Ref<OpponentCardManager> OpponentCards;
  Ref<Sprite> BottomBar, LeagueRibbon, LeagueBadge;

  Phase mPhase = Phase::Choosing;
  float mPipTime = 0;

  FIELDS(VexaScreen, BankButton, HireTeamButton, LeaveButton, StatusText, RaceTypeText, LoadingPips,
         CurrentLeagueText, OpponentCards, BottomBar, LeagueRibbon, LeagueBadge)
  METHODS(VexaScreen, OnHireTeam, OnBankButtonClicked, DontLeaveMe)
};
