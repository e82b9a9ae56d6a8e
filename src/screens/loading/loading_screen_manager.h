// Covers the screen while a scene is loading: black, with a panel on it, and fading once the scene is ready. Its
// object is active only while any of that is up.
#pragma once

#include "engine/object/component.h"
#include "engine/object/template.h"
#include "texts/localisation_manager.h"

class FadeQuadLoad;
class LoadingPanel;
class Sprite;

class LoadingScreenManager : public Component {
 public:
  static Ref<LoadingScreenManager> Instance();  // built when it is first asked for, and kept across scenes

  // ---- Around a change of scene
  void StartLoadingEffects();
  bool IsReadyToLoad() const;
  void StopLoadingEffects();
  void ForceEndLoadingEffects();  // the fade is over at once
  bool IsFading() const;
  bool IsShowingLoading() const { return Owner()->IsActive(); }

  // ---- The small panel alone, while a car loads. It is seen only as long as the overlay is up anyway.
  void TriggerLoadingPanel(const TextId& text);
  void ClearLoadingPanel();
  bool IsShowingLoadingPanel() const { return mIsShowingLoadingPanel; }

  // ---- Before an online race the two rivals take the panel's place
  void PreShowMultiplayerLoading();
  void LoadBehindVSScreen() { mMayLoadBehindVSScreen = true; }  // they have been seen
  void SnapCloseVSScreen();

  void EnableScreenBlackout();
  void DisableScreenBlackout();

  Ref<Sprite> LoadingScreenBackground;  // behind the two rivals

 private:
  void OnFrame() override;
  LoadingPanel& MakePanel();

  Ref<FadeQuadLoad> LoadingScreenBlackout;
  float FadeOutTime = 1;
  Asset<Template> EventDialogTemplate;

  Ref<SceneObject> mEventDialog, mMultiplayerDialog;
  bool mIsShowingLoadingPanel = false, mMayLoadBehindVSScreen = false;
  std::string mLastTip;

  FIELDS(Component, LoadingScreenBackground, LoadingScreenBlackout, FadeOutTime, EventDialogTemplate)
};
