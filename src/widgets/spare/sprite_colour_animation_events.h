// More of what sprite_colour_animator.h has, for content to come: no template uses them yet.
#pragma once

#include "engine/base/colour.h"
#include "engine/base/curve.h"
#include "engine/object/component.h"
#include "widgets/texts/sprite_colour_animator.h"

// Lets the events of clips start, stop and reset groups of them.
class SpriteColourAnimationEvents : public Component {
 public:
  void TriggerColourAnimationEvent(std::string id);  // in either case

  std::vector<SpriteColourAnimationEvent> Events;

  FIELDS(Component, Events)
  METHODS(Component, TriggerColourAnimationEvent)
};
