/*
 * Holds the COMPONENT line of UserManager, whose methods stand in its header.
 */
#include "online/user_manager.h"

COMPONENT(UserManager)
