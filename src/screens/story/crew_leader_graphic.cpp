#include "screens/story/crew_leader_graphic.h"

#include "engine/kit/sprite.h"

COMPONENT(CrewLeaderGraphic)

void CrewLeaderGraphic::LoadPortrait(const Asset<Texture>& texture, CrewProgressionScreen* /*screen*/) {
  if (Portrait) return;
  auto* object = new SceneObject("Portrait", Owner());
  object->SetLayer(Owner()->Layer());
  Portrait = object->Add<Sprite>();
  Portrait->Show(texture);
}
