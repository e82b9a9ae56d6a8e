/*
 * Takes the game from one scene to another through a chain of states. A request leads from
 * Inactive to LoadRequested; LoadRequestedScene starts the Load routine, which waits for the
 * overlay, opens the empty scene, then the wanted one, and stops at WaitingForSceneToProgress.
 * Only CompleteLoadingScene or BeginInFrontend returns to Inactive. Until then CurrentScene
 * reports Loading and further requests are dropped.
 */
#include "ui/stack/scene_load_manager.h"

#include "engine/base/at_start.h"
#include "engine/base/random.h"
#include "engine/object/scenes.h"
#include "handover/frontend.h"
#include "platform/base_device.h"
#include "platform/car_quality_settings.h"
#include "race/race_event_info.h"

COMPONENT(SceneLoadManager)

AT_START {
  Ask::IsInFrontend.AnswerWith([] {
    // Without a manager the answer is yes. During a load it is no, even when the frontend is what
    // is being loaded.
    return !SceneLoadManager::IfThere() || SceneLoadManager::IsIn(SceneLoadManager::Scene::Frontend);
  });
}

void SceneLoadManager::OnCreate() {
  if (Scenes::Current().starts_with("Race")) mCurrentScene = Scene::Race;
}

void SceneLoadManager::BeginInFrontend() {
  if (IfThere()) {
    SceneLoadManager& self = Instance();
    self.mState = LoaderState::Inactive;
    self.mCurrentScene = self.mSceneToLoad = self.mLastScene = Scene::Frontend;
  }
  Scenes::Open("Frontend");
}

void SceneLoadManager::RequestScene(Scene scene) {
  if (mState != LoaderState::Inactive) return;
  // What was asked for before becomes LastScene: a request for Race and then one for Frontend
  // leave Race there.
  mLastScene = std::exchange(mSceneToLoad, scene);
  mState = LoaderState::LoadRequested;
}

void SceneLoadManager::LoadRequestedScene() {
  if (mState == LoaderState::LoadRequested) StartRoutine(Load());
}

void SceneLoadManager::LoadScene(Scene scene) {
  if (mState != LoaderState::Inactive) return;
  RequestScene(scene);
  LoadRequestedScene();
}

Routine SceneLoadManager::Load() {
  mState = LoaderState::LoadStarted;
  // Chosen once for each load, because the choice can be random: GetSceneName and IsRaceOnAirfield
  // must speak of the same scene.
  if (mSceneToLoad == Scene::Race) mRaceScene = ChooseRaceScene();  // the overlay already shows its strip
  OverlayWanted(true);
  while (!Ask::IsOverlayReadyToLoad()) co_await FixedStep();
  while (Ask::IsOverlayFading()) co_await EndOfFrame();

  // What nobody holds any more goes with the old scene.
  mState = LoaderState::LoadingIntermission;
  Scenes::Open("Intermission");
  co_await Until{[] { return !Scenes::IsLoading(); }};

  // Set before the level is there, but CurrentScene hides it behind Loading until the state is
  // Inactive again.
  mCurrentScene = mSceneToLoad;
  mState = LoaderState::LoadingLevel;
  Scenes::OpenInBackground(GetSceneName());
  co_await Until{[] { return !Scenes::IsLoading(); }};
  // The new scene may have called CompleteLoadingScene already. Its Inactive must stand, or every
  // later request would be dropped.
  if (mState == LoaderState::LoadingLevel) mState = LoaderState::WaitingForSceneToProgress;
}

void SceneLoadManager::CompleteLoadingScene(bool doEffects) {
  if (doEffects) OverlayWanted(false);
  mState = LoaderState::Inactive;
}

std::string SceneLoadManager::GetSceneName() const {
  return mSceneToLoad == Scene::Race ? mRaceScene : EnumName(mSceneToLoad);
}

// Online races, and half of the regulation races, are run on a layout of their own.
// A layout may have simpler scenes for weaker devices; where it has none, its shaders do the saving.
std::string SceneLoadManager::ChooseRaceScene() {
  if (!RaceToShow.empty()) return RaceToShow;
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  // Without an event the usual layout is taken. The random number is drawn only for a regulation
  // race that isn't online.
  const bool otherLayout = event && (event->IsOnlineEvent() ||
                                     (event->IsRegulationRace() && GameRandom().Range(0.0f, 1.0f) > 0.5f));
  const std::string layout = otherLayout ? "RaceMulti" : "Race",
                    finest = otherLayout ? "RaceMultiHigh" : "Race";
  const CarShaderLod lod = CarQualitySettings::RaceLod();
  const std::string fitting = lod == CarShaderLod::RaceMed || lod == CarShaderLod::RaceHigh
                                  ? layout + "Medium"
                              : ShouldUseUseLowLodRaceEnvironments() ? layout + "Low"
                                                                     : finest;
  // With the other layout and RaceMed this tries "RaceMultiMedium", then "RaceMultiHigh"; if
  // neither exists, "Race" is returned unchecked.
  for (const std::string& name : {fitting, finest})
    if (Scenes::Exists(name)) return name;
  return "Race";
}

bool SceneLoadManager::ShouldUseUseLowLodRaceEnvironments() {
  return ShouldUseUseLowLodFrontendEnvironments() || BaseDevice::ActiveDevice()->IsLowMemoryDevice();
}

bool SceneLoadManager::ShouldUseUseLowLodFrontendEnvironments() {
  return CarQualitySettings::RaceLod() == CarShaderLod::RaceLow;
}
