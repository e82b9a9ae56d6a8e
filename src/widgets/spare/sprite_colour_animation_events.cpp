/*
 * Finds an entry by its id and passes its one action to each of its animators.
 */
#include "widgets/spare/sprite_colour_animation_events.h"

#include "engine/base/text.h"

COMPONENT(SpriteColourAnimationEvents)

void SpriteColourAnimationEvents::TriggerColourAnimationEvent(std::string id) {
  using Type = SpriteColourAnimationEvent::eEventType;
  // The first match wins, so a later entry with the same id is not reached.
  const auto event =
      std::ranges::find_if(Events, [&](const auto& each) { return EqualsIgnoringCase(each.EventID, id); });
  // An unknown id does nothing.
  if (event == Events.end()) return;
  for (const Ref<SpriteColourAnimator>& animator : event->ColourAnimators) {
    if (event->EventType == Type::StartAnimation) animator->StartColourAnimation();
    if (event->EventType == Type::StopAnimation) animator->StopColourAnimation();
    if (event->EventType == Type::ResetAnimation) animator->ResetColourAnimation();
  }
}
