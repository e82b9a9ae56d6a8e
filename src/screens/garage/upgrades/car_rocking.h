// The car in the garage swings on its springs when a part is fitted, less and less.
#pragma once

class CarRocking {
 public:
  void Start(int halfSwings, float cameraShake);
  void Update();  // once in a frame

 private:
  float mLength = 0, mLeft = 0;  // in radians of the swing
  float mDirection = 1;
};
