// The end of the story, on which the credits follow: all five bosses side by side. A voice asks them to smile, and in
// the flashes they do. Flint, who has kept his stake, only smirks. A tap moves it on: to the flashes, then to the credits.
#pragma once

#include "engine/object/component.h"
#include "ui/input/generic_touch.h"

class CrewLeaderGraphic;
class ParticleSystem;
class TextSprite;
struct TimedMove;

class LastPicture : public Component {
 public:
  Routine Take();  // and it has faded

 private:
  void OnCreate() override;
  void Place();
  void OnTap(GenericTouch) { mGoesOn = true; }
  Routine Hold(double seconds);
  std::vector<TimedMove> ComeIn() const;
  std::vector<TimedMove> Smile() const;

  Ref<SceneObject> Group;
  Ref<TextSprite> Words, Headline;
  Ref<ParticleSystem> Confetti;

  std::vector<Ref<CrewLeaderGraphic>> mBosses;
  bool mGoesOn = false;  // he has tapped

  FIELDS(Component, Group, Words, Headline, Confetti)
};
