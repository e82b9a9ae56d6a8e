/*
 * Paints a swatch in two colours and answers taps on it. The padlock icon is itself the lock
 * state: IsLocked asks whether it is shown, so OnActivate, which hides it, also unlocks the
 * swatch.
 */
#include "widgets/tiles/colour_swatch_list_item.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "engine/kit/button.h"

COMPONENT(ColourSwatchListItem)

void ColourSwatchListItem::Create(Colour colour1, Colour colour2, int colourIndex) {
  mColour1 = colour1;
  mColour2 = colour2;
  mIndex = colourIndex;
  Material* paint = Swatch->OwnMaterial();
  paint->SetColour("_TintRed", colour1);
  paint->SetColour("_TintGreen", colour2);
  Pressed = false;
  Button->SetTarget(this, "OnClick");
}

void ColourSwatchListItem::OnClick() {
  InvokeTapEvent();
  // A locked swatch still sends its tap event; just the sound is left out.
  if (!IsLocked()) AudioManager::PlaySound(AudioEvent::Garage_PaintChange);
}

void ColourSwatchListItem::OnFrame() {
  PressableListItem::OnFrame();
  // Carries the item's opacity over to the swatch, leaving red, green and blue as they are.
  Swatch->Tint.A = Opacity();
}

void ColourSwatchListItem::AdjustToBe(BaseRuntimeControl::State state) {
  PressableListItem::AdjustToBe(state);
  if (state == BaseRuntimeControl::State::Active) Pressed = false;
}

void ColourSwatchListItem::Show() {
  Pressed = false;
  _thisIsDisabled = false;
}

void ColourSwatchListItem::OnActivate() {
  PressableListItem::OnActivate();
  LockedIcon->SetShown(false);
  NewIcon->SetShown(false);
}
