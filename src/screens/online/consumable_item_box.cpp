/*
 * Shows a face by using the consumable's enum value as frame number, so the frames must follow the
 * enum's order.
 */
#include "screens/online/consumable_item_box.h"

#include "engine/kit/sprite.h"

COMPONENT(ConsumableItemBox)

void ConsumableItemBox::SetConsumableType(eCarConsumables type) {
  Character->ShowFrame(static_cast<int>(type));
}

void ConsumableItemBox::SetAlpha(float alpha) {
  Character->Tint.A = alpha;
}

float ConsumableItemBox::CharacterWidth() const {
  return Character->Width();
}
