// Draws what is heard, so that it can be judged by eye: a beat, a step, a straight tone, a hole.
#pragma once

#include "engine/draw/pictures/image.h"
#include "engine/sound/wave.h"

// From left to right the time, with a line for every second. Above, the tones from 40 Hz to 16 kHz, with a
// line for every power of ten. Below, the level, and in a fainter line the peaks, with a line for every 10
// decibels down to -60.
Image DrawSound(const Wave& wave);
