// How finely the bundles for a device are made. The name is part of their folders and files.
#pragma once

#include "engine/base/reflect.h"

ENUM(AssetQuality, Low, High)
