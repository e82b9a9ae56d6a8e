/*
 * Draws a figure as a bar whose last part shows what an upgrade would change. Calibrate stores the
 * figures, and Apply turns them into colours, texts and the target lengths in mLengths. OnFrame
 * then moves mShownLengths towards that target, and LayOutFill places the pieces by the shown
 * lengths.
 */
#include "widgets/panels/stat_bar.h"

#include "core/scene/scene_object_helper.h"
#include "engine/base/text.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"

COMPONENT(StatBar)

using namespace SceneObjectHelper;

namespace {

constexpr float kPadding = 0.03f;

}  // namespace

void StatBar::SetTitle(const std::string& text) {
  title->Text = text;
}

void StatBar::Show(bool show) {
  Owner()->SetActive(show);
  // A width of 0 means that it was never calibrated, since Calibrate turns 0 away.
  if (show && mCalibration.Width != 0) Apply();
}

void StatBar::Calibrate(float width, float currentValue, float maxValue, float upgradeValue, bool upIsGood) {
  if (width == 0 || !Owner()->IsActive()) return;
  mCalibration = {width, currentValue, maxValue, upgradeValue, upIsGood};
  Apply();
}

void StatBar::Apply() {
  const auto& [width, current, most, upgrade, upIsGood] = mCalibration;
  const float inner = To2DP(width - 2 * kPadding);
  // The two end pieces of the fill take their widths out of the inner width; the rest is the
  // length that a full bar has.
  const float track = inner - mainLeft->Width() - mainRight->Width();
  background->SetWidth(track);
  SetLocalX(backgroundRight->Owner(), background->Owner()->LocalPosition().x + track);

  // However small a change is, it can be seen; and nothing leaves the track.
  constexpr float kSmallestChange = 0.01f;
  const auto lengthOf = [&](float value) { return most > 0 ? To2DP(track * Clamp01(value / most)) : 0; };
  // On a track of 1 with a maximum of 100, going from 60 to 70 gives a change of 0.1. An upgrade
  // too small to alter the length still gets 0.01.
  const float change =
      upgrade == 0 ? 0
                   : std::max(kSmallestChange, std::fabs(lengthOf(current + upgrade) - lengthOf(current)));
  // A loss is cut from the present length: 60 with -10 leaves 0.5 standing and 0.1 as the change.
  // A gain is added behind the full 0.6.
  const float stays = upgrade < 0 ? lengthOf(current) - change : lengthOf(current);
  // At 100 of 100 with +10, the change is the least 0.01, and the part that stays gives way to
  // 0.99 so that both fit the track.
  mLengths = {Clamp(stays, 0.0f, track - change), change};

  // Where less is better, a negative upgrade is the good one: both sides are then false, and so
  // equal.
  const Colour changeColour = (upgrade > 0) == upIsGood ? goodColour : badColour;
  mainLeft->Tint = mainCenter->Tint = barColour;
  mainDelta->Tint = mainRight->Tint = upgrade == 0 ? barColour : changeColour;
  LayOutFill();
  ShowTexts(changeColour);
}

void StatBar::ShowTexts(Colour change) {
  const auto& [width, current, most, upgrade, upIsGood] = mCalibration;
  // The figure shown already includes the upgrade; the change stands beside it without its sign,
  // as the arrow tells the direction.
  currentText->Text = Format("{0}", current + upgrade);
  const float right = width - 2 * kPadding;
  SetLocalX(currentText->Owner(), right);

  const bool showsChange = upgrade != 0 && showArrows;
  upgradeText->Owner()->SetActive(showsChange);
  arrowUp->Owner()->SetActive(showsChange && upgrade > 0);
  arrowDown->Owner()->SetActive(showsChange && upgrade < 0);
  upgradeText->Text = Format("{0}", std::fabs(upgrade));
  upgradeText->Tint = arrowUp->Tint = arrowDown->Tint = change;
  // The row is laid out from the right, so each text must be set before its width places the next
  // piece to the left.
  const float changeRight = To2DP(right - currentText->Width() - 2 * kPadding);
  SetLocalX(upgradeText->Owner(), changeRight);
  for (Sprite* arrow : {arrowUp, arrowDown}) SetLocalX(arrow->Owner(), changeRight - upgradeText->Width());
}

void StatBar::OnFrame() {
  constexpr float kPace = 9, kArrived = 0.002f;
  if (mShownLengths == mLengths) return;
  // The exponential makes the pace independent of the frame rate: after 0.1 seconds about 59% of
  // the way is done, in one frame or in several.
  mShownLengths = Lerp(mShownLengths, mLengths, 1 - std::exp(-kPace * Time::RealDelta()));
  // Easing alone would keep creeping closer; the jump at the end makes the lengths equal, and the
  // check above then ends the work.
  if (glm::distance(mShownLengths, mLengths) < kArrived) mShownLengths = mLengths;
  LayOutFill();
}

void StatBar::LayOutFill() {
  const float start = mainCenter->Owner()->LocalPosition().x;
  mainCenter->SetWidth(mShownLengths.x);
  mainDelta->SetWidth(mShownLengths.y);
  mainDelta->Owner()->SetActive(mShownLengths.y > 0);
  SetLocalX(mainDelta->Owner(), start + mShownLengths.x);
  SetLocalX(mainRight->Owner(), start + mShownLengths.x + mShownLengths.y);
}
