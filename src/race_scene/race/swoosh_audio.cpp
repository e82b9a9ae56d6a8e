/*
 * Plays a sound as the camera passes each point along the strip. Initialise collects the points
 * and sorts them by z, so Update has to look only at the next one; Reset returns to the first for
 * another run. The list and both counters are shared by the whole program, so they follow one
 * camera at a time.
 */
#include "race_scene/race/swoosh_audio.h"

#include <algorithm>

#include "audio/audio_manager.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/object/world.h"

COMPONENT(SwooshManager)

namespace {

struct Swoosh {
  float Z, Intensity;
};

constexpr std::array kSamples{AudioEvent::Swoosh_1, AudioEvent::Swoosh_2, AudioEvent::Swoosh_3,
                              AudioEvent::Swoosh_4, AudioEvent::Swoosh_5, AudioEvent::Swoosh_6};

std::vector<Swoosh> gSwooshes;  // along the strip
size_t gNextSwoosh = 0, gNextSample = 0;

}  // namespace

void SwooshAudio::Initialise() {
  gNextSwoosh = 0;
  const Ref object = World::Find("RaceAudioSwooshManager");
  if (!object) return LogWarning("didn't find the 'SwooshManager' object");
  const Ref manager = object->Get<SwooshManager>();
  if (!manager) return LogWarning("didn't find the 'SwooshManager' component");
  // Emptied before the sizes are compared: after a mismatch there are no points, and Update plays
  // nothing.
  gSwooshes.clear();
  if (manager->SwooshPositions.size() != manager->SwooshIntensities.size())
    return LogWarning("amount of swooshpositions does not match the amount of intensities");
  for (size_t i = 0; i < manager->SwooshPositions.size(); ++i)
    gSwooshes.push_back({manager->SwooshPositions[i].z, manager->SwooshIntensities[i]});
  std::ranges::stable_sort(gSwooshes, {}, &Swoosh::Z);
}

void SwooshAudio::Reset() {
  gNextSample = static_cast<size_t>(GameRandom().Range(0, static_cast<int>(kSamples.size())));
  gNextSwoosh = 0;
}

void SwooshAudio::Update(float cameraZ, float carSpeed) {
  // At most one point is taken in a call; if two were passed at once, the second sounds at the
  // next call. A standing car sets off none.
  if (carSpeed == 0 || gNextSwoosh >= gSwooshes.size() || cameraZ <= gSwooshes[gNextSwoosh].Z) return;
  // At a speed of 60 and an intensity of 1 the volume is 0.2 + 0.65 = 0.85, and the last argument
  // below is 0.35 * 0.8 + 1 = 1.28. From 105 upwards the speed adds no more than 0.35.
  const float volume = (std::min(0.35f, carSpeed / 300) + 0.65f) * gSwooshes[gNextSwoosh++].Intensity;
  AudioManager::PlaySound(kSamples[gNextSample], volume, (volume - 0.5f) * 0.8f + 1);
  gNextSample = (gNextSample + 1) % kSamples.size();
}
