/*
 * Plays the level-up show and pays out when the player collects. OnActivate blocks the navigation
 * bar, lowers the music, fills the texts and starts Celebrate, a coroutine that fills the bar,
 * fades the number, pauses and brings on the medal, noting its stage in mState. The buttons are
 * disabled until Explode, and CollectRewardAction goes through only in the Finished state.
 * OnDeactivate ends the shake and gives the navigation bar back.
 */
#include "screens/results/level_up_screen.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "core/metrics_log.h"
#include "core/scene/animation_utils.h"
#include "core/scene/scene_object_helper.h"
#include "engine/draw/clips/animation.h"
#include "engine/draw/particles.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "handover/level_up.h"
#include "profile/xp_database.h"
#include "social/screenshot_capture.h"
#include "social/social_controller.h"
#include "texts/localisation_manager.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/stack/vexa_screen_manager.h"
#include "ui/timelines/tween.h"
#include "visuals/flares/flare_manager.h"
#include "visuals/flares/full_screen_flash.h"
#include "widgets/bars/common_ui.h"

COMPONENT(LevelUpScreen)

using State = BaseRuntimeControl::State;
using SceneObjectHelper::SetLocalX;

void LevelUpScreen::OnActivate(bool) {
  CommonUI::Instance()->NavBar()->DisableAllButtonOperability();
  const Ref audio = AudioManager::Instance();
  // Lowered without a delay; Explode brings it back to 1.
  audio->FadeMusicForSFX(audio->LevelUpMusicFadeLevel, audio->LevelUpMusicFadeDuration, 0);
  ShowTexts();
  SetUpButtons();
  StartRoutine(Celebrate());
}

void LevelUpScreen::OnDeactivate() {
  mShake.End();
  CommonUI::Instance()->NavBar()->EnableAllButtonOperability();
}

void LevelUpScreen::ShowTexts() {
  constexpr float kMedalsFace = 0.54f;
  Title->Text = LocalisationManager::Translate("TEXT_LEVEL_UP_CONGRATULATIONS_TITLE");
  SubTitle->Text = LocalisationManager::Translate("TEXT_LEVEL_UP_CONGRATULATIONS_SUB_TITLE_1");
  LevelText->Text = LocalisationManager::Translate("TEXT_UI_XP_LEVEL");
  CoinNumber->Text = std::to_string(Handover::LevelUp.AfterLevel);
  LocalisationManager::AdjustText(*CoinNumber, kMedalsFace);
  // Here the amount is only shown. CollectRewardAction takes the sum it logs from the levelling up
  // itself.
  GoldNumber->Text = "+" + std::to_string(XPDatabase::Instance().CalculateGoldReward());
}

void LevelUpScreen::SetUpButtons() {
  SetButtonsState(State::Disabled);
  SetShareButtonString();
  SocialController::OnGivenSocialReward.Add(this, &LevelUpScreen::SetShareButtonString);
  // The buttons leave the picture while a screenshot is posed, and come back when the callback's
  // flag is false.
  ScreenshotCapture::Poses.Add(this, &LevelUpScreen::HideButtons);
}

void LevelUpScreen::SetButtonsState(State state) {
  CollectButton->SetCurrentState(state);
  TwitterButton->SetCurrentState(state);
}

void LevelUpScreen::HideButtons(bool hide) {
  // This switches the objects and leaves the controls' states alone, so buttons that were disabled
  // are not enabled by coming back.
  for (DummyTextButton* button : {&*CollectButton, &*TwitterButton}) button->Owner()->SetActive(!hide);
}

void LevelUpScreen::SetShareButtonString() {
  TwitterButton->SetText("TEXT_MENU_ICON_SHARE", false, true);
}

// ---- The show

Routine LevelUpScreen::Celebrate() {
  AudioManager::PlaySound(AudioEvent::Misc_LevelUp);
  mState = LevelUpState::ProgressBar;
  co_await FillBar();
  mState = LevelUpState::HideNumber;
  co_await HideNumber();
  mState = LevelUpState::Pause;
  // HideNumber has just made the text opaque again, so the new level has to be written before the
  // wait, or the old number would stand there through the pause.
  ShowNumber(Handover::LevelUp.AfterLevel);
  co_await Seconds(WaitBeforeExplosion);
  mState = LevelUpState::Explosion;
  Explode();
  mState = LevelUpState::Finished;
}

// The number stops one short of the new level.
Routine LevelUpScreen::FillBar() {
  const auto [before, after] = Handover::LevelUp;
  AnimationUtils::PlayAnim(LevelUpAnimation, "LevelUp");
  Flare->InitialiseAnimation(BarFront(), Bar->LocalPosition().y);
  ShowBarEffects(true);
  for (;;) {
    // The clip moves BarPosition, and the loop ends only at 1. If the clip stopped at 0.98, the
    // loop would never end without this.
    if (!LevelUpAnimation->IsPlaying()) BarPosition = 1;  // wherever its clip has left it
    ProgressBar->OwnMaterial()->SetFloat("_Progress", BarPosition);
    // From level 3 to 5 the number goes from 3 to 4, changing around the middle of the bar. From 4
    // to 5 both ends are 4, so it stands still.
    ShowNumber(RoundToInt(Lerp(static_cast<float>(before), static_cast<float>(after - 1), BarPosition)));
    SetLocalX(Front, BarFront());
    Flare->UpdateAnimation(BarFront());
    // Tested after the drawing, so that the full bar is set before the loop is left.
    if (BarPosition >= 1) break;
    co_await NextFrame();
  }
  ShowBarEffects(false);
}

Routine LevelUpScreen::HideNumber() {
  co_await Tween::Play({.Length = WaitHide, .Apply = [this](float share) {
                          ChangingNumber->Tint.A = 1 - share;
                          Flare->FadeColorsDelta(share);
                          Flare->UpdateColors();
                        }});
  Flare->Hide();
  // The same text shows the new level next, so its fade has to be undone.
  ChangingNumber->Tint.A = 1;
}

void LevelUpScreen::Explode() {
  Bar->SetActive(false);
  ChangingNumber->Owner()->SetActive(false);
  SubTitle->Text = LocalisationManager::Translate("TEXT_LEVEL_UP_CONGRATULATIONS_SUB_TITLE_2");
  // The flash served the bar before this. Its state is chosen before it starts, so that it plays
  // as the explosion.
  Flash->SwitchToExplosionState();
  Flash->StartFlashAnimation();
  mShake.Start(CurveControlShake);
  Coin->Owner()->SetActive(true);
  AnimationUtils::PlayAnim(Coin);
  for (ParticleSystem* explosion : Explosions) explosion->Play();
  // Celebrate sets Finished right after this method, with no wait between, so a press on the
  // enabled button finds the reward ready.
  SetButtonsState(State::Active);
  const Ref audio = AudioManager::Instance();
  audio->FadeMusicForSFX(1, audio->LevelUpMusicFadeDuration, audio->LevelUpMusicFadeDelay);
}

// With the word before it, it stands in the middle.
void LevelUpScreen::ShowNumber(int level) {
  constexpr float kGap = 0.1f;
  ChangingNumber->Text = std::to_string(level);
  // This is the number's left edge when word, gap and number are centred as one. A word 1.1 wide
  // and a number 0.4 wide take 1.6 in all, from -0.8 to 0.8, and the number starts at 0.4. It is
  // worked out at each change, as digits change the width.
  SetLocalX(ChangingNumber->Owner(), (LevelText->Width() + kGap - ChangingNumber->Width()) / 2);
}

void LevelUpScreen::ShowBarEffects(bool show) {
  for (SceneObject* glow : BarGlows) glow->SetActive(show);
  for (ParticleSystem* particles : BarParticles) show ? particles->Play() : particles->Stop();
  Flash->SwitchToProgressBarState();
  show ? Flash->StartFlashAnimation() : Flash->StopFlashAnimation();
}

float LevelUpScreen::BarFront() const {
  // Measured from the bar's middle: with a width of 4, position 0 gives -2, 0.25 gives -1 and 1
  // gives 2.
  return (BarPosition - 0.5f) * ProgressBar->Width();
}

// ---- The buttons

void LevelUpScreen::CollectRewardAction() {
  // Reads and resets in one step. The first press in Finished goes through and leaves Initial
  // behind, so a second one before the screen has gone returns here and pays nothing.
  if (std::exchange(mState, LevelUpState::Initial) != LevelUpState::Finished) return;
  CommonUI::Instance()->GetXPStats()->StopGlowPulse();
  int gold = 0;
  // The call hands the amount back through its argument, so it has to come before the log entry
  // that reports it.
  XPDatabase::Instance().LevelUpPlayerToXP(gold);
  AudioManager::PlaySound(AudioEvent::Frontend_Purchase);
  Log::AnEvent(Events::LevelUp, {{Parameters::DGld, std::to_string(gold)}});
  VexaScreenManager::Instance()->PopScreen();
}

void LevelUpScreen::OnShareButton() {
  SocialController::OnShareButton(SocialController::MessageType::LEVEL_UP,
                                  std::to_string(Handover::LevelUp.AfterLevel), false);
}
