// Marks where cameras may go, for those who bake a scene's light.
// Would be used by a tool that bakes light, by its name.
#pragma once

#include "engine/object/component.h"

class SceneBakeCameraZone : public Component {
  FIELDS(Component)
};
