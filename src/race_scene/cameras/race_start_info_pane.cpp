#include "race_scene/cameras/race_start_info_pane.h"

#include "engine/kit/text_sprite.h"

COMPONENT(RaceStartInfoPane)

void RaceStartInfoPane::Populate(const std::string& name, const std::string& carName, eCarTier tier,
                                 int ppIndex) {
  Name->Text = name;
  Car->Text = carName;
  // STAND-IN: there is no badge for tier and index yet.
  SetAlpha(1);
}

void RaceStartInfoPane::SetAlpha(float alpha) {
  Name->Tint.A = Car->Tint.A = alpha;
  for (UiPiece* piece : Background->GetAllBelow<UiPiece>(true)) piece->Tint.A = 0.8f * alpha;
}
