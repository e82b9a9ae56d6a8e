// The backs and faces of prize cards. Leagues: 0 bronze, 1 silver, 2 gold.
#pragma once

#include "engine/draw/pictures/texture.h"

struct DerevaduradPrize;

namespace CardPictures {

Asset<Texture> Back(int league);  // none for another league
Asset<Texture> MysteryBack();
Asset<Texture> Face(const DerevaduradPrize& prize, int league);

}  // namespace CardPictures
