/*
 * Runs the opponents screen as a small state machine: Enter sets mPhase, and several other methods
 * check it to decide whether an event still counts. OnActivate fetches opponents when the streak
 * has none, and otherwise goes straight to CreateOpponentCards. OnFrame waits for unfinished
 * cards; then OpponentCardsReady picks an animation and the step that follows it, which gives the
 * buttons back. From Choosing the player goes on through StartRace, or out through RequestBackup,
 * DontLeaveMe or the bank button. The streak itself is static state of StreakManager, not of this
 * screen.
 */
#include "screens/online/opponents/player_list_screen.h"

#include "audio/audio_manager.h"
#include "engine/app/screen.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "guidance/objective_manager.h"
#include "metrics/log_later.h"
#include "net/web_request_queue_ziz.h"
#include "offers/pop_up_database.h"
#include "online/multiplayer_utils.h"
#include "online/replays/player_replay.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "profile/topics/player_seen.h"
#include "race_scene/race/clean_down_manager.h"
#include "screens/online/league/league_advice.h"
#include "screens/online/league/league_screen.h"
#include "screens/online/opponents/opponent_search.h"
#include "screens/online/versus/multiplayer_vs_dummy.h"
#include "screens/profile/multiplayer_profile_screen.h"
#include "screens/team/consumable_overview_screen.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/input/touch_manager.h"
#include "ui/popups/bubble_manager.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "ui/timelines/tween.h"
#include "widgets/bars/common_ui.h"
#include "widgets/league_look.h"
#include "widgets/texts/fit_text.h"

COMPONENT(PlayerListScreen)

namespace {

// In seconds: the pause before a tutorial popup, and how long the hire tooltip stays up.
constexpr float kBeforeExplaining = 0.5f, kTimeToRead = 6;

NavigationBar& NavBar() {
  return *CommonUI::Instance()->NavBar();
}

void LetMysteryRacerBeChosen() {
  OpponentCardManager::MysterRacerPopupDismissed = true;
}

}  // namespace

void PlayerListScreen::OnActivate(bool alreadyOnStack) {
  Screen::Resized.Add(this, &PlayerListScreen::SetWidth);
  SetWidth();
  HireTeamButton->Show(false);
  BankButton->Show(false);
  // A player who has had the introduction can pick the mystery racer at once. For others, Explain
  // or a step that skips it sets this later.
  if (Player().Seen().MultiplayerTutorial_MysteryRacerPopupShown) LetMysteryRacerBeChosen();
  // The bar stays locked until ShowAllButtons, a network error or OnDeactivate frees it.
  NavBar().DisableAllButtonOperability();
  if (const Ref objectives = ObjectiveManager::Instance(); objectives->CurrentMultiplayerObjective()) {
    WebRequestQueueZIZ::Instance().ResetLastStatus();
    // The first win has something to say on this screen, and is complete when that is heard.
    if (objectives->CurrentMultiplayerObjectiveEnum() != ObjectiveEnum::WinMultiplayerRace)
      objectives->FindCompletedObjectives();
  }
  TouchManager::Instance()->SetGesturesEnabled(true);
  ShowStatus({});
  ShowLeague();
  StreakManager::OpponentListIsEmpty() ? FetchNewOpponents() : CreateOpponentCards();
  if (alreadyOnStack) ShowAllButtons();
}

void PlayerListScreen::OnDeactivate() {
  OpponentCards->DestroyCards();
  CleanDownManager::Instance()->OnOpponentCardCreated();
  BubbleManager::Instance()->KillAllMessages();
  // The bar is shared with other screens, so the lock from OnActivate must not outlive this one.
  NavBar().EnableAllButtonOperability();
}

void PlayerListScreen::OnFrame() {
  // OpponentCardsReady leaves RenderingCards, so this fires once for each set of cards.
  if (mPhase == Phase::RenderingCards && OpponentCards->Ready()) OpponentCardsReady();
  StepPips();
}

// ---- What stands around the cards

void PlayerListScreen::SetWidth() {
  BottomBar->SetWidth(ScreenSizeInUnits().x + 0.02f);
}

void PlayerListScreen::ShowLeague() {
  constexpr float kNameSize = 0.16f, kRoomForName = 1.22f;
  const int league = StreakManager::CurrentLeague();
  // A league above 2 borrows look 0: league 3 gets the ribbon, badge and name of league 0.
  const LeagueLook& look = LeagueLook::Of(league > 2 ? 0 : league);
  LeagueRibbon->Picture = Texture::Load("PlayerList/ribbon_" + ToLower(look.Metal));
  LeagueBadge->Picture = Texture::Load(look.Badge);
  FitText(*CurrentLeagueText, ToUpper(LocalisationManager::Translate(look.NameId)), kNameSize, kRoomForName);
  RaceTypeText->Text = LocalisationManager::Translate("TEXT_MULTIPLAYER_ZADUVADOVUZA");
}

// There is one way out at a time: the bar's, or the one that asks first.
void PlayerListScreen::Enter(Phase phase) {
  using State = BaseRuntimeControl::State;
  mPhase = phase;
  // A time limit ends with its phase. Whoever wants one for the new phase has to start "TimeOut"
  // after calling Enter, or it is stopped right here.
  StopRoutine("TimeOut");
  // Nobody leaves while cards are being drawn or a race is starting. In the other phases
  // LeaveButton appears only when HasBackButton is false.
  const bool mayLeave = phase != Phase::RenderingCards && phase != Phase::EnteringRace;
  LeaveButton->Show(mayLeave && !HasBackButton());
  if (NavBar().IsShowingBackButton())
    NavBar().BackButton->SetCurrentState(mayLeave ? State::Active : State::Disabled);
}

void PlayerListScreen::ShowStatus(const TextId& text) {
  const bool isShown = !text.empty();
  StatusText->Text = LocalisationManager::TranslateUnless(false, text);
  StatusText->Owner()->SetActive(isShown);
  // Pips that are already running carry on when one status replaces another; they start at one
  // star only from nothing.
  if (!isShown || LoadingPips->Text.empty()) LoadingPips->Text = isShown ? "*" : "";
}

void PlayerListScreen::StepPips() {
  constexpr float kBetweenPips = 0.3f;
  constexpr size_t kMostPips = 5;
  // Empty text means that no status is shown, and the clock then stands still.
  if (LoadingPips->Text.empty() || (mPipTime += Time::Delta()) < kBetweenPips) return;
  mPipTime = 0;
  // One star more each time, and back to one after five: 1 % 5 + 1 = 2, 4 % 5 + 1 = 5, 5 % 5 + 1 =
  // 1.
  LoadingPips->Text.assign(LoadingPips->Text.size() % kMostPips + 1, '*');
}

void PlayerListScreen::ShowAllButtons() {
  NavBar().EnableAllButtonOperability();
  const bool mayHire = Player().Seen().MultiplayerTutorial_VersusRaceTeamCompleted;
  HireTeamButton->Show(mayHire);
  // The exchange marks the tooltip as seen while reading the old value, so it comes up once. It
  // isn't reached while he may not hire, which saves the tooltip until the button is there to
  // point at.
  if (!mayHire || std::exchange(Player().Seen().MultiplayerTutorial_HasSeenHireTeamTooltip, true)) return;
  BubbleManager::Instance()->ShowMessage("TEXT_MULTIPLAYER_HIRE_TEAM_TOOLTIP", false,
                                         {HireTeamButton->Owner(), {0, 0.2f, -1}}, true, 0.2f);
  CallAfter(kTimeToRead,
            {BubbleManager::Instance(), &BubbleManager::DismissMessages});  // it lies over a card
}

// ---- The cards

void PlayerListScreen::CreateOpponentCards() {
  const int unfinished = OpponentCards->Create(
      StreakManager::Opponents, StreakManager::LastOpponentRaced != nullptr, StreakManager::MysteryRacer,
      {this, &PlayerListScreen::ShowOpponentProfile}, {this, &PlayerListScreen::StartRace});
  if (unfinished == 0) return OpponentCardsReady();
  Enter(Phase::RenderingCards);
  ShowStatus("TEXT_FINDING_OPPONENTS");
  // Three unfinished cards get 3 * 4 + 6 = 18 seconds before ForceReady is called.
  StartRoutine(Tween::Play({.Delay = static_cast<float>(unfinished * 4 + 6),
                            .OnEnd = [this] { OpponentCards->ForceReady(); }}),
               "TimeOut");
}

void PlayerListScreen::OpponentCardsReady() {
  Enter(Phase::Choosing);
  ShowStatus({});
  // Read and cleared in one go, so a defeat is played once and the next set of cards gets the
  // reveal instead.
  const Opponent beaten = std::exchange(StreakManager::LastOpponentRaced, nullptr);
  const bool unmasks =
      beaten && OpponentCardManager::MysteryRacerShown && OpponentCardManager::MysteryRacerIgnored;
  // The objective manager is asked first, and its yes beats both popups. Otherwise a mystery racer
  // he passed over is explained, and failing that the introduction gets its chance.
  const auto then = ObjectiveManager::Instance()->OnReceivedPlayerList()
                        ? &PlayerListScreen::HireTeamButtonEnable
                    : unmasks ? &PlayerListScreen::MysteryRacerUseItOrLoseItPopup
                              : &PlayerListScreen::MysteryRacerIntroPopup;
  if (!beaten) return OpponentCards->PlayRevealAnimation({this, then});
  OpponentCards->PlayDefeatedAnimation(beaten, unmasks ? StreakManager::MysteryRacer : nullptr, {this, then});
  // Marked only now, so Create and the animation call above still met him with his old flag.
  beaten->Defeated = true;
}

void PlayerListScreen::HireTeamButtonEnable() {
  LetMysteryRacerBeChosen();  // nobody is going to introduce him
  ShowAllButtons();
}

void PlayerListScreen::MysteryRacerIntroPopup() {
  ShowAllButtons();
  if (!OpponentCards->HasVisibleCardOfType(OpponentCardType::MysteryRacer)) {
    if (OpponentCardManager::MysteryRacerShown) LetMysteryRacerBeChosen();  // he was the one who is beaten
    return;
  }
  // He may pick an opponent during this pause, which is why Explain looks at the phase again.
  CallAfter(kBeforeExplaining, {this, [this] {
                                  Explain("MYSTERY_RACER",
                                          Player().Seen().MultiplayerTutorial_MysteryRacerPopupShown,
                                          Events::MysteryRacerIntro);
                                }});
}

void PlayerListScreen::MysteryRacerUseItOrLoseItPopup() {
  ShowAllButtons();
  CallAfter(kBeforeExplaining, {this, [this] {
                                  Explain("MYSTERY_RACER_UNUSED",
                                          Player().Seen().MultiplayerTutorial_MysteryRacerUseItOrLoseItShown,
                                          Events::MysteryRacerUseItOrLoseIt);
                                }});
}

// No card is taken while a popup is shown, so the cards are freed whatever becomes of it.
void PlayerListScreen::Explain(const char* topic, bool& isKnown, Events event) {
  LetMysteryRacerBeChosen();
  if (isKnown || mPhase != Phase::Choosing) return;
  const std::string text = std::string("TEXT_POPUPS_MULTIPLAYER_TUTORIAL_") + topic;
  // isKnown refers to the flag in the profile. It takes the popup's own result, so one that could
  // not be shown is tried again another time, and only a shown one is logged.
  isKnown = PopUpDatabase::Common.ShowStargazerPopup(text + "_TITLE", text + "_BODY", {});
  if (isKnown) Log::AnEvent(event);
}

// ---- Ways on

void PlayerListScreen::StartRace(Opponent opponent) {
  // A refusal leaves the phase and the buttons as they were, so he can choose again.
  if (!MultiplayerVSDummy::PreRaceConditionsMet()) return;
  if (MultiplayerUtils::HasNeverTakenAMultiplayerRace()) Log::AnEvent(Events::SelectOpponent1);
  // From here on ShowOpponentProfile and RequestBackup do nothing, and LeaveButton is hidden.
  Enter(Phase::EnteringRace);
  HireTeamButton->Show(false);
  BubbleManager::Instance()->DismissMessages();
  MultiplayerVSDummy::TakeFuelAndStartRace(opponent);
  OpponentCards->PlayStartRaceAnimation(opponent);
}

void PlayerListScreen::ShowOpponentProfile(Opponent opponent) {
  if (mPhase == Phase::EnteringRace) return;
  // The profile screen is told whom to show through static fields, so they are set before it is
  // pushed.
  MultiplayerProfileScreen::IsOwnProfile = false;
  MultiplayerProfileScreen::Opponent = opponent;
  AudioManager::PlaySound(AudioEvent::Frontend_Forward);
  VexaScreenManager::Instance()->PushScreen(ScreenID::MultiplayerProfile);
}

void PlayerListScreen::OnHireTeam() {
  ConsumableOverviewScreen::ConsumableMode = eCarConsumableMode::Timed;
  VexaScreenManager::Instance()->PushScreen(ScreenID::ConsumableOverview);
}

// ---- Ways out

bool PlayerListScreen::HasBackButton() const {
  return StreakManager::CurrentLeague() == 0 && StreakManager::CurrentStreak() == 0;
}

void PlayerListScreen::OnAndroidBackButton() {
  // While LeaveButton is up, the device's back key has to ask the same question as the button.
  LeaveButton->Owner()->IsActive() ? DontLeaveMe() : VexaScreen::OnAndroidBackButton();
}

void PlayerListScreen::RequestBackup() {
  if (mPhase == Phase::RenderingCards || mPhase == Phase::EnteringRace) return;
  // Before his first race, a player with a multiplayer objective is held here by a popup. Failed
  // is exempt, because he could otherwise be stuck on a list without opponents.
  if (mPhase != Phase::Failed && ObjectiveManager::Instance()->CurrentMultiplayerObjective() &&
      MultiplayerUtils::HasNeverTakenAMultiplayerRace()) {
    const Events event = mPhase == Phase::RequestingMatches ? Events::BackOut : Events::HeyKid;
    PopUpDatabase::Common.ShowStargazerPopup("TEXT_POPUPS_MULTIPLAYER_TUTORIAL_PLAYER_LIST_NO_LEAVING_TITLE",
                                             "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_PLAYER_LIST_NO_LEAVING_BODY",
                                             Logs(event));
    return;
  }
  // With neither streak nor cards there is nothing to lose, so he leaves through Bankit without
  // being asked.
  StreakManager::NoStreak() && OpponentCards->Count() == 0 ? Bankit() : VexaScreen::RequestBackup();
}

void PlayerListScreen::DontLeaveMe() {
  PopUp popUp = PopUp::Named("Opponents/Leave");
  if (StreakManager::NoStreak()) popUp.BodyText = "TEXT_PLAYERLIST_BACKOUT_NO_STREAK_BODY";
  popUp.ConfirmAction = {this, [this] {
                           Player().Online().KickedOutOfLeague = 0;  // he gives up his place in the league
                           Bankit();
                         }};
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

void PlayerListScreen::OnBankButtonClicked() {
  LeagueAdvice::AskWhetherToBank({this, &PlayerListScreen::Bankit});
}

// Reached from the leave popup, the bank button, an empty server answer, the quit after an error,
// and backing out with nothing.
void PlayerListScreen::Bankit() {
  VexaScreen::RequestBackup();
  // The screen is being left, so a match request still in the queue has nobody to answer to.
  WebRequestQueueZIZ::Instance().RemoveItems(OpponentSearch::kCall, true);
  LeagueAdvice::LogWhileLearning(Events::Bank);
  if (StreakManager::HasBanked()) CommonUI::Instance()->GetCashStats()->CashLockedState(true);
  StreakManager::BankIt();
  if (StreakManager::HasBanked()) LeagueScreen::StartBankFlow();
}
