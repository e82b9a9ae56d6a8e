#include "visuals/environment/kill_me_on_weak_hardware.h"

#include "engine/draw/shading/shader.h"

COMPONENT(KillMeOnWeakHardware)

void KillMeOnWeakHardware::OnCreate() {
  if (Shader::GlobalDetailCeiling() < static_cast<int>(MinLodAllowed)) Destroy(Owner());
}
