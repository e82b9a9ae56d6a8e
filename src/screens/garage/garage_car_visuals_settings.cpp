/*
 * Supplies the garage's lights and assets for the present mode, and the particles for a fitted
 * part. OfLook reads Handover::GarageInMultiplayerMode at each call, so nothing here notices a
 * switch by itself: whoever flips the flag must then call ShowAssetsOfLook and have the car lit
 * again, as GarageModeSwitch does. EmitUpgradeParticles needs a car in the garage, as it takes
 * positions and sizes from it.
 */
#include "screens/garage/garage_car_visuals_settings.h"

#include "engine/draw/particles.h"
#include "engine/draw/shading/light.h"
#include "handover/online.h"
#include "screens/garage/scene_manager_garage.h"
#include "visuals/car/car_visuals.h"

COMPONENT(GarageCarVisualsSettings)

namespace {

// Returns a reference to one of its arguments, so pass lasting objects such as members, not
// temporaries.
template <class T>
const T& OfLook(const T& career, const T& online) {
  return Handover::GarageInMultiplayerMode ? online : career;
}

void Emit(SceneObject* emitter, Vector3 position, const Quaternion& rotation, int smoke, int sparks) {
  emitter->SetPosition(position);
  emitter->SetRotation(rotation);
  emitter->Get<ParticleSystem>()->Emit(smoke);
  emitter->Children()[0]->Get<ParticleSystem>()->Emit(sparks);
}

}  // namespace

const Asset<Texture>& GarageCarVisualsSettings::Lightmap() const {
  return OfLook(SingleLightmap, MultiLightmap);
}

void GarageCarVisualsSettings::ShowAssetsOfLook() {
  OfLook(SingleAssets, MultiAssets)->SetActive(true);
  // With the arguments swapped, the same choice gives the look that isn't wanted.
  OfLook(MultiAssets, SingleAssets)->SetActive(false);
}

void GarageCarVisualsSettings::GiveLights(CarVisuals& car) const {
  car.AmbientLight = OfLook(ambientLight, ambientLightMulti);
  car.DirectionalLight = OfLook(directionalLight, directionalLightMulti);
  car.MidLight = OfLook(midLight, midLightMulti);
  car.SpecLight = OfLook(specLight, specLightMulti);
  // The garage gives no second directional light, so one set earlier is taken away.
  car.DirectionalLight2 = nullptr;
}

// Both limits belong to the medium emitter: 3.5 and 4.5 are medium, 3.4 is small and 4.6 is large.
SceneObject* GarageCarVisualsSettings::BodyEmitter(float length) const {
  return length < 3.5f    ? CarUpgradeEmitterSmall
         : length <= 4.5f ? CarUpgradeEmitterMedium
                          : CarUpgradeEmitterLarge;
}

void GarageCarVisualsSettings::EmitUpgradeParticles(eUpgradeType type) {
  const Ref<CarVisuals> visuals = SceneManagerGarage::Instance()->currentCarVisuals;
  const SceneObject& car = *visuals->Owner();
  const Vector3 size = visuals->BodyBounds().Size();
  const auto turned = [&car](Vector3 degrees) { return car.Rotation() * FromEuler(degrees); };
  switch (type) {
    case eUpgradeType::INTAKE:
    case eUpgradeType::TRANSMISSION:
      return Emit(CarUpgradeEmitterExhaust, car.Position(), car.Rotation(), 20, 50);
    case eUpgradeType::BODY:
      return Emit(BodyEmitter(size.z), car.Position(), car.Rotation(), 50, 50);
    case eUpgradeType::TYRES:
      // Stops at the shorter list, so a car with more wheels than there are emitters leaves the
      // rest without particles.
      for (size_t i = 0; i < std::min(visuals->Wheels3D().size(), CarUpgradeEmitterTyres.size()); ++i) {
        const SceneObject& wheel = *visuals->Wheels3D()[i];
        // The sign of the wheel's local x tells its side: one at 0.8 is turned by 90 degrees, one
        // at -0.8 by -90, so the two sides spray in opposite directions.
        const float outwards = wheel.LocalPosition().x > 0 ? 90.0f : -90.0f;
        Emit(CarUpgradeEmitterTyres[i], wheel.Position(), turned({0, outwards, 0}), 6, 15);
      }
      return;
    default:
      // On a body 1.2 high and 4 long, this is 0.6 up and 1.4 forward from the car's origin.
      return Emit(CarUpgradeEmitterBonnet, car.ToWorld({0, size.y / 2, 0.7f * size.z / 2}),
                  turned({-90, 0, 0}), 25, 30);
  }
}
