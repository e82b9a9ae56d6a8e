/*
 * Places the ticks of a results table by column and sizes two progress bars. The bars are worked
 * out again on each frame from the public distance and positions, so a caller only has to set
 * those.
 */
#include "screens/spare/more_result_elements.h"

#include "audio/audio_manager.h"
#include "core/scene/scene_object_helper.h"
#include "engine/kit/sprite.h"

static constexpr float kFirstColumnX = 1.8f, kColumnWidth = 0.8f, kTickOffsetX = 0.3f, kTickOffsetY = 0.1f;

COMPONENT(RaceResultScreenRowData)
COMPONENT(RaceResultScreenTicks)
COMPONENT(RaceRewardProgress)

void RaceResultScreenTicks::OnCreate() {
  // Raises each tick once from its place in the template. SetPos changes only x, so this lasts.
  for (Sprite* tick : {RaceTimeSprite, TopSpeedSprite, TimeTo60Sprite, TimeTo100Sprite})
    SceneObjectHelper::SetLocalY(tick->Owner(), tick->Owner()->LocalPosition().y + kTickOffsetY);
}

void RaceResultScreenTicks::SetPos(Sprite& tick, int column) {
  // Brings back a tick that one of the Hide methods has switched off. Column 2 then lies at 2 *
  // 0.8 + 1.8 + 0.3 = 3.7.
  tick.SetEnabled(true);
  SceneObjectHelper::SetLocalX(tick.Owner(),
                               static_cast<float>(column) * kColumnWidth + kFirstColumnX + kTickOffsetX);
}

void RaceResultScreenTicks::HideTimeTo60Column() {
  TimeTo60Sprite->SetEnabled(false);
}

void RaceResultScreenTicks::HideTimeTo100Column() {
  TimeTo100Sprite->SetEnabled(false);
}

void RaceRewardProgress::Reset() {
  // A distance of 0, as before any race is set, gives an empty bar and no division by zero.
  const auto share = [this](float position) { return RaceDistance > 0 ? position / RaceDistance : 0; };
  SetBar(*HumanProgressMid, *HumanProgressRight, share(HumanPos), -0.1f);
  SetBar(*AIProgressMid, *AIProgressRight, share(AIPos), -0.1f);
  SetBar(*HumanProgressBackgroundMid, *HumanProgressBackgroundRight, RaceDistance, 0);
  SetBar(*AIProgressBackgroundMid, *AIProgressBackgroundRight, RaceDistance, 0);
}

void RaceRewardProgress::SetBar(Sprite& middle, Sprite& right, float fraction, float z) const {
  const float start = Owner()->LocalPosition().x, width = MaxBarWidth * Clamp01(fraction);
  middle.Owner()->SetLocalPosition(start, middle.Owner()->LocalPosition().y, z);
  // The right end follows the middle piece: a quarter of a bar 1 wide puts it 0.25 from the start.
  right.Owner()->SetLocalPosition(start + width, right.Owner()->LocalPosition().y, z);
  middle.SetSize(width, MaxBarHeight);
  right.SetHeight(MaxBarHeight);
}
