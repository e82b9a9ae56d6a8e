// The rooms behind the screens of the frontend. The garage is only hidden when the player leaves it; the
// showroom and its car are freed. Flat backgrounds belong to the screen manager.
#pragma once

#include "engine/object/scene_object.h"
#include "ui/backgrounds/background_type.h"

class BackgroundManager : public PlainObject {
 public:
  static Ref<BackgroundManager> Instance();

  void Load();  // the garage, hidden until a screen asks for it
  void ShowBackground(BackgroundType type, bool force);
  void UpdateGarageLightmap();  // for the career's look, or the online one

  void UnloadAll();
  void UnloadGarage();
  void UnloadShowroom();

 private:
  void SetMeshesForBackground(bool showroom, bool garage);
  void LoadGarage();
  void EnableGarageScene();
  void EnableShowroomScene();
  static void ClearShowroomSlot();

  Ref<SceneObject> mGarage, mShowroom;
  BackgroundType mCurrent = BackgroundType::None;
};
