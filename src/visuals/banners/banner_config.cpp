/*
 * Registers BannerConfig with the component system, and does nothing else.
 */
#include "visuals/banners/banner_config.h"

COMPONENT(BannerConfig)
