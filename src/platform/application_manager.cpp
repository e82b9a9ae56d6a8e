/*
 * Applies COMPONENT to ApplicationManager, whose pause handling stands inline in the header.
 */
#include "platform/application_manager.h"

COMPONENT(ApplicationManager)
