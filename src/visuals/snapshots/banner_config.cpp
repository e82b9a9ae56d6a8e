/*
 * Passes the component to the COMPONENT macro, and defines no methods.
 */
#include "visuals/snapshots/banner_config.h"

COMPONENT(BannerConfig)
