/*
 * Shows a car's tier and index on a badge made of four pieces. mColours keeps the base colour of
 * each piece in the order of Parts(), and SetAlpha and SetBrightness both start from it. Repeated
 * calls therefore don't add up, and the later of the two replaces what the earlier one did.
 */
#include "widgets/panels/car_stats_elem.h"

#include "cars/car_info.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "widgets/panels/ui_colours.h"

COMPONENT(CarStatsElem)

std::array<UiPiece*, 4> CarStatsElem::Parts() const {
  return {ColouredBackground.Get(), Background.Get(), txtClass.Get(), txtPI.Get()};
}

void CarStatsElem::OnCreate() {
  for (size_t i = 0; i < mColours.size(); ++i) mColours[i] = Parts()[i]->Tint;
}

void CarStatsElem::Set(eCarTier tier, const std::string& customText) {
  txtClass->Text = CarInfo::TierStringShort(tier, true);
  txtPI->Text = customText;
  txtPI->Owner()->SetActive(true);
  // The stored colour must change with the tint, or the next SetAlpha or SetBrightness would bring
  // back the former tier's colour.
  ColouredBackground->Tint = mColours[0] = UIColours::GetMainTierColour(tier);
}

void CarStatsElem::SetTierOnly(eCarTier tier) {
  Set(tier, "");
  txtPI->Owner()->SetActive(false);
}

void CarStatsElem::SetAlpha(float alpha) {
  for (size_t i = 0; i < mColours.size(); ++i) Parts()[i]->Tint = mColours[i].WithAlpha(alpha);
}

void CarStatsElem::SetBrightness(float brightness) {
  for (size_t i = 0; i < mColours.size(); ++i)
    Parts()[i]->Tint = (mColours[i] * brightness).WithAlpha(mColours[i].A);
}

void CarStatsElem::SetPositionWithTopLeftAnchor(float x, float y) {
  // The object's origin is taken as the badge's centre, hence half the width to the right and half
  // the height down.
  Owner()->SetLocalPosition(x + Width() / 2, y - Background->Height() / 2, Owner()->LocalPosition().z);
}

void CarStatsElem::SetClipPos(float clipPos) {
  for (UiPiece* part : Parts()) part->OwnMaterial()->SetFloat("_ClipPos", clipPos);
}

float CarStatsElem::Width() const {
  return Background->Width();
}
