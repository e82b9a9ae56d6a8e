/*
 * Sets the angles afresh from the clock's sine, so no error gathers.
 */
#include "visuals/environment/rotation_ping_pong.h"

#include "engine/object/time.h"

COMPONENT(RotationPingPong)

void RotationPingPong::OnFrame() {
  Owner()->SetLocalEuler(glm::sin(RotSpeed * static_cast<float>(Time::RealNow())) * RotAmount);
}
