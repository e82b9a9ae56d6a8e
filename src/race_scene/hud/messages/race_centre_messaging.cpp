/*
 * Runs the countdown as a small state machine in fixed steps, and animates whatever text is up by
 * the frame. ShowText is where the two meet: it sets the text and starts its age at 0, and
 * OnLateFrame works out size and opacity from that age. Reset must come first, since it fetches
 * the text sprite and the translated words. The win or lose text leaves the countdown's states,
 * and the steps don't lead out of it.
 */
#include "race_scene/hud/messages/race_centre_messaging.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "core/scene/scene_object_helper.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "handover/race.h"
#include "race_scene/hud/race_hud_animator.h"
#include "texts/localisation_manager.h"

COMPONENT(RaceCentreMessaging)

namespace {

// A text zooms in from this size, stays, and then stretches to this width while it fades.
constexpr float kLargest = 4;
// A countdown number is up for 0.2 + 0.5 + 0.15 = 0.85 seconds, and so is gone before the next one
// at the default pace of a second.
constexpr float kZoomTime = 0.2f, kStretchTime = 0.15f;
constexpr float kCountdownHoldTime = 0.5f;
constexpr float kShadeWidening = 1.6f;

}  // namespace

void RaceCentreMessaging::Reset() {
  mState = eState::WAITING;
  mTimer = 0;
  mCountdownValue = countdownFromNumber;
  mText = Get<TextSprite>();
  RaceHUDMessageColor::SetColor(mText->OwnMaterial(), CountdownNumberColor);
  mText->SetShown(false);
  mText->Text.clear();
  mGo = LocalisationManager::Translate("TEXT_COUNTDOWN_GO");
  mWin = LocalisationManager::Translate("TEXT_HUD_MESSAGE_YOU_WIN");
  mLose = LocalisationManager::Translate("TEXT_HUD_MESSAGE_YOU_LOSE");
}

// ---- The countdown

void RaceCentreMessaging::OnFixedStep() {
  if (Handover::Pause.isGamePaused || IsWaiting()) return;
  mTimer += Time::FixedDelta();
  if (mState == eState::LEAD_IN && mTimer > LeadInTime) {
    mState = eState::LIGHTCOUNTDOWN;
    // Just past the limit, or the first number would wait for another whole interval. By default 3
    // comes after about one second, 2 and 1 after two and three, and the start after four.
    mTimer = BetweenLightsTime + 0.01f;  // the first number comes with the next step
  } else if (mState == eState::LIGHTCOUNTDOWN && mTimer > BetweenLightsTime) {
    mTimer = 0;
    // The value is lowered as a number is shown, so it is 0 once the 1 has been up. The timer was
    // cleared just above, which also starts the time of GREEN.
    mCountdownValue != 0 ? ShowNumber() : ShowGo();
  } else if (mState == eState::GREEN && mTimer > GreenTime) {
    mState = eState::FINISHED;
    mTimer = 0;
  } else if (mState == eState::FINISHED) {
    // One step after GREEN ends, everything is put back so that StartCountdown can be called
    // again.
    mText->SetShown(false);
    mState = eState::WAITING;
    mCountdownValue = countdownFromNumber;
  }
}

void RaceCentreMessaging::ShowNumber() {
  ShowText(std::to_string(mCountdownValue--), CountdownNumberColor, kCountdownHoldTime, CountdownHeight);
  AudioManager::PlaySound(AudioEvent::HUD_Countdown);
}

void RaceCentreMessaging::ShowGo() {
  // Goes out ahead of the text and the sound, and before the state becomes GREEN.
  FireStartRaceFromTrafficLightsEvent();
  ShowText(mGo, CountdownGoColor, kCountdownHoldTime, CountdownHeight);
  mState = eState::GREEN;
  AudioManager::PlaySound(AudioEvent::HUD_Go);
  Owner()->GetAbove<RaceHUDAnimator>()->DismissThrottle();
}

// ---- The text

void RaceCentreMessaging::ShowWinLoseText(bool isWinner) {
  mState = eState::WIN_LOSE;
  ShowText(isWinner ? mWin : mLose, isWinner ? WinColor : LoseColor, WinLoseTextTime, WinLoseHeight);
}

void RaceCentreMessaging::HideWinLoseText() {
  mText->SetShown(false);
}

void RaceCentreMessaging::ShowText(const std::string& text, eName colour, float holdTime, float height) {
  RaceHUDMessageColor::SetColor(mText->OwnMaterial(), colour);
  mText->Text = text;
  mText->SetShown(true);
  // The shade is moved on its own, as it isn't scaled with the text.
  for (SceneObject* object : {Owner(), Shade->Owner()}) SceneObjectHelper::SetLocalY(object, height);
  // Needs the new text, whose width it measures. A text 1 wide and a shade 0.2 high give 1.6 + 0.1
  // = 1.7.
  Shade->SetWidth(mText->Width() * kShadeWidening + Shade->Height() / 2);
  mTextAge = 0;
  mHoldTime = holdTime;
}

// By the frame and not by the step, so that it moves smoothly.
void RaceCentreMessaging::OnLateFrame() {
  // Until the first Reset there is no text, and the shade stays hidden.
  Shade->SetShown(mText && mText->IsShown());
  if (!Shade->IsShown()) return;
  mTextAge += Time::Delta();
  const float zoomed = Clamp01(mTextAge / kZoomTime);
  // With a hold of 0.5 the stretch runs from 0.7 to 0.85 seconds. A hold of 0 never stretches, so
  // such a text stays until it is hidden.
  const float stretched = mHoldTime > 0 ? Clamp01((mTextAge - kZoomTime - mHoldTime) / kStretchTime) : 0;
  const float size = Lerp(kLargest, 1.0f, zoomed);
  // Zooming scales both ways, while the stretch widens it alone: halfway through, the text is 2.5
  // times as wide and no taller.
  Owner()->SetLocalScale({size * Lerp(1.0f, kLargest, stretched), size, 1});
  // Squared, so that it fades faster than it widens: halfway through the stretch a quarter of the
  // opacity is left.
  Shade->Tint.A = mText->Tint.A = zoomed * (1 - stretched) * (1 - stretched);
  if (stretched >= 1) mText->SetShown(false);
}
