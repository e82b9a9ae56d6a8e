// Marks where cameras may go, for those who bake a scene's light.
#pragma once

#include "engine/object/component.h"

class SceneBakeCameraZone : public Component {
  FIELDS(Component)
};
