/*
 * Applies the component macro to the manager; nothing else happens here.
 */
#include "core/application_manager.h"

COMPONENT(ApplicationManager)
