/*
 * Defines a component with no fields or behaviour of its own.
 */
#include "visuals/spare/scene_bake_camera_zone.h"

COMPONENT(SceneBakeCameraZone)
