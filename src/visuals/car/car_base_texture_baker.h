// Bakes the texture of one car's body: paint, fading, rust, livery and shade, each over the one before. Red,
// green and blue are the colour, alpha is how glossy it is.
#pragma once

#include "visuals/car/car_visuals.h"

class CarBaseTextureBaker : public PlainObject {
 public:
  explicit CarBaseTextureBaker(CarVisuals* visuals);

  // After this frame's drawing. Several requests make one bake with the latest livery, and all are answered.
  void BakeTexture(SceneObject* livery, const CarVisuals::BakeCallback& callback);
  void BakeTextureNow(SceneObject* livery);
  bool IsWaiting() const { return mIsWaiting; }

  const Ref<CarVisuals>& Visuals() const { return mVisuals; }
  const Ref<SceneObject>& Livery() const { return mLivery; }

 private:
  void BakeAndAnswer();
  void BakeAnew();
  void BakeBaseTexture();

  Ref<CarVisuals> mVisuals;
  Ref<SceneObject> mLivery;
  CarVisuals::BakeCallback mCallbacks;
  bool mIsWaiting = false;
};
