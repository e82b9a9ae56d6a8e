/*
 * Fits the frame to the width of the screen and draws a bar in it for each car. UpdateProgressAll
 * runs in every frame, but lays the frame out again just when the width has changed. The bars take
 * their length from the same MidWidth as the frame, so the two stay in line.
 */
#include "race_scene/hud/gauges/race_progress.h"

#include "engine/kit/screen_anchor.h"
#include "engine/kit/sprite.h"

COMPONENT(RaceProgress)

namespace {

constexpr float kOuterPiece = 0.48f, kInnerPiece = 0.355f;  // widths of the frame's pieces at either end
constexpr float kCap = 0.06f, kOverrun = 0.03f, kBarHeight = 0.14f;
constexpr float kHumanY = -0.08f, kOpponentY = 0, kBarZ = -0.1f;
constexpr float kFrameY = (kHumanY + kOpponentY) / 2;

}  // namespace

void RaceProgress::Reset() {
  // Hides the opponent's bar, so whoever has an opponent must show it after the Reset.
  DisplayOpponentProgess(false);
  UpdateProgressAll();
}

void RaceProgress::DisplayOpponentProgess(bool shown) {
  for (Sprite* piece : {AIProgress.Left, AIProgress.Mid, AIProgress.Right}) piece->SetShown(shown);
  OpponentLabel->SetActive(shown);
}

void RaceProgress::UpdateProgressAll() {
  // Must come before the bars, because MidWidth reads the stored width. That starts at 0, so the
  // first call lays out the frame.
  if (std::exchange(mScreenWidth, ScreenSizeInUnits().x) != ScreenSizeInUnits().x) LayOutFrame();
  DrawBar(HumanProgress, kHumanY, humanCarDistance);
  DrawBar(AIProgress, kOpponentY, opponentCarDistance);
}

float RaceProgress::MidWidth() const {
  // A screen 6 wide leaves 6 - 2 * 0.835 = 4.33.
  return mScreenWidth - 2 * (kOuterPiece + kInnerPiece);
}

void RaceProgress::LayOutFrame() {
  Mid->Owner()->SetLocalPosition(0, kFrameY, 0);
  Mid->SetWidth(MidWidth());
  // The window grows with the piece, so the picture keeps its scale at any width.
  Mid->Window = {0, 0, MidWidth() * kPixelsPerUnit, static_cast<float>(Mid->Picture->Height())};
  // For a width of 6 the joint is at 2.52. The inner piece takes 0.355 from there and ends at
  // 2.165, where the middle does.
  const float joint = mScreenWidth / 2 - kOuterPiece;
  for (Sprite* piece : {Left, MidLeft}) piece->Owner()->SetLocalPosition(-joint, kFrameY, 0);
  for (Sprite* piece : {MidRight, Right}) piece->Owner()->SetLocalPosition(joint, kFrameY, 0);
}

void RaceProgress::DrawBar(const ProgressBar& bar, float y, float metres) const {
  // Clamped, so that a car beyond the finish doesn't push its bar out of the frame. raceDistance
  // must not be 0. With a middle of 4.33, half the race gives 4.36 / 2 = 2.18.
  const float start = -MidWidth() / 2, length = (MidWidth() + kOverrun) * Clamp01(metres / raceDistance);
  bar.Left->Owner()->SetLocalPosition(start - kCap, y, kBarZ);
  bar.Mid->Owner()->SetLocalPosition(start, y, kBarZ);
  bar.Mid->SetSize(length, kBarHeight);
  bar.Right->Owner()->SetLocalPosition(start + length, y, kBarZ);
}
