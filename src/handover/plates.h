// Plates are stored with the player, and drawn further up.
#pragma once

#include "core/question.h"
#include "engine/object/asset.h"

struct NumberPlateLook;
class Texture;

namespace Ask {
QUESTION(PictureOfPlate, Asset<Texture>(const NumberPlateLook&));
}
