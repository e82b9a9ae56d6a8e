// Starts, stops and resets colour animators by an id.
// Would be used by clips of a template with such animators.
#pragma once

#include "engine/base/colour.h"
#include "engine/base/curve.h"
#include "engine/object/component.h"
#include "widgets/spare/sprite_colour_animator.h"

class SpriteColourAnimationEvents : public Component {
 public:
  void TriggerColourAnimationEvent(std::string id);  // in either case

  std::vector<SpriteColourAnimationEvent> Events;

  FIELDS(Component, Events)
  METHODS(Component, TriggerColourAnimationEvent)
};
