/*
 * Switches its owner off in OnCreate, before anything shows it.
 */
#include "core/spare/disable_on_awake.h"

COMPONENT(DisableOnAwake)

void DisableOnAwake::OnCreate() {
  Owner()->SetActive(false);
}
