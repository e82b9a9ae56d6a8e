// A sound effect as parts that are mixed, and how the whole is finished.
#pragma once

#include "content/sounds/sound_part.h"
#include "engine/sound/wave.h"

struct SoundRecipe {
  float Length = 0.5f;  // seconds
  std::vector<SoundPart> Parts;
  float Room = 0;           // how much of a room is heard around it,
  float RoomLength = 0.8f;  // how long that rings in seconds,
  float RoomBright = 0.5f;  // and how bright it is
  float Loudness = -18;     // decibels, as the ear weighs the loudest part of it
  int Takes = 1;            // made several times, each a bit different by chance
  int Seed = 1;

  RECORD(Length, Parts, Room, RoomLength, RoomBright, Loudness, Takes, Seed)
};
LIMITS(SoundRecipe, {"Length", 0.005, 60}, {"Room RoomBright", 0, 2}, {"RoomLength", 0.01, 10},
       {"Loudness", -50, -8}, {"Takes", 1, 12})

// One of its takes. A loop runs from its end into its beginning without a seam.
Wave MakeEffect(const SoundRecipe& recipe, int take, bool loop, bool stereo);

// Brings the mix to a loudness and keeps its peaks below full scale.
Wave Finish(Stereo mix, float loudness, bool stereo);
