// Switches between the frontend and a race, always by way of an empty scene in between, so that what only the
// old scene used is gone before the new one comes.
#pragma once

#include "core/singleton.h"

class SceneLoadManager : public Singleton<SceneLoadManager> {
 public:
  CLASS_ENUM(Scene, Frontend, Race, Loading)
  CLASS_ENUM(LoaderState, Inactive, LoadRequested, LoadStarted, LoadingIntermission, CleaningResources,
             LoadingLevel, WaitingForSceneToProgress)

  static inline Event<bool> OverlayWanted;  // what covers the screen is to come, or to go

  static void BeginInFrontend();  // at once, wherever the game is: for what is shown by itself
  // Asked for, and begun; requests while one is under way are dropped.
  void RequestScene(Scene scene);
  void LoadRequestedScene();
  void LoadScene(Scene scene);
  // The new scene calls it once it has set itself up.
  void CompleteLoadingScene(bool doEffects);

  Scene CurrentScene() const { return mState == LoaderState::Inactive ? mCurrentScene : Scene::Loading; }
  static inline std::string
      RaceToShow;  // a scene that all races are run in, while somebody looks at one strip
  static bool IsIn(Scene scene) { return IfThere() && Instance().CurrentScene() == scene; }
  Scene SceneToLoad() const { return mSceneToLoad; }
  Scene LastScene() const { return mLastScene; }  // of the request before
  std::string GetSceneName() const;
  // The race that is coming, or else the last one.
  bool IsRaceOnAirfield() const { return mRaceScene.starts_with("RaceMulti"); }
  static bool ShouldUseUseLowLodRaceEnvironments();
  static bool ShouldUseUseLowLodFrontendEnvironments();

 protected:
  void OnCreate() override;

  Scene mCurrentScene = Scene::Frontend;

 private:
  Routine Load();
  static std::string ChooseRaceScene();

  LoaderState mState = LoaderState::Inactive;
  Scene mSceneToLoad = Scene::Frontend, mLastScene = Scene::Frontend;
  std::string mRaceScene;
};
