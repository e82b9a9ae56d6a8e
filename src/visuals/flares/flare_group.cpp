/*
 * Collects the elements once, on creation, and clamps the alpha when showing it, as fading can
 * take it out of range.
 */
#include "visuals/flares/flare_group.h"

#include "engine/kit/sprite.h"
#include "visuals/flares/flare_element.h"

COMPONENT(FlareGroup)

void FlareGroup::OnCreate() {
  for (FlareElement* element : Owner()->GetAllBelow<FlareElement>(true)) Elements.emplace_back(element);
}

void FlareGroup::UpdateColor() {
  for (FlareElement* element : Elements)
    element->Get<Sprite>()->Tint = GroupColor.WithAlpha(Clamp01(GroupColor.A));
}
