/*
 * Sizes a cell's background, sets its text and can show a sign before the word. Set the width
 * first: AlignTextLeft and a text with a sign work out their places from it once, and a later
 * SetWidth doesn't move them.
 */
#include "widgets/tiles/grid_cells.h"

#include "core/scene/scene_object_helper.h"
#include "engine/base/text.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "widgets/panels/car_stats_elem.h"

COMPONENT(GridCellBase)
COMPONENT(GridCellSimple)

static constexpr float kIndent = 0.1f;

void GridCellBase::SetWidth(float width) {
  mWidth = width;
  if (!Bg) return;
  Bg->SetSize(width, Height);
  Bg->Tint = BgColour;
}

const std::string& GridCellBase::Text() const {
  return TextField->Text;
}
void GridCellBase::SetText(const std::string& text) {
  TextField->Text = text;
}

void GridCellBase::AlignTextLeft() {
  // A cell of width 1 has its left edge at -0.5, so the text begins at -0.4.
  SceneObjectHelper::SetLocalX(TextField->Owner(), kIndent - mWidth / 2);
  TextField->Alignment = TextAlignment::Left;
  TextField->Anchor = AnchorPoint::MiddleLeft;
}

void GridCellSimple::SetText(const std::string& text) {
  const std::vector<std::string> parts = Split(text, "_");
  // "TICK_Done" has two parts and shows the sign with "Done"; "TICK_All_Done" has three and is
  // shown whole.
  const bool hasSign = arrowAnim && parts.size() == 2 && (parts[0] == "YELLOWARROW" || parts[0] == "TICK");
  GridCellBase::SetText(hasSign ? parts[1] : text);
  if (arrowAnim) arrowAnim->SetShown(hasSign);
  if (!hasSign) return;
  arrowAnim->ShowFrame(parts[0] == "TICK" ? 1 : 0, "Main");
  SceneObjectHelper::SetLocalX(arrowAnim->Owner(), kIndent - Width() / 2);
}
