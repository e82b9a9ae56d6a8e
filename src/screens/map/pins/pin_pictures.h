// The pictures by which a kind of event is known. A pin shows them at half the size that they have in the pane.
#pragma once

#include "engine/draw/pictures/texture.h"

class RaceEventData;
class Sprite;

// Each hides the sprite when the event has no such picture.
namespace PinPictures {

void ShowBackground(Sprite& sprite, const RaceEventData& event, float scale);
void ShowEmblem(Sprite& sprite, const RaceEventData& event, float scale);
void ShowBoss(Sprite& sprite, const RaceEventData& event, float scale);

}  // namespace PinPictures
