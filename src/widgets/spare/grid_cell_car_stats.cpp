/*
 * Takes a cell's text apart into a label for the left and a tier and index for the badge on the
 * right.
 */
#include "widgets/spare/grid_cell_car_stats.h"

#include "core/scene/scene_object_helper.h"
#include "core/scene/template_placeholder.h"
#include "engine/base/text.h"
#include "engine/kit/text_sprite.h"
#include "widgets/panels/car_stats_elem.h"

COMPONENT(GridCellCarStats)

void GridCellCarStats::SetWidth(float width) {
  GridCellBase::SetWidth(width);
  Stats->Owner()->SetLocalPosition(width / 4 - 0.01f, -0.01f, -0.01f);
  TextField->Owner()->SetLocalPosition(-width / 4, -0.01f, -0.01f);
}

void GridCellCarStats::SetText(const std::string& text) {
  const Ref badge = Stats->GetBehaviourOnTemplate<CarStatsElem>();
  const std::vector<std::string> parts = Split(text, "_");
  if (parts.size() != 3) return badge->Set(eCarTier::TIER_1, 0);
  // "Name_2_450" gives tier value 2 and index 450. "Name_9_x" is held to tier value 4, and its
  // index becomes -1, which hides the badge and centres the label.
  const int index = ParseInt(parts[2]).value_or(-1);
  badge->Set(static_cast<eCarTier>(std::clamp(ParseInt(parts[1]).value_or(0), 0, 4)), index);
  badge->Show(index >= 0);
  SceneObjectHelper::SetLocalX(TextField->Owner(), index < 0 ? 0 : -Width() / 4);
  GridCellBase::SetText(parts[0]);
}
