// Paints a car in one colour, for showing it without an owner, liveries or wear.
#pragma once

#include "engine/base/colour.h"

class SceneObject;

void PaintPlainly(const SceneObject& car, Colour colour);
