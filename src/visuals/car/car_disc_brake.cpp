#include "visuals/car/car_disc_brake.h"

#include "engine/draw/shading/shader.h"
#include "platform/car_quality_settings.h"

COMPONENT(CarDiscBrake)

void CarDiscBrake::OnCreate() {
  if (Shader::GlobalDetailCeiling() == static_cast<int>(CarShaderLod::RaceLow))
    return Owner()->SetActive(false);
  mPitch = Owner()->LocalEuler().x;
}

// By the axle: the wheel's own angles jump by half a turn whenever it has rolled over.
void CarDiscBrake::OnLateFrame() {
  if (!Wheel) return;
  const Vector3 axle = Wheel->LocalRotation() * Vector3(1, 0, 0);
  Owner()->SetLocalEuler({mPitch, std::atan2(-axle.z, axle.x) / kDegrees, 0});
}
