/*
 * Passes the component to the COMPONENT macro, and defines no methods.
 */
#include "visuals/environment/scene_bake_camera_zone.h"

COMPONENT(SceneBakeCameraZone)
