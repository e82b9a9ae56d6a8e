/*
 * Blends several lighting processors into the one directional light of a car. OnLateFrame adds up
 * the processors' lights by weight, and UpdateWeight shifts the other weights when one changes.
 * The sums aren't divided by the total, so the mix keeps its brightness only while the weights add
 * up to 1. The component stays disabled until SetTargetCar gives it a car.
 */
#include "race_scene/strip/race_car_lighting_cross_fade.h"

#include "engine/base/log.h"
#include "engine/draw/clips/animation.h"
#include "race_scene/strip/race_car_lighting_processor.h"
#include "race_scene/strip/race_environment_settings.h"
#include "visuals/car/car_visuals.h"

COMPONENT(RaceCarLightingCrossFade)

void RaceCarLightingCrossFade::OnCreate() {
  const std::vector found = Owner()->GetAll<RaceCarLightingProcessor>();
  // With no list set beforehand, the first processor found starts at full weight, so that there is
  // light to mix.
  if (LightingProcessors.empty() && !found.empty()) found.front()->Weight = 1;
  if (LightingProcessors.size() != found.size()) LightingProcessors.assign(found.begin(), found.end());
  SetEnabled(false);
}

void RaceCarLightingCrossFade::SetTargetCar(CarVisuals* car) {
  // Set before SetEnabled, as OnEnable switches the component off again without a car.
  mTargetCar = car;
  for (const Ref<RaceCarLightingProcessor>& processor : LightingProcessors) processor->SetTargetCar(car);
  SetEnabled(car != nullptr);
}

void RaceCarLightingCrossFade::OnEnable() {
  if (mTargetCar) return;
  LogWarning("Can only enable car lighting crossfade at runtime and when target car is assigned");
  SetEnabled(false);
}

void RaceCarLightingCrossFade::OnStart() {
  if (RaceEnvironmentSettings::IfThere() && mTargetCar) AmbientLightColor = mTargetCar->AmbientLight->Tint;
  mAnimation = Get<Animation>();
  if (Animation::State* clip = mAnimation ? mAnimation->Find() : nullptr) {
    clip->Speed = clip->Time = 0;
    mAnimation->Play();
  }
}

void RaceCarLightingCrossFade::OnFrame() {
  Animation::State* clip = mAnimation && mTargetCar ? mAnimation->Find() : nullptr;
  if (!clip) return;
  clip->Speed = PlayFromAnimation ? 0 : 1;
  if (PlayFromAnimation) {
    // The clip follows the car's place, not the clock, so its speed is 0: at z = 400 its time is
    // 4.
    clip->Time = mTargetCar->Owner()->Position().z / 800 * 8;
    if (!mAnimation->IsPlaying()) mAnimation->Play();
  } else if (mAnimation->IsPlaying()) {
    mAnimation->Stop();
  }
}

void RaceCarLightingCrossFade::OnLateFrame() {
  if (!mTargetCar) return;
  Vector3 position{0}, angles{0};
  Colour tint = Colours::Clear;
  float intensity = 0;
  for (const Ref<RaceCarLightingProcessor>& processor : LightingProcessors) {
    const Light& part = *processor->ResultLight;
    position += part.Owner()->Position() * processor->Weight;
    angles += part.Owner()->Euler() * processor->Weight;
    tint = tint + part.Tint * processor->Weight;
    intensity += part.Intensity * processor->Weight;
  }
  Light& mixed = *mTargetCar->DirectionalLight;
  mixed.Owner()->SetPosition(position);
  mixed.Owner()->SetLocalEuler(angles);
  mixed.Tint = tint;
  mixed.Intensity = intensity;
  mTargetCar->AmbientLight->Tint = AmbientLightColor;
  mTargetCar->UpdateLighting();
}

void RaceCarLightingCrossFade::UpdateWeight(RaceCarLightingProcessor& processor, float weight) {
  const float old = std::exchange(processor.Weight, weight);
  for (const Ref<RaceCarLightingProcessor>& other : LightingProcessors) {
    if (other == &processor) continue;
    // The others share the change by their weights. From 0.5, 0.3 and 0.2, raising the first to
    // 0.8 takes off 0.18 and 0.12, which leaves 0.12 and 0.08. An old weight of 1 would divide by
    // zero, so the share is then 1.
    const float share = old == 1 ? 1 : other->Weight / (1 - old);
    other->Weight = Clamp01(other->Weight + (old - weight) * share);
  }
}
