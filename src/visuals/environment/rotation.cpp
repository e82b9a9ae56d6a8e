/*
 * Adds each frame's turn to the current rotation, normalised against rounding drift.
 */
#include "visuals/environment/rotation.h"

#include "engine/object/time.h"

COMPONENT(Rotation)

void Rotation::OnFrame() {
  Owner()->SetLocalRotation(glm::normalize(Owner()->LocalRotation() * FromEuler(Rot * Time::Delta())));
}
