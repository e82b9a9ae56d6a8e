/*
 * Presents both racers before an online race, offers the player his race team and upgrades, and
 * then hands over to the race. The states run from Initialise through Animating, PlayerInteraction
 * and PreparingToLoad to Loading. OnFrame makes the moves that wait for something, such as both
 * boxes being set up or the starburst standing still, and OnRaceButton makes the one that the
 * player decides. sRacesLeft and sConsumablesTutorialWasActive carry the race team and its lesson
 * over a restart.
 */
#include "screens/online/versus/multiplayer_versus_screen.h"

#include "audio/audio_manager.h"
#include "core/metrics_log.h"
#include "core/scene/scene_object_helper.h"
#include "data/multiplayer_database.h"
#include "economy/consumables_manager.h"
#include "engine/base/at_start.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "guidance/objective_manager.h"
#include "handover/garage.h"
#include "handover/race.h"
#include "metrics/log_later.h"
#include "offers/pop_up_database.h"
#include "offers/video_for_rewards_manager.h"
#include "online/difficulty_manager.h"
#include "online/multiplayer_utils.h"
#include "online/replays/player_replay.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "profile/topics/player_seen.h"
#include "race_scene/race/clean_down_manager.h"
#include "race_scene/race/competitor_manager.h"
#include "screens/loading/loading_screen_manager.h"
#include "screens/loading/tips_manager.h"
#include "screens/online/versus/multiplayer_vs_dummy.h"
#include "screens/online/versus/player_box.h"
#include "screens/story/pre_crew_progression_screen.h"
#include "screens/team/consumable_overview_screen.h"
#include "social/achievement_checks.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/popups/bubble_manager.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/flares/full_screen_flash.h"
#include "widgets/bars/common_ui.h"
#include "widgets/pictures/car_image_request.h"

COMPONENT(MultiplayerVersusScreen)

AT_START {
  // A flag rather than a call, since the video may be won while no such screen is up; the first
  // OnFrame that finds the player's box set up takes it.
  VideoForRewardsManager::BloggerWon.Add(
      +[] { MultiplayerVersusScreen::UpdateConsumablesDisplayOnce = true; });
}

using Versus = MultiplayerVersusScreen;

namespace {

constexpr eCarConsumables kTeam[] = {eCarConsumables::EngineTune, eCarConsumables::PRAgent,
                                     eCarConsumables::Nitrous, eCarConsumables::Tyre};

PlayerInfo& Local() {
  return *CompetitorManager::Instance()->LocalCompetitor()->PlayerInfo;
}
PlayerInfo& Opponent() {
  return *CompetitorManager::Instance()->OtherCompetitor()->PlayerInfo;
}

bool IsOnlinePlayBeingTaught() {
  return ObjectiveManager::Instance()->CurrentMultiplayerObjective() != nullptr;
}
bool IsRaceTeamKnown() {
  return Player().Seen().MultiplayerTutorial_VersusRaceTeamCompleted;
}
// The lesson starts at a streak of 3 and is on until the profile says that it was completed.
bool IsRaceTeamTutorialActive() {
  return !IsRaceTeamKnown() && StreakManager::CurrentStreak() > 2;
}
bool CanUpgrade() {
  return !AchievementChecks::IsCarInstanceFullyUpgraded(*Player().GetCurrentCar());
}

}  // namespace

void Versus::OnCreate() {
  CommonUI::Instance()->HideAll();
  for (DummyTextButton* button : {RaceButton, HireTeamButton, UpgradeButton}) {
    button->ForceAwake();
    button->Show(false);
  }
  mEntrances = Entrances();
  SetToStart();
  Initialise();
}

void Versus::SwitchState(ScreenState state) {
  // Once the race is being prepared, only Loading is let in, so an entrance or a callback that
  // ends late can't bring the buttons back.
  if (IsReadyToLoad() || (mState == ScreenState::PreparingToLoad && state != ScreenState::Loading)) return;
  mState = state;
  switch (state) {
    case ScreenState::Initialise:
      return Initialise();
    case ScreenState::Animating:
      ShowLoadingText(false);
      return StartAnimations();
    case ScreenState::PlayerInteraction:
      // Made anew each time with the present difficulty. OnFrame uses mConditional in this state
      // without a test, so it has to exist by then.
      return mConditional.emplace(mDifficulty).EvaluateAll();
    case ScreenState::PreparingToLoad:
      return;
    case ScreenState::Loading:
      LoadingScreenManager::Instance()->LoadBehindVSScreen();
      Handover::RaceWanted();
      StopCameraShake();
      return ShowLoadingText(true, TipsManager::GetRandomMultiplayerTip());
  }
}

void Versus::OnFrame() {
  constexpr float kSlowingInAFrame = 0.5f;
  LayOut();
  TurnStarburst();
  if (Player1Box->HasBeenSetup() && !IsReadyToLoad()) {
    if (std::exchange(UpdateConsumablesDisplayOnce, false))
      ShowBubble("TEXT_AD_PROMPT_BLOGGER_EQUIPPED", Player1Box->IconOf(eCarConsumables::PRAgent), 0.2f, 0.1f);
    Player1Box->UpdateConsumables(Local(), true);
  }
  if (mState == ScreenState::Initialise && Player1Box->HasBeenSetup() && Player2Box->HasBeenSetup()) {
    SetBackgroundColours();
    SwitchState(ScreenState::Animating);
  } else if (mState == ScreenState::PlayerInteraction) {
    mConditional->OfferNextPopUp();
  } else if (mState == ScreenState::PreparingToLoad) {
    // Goes down by a fixed step each frame, not each second: from 30 it takes 60 frames. The max
    // ends it at exactly 0, which the comparison below needs before the race may load.
    degreesPerSecond = std::max(degreesPerSecond - kSlowingInAFrame, 0.0f);
    if (degreesPerSecond == 0) SwitchState(ScreenState::Loading);
  }
  if (Loading->IsActive()) mPips.Step(LoadingPips->Text);
}

// ---- Who races

void Versus::Initialise() {
  // Has to come before Restarting is cleared below, because it reads that flag to bring the lesson
  // back.
  FakeOpponentsTeam();
  LoadingText->Text = LocalisationManager::Translate("TEXT_LOADING");
  SceneObjectHelper::SetLocalX(LoadingPips->Owner(), LoadingText->Width() / 2 + 0.08f);
  ShowLoadingText(true);
  if (std::exchange(Restarting, false)) RestoreRaceTeam();
  SetUpDifficultyRating();
  StartRoutine(SetUpPlayerBoxes());
}

void Versus::FakeOpponentsTeam() {
  if (!StartAsFinished)
    MultiplayerUtils::FakeAComsumableActive = MultiplayerUtils::FakeNoComsumablesActive = false;
  // A restarted race keeps its lesson even if the streak no longer calls for one. While a
  // multiplayer objective runs, the lesson gives way and the opponent is marked as having no team
  // at all.
  const bool teaches = IsRaceTeamTutorialActive() || (Restarting && sConsumablesTutorialWasActive);
  if (teaches && !IsOnlinePlayBeingTaught()) {
    MultiplayerUtils::FakeAComsumableActive = true;
    MultiplayerUtils::FakeComsumable = eCarConsumables::Tyre;
  } else if (IsOnlinePlayBeingTaught() || !IsRaceTeamKnown()) {
    MultiplayerUtils::FakeNoComsumablesActive = true;
  }
}

// An agent who came for a video doesn't count.
void Versus::RememberRaceTeam() {
  for (const eCarConsumables member : kTeam)
    if (member != eCarConsumables::PRAgent || !Player().AdPromptBloggerConsumableActive)
      sRacesLeft.at(static_cast<size_t>(member)) = Player().GetConsumableRacesLeft(member);
  sConsumablesTutorialWasActive = MultiplayerUtils::FakeAComsumableActive;
}

void Versus::RestoreRaceTeam() {
  // Gives back what the race has used up: a member with 1 race left before it and none now gets 1
  // again, while one that had 3 and is still active stays as it is. One that had 0 is passed over.
  for (const eCarConsumables member : kTeam)
    if (sRacesLeft.at(static_cast<size_t>(member)) != 0 && !Player().IsConsumableActive(member))
      ConsumablesManager::SetupRaceTeamConsumable(member, {.RacesActive = 1}, 0, 0);
}

Routine Versus::SetUpPlayerBoxes() {
  co_await NextFrame();
  const Ref competitors = CompetitorManager::Instance();
  // Used for both cars in turn, so the left box has to be given its picture before the second
  // request writes over it.
  Asset<Texture> picture;
  co_await CarImageRequest{*Player().GetCurrentCar(), {CarSnapshotType::VSScreenLeft, SnapshotSize}}.Await(
      picture);
  Player1Box->SetBoxProfile(competitors->LocalCompetitor()->PlayerInfo, picture, true);
  co_await CarImageRequest::OfOpponent(Opponent(), {CarSnapshotType::VSScreenRight, SnapshotSize})
      .Await(picture);
  Player2Box->SetBoxProfile(competitors->OtherCompetitor()->PlayerInfo, picture, false);
}

void Versus::SetUpDifficultyRating() {
  constexpr float kRoomForText = 1.05f;
  const std::pair<const char*, Colour> looks[] = {{"TEXT_DIFFICULTY_EASY", EasyColour},
                                                  {"TEXT_DIFFICULTY_CHALLENGING", MediumColour},
                                                  {"TEXT_DIFFICULTY_HARD", HardColour},
                                                  {"TEXT_DIFFICULTY_EXTREME", ExtremeColour}};
  mDifficulty = DifficultyManager::GetOnlineRating(MultiplayerVSDummy::ReplayData->replayData->finishTime);
  // The rating is the index, so looks has to keep the order of the Rating values.
  const auto& [text, colour] = looks[static_cast<size_t>(mDifficulty)];
  DifficultySpriteText->Text = ToUpper(LocalisationManager::Translate(text));
  DifficultySpriteText->Tint = colour;
  LocalisationManager::AdjustText(*DifficultySpriteText, kRoomForText);
  for (SceneObject* pip : DifficultyBar->Children()) {
    // Pips count from 0, so one more is lit than the rating's number: Challenging is 1 and lights
    // two, Extreme is 3 and lights four.
    pip->SetActive(pip->Index() <= static_cast<int>(mDifficulty));
    pip->Get<Sprite>()->Tint = colour;
  }
}

void Versus::SetBackgroundColours() {
  const auto paint = [](Sprite& background, const std::vector<Colour>& colours, eCarTier tier) {
    // A tier without a colour in the list leaves the background as it is.
    if (const auto index = static_cast<size_t>(tier); index < colours.size())
      background.OwnMaterial()->SetColour("_Tint", colours[index]);
  };
  const eCarTier own = Player().GetCurrentCar()->CurrentTier, other = Opponent().CarTier;
  paint(*BackgroundLeft, TierColoursLeft, own);
  // Two cars of the same tier would get the same colour from TierColoursLeft and make both halves
  // alike, so the right one then takes its colour from TierColoursRight.
  paint(*BackgroundRight, other == own ? TierColoursRight : TierColoursLeft, other);
}

// ---- What the player is offered

void Versus::SetupButtonState() {
  // During the lesson only the hire button shows, so there is no racing before the team is met.
  // With the team known, all three may show; with an objective running, or before the lesson, only
  // the race button does.
  const bool mustHire = !IsOnlinePlayBeingTaught() && IsRaceTeamTutorialActive();
  const bool mayPrepare = !IsOnlinePlayBeingTaught() && IsRaceTeamKnown();
  RaceButton->Show(!mustHire);
  HireTeamButton->Show(mustHire || mayPrepare);
  HireTeamButton->PressedByEnter = mustHire;
  UpgradeButton->Show(mayPrepare && CanUpgrade());
  if (mustHire) TeachRaceTeam();
  TryUpgradeUpsell();
}

void Versus::TeachRaceTeam() {
  constexpr float kUntilButtonsAreIn = 0.5f;
  // The pop-up comes once. A second call, or a screen that starts as finished, gets just the
  // bubbles, and without the delay.
  if (std::exchange(mHasExplainedRaceTeam, true) || StartAsFinished) return ShowTutorialBubbles();
  CallAfter(kUntilButtonsAreIn, {this, [this] {
                                   PopUpDatabase::Common.ShowStargazerPopup(
                                       "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_CREW_TITLE",
                                       "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_CREW_BODY",
                                       Logs(Events::OKRaceTeamIntro, {this, &Versus::ShowTutorialBubbles}));
                                 }});
}

void Versus::ShowTutorialBubbles() {
  ShowBubble("TEXT_TUTORIAL_MESSAGE_VERSUS_SCREEN_TAP_HIRE_CREW", *HireTeamButton, 0.13f, 0.5f);
  ShowBubble("TEXT_TUTORIAL_MESSAGE_VERSUS_SCREEN_OPPONENT_HAS_CREW",
             Player2Box->IconOf(MultiplayerUtils::FakeComsumable), 0.18f, 0.5f);
}

void Versus::ShowBubble(const TextId& text, const Component& over, float height, float pointer) const {
  BubblePlace place(over.Owner(), {0, height, 0});
  place.Position.z = Owner()->Position().z - 0.4f;
  constexpr float kFontSize = 0.135f;  // there is little room between the cars, the team and the buttons
  BubbleManager::Instance()->ShowMessage(text, false, place, true, pointer, kFontSize);
}

// Three times in a career, each time in other words.
void Versus::TryUpgradeUpsell() {
  // A reference, so the increment at the end changes the profile. The count also picks the words:
  // 1 gives the texts ending in TITLE_1 and BODY_1, and after 2 it becomes 3 and the offer stops.
  int& count = Player().Online().MultiplayerConsumableUpsellCount;
  if (mDifficulty != RaceEventDifficulty::Rating::Extreme || StartAsFinished || !IsRaceTeamKnown() ||
      count < 0 || count > 2 || !CanUpgrade())
    return;
  const char* text = "TEXT_CONSUMABLES_EXTREME_DIFFICULTY_UPSELL_POPUP_{0}_{1}";
  PopUpDatabase::Common.ShowStargazerPopup(Format(text, "TITLE", count), Format(text, "BODY", count), {});
  ++count;
}

// ---- The buttons

void Versus::OnRaceButton() {
  // A press during the entrances cuts them short. The state is read again below, so the same press
  // starts the race if that has brought PlayerInteraction.
  if (mState == ScreenState::Animating) SetToFinished();
  if (mState != ScreenState::PlayerInteraction) return;
  Buttons->SetActive(false);
  DifficultySpriteText->Owner()->SetActive(false);
  AudioManager::PlaySound(AudioEvent::Versus_GoRace);
  BubbleManager::Instance()->KillAllMessages();
  CleanDownManager::Instance()->OnConfirmedEventStartMultiplayer();
  SwitchState(ScreenState::PreparingToLoad);
  Player().ResetLastPlayedMultiplayerTimer();
  // Noted before the race uses the team up, so that RestoreRaceTeam can give it back after a
  // restart.
  RememberRaceTeam();
}

void Versus::OnHireTeam() {
  const bool meetsThem = !IsRaceTeamKnown() && !StartAsFinished;
  // Set before the push, since LeaveFor brings the new screen up at once.
  ConsumableOverviewScreen::ConsumableMode = eCarConsumableMode::Trackside;
  LeaveFor(ScreenID::ConsumableOverview);
  if (!meetsThem) return;
  PreCrewProgressionScreen::OnRaceTeamIntro();
  Log::AnEvent(Events::YesHireRaceTeam);
}

void Versus::OnUpgrade() {
  if (mState == ScreenState::Initialise) return;
  Handover::Garage.ExpressMode =
      MultiplayerDatabase::Instance().Configuration.OnlineData.ExpressUpgradeGoldOnly;
  LeaveFor(ScreenID::Tuning);
}

// Going back from there leads to MultiplayerVSDummy, which has this built anew.
void Versus::LeaveFor(ScreenKey screen) {
  BubbleManager::Instance()->KillAllMessages();
  // Undoes the HideAll of OnCreate, which would otherwise last into the next screen.
  CommonUI::Instance()->ShowAll();
  LoadingScreenManager::Instance()->SnapCloseVSScreen();
  AudioManager::PlaySound(AudioEvent::Frontend_Forward);
  VexaScreenManager::Instance()->PushScreen(screen);
  VexaScreenManager::Instance()->UpdateImmediately();
}

// ---- While something loads

void Versus::ShowLoadingText(bool show, const std::string& tip) {
  Loading->SetActive(show);
  // Replaced at each call, so a tip from an earlier one doesn't stay.
  LoadingTips->Text = tip;
}
