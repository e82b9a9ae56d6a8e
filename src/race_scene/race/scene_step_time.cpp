/*
 * Puts the scene's fixed step in place of the physics' own, and keeps the old value for the
 * destructor to restore.
 */
#include "race_scene/race/scene_step_time.h"

#include <utility>

#include "engine/object/time.h"

SceneStepTime::SceneStepTime() : mBefore(std::exchange(CarPhysics::StepTime, Time::FixedDelta())) {}
