// Loads each car of the catalogue in turn, has its picture taken, and shows that for three seconds. A car that
// can't be loaded ends the run.
#pragma once

#include "engine/object/component.h"
#include "visuals/car/garage_car_loader.h"

class ShowroomCarVisualsSettings;
class Sprite;
class TextSprite;
class Texture;

class TestCarLoadingAndSnapshot : public Component {
 public:
  void RenderNextCar();

 private:
  void OnStart() override;
  void OnFrame() override;
  void OnCarLoaded(CarGaragePtr info, SceneObject* car, SceneObject* livery);
  void OnCarFailed(CarGaragePtr info);
  void OnPictureTaken(Asset<Texture> picture);

  Ref<Sprite> Quad;
  Ref<TextSprite> NameText;
  Ref<ShowroomCarVisualsSettings> Room;

  std::vector<const CarInfo*> mAllCars;
  size_t mCurrentCarIndex = 0;
  bool mReadyToRenderNextCar = true;
  float mTimer = 10;  // seconds since the last picture
  std::unique_ptr<GarageCarLoader> mLoader;

  FIELDS(Component, Quad, NameText, Room)
};
