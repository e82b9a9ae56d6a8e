/*
 * Lays out the pieces of a tile and switches them with its state. BaseCreate shows the tile,
 * stores its options and sizes it; from then on AdjustForNewPressedState lights the pieces behind
 * a press. A click on the button comes in through OnClick, which passes it on as a tap.
 */
#include "ui/lists/generic_list_item.h"

#include "audio/audio_manager.h"
#include "core/scene/scene_object_helper.h"
#include "engine/kit/button.h"
#include "engine/kit/sprite.h"

COMPONENT(GenericListItem)

namespace {

void ShowPieces(bool show, std::initializer_list<Sprite*> pieces) {
  for (Sprite* piece : pieces) piece->Owner()->SetActive(show);
}

}  // namespace

void GenericListItem::BaseCreate(float width, Options options) {
  Show();
  // The target is given by name, so the string must match the method listed under METHODS in the
  // header.
  Button->SetTarget(this, "OnClick");
  Button->Owner()->SetName("Button: " + Owner()->Name());
  // A tile's edges stay straight, also at the ends of a row.
  mOptions = static_cast<Options>(options & ~(RoundLeft | RoundRight));
  SetWidth(width);
  // Show has set the dividers already, but from the options of the tile's previous use.
  ShowPieces(Has(ShowLeftDivider), {LeftSpacer});
  ShowPieces(Has(ShowRightDivider), {RightSpacer});
  AdjustForNewPressedState();
  GreyOutThisItem(false);
}

void GenericListItem::SetWidth(float width) {
  // Sizes come before places, because the places are worked out from the new widths. CentralSprite
  // is never shown, but its height and width still govern the layout.
  const float height = CentralSprite->Height();
  Button->SetSize(width, height);
  CentralSprite->SetSize(width - LeftSpacer->Width() - 0.03f - RightSpacer->Width(), height);
  // The 0.02 extra lets the middle of the light overlap its side pieces by 0.01 each.
  CentralSpriteHit->SetSize(width - LeftSpacerHit->Width() - RightSpacerHit->Width() + 0.02f, height);
  const float half = CentralSprite->Width() / 2, halfHit = CentralSpriteHit->Width() / 2;
  SceneObjectHelper::SetLocalX(LeftSpacer->Owner(), -half - 0.05f);
  SceneObjectHelper::SetLocalX(RightSpacer->Owner(), half + 0.05f);
  SceneObjectHelper::SetLocalX(LeftSpacerHit->Owner(), -halfHit);
  SceneObjectHelper::SetLocalX(RightSpacerHit->Owner(), halfHit);
  SceneObjectHelper::SetLocalX(LeftEdge->Owner(), -half - LeftSpacer->Width() + 0.005f);
  SceneObjectHelper::SetLocalX(RightEdge->Owner(), half + RightSpacer->Width() - 0.005f);
}

void GenericListItem::Show() {
  Pressed = false;
  Button->Owner()->SetActive(true);
  Button->SetEnabled(true);
  Button->SetDisabled(false);
  ShowPieces(false, {CentralSprite, CentralSpriteHit, LeftSpacerHit, RightSpacerHit, LeftEdge, RightEdge});
  ShowPieces(Has(ShowLeftDivider), {LeftSpacer});
  ShowPieces(Has(ShowRightDivider), {RightSpacer});
  _thisIsDisabled = false;
}

void GenericListItem::Hide() {
  Pressed = false;
  Button->Owner()->SetActive(false);
  ShowPieces(false, {CentralSprite, CentralSpriteHit, LeftSpacer, RightSpacer, LeftSpacerHit, RightSpacerHit,
                     LeftEdge, RightEdge});
}

void GenericListItem::AdjustForNewPressedState() {
  const bool isLit = Pressed && !_thisIsGreyedOut && !_thisIsDisabled;
  ShowPieces(isLit && Has(RoundLeft), {LeftEdge});
  ShowPieces(isLit && Has(RoundRight), {RightEdge});
  ShowPieces(isLit, {CentralSpriteHit, LeftSpacerHit, RightSpacerHit});
}

void GenericListItem::OnClick() {
  // A greyed out tile makes no sound, but its tap is still sent, so listeners have to check for
  // themselves.
  if (!IsThisGreyedOut()) AudioManager::PlaySound(AudioEvent::Frontend_Forward);
  InvokeTapEvent();
}
