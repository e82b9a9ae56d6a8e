// One place among the player's cars: a car that he owns, one that is on its way, or one that he could have. It
// has something to show only while it is in view.
#pragma once

#include "engine/draw/pictures/texture.h"
#include "screens/garage/car_select/on_screen_item_pool.h"

class SingleCarSelectItemGFX;

ENUM(CarSelectItemMode, Normal, Selected)

class SingleCarSelectItem : public OnScreenItem {
 public:
  // Pictures that the cache lacks are taken one at a time, with the garage's own slots: nobody leaves meanwhile.
  static bool LoadingCarForSnapshot() { return sIsTakingPicture; }

  void Create(std::string carKey, Vector2 size);
  const std::string& CarKey() const { return mCarKey; }
  bool LockedElement() const;  // he doesn't own it, or not yet
  CarSelectItemMode Mode() const { return mMode; }
  void SetMode(CarSelectItemMode mode);

  void OnEnterScreen(SceneObject* poolObject) override;
  SceneObject* OnLeaveScreen() override;

  Event<SingleCarSelectItem*> Tap;

 private:
  enum class Picture { NotAskedFor, BeingRead, Missing, BeingTaken, Done };

  void OnFrame() override;
  void OnDestroy() override;
  void Setup();
  void LayOut();
  void UpdateCountdown();
  void UpdateMissingSnapshots();
  void OnSnapshotLoaded(Asset<Texture> picture, bool isThere);
  void CarSnapshotGenerated(Asset<Texture> picture);

  static inline bool sIsTakingPicture = false;  // every request is answered, and the answer clears it

  std::string mCarKey;
  Vector2 mSize{1};
  CarSelectItemMode mMode = CarSelectItemMode::Normal;
  float mResizeTimer = 0, mCountdownTime = 0;
  bool mIsOnOrder = false;
  Picture mPictureState = Picture::NotAskedFor;
  Asset<Texture> mPicture;  // stays while it is out of view
  Ref<SingleCarSelectItemGFX> mGraphics;
};
