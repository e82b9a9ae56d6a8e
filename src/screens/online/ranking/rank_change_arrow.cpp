/*
 * Shows a change of rank by tinting and turning one sprite, and measures how far its text may
 * reach.
 */
#include "screens/online/ranking/rank_change_arrow.h"

#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"

COMPONENT(RankChangeArrow)

void RankChangeArrow::SetRankChangeArrow(RankChangeType type, const std::string& text) {
  // In the order of RankChangeType.
  static constexpr struct {
    Colour Tint;
    float Turn;
  } kLooks[] = {{{1, 1, 1, 1}, 270}, {{0.42f, 0.88f, 0.26f, 1}, 0}, {{1, 0.3f, 0.25f, 1}, 180}};
  // The type is the index, so a new RankChangeType needs its look at the same place: DOWN is 2 and
  // gives red, turned by 180 degrees.
  const auto& look = kLooks[static_cast<size_t>(type)];
  Arrow->Tint = Text->Tint = look.Tint;
  Arrow->Owner()->SetLocalEuler({0, 0, look.Turn});
  Text->Text = text;
}

void RankChangeArrow::ShowRankChangeArrow(bool show) {
  Owner()->SetActive(show);
}

float RankChangeArrow::TextLeftEdgeXPos() const {
  return Text->Owner()->ToWorld({-Text->MaxWidth / 2, 0, 0}).x;
}
