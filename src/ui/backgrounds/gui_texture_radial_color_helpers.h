// Tells a UI material with the feature RADIAL where on the screen its light is, and how far it reaches.
#pragma once

#include "engine/kit/anchor_point.h"

class Material;

namespace GUITextureRadialColorHelpers {

// For a piece with this anchor, place in the world and size. The light is as large as the piece, or as
// `lightSize`.
void SetupRadialColor(AnchorPoint anchor, Material& material, Vector3 position, Vector2 size,
                      Vector2 lightSize);
void SetupRadialColor(AnchorPoint anchor, Material& material, Vector3 position, Vector2 size);

}  // namespace GUITextureRadialColorHelpers
