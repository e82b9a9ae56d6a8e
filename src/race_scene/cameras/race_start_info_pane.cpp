#include "race_scene/cameras/race_start_info_pane.h"

#include "core/scene/ui_helpers.h"
#include "engine/kit/text_sprite.h"
#include "widgets/panels/car_stats_elem.h"

COMPONENT(RaceStartInfoPane)

static constexpr int kAfterGlare =
    DrawQueue::Transparent + 50;  // the queue in which no lamp shines through it

void RaceStartInfoPane::Populate(const std::string& name, const std::string& carName, eCarTier tier,
                                 int ppIndex) {
  Name->Text = name;
  Car->Text = carName;
  CarStats->Set(tier, ppIndex);
  // The badge is made for the flat screen, where depth says what covers what. Seen at an angle, it doesn't.
  CarStats->Owner()->SetLayerOfAll("Default");
  for (UiPiece* piece : CarStats->Owner()->GetAllBelow<UiPiece>())
    piece->Order = Name->Order + RoundToInt(-piece->Owner()->LocalPosition().z * 1000);
  for (UiPiece* piece : Owner()->GetAllBelow<UiPiece>()) piece->OwnMaterial()->SetQueue(kAfterGlare);
  SetAlpha(1);
}

void RaceStartInfoPane::SetAlpha(float alpha) {
  Name->Tint.A = Car->Tint.A = alpha;
  UIHelpers::SetAlphaOfPieces(*Background, 0.8f * alpha);
  CarStats->SetAlpha(alpha);
}
