/*
 * Builds the dial from templates to suit the car's red line, and turns the needle after the revs.
 * Reset works out the range and the degrees for each rev, which the notches, the red zone and the
 * needle all rest on, so it must run before the first frame and again when maximumRevs changes. In
 * each frame the needle follows the revs with a slight lag, a tremble is added, and the sweep is
 * drawn up to it.
 */
#include "race_scene/hud/gauges/tacho.h"

#include "engine/kit/combined_pieces.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/template.h"
#include "engine/object/time.h"
#include "race_scene/hud/gauges/tacho_band.h"

COMPONENT(Tacho)

namespace {

constexpr float kRevsPerNumber = 1000;
constexpr float kIntoTheRed = 0.6f;  // how far into the red zone the needle points at the red line
constexpr float kSteadyRate = 100;   // revs in a second
constexpr float kTrembleFadeTime = 0.25f;
constexpr float kNeedleLag =
    0.015f;  // seconds: hides that the revs come in steps, which frames don't keep time with
constexpr float kNeedleZ = 0.1f, kDialZ = 0.2f;

}  // namespace

Vector3 Tacho::GetRotatedPosition(float angle, float radius, float z) {
  return {std::sin(angle * kDegrees) * radius, std::cos(angle * kDegrees) * radius, z};
}

// ---- The dial

void Tacho::Reset() {
  // The shown revs go too, or the needle would sink from where it last stood.
  currentRevs = mShownRevs = 0;
  // Up to a whole thousand: 7000 and 500 make 8000. Notches() reads it, so it is set before the
  // dial is built.
  mRevRange = std::ceil((maximumRevs + redlineRevs) / kRevsPerNumber) * kRevsPerNumber;
  const float redRevs = mRevRange - maximumRevs;
  // The needle turns a little further than the notches say, to stand clearly in the red at the red
  // line. With 7000 of 8000 revs it gets 240 / 8000 * 7600 / 7000 degrees for each, and so points
  // at 7600 when the revs are 7000.
  mDegreesPerRev = tachoRange / mRevRange * ((maximumRevs + kIntoTheRed * redRevs) / maximumRevs);
  // Takes away the former dial; otherwise a second Reset would lay a new one over it.
  for (SceneObject* part : std::exchange(mParts, {})) DestroyNow(part);
  BuildNotchesAndNumbers();
  BuildRedZone();
}

int Tacho::Notches() const {
  return numberIntermediateNotches * RoundToInt(mRevRange / kRevsPerNumber);
}

float Tacho::AngleOfNotch(int notch) const {
  // With 32 gaps over 240 degrees from -120, notch 16 is at 0, straight up.
  return tachoAngleOffset + tachoRange * static_cast<float>(notch) / static_cast<float>(Notches());
}

SceneObject* Tacho::NewPart(std::string name, float z) {
  auto* part = new SceneObject(std::move(name), Owner());
  part->SetLocalPosition(0, 0, z);
  return mParts.emplace_back(part);
}

void Tacho::BuildNotchesAndNumbers() {
  SceneObject *notchesParent = NewPart("Notches Parent", kDialZ),
              *numbersParent = NewPart("Numbers Parent", kDialZ);
  std::vector<SceneObject*> notches, numbers;
  // Up to and including the last, as there is one notch more than there are gaps.
  for (int i = 0; i <= Notches(); ++i) {
    const float angle = AngleOfNotch(i);
    const bool isLarge = i % numberIntermediateNotches == 0;
    SceneObject* notch =
        notches.emplace_back((isLarge ? notchTemplateLarge : notchTemplateSmall)->Build(notchesParent));
    notch->SetLocalPosition(GetRotatedPosition(angle, notchesRadius));
    // Angles here run clockwise but rotation runs the other way, hence the minus. The half turn
    // points the template's top at the middle of the dial.
    notch->SetLocalEuler({0, 0, 180 - angle});
    if (!isLarge) continue;
    const int thousands = i / numberIntermediateNotches;
    const Ref<TextSprite> number =
        numbers.emplace_back(numbersTemplate->Build(numbersParent))->Get<TextSprite>();
    number->Owner()->SetLocalPosition(GetRotatedPosition(angle, numbersRadius));
    number->Text = std::to_string(thousands);
    // The number at the red line itself keeps its colour: for 7000 the 7 does, and the 8 is
    // tinted.
    if (static_cast<float>(thousands) * kRevsPerNumber > maximumRevs) number->Tint = RedZoneNumbers;
  }
  CombinedPieces::Make(notches, UiPiece::PlainMaterial(), "GUI", notchesParent);
  CombinedPieces::Make(numbers, UiPiece::PlainMaterial(), "GUI", numbersParent);
}

void Tacho::BuildRedZone() {
  // Rounded down to a notch: 7100 revs with four notches to a thousand give 28.4, so the zone
  // starts at notch 28.
  const int first =
      TruncateToInt(static_cast<float>(numberIntermediateNotches) * maximumRevs / kRevsPerNumber);
  RedZone->Span(AngleOfNotch(first), AngleOfNotch(Notches()));
}

// ---- The needle

void Tacho::OnFrame() {
  if (Time::Delta() <= 0) return;
  // The power is the share of the old gap that remains, so the lag is the same at any frame rate.
  // A frame of a sixtieth of a second leaves about a third of it.
  mShownRevs = Lerp(currentRevs, mShownRevs, std::exp(-Time::Delta() / kNeedleLag));
  mNeedleAngle = (mShownRevs + Tremble()) * mDegreesPerRev + tachoAngleOffset;
  PlaceNeedle();
  // The needle can pass the end of the dial, since its degrees are stretched; the light stops
  // there.
  Sweep->Span(tachoAngleOffset, std::min(mNeedleAngle, tachoAngleOffset + tachoRange));
}

// Moves its own timers on, so it must be called once a frame.
float Tacho::Tremble() {
  mSinceChange += Time::Delta();
  // A frame without a step says nothing about the revs.
  if (currentRevs != mLastRevs || mSinceChange > Time::FixedDelta()) {
    // Measured over the time since the last change: after 0.02 seconds a difference below 2 revs
    // counts as steady.
    mIsSteady = std::abs(currentRevs - mLastRevs) < kSteadyRate * mSinceChange;
    mLastRevs = currentRevs;
    mSinceChange = 0;
  }
  // Fades in and out over a quarter of a second, so that the needle doesn't jump when the revs
  // settle or move off.
  mTrembleShare = MoveTowards(mTrembleShare, mIsSteady ? 1 : 0, Time::Delta() / kTrembleFadeTime);
  mTrembleTime += Time::Delta();
  const float width = Lerp(needleVibrationScaleMin, needleVibrationScaleMax, currentRevs / mRevRange);
  return std::sin(mTrembleTime * needleVibrationSpeed) * width * mTrembleShare;
}

void Tacho::PlaceNeedle() {
  const Vector3 place = GetRotatedPosition(mNeedleAngle, needlePositionOffset, kNeedleZ);
  TachoNeedle->SetLocalPosition(place);
  TachoNeedle->SetLocalEuler({0, 0, 360 - mNeedleAngle});
  // The offset isn't turned with the needle, so the shadow falls the same way at every angle.
  TachoNeedleShadow->SetLocalPosition(place + TachoNeedleShadowOffset);
  TachoNeedleShadow->SetLocalRotation(TachoNeedle->LocalRotation());
}
