/*
 * Dresses a car's model for the strip with its lights, flares, reflections and shaders, and undoes
 * what must not follow the model when it leaves. Setup comes first and ties the model to the
 * RaceCar whose speed drives the wheel blur and the scrolling reflections. Reset renews the parts
 * that a restart needs. The player's instance is shared through sPlayers: an opponent takes its
 * body collider and reflection renderer from there, so the player's car has to be set up before
 * the opponent's for that to work.
 */
#include "race_scene/race/race_car_visuals.h"

#include "engine/draw/camera.h"
#include "engine/draw/collider.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/draw/shading/light.h"
#include "engine/object/time.h"
#include "platform/car_quality_settings.h"
#include "race_scene/race/race_car.h"
#include "race_scene/race/race_controller.h"
#include "race_scene/strip/race_car_lighting_cross_fade.h"
#include "race_scene/strip/race_environment_settings.h"
#include "visuals/car/car_visuals.h"
#include "visuals/effects/car_light_flare.h"
#include "visuals/reflections/car_paraboloid_eye_positioner.h"
#include "visuals/reflections/car_reflection_map_manager.h"
#include "visuals/reflections/paraboloid_reflection_renderer.h"
#include "visuals/snapshots/number_plate_manager.h"

COMPONENT(RaceCarVisuals)

static void MirrorStrip(CarVisuals& car, const RaceEnvironmentSettings& strip) {
  for (const Asset<Material>& material : car.LitMaterials) {
    // Works as the switch for the strip's look: OnDestroy sets it back to 0 and leaves the colours
    // below as they are.
    material->SetFloat("_OnStrip", 1);
    material->SetColour("_StripLights", strip.LightsInPaint);
    material->SetColour("_StripRoad", strip.RoadInPaint);
    material->SetColour("_StripPools", strip.PoolsInPaint);
    material->SetFloat("_StripSun", strip.SunInPaint);
  }
}

void RaceCarVisuals::Setup(CarVisuals* visuals, RaceCar* car, bool isHuman) {
  mVisuals = visuals;
  mCar = car;
  mIsOpponent = !isHuman;
  if (isHuman) sPlayers = this;
  // These go at once, and not later in the frame, so that neither is still on the model when this
  // one begins to change it.
  DestroyNow(static_cast<Component*>(visuals->GarageVisuals.Target()));
  DestroyNow(static_cast<Component*>(visuals->ShowroomVisuals.Target()));
  visuals->RaceVisuals = this;

  // The strip's settings must exist by now, for they are used without a check here and in Reset.
  RaceEnvironmentSettings& strip = *RaceEnvironmentSettings::Instance();
  TakeLights(strip);
  SetUpFlares(strip);
  if (isHuman && NumberPlateManager::IfThere() && NumberPlateManager::Instance().PlayerNumPlate)
    visuals->ApplyNumberPlate(NumberPlateManager::Instance().PlayerNumPlate->Texture());
  const CarShaderLod lod = CarQualitySettings::RaceLod();
  // The finest shader is used only where the strip offers realtime reflections. Elsewhere
  // RaceSuper steps down to RaceHigh, and any other level is kept.
  const bool isTooFine = lod == CarShaderLod::RaceSuper && !strip.IsRealtimeReflectionAvailable();
  visuals->SetShaderLod(isTooFine ? CarShaderLod::RaceHigh : lod);
  visuals->SwitchToFrontendWheels();
  visuals->ShowDriver(true);
  // As the HUD marks who is who, and bright enough to be seen through dark glass.
  constexpr Colour kPlayer{0.14f, 0.55f, 1.3f}, kRival{1.3f, 0.17f, 0.1f};
  if (visuals->InteriorMaterial) visuals->InteriorMaterial->SetColour("_Helmet", isHuman ? kPlayer : kRival);
  visuals->ShowForSaleSign(false);
  visuals->ResetEnvMapScrollVars();
  ApplyReflections(strip);
}

void RaceCarVisuals::Reset() {
  mVisuals->SwitchToFrontendWheels();
  mVisuals->ResetEnvMapScrollVars();
  ApplyReflections(*RaceEnvironmentSettings::Instance());
  // Brings the lighting up to date right away, without waiting for the next frame.
  OnFrame();
}

// Both sides share the ambient, mid and first directional light. The second directional light and
// the specular one are separate, so that each side can be lit on its own.
void RaceCarVisuals::TakeLights(RaceEnvironmentSettings& strip) {
  mVisuals->AmbientLight = strip.CarAmbientLight;
  mVisuals->MidLight = strip.CarMidLight;
  mVisuals->DirectionalLight = strip.CarDirectionalLight;
  mVisuals->DirectionalLight2 =
      mIsOpponent ? strip.CarDirectionalLight_AI2 : strip.CarDirectionalLight_Human2;
  mVisuals->SpecLight = mIsOpponent ? strip.CarSpecLight_AI : strip.CarSpecLight_Human;
  if (const Ref crossFade = mIsOpponent ? strip.AiLightingManager : strip.HumanLightingManager)
    crossFade->SetTargetCar(mVisuals);
  // Comes last, when all the lights have been handed over.
  mVisuals->UpdateLighting();
}

void RaceCarVisuals::SetUpFlares(const RaceEnvironmentSettings& strip) {
  for (const Ref<CarLightFlare>& flare : mVisuals->HeadlightFlares()) {
    flare->Owner()->SetActive(true);
    flare->SetEnabled(true);
    // The opponent's flares are also given the player's body. With no player set up, they get the
    // strip's colliders alone, as the player's own flares do.
    if (mIsOpponent && sPlayers) flare->AddColliders({sPlayers->mVisuals->BodyCollider()});
    flare->AddColliders(strip.EnvFlareColliders);
  }
}

// The cubemap serves every technique: it is what the paraboloids leave out.
void RaceCarVisuals::ApplyReflections(const RaceEnvironmentSettings& strip) {
  // The technique may have changed since the last call, so textures of the old one must not
  // linger.
  mVisuals->ClearReflectionTextures();
  MirrorStrip(*mVisuals, strip);
  mVisuals->SetReflectionCubemap(CarReflectionMapManager::GetLoadedCubemap(strip.ReflectionTextureType));
  const CarReflectionTechnique technique = CarVisuals::ReflectionTechnique();
  if (technique == CarReflectionTechnique::Paraboloid) return UseParaboloids(strip);
  // A renderer may be left from an earlier call with paraboloids. It is only switched off, so that
  // UseParaboloids can take it up again.
  if (ReflectionRenderer) ReflectionRenderer->SetEnabled(false);
  if (technique == CarReflectionTechnique::CubeMapPlusScroll)
    mVisuals->SetScrollTexture(CarReflectionMapManager::GetLoadedScrollTex(strip.ReflectionTextureType));
}

void RaceCarVisuals::UseParaboloids(const RaceEnvironmentSettings& strip) {
  // One renderer serves both cars. If the player has none yet, the opponent goes on to make its
  // own.
  if (mIsOpponent && sPlayers) ReflectionRenderer = sPlayers->ReflectionRenderer;
  if (!ReflectionRenderer) {
    // With no camera to carry the renderer, the car keeps just the cubemap that is already set.
    if (!Camera::Main()) return;
    ReflectionRenderer = Camera::Main()->Add<ParaboloidReflectionRenderer>();
    ReflectionRenderer->SetFrontVector(ParaboloidFrontVector::X);
    ReflectionRenderer->Setup(512, strip.ParaboloidReflectionMeshes, mVisuals->BodyNode());
    const Ref<SceneObject> eye = ReflectionRenderer->RenderOrigin();
    // This is done only when the renderer is made. On every Reset it would raise the eye by
    // another unit.
    eye->SetLocalPosition(eye->LocalPosition() + Vector3(0, 1, 0));
    eye->Add<CarParaboloidEyePositioner>();
  }
  ReflectionRenderer->SetEnabled(true);
  mVisuals->SetParaboloids(ReflectionRenderer->FrontParaboloid(), ReflectionRenderer->RearParaboloid());
}

void RaceCarVisuals::OnFrame() {
  if (!mVisuals) return;
  // Runs before the race as well, while the car waits; what follows needs a running race and a
  // speed from the physics.
  mVisuals->UpdateDynamicLighting();
  if (!RaceController::RaceIsRunning() || !mCar || !mCar->physics) return;
  const float speed = mCar->physics->SpeedMPH();
  // The blur depends on speed alone, so the materials are touched only when that has changed. The
  // scroll below also moves with time and has to run in each frame, even at a steady speed.
  if (std::exchange(mLastSpeedMph, speed) != speed) mVisuals->UpdateWheelBlurMaterials(speed);
  if (CarVisuals::ReflectionTechnique() != CarReflectionTechnique::Paraboloid)
    mVisuals->UpdateEnvMapScrollMaterials(speed, Time::Delta() * Time::Scale());
}

void RaceCarVisuals::OnDestroy() {
  // When the whole scene is torn down the settings may be gone before the car, and then there is
  // nothing to name the textures by.
  const Ref strip = RaceEnvironmentSettings::IfThere();
  if (strip) {
    CarReflectionMapManager::UnloadCubemap(strip->ReflectionTextureType);
    CarReflectionMapManager::UnloadScrollTex(strip->ReflectionTextureType);
  }
  if (mIsOpponent && NumberPlateManager::IfThere())
    NumberPlateManager::Instance().DestroyOpponentNumberPlate();
  Destroy(ReflectionRenderer);
  if (!mVisuals) return;
  // The player's car goes on to the garage, where it stands still.
  mVisuals->RaceVisuals = nullptr;
  // The model outlives this component, and must let go of the textures that were unloaded above.
  mVisuals->ClearReflectionTextures();
  for (const Asset<Material>& material : mVisuals->LitMaterials) material->SetFloat("_OnStrip", 0);
  // A speed of 0 brings the wheels back from whatever blur the last frame of the race gave them.
  mVisuals->UpdateWheelBlurMaterials(0);
  mVisuals->UpdateEnvMapScrollMaterials(0, 0);
  mVisuals->MakeBakeDirty();
  // The flares stay with the car, but their colliders belong to the strip and to the other car, so
  // they are dropped here.
  for (const Ref<CarLightFlare>& flare : mVisuals->HeadlightFlares())
    if (flare) flare->ClearColliders();
}
