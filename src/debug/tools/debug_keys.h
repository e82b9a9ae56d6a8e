// The keys to the developer's tools. Only a game that was started with --debug has this component.
//
//   F12  the debug menu           F9  the free camera            F7  pictures of all cars, one after the other
//   F10  the overlay's next mode  F8  an inventory in the log
#pragma once

#include "engine/object/component.h"

class DebugKeys : public Component {
 private:
  void OnFrame() override;

  static void ToggleMenu();
  void ToggleFreeCamera();
  void ToggleCarPictures();
  void TakeInventory();

  Ref<SceneObject> mFreeCamera, mCarPictures;  // both go with their scene
};
