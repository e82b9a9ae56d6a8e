/*
 * Shows what a race has brought, with the win, the times and the bonuses coming in by clips. The
 * results handover drives it by steps through OnStep, so it may be built hidden ahead of time and
 * shown later, or built only when shown. OnFrame books the race and fills the bonus block once;
 * the clips call the Anim methods, which mostly pass on to the blocks. FinishScreen ends the show
 * and lets the top bar count, and OnDestroy does so if the show never got that far. While a real
 * race's results are up, the main camera draws nothing.
 */
#include "screens/results/race_reward_screen.h"

#include "audio/audio_manager.h"
#include "core/scene/animation_utils.h"
#include "engine/app/screen.h"
#include "engine/base/at_start.h"
#include "engine/draw/camera.h"
#include "engine/draw/clips/animation.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/sprite.h"
#include "engine/sound/sound.h"
#include "online/multiplayer_utils.h"
#include "online/season_flow_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "profile/topics/player_sharing.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "race_scene/hud/quibs_flag.h"
#include "race_scene/strip/race_environment_settings.h"
#include "screens/results/blocks/race_rewards_bonus_block.h"
#include "screens/results/blocks/race_rewards_stats.h"
#include "screens/results/blocks/race_rewards_win_lose.h"
#include "screens/results/race_booking.h"
#include "screens/results/race_re_common.h"
#include "screens/results/race_summary.h"
#include "social/social_controller.h"
#include "social/vexa_video_capture.h"
#include "ui/attention.h"
#include "ui/lists/basic_menu_list_item.h"
#include "ui/popups/bubble_manager.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(RaceRewardScreen)

namespace {

constexpr const char* kFirstFlow = "Rewards_ScreenFlow";
constexpr const char* kSecondFlow = "Rewards_ScreenFlowPostSpy";

bool IsOnlineRace() {
  return RaceEventInfo::Instance().IsOnlineEvent();
}

}  // namespace

AT_START {
  Handover::ResultsScreen.Add(&RaceRewardScreen::OnStep);
}

void RaceRewardScreen::OnStep(ResultsStep step) {
  const Ref screens = VexaScreenManager::Instance();
  switch (step) {
    case ResultsStep::Build:
      // Set before the screen exists, as its activation and frames already look at it: a screen
      // built ahead mustn't start its clips or book the race.
      DoNotUpdate = true;
      screens->CreateScreenGO(ScreenID::RaceRewards);
      return sInstance->Hide({0, 0, 5});
    case ResultsStep::PutAway:
      DoNotUpdate = false;
      sInstance->Unhide();
      sInstance->ResetScreen();
      return sInstance->Owner()->SetActive(false);
    case ResultsStep::Book:
      // This needs no screen. SetupBonusBlock asks for it again, which does nothing for a race
      // that has been booked.
      return RaceBooking::Book(*RaceSummary::OfLastRace());
    case ResultsStep::Show:
      if (sInstance) return screens->PushScreenFromSceneObject(sInstance, ScreenID::RaceRewards);
      return screens->PushScreen(ScreenID::RaceRewards);
    case ResultsStep::Remove:
      if (sInstance) Destroy(sInstance->Owner());
  }
}

void RaceRewardScreen::OnCreate() {
  LoadingInfo->SetActive(false);
  // HideRace stops the strip from being drawn, so its painting stands in as the backdrop.
  if (const Ref strip = RaceEnvironmentSettings::IfThere()) Backdrop->Picture = strip->Painting;
  BuildBlocks();
  Sound::Prepare("Reward/");
}

void RaceRewardScreen::BuildBlocks() {
  const Asset<Template>& bonus = IsOnlineRace() ? BonusBlockTemplate_RaceWorld : BonusBlockTemplate_Default;
  const Asset<Template>& winLose = IsOnlineRace() ? WinLoseTemplate_Multiplayer : WinLoseTemplate_Default;
  mBonusBlock = bonus->Build(BonusBlockHolder)->Get<RaceRewards_BonusBlock>();
  mWinLoseBlock = winLose->Build(WinLoseHolder)->Get<RaceRewards_WinLose>();
  // Only now are the blocks in the tree; set earlier, the layer wouldn't reach them.
  Content->SetLayerOfAll(Owner()->Layer());
  if (IsOnlineRace()) StatsOffset->SetLocalPosition(0, -0.04f, 0);
}

void RaceRewardScreen::OnActivate(bool alreadyOnStack) {
  // An empty result stands in where there is none, so that those who read You() find something.
  if (!RaceResultsTracker::You()) RaceResultsTracker::SetYou(std::make_shared<RaceResultsData>());
  VexaPostRaceScreen::OnActivate(alreadyOnStack);
  // A race that has been shown before goes straight to the end state. With made-up data the race's
  // own mark isn't asked, and the stack decides.
  const bool isReturn = FakeRaceData ? alreadyOnStack : mRace->IsShown;
  FitToScreen();
  Screen::Resized.Add(this, &RaceRewardScreen::FitToScreen);
  mWinLoseBlock->SetText(*mRace);
  Stats_Container->SetStatsText(*mRace);
  if (isReturn)
    FinishScreen(true);
  else
    StartShow();
  if (FakeRaceData) return;
  HideRace();
  DoTweetNagDetection();
}

void RaceRewardScreen::FitToScreen() {
  constexpr float kMargins = 0.12f;
  // With a content width of 4, a screen 3.72 wide gives (3.72 - 0.12) / 4 = 0.9. A wider screen
  // never enlarges it: 5.12 gives 1.25, held at 1.
  const float scale = std::min(1.0f, (ScreenSizeInUnits().x - kMargins) / ContentWidth);
  Content->SetLocalScale({scale, scale, 1});
}

void RaceRewardScreen::StartShow() {
  // The items are warmed up before the clips run, and in a screen built ahead too, where only the
  // clips are held back.
  WarmupAnimatedItems();
  const Ref audio = AudioManager::Instance();
  audio->FadeMusicForSFX(audio->RaceResultsMusicFadeLevel, audio->RaceResultsMusicFadeDuration, 0);
  if (!DoNotUpdate) AnimationUtils::PlayAnim(Flow, kFirstFlow);
  if (const Ref flag = QuibsFlag::IfThere()) flag->Hide();
}

// Nothing of the strip can be seen behind this screen, so it isn't drawn.
void RaceRewardScreen::HideRace() {
  if (const Ref camera = Camera::Main()) mLayersOfRace = std::exchange(camera->Layers, {});
}

void RaceRewardScreen::OnFrame() {
  if (DoNotUpdate || !mRace) return;
  UpdateSeasonData();
  SetupBonusBlock();
  // A pause lasts until the next frame that gets here, by which time the bonus block has been set
  // up.
  if (mAnimationsArePaused) ResumeBonusAnimation();
}

void RaceRewardScreen::OnDestroy() {
  if (mRace) RaceBooking::Reveal(*mRace);
  if (const Ref camera = Camera::Main(); camera && mLayersOfRace) camera->Layers = *mLayersOfRace;
  DismissHint(mTwitterNagger);
  KillHint(mRestartNagger);
  VexaPostRaceScreen::OnDestroy();
}

void RaceRewardScreen::SetupBonusBlock() {
  // OnFrame and FinishScreen both come here, and whichever is first does the work.
  if (std::exchange(mBonusBlockSetup, true)) return;
  RaceBooking::Book(*mRace);  // as the race has done, if there was one
  RaceBooking::Announce(*mRace);
  mBonusBlock->Setup(*mRace);
  if (!FakeRaceData) CommonReUIElements->SetButtonFunctionality();
}

void RaceRewardScreen::UpdateSeasonData() {
  if (!IsOnlineRace() || MultiplayerUtils::DisableMultiplayer || MultiplayerUtils::ForceNoSeasonsChange)
    return;
  // The mark is on the race, not on the screen, so a second screen for the same race doesn't
  // report it again.
  if (std::exchange(mRace->IsInSeason, true)) return;
  SeasonFlowManager::OnReceivedRaceResults();
  if (!SeasonFlowManager::EndOfRaceSeasonChangeTriggered) return;
  PopUp popUp = PopUp::Named("Results/SeasonEnded");
  popUp.ConfirmAction = {this, &RaceRewardScreen::OnNextButton};
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

// ---- The end of the show

void RaceRewardScreen::FinishScreen(bool finishAnims) {
  if (!mRace || std::exchange(mScreenFinished, true)) return;
  // On a return this runs before the first frame, and the bonus block has to be filled before it
  // can finish.
  SetupBonusBlock();
  RaceBooking::Reveal(*mRace);
  mBonusBlock->Finish();
  if (finishAnims) CooldownAnimatedItems();
  const Ref audio = AudioManager::Instance();
  audio->FadeMusicForSFX(1, audio->RaceResultsMusicFadeDuration, audio->RaceResultsMusicFadeDelay);
  audio->FadeMusic(1, 0.6f, 0);
  if (IsOnlineRace() && !mRace->You.IsWinner) ShowRestartNagger();
  StartRoutine(StopRecordingIn(0.6f));
}

void RaceRewardScreen::WarmupAnimatedItems() {
  mWinLoseBlock->WarmupAnimatedItems();
  mBonusBlock->WarmupAnimatedItems();
  Stats_Container->WarmupAnimatedItems();
}

void RaceRewardScreen::CooldownAnimatedItems() {
  // A clip still running would go on moving the items that are put in their end state here.
  Flow->Stop();
  mWinLoseBlock->CooldownAnimatedItems();
  mBonusBlock->CooldownAnimatedItems();
  Stats_Container->CooldownAnimatedItems();
}

// ---- Hints over the tiles

// A time under a round number of seconds is worth telling, the first time.
bool RaceRewardScreen::DoTweetNagDetection() {
  if (mRace->You.RaceTime <= 0) return false;
  float& told = Player().Sharing().BestTwitterNagTimeQtr;
  for (const float milestone : SocialController::NaggableMilestones) {
    // The first milestone that fits is taken, so their order matters. With 10, 11 and 12 a time of
    // 10.5 passes over 10 and tells 11. After that 11 and 12 aren't told again; only a time under
    // 10 is. A time equal to the milestone doesn't count.
    if (mRace->You.RaceTime >= milestone || (told > 0 && milestone >= told)) continue;
    told = milestone;
    const std::string seconds = std::to_string(RoundToInt(milestone));
    SocialController::SetNewSocialNagTrigger(SocialTriggers::QrtrMileMilestone, seconds);
    mTwitterNagger = BubbleManager::Instance()->ShowMessage(
        LocalisationManager::Format("TEXT_TWEETNAG_QTRMILE", seconds), true,
        {Tile(MenuItems::Share)->Owner(), {0, 0.29f, 0}}, true, 0.35f, 0.12f);  // clear of what he has earned
    return true;
  }
  return false;
}

void RaceRewardScreen::KillTwitterNagger() {
  KillHint(mTwitterNagger);
}

void RaceRewardScreen::ShowRestartNagger() {
  if (std::exchange(Player().Seen().MultiplayerTutorial_HasSeenRestartRaceTooltip, true)) return;
  mRestartNagger = BubbleManager::Instance()->ShowMessage(
      "TEXT_MULTIPLAYER_RESTART_RACE_TOOLTIP", false, {Tile(MenuItems::Restart)->Owner(), {0, 0.25f, -0.25f}},
      true, 0.25f);
}

Routine RaceRewardScreen::StopRecordingIn(float seconds) {
  co_await Seconds(seconds);
  // By the time the recording has stopped the screen may be gone. The recording is then thrown
  // away, unless the level-up screen is showing.
  VexaVideoCapture::StopRecording({nullptr, [screen = Ref(this)] {
                                     if (screen)
                                       screen->StoppedRecording();
                                     else if (VexaScreenManager::Instance()->CurrentScreen() !=
                                              ScreenID::LevelUp)
                                       VexaVideoCapture::ClearRecording();
                                   }});
}

void RaceRewardScreen::StoppedRecording() {
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  const bool beatCrew = mRace->You.IsWinner && event && (event->IsBossRace() || event->IsCrewRace());
  Tile(MenuItems::Share)->ShowNew(beatCrew || IsVideoShareAvailable());
  // Only confirming sets the flag here, so until then the popup can come up again after other
  // races.
  if (Player().Seen().SharingTutorial_VideoShareCompleted || !IsVideoShareAvailable()) return;
  PopUp popUp = PopUp::Named("Results/ShareVideo");
  popUp.ConfirmAction = +[] { Player().Seen().SharingTutorial_VideoShareCompleted = true; };
  Attention::Await({.Says = popUp, .At = ID()});
}

// ---- What the clips call

void RaceRewardScreen::Anim_WinLoseBlock_In() {
  // The flow plays on this screen, while the items belong to blocks built when it is created, so
  // the clips call here and the call is passed on.
  mWinLoseBlock->Anim_WinLoseBlock_In();
}
void RaceRewardScreen::Anim_WinloseBlock_WinnerCarIn() {
  mWinLoseBlock->Anim_WinloseBlock_WinnerCarIn();
}
void RaceRewardScreen::Anim_WinloseBlock_LoserCarIn() {
  mWinLoseBlock->Anim_WinloseBlock_LoserCarIn();
}
void RaceRewardScreen::Anim_WinloseBlock_BarFill() {
  mWinLoseBlock->Anim_WinloseBlock_BarFill();
}
void RaceRewardScreen::Anim_WinloseBlock_WinnerArrowIn() {
  mWinLoseBlock->Anim_WinloseBlock_WinnerArrowIn();
}
void RaceRewardScreen::Anim_WinloseBlock_LoserArrowIn() {
  mWinLoseBlock->Anim_WinloseBlock_LoserArrowIn();
}
void RaceRewardScreen::Anim_StampNewBest() {
  mWinLoseBlock->Anim_StampNewBest();
}
void RaceRewardScreen::Anim_WinLoseBlock_Slide() {
  mWinLoseBlock->Anim_WinLoseBlock_Slide();
}
void RaceRewardScreen::Anim_OnFinishPreSpyAnim() {
  AnimationUtils::PlayAnim(Flow, kSecondFlow);
}
void RaceRewardScreen::Anim_Bonus_Container() {
  mBonusBlock->Anim_Bonus_Container();
}
void RaceRewardScreen::Anim_Bonus(int line) {
  mBonusBlock->Anim_Bonus(line);
}
void RaceRewardScreen::Anim_Totals_AddBonus(int line) {
  mBonusBlock->Anim_Totals_AddBonus(line);
}
void RaceRewardScreen::Anim_Totals_Final() {
  mBonusBlock->Anim_Totals_Final();
}
void RaceRewardScreen::Anim_StatsIn() {
  Stats_Container->Anim_StatsIn();
}

void RaceRewardScreen::PauseBonusAnimation() {
  SetFlowSpeed(0);
}

void RaceRewardScreen::ResumeBonusAnimation() {
  SetFlowSpeed(1);
  // The container comes in with the resumed flow, without waiting for a clip to call it.
  mBonusBlock->Anim_Bonus_Container();
}

void RaceRewardScreen::SetFlowSpeed(float speed) {
  mAnimationsArePaused = speed == 0;
  LoadingInfo->SetActive(mAnimationsArePaused);
  // Both clips get the speed, as either may be the one playing; at 0 a clip keeps its place and
  // goes on from there.
  for (const char* clip : {kFirstFlow, kSecondFlow}) Flow->Find(clip)->Speed = speed;
}
