/*
 * Passes SceneLoadManager to the COMPONENT macro; its members are inline.
 */
#include "core/scene_load_manager.h"

COMPONENT(SceneLoadManager)
