// Covers the screen while a scene is loading.
//
// STAND-IN: nothing covers the screen, and it is always ready to load.
#pragma once

#include "engine/object/object.h"

class LoadingScreenManager : public PlainObject {
 public:
  static Ref<LoadingScreenManager> Instance() {
    static LoadingScreenManager manager;
    return &manager;
  }
  void StartLoadingEffects() {}
  void StopLoadingEffects() {}
  void SnapCloseVSScreen() {}  // what covers the screen before an online race goes at once
  bool IsReadyToLoad() const { return true; }
  bool IsFading() const { return false; }
  bool IsShowing() const { return false; }
  bool IsShowingLoading() const { return false; }
  bool IsShowingLoadingPanel() const { return false; }  // on the way into a race
};
