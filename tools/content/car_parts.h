// What is mounted on a car or stands inside: mirrors, handles, exhausts, a wing, seats and the driver.
#pragma once

#include "content/car_skin.h"

// A box with rounded edges, placed by a matrix that also gives its half sizes.
void AddBlock(MeshData& mesh, const Matrix4& place, Colour colour, Vector2 uv, float sharpness = 1,
              int steps = 2);

// Those of the right half; the caller mirrors them. Painted ones go into the body, the others into the
// details.
void AddMountedParts(const CarSkin& skin, MeshData& body, MeshData& details);
// Both halves: dark shapes whose colours hold their shade. The driver has alpha 1, all else 0.
void AddInterior(const CarSkin& skin, MeshData& interior);
