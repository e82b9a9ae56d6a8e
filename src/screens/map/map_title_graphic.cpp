/*
 * Fits the two texts, then lays seven pieces outward from the centre, mirrored left and right. All
 * the widths and positions hang on the width of the fitted objective, so the texts come first.
 */
#include "screens/map/map_title_graphic.h"

#include "core/scene/scene_object_helper.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"
#include "widgets/texts/fit_text.h"

COMPONENT(MapTitleGraphic)

void MapTitleGraphic::Initialise(const std::string& tier, const std::string& objective, float maxWidth) {
  constexpr float kCentre = 0.8f, kCap = 0.08f, kTab = kCentre / 2, kTop = 0.05f, kRow = 0.32f;
  TierString->Text = ToUpper(tier);
  LocalisationManager::AdjustText(*TierString, kCentre);
  FitText(*ObjectiveString, objective, ObjectiveSize, maxWidth);

  // Each side gets half of what the text needs beyond the tab and a margin of 0.1. For a width of
  // 1.7 the quarter is 0.2 and the extender 0.4. The quarter is what gets rounded, because half an
  // extender is used as an offset below.
  const float extender =
      std::max(2 * SceneObjectHelper::To2DP((ObjectiveString->Width() - kCentre - 0.1f) / 4), 0.0f);
  // Without an objective only the tab is left, in the place of its line.
  const bool hasLine = !objective.empty();
  // With an objective, tall pieces are 0.64 high at 0.05 and flat ones 0.32 high at -0.27. Without
  // one, tall pieces take the flat ones' height and place and show just half of their picture.
  const auto place = [hasLine](Sprite* piece, float x, float width, bool isTall) {
    const auto half = static_cast<float>(piece->Picture->Height()) / 2;
    piece->SetShown(isTall || hasLine);
    piece->SetSize(width, isTall && hasLine ? 2 * kRow : kRow);
    piece->Owner()->SetLocalPosition(x, isTall && hasLine ? kTop : kTop - kRow, 0);
    if (isTall)
      piece->Window = hasLine ? Rect() : Rect{0, half, static_cast<float>(piece->Picture->Width()), half};
  };
  SceneObjectHelper::SetLocalY(TierString->Owner(), hasLine ? -0.15f : -0.15f - kRow);
  place(Left, -kTab - kCap - extender, kCap, false);
  place(LeftExtender, -kTab - kCap - extender / 2, extender, false);
  place(CenterLeft, -kTab, kCap, true);
  place(Center, 0, kCentre, true);
  place(CenterRight, kTab, kCap, true);
  place(RightExtender, kTab + kCap + extender / 2, extender, false);
  place(Right, kTab + 2 * kCap + extender, kCap, false);
}
