/*
 * Decides once, on creation; a later change of profile brings nothing back.
 */
#include "visuals/environment/kill_me_on_weak_hardware.h"

#include "platform/detail_allowed.h"

COMPONENT(KillMeOnWeakHardware)

void KillMeOnWeakHardware::OnCreate() {
  if (!IsDetailAllowed(MinLodAllowed)) Destroy(Owner());
}
