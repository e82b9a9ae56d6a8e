// What is loaded by path at this moment, for whoever takes stock.
#pragma once

#include "engine/object/asset.h"

std::vector<std::shared_ptr<Resource>> LoadedAssets(TypeKey kind);
