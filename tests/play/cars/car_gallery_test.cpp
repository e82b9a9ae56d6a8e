// The cars as a photographer would show them. It takes pictures only where they are asked for.
#include "cars/car_info.h"
#include "debug/car_show.h"
#include "engine/base/file.h"
#include "engine/base/json.h"
#include "engine/base/text.h"
#include "engine/draw/camera.h"
#include "engine/draw/collider.h"
#include "engine/draw/draw.h"
#include "engine/object/content.h"
#include "engine/object/template.h"
#include "platform/car_quality_settings.h"
#include "support/test_game.h"
#include "visuals/car/car_visuals.h"

namespace {

struct View {
  float Turn, Height;  // of the car, in degrees, and of the camera
};
constexpr View kFront{38, 1.15f}, kSide{90, 0.85f}, kRear{142, 1.35f};

// Pictures side by side, from the top left.
class Sheet {
 public:
  // Rows are rounded up: 7 tiles in 3 columns need (7 + 2) / 3 = 3 rows, and what stays empty is
  // black.
  Sheet(int columns, int count, int width, int height)
      : mImage(columns * width, (count + columns - 1) / columns * height, Colours::Black) {}

  void Add(const Image& tile) {
    const int columns = mImage.Width / tile.Width, left = mCount % columns * tile.Width;
    // Rows of pixels count from the bottom, so the first row of tiles gets the highest position.
    // In a sheet of 3 columns and 3 rows of 480 by 180, the fifth tile gets left = 480 and bottom
    // = 540 - 2 * 180 = 180. mCount grows here, after left has used it.
    const int bottom = mImage.Height - (mCount++ / columns + 1) * tile.Height;
    for (int y = 0; y < tile.Height; ++y)
      std::copy_n(tile.Pixel(0, y), tile.Width * 4, mImage.Pixel(left, bottom + y));
  }
  const Image& Whole() const { return mImage; }

 private:
  Image mImage;
  int mCount = 0;
};

class CarGallery : public testing::Test {
 protected:
  void SetUp() override {
    // Skipping here keeps the test bodies from running, so Store can use VEXA_PICTURES without
    // asking whether it is set.
    if (!std::getenv("VEXA_PICTURES")) GTEST_SKIP() << "no pictures are asked for";
  }

  // Comes first in each test, since Show builds the car on mTable. The turntable is switched off
  // so that it does not move the table away from the angle set by Take.
  void Open(int width, int height) {
    mGame.emplace(TestGame::Drawing, width, height);
    Draw::SetSamples(4);
    mTable = BuildTemplate("Debug/CarStage")->FindBelow("Table");
    mTable->Get<Turntable>()->SetEnabled(false);
  }
  // Only one car stands on the table. The reference is good until the next Show, which destroys
  // the car behind it.
  CarVisuals& Show(const std::string& key, int paint = 0) {
    DestroyNow(mCar);
    mCar = BuildTemplate("Cars/" + key, mTable);
    CarVisuals& car = *mCar->Get<CarVisuals>();
    mTable->Get<CarShow>()->Dress(car, paint);
    car.SetShaderLod(std::getenv("VEXA_COARSE_CARS") ? CarShaderLod::RaceLow : CarShaderLod::FrontendSuper);
    if (std::getenv("VEXA_WRECKS")) {
      car.SetBodyRestorationStage(0);
      car.SetTyreRestorationStage(0);
      car.ApplyLivery(nullptr, true);
    }
    return car;
  }
  Image Take(View view) {
    mTable->SetLocalEuler({0, view.Turn, 0});
    // Moves the middle of the car onto the axis of the table: with a body centred at z = 0.3 the
    // car is put at -0.3. Otherwise it would swing out to one side as the table turns.
    mCar->SetLocalPosition(0, 0, -mCar->Get<CarVisuals>()->BodyCollider()->Centre.z);
    SceneObject& camera = *Camera::Main()->Owner();
    camera.SetPosition({0, view.Height, 8.2f});
    camera.LookAt({0, 0.58f, 0});
    // The wider the picture, the smaller the angle, so that the car keeps about the same share of
    // the width: at 8:3 it is 38.5 * 3 / 8, about 14.4, and at 16:9 about 21.7.
    Camera::Main()->FieldOfView = 38.5f / Camera::Main()->Aspect();
    // Passes -18 only for views from the front, such as those at 38 and 52; the side at 90 and the
    // rear at 142 get 0.
    mCar->Get<CarVisuals>()->SetRandom3DWheelRotations(view.Turn < 60 ? -18 : 0);
    mCar->Get<CarVisuals>()->ResetHeadLightFlaresToFullSize();
    mGame->Step();
    return Draw::Capture();
  }
  static void Store(const std::string& name, const Image& picture) {
    EXPECT_TRUE(WriteFile(Format("{0}/{1}.png", std::getenv("VEXA_PICTURES"), name), picture.ToPng()));
  }
  // VEXA_CARS=FordGT,MiniJCW chooses others, VEXA_COARSE_CARS=1 shows them as the lowest profile does, and
  // VEXA_WRECKS=1 as they are found.
  static std::vector<std::string> Chosen(std::vector<std::string> otherwise) {
    return std::getenv("VEXA_CARS") ? Split(std::getenv("VEXA_CARS"), ",") : otherwise;
  }
  static std::vector<std::string> Listed(const char* file, const char* field) {
    JsonList list;
    list.Read(*Content::Read(file));
    std::vector<std::string> values;
    for (int i = 0; i < list.Count(); ++i) values.push_back(list.GetJsonDict(i)->GetString(field));
    return values;
  }
  static std::vector<std::string> AllCars() { return Listed("data/CarMetadata.json", "ModelTemplateString"); }

  std::optional<TestGame> mGame;
  Ref<SceneObject> mTable, mCar;
};

TEST_F(CarGallery, OneFromThreeSides) {
  Open(1920, 1080);
  Show(Chosen({"FordShelbyMustangGT500"})[0]);
  Store("Car-front", Take(kFront));
  Store("Car-side", Take(kSide));
  Store("Car-rear", Take(kRear));
}

TEST_F(CarGallery, All) {
  const bool isFew = std::getenv("VEXA_CARS");
  const int width = isFew ? 640 : 480, height = width * 3 / 8;
  Open(width, height);
  const std::vector<std::string> cars = Chosen(AllCars());
  const auto count = static_cast<int>(cars.size());
  // With few cars each gets a row of three views, front, side and rear; otherwise each gets one
  // tile among five columns.
  Sheet sheet(isFew ? 3 : 5, isFew ? count * 3 : count, width, height);
  for (const std::string& key : cars) {
    Show(key);
    sheet.Add(Take(kFront));
    if (isFew)
      for (const View view : {kSide, kRear}) sheet.Add(Take(view));
  }
  Store("Cars", sheet.Whole());
}

// Each on its own car, in a tint that shows on its paint.
TEST_F(CarGallery, Liveries) {
  Open(400, 168);
  // Collected before anything is drawn, because the sheet needs the number of its tiles at once.
  std::vector<std::pair<std::string, std::string>> liveries;  // with their cars
  for (const std::string& key : Chosen(AllCars()))
    for (const std::string& code : Listed("data/CarAssets.json", "code"))
      if (CarInfo::IsLiveryOf(key, code)) liveries.emplace_back(key, code);
  Sheet sheet(6, static_cast<int>(liveries.size()), 400, 168);
  for (const auto& [key, code] : liveries) {
    CarVisuals& car = Show(key);
    // A base paint with G above 0.6, such as white, takes tint 1, and a darker one tint 0.
    car.SetCurrentLiveryColorIndex(car.CurrentBaseColorPrimary().G > 0.6f ? 1 : 0);
    car.ApplyLivery(BuildTemplate("Liveries/" + code, mCar), true);
    sheet.Add(Take({52, 2.3f}));
  }
  Store("Car-liveries", sheet.Whole());
}

TEST_F(CarGallery, Paints) {
  Open(640, 240);
  const std::string key = Chosen({"ChevroletCorvetteStingray"})[0];
  const auto count = static_cast<int>(Show(key).CarColors.size());
  Sheet sheet(3, count, 640, 240);
  for (int paint = 0; paint < count; ++paint) {
    Show(key, paint);
    sheet.Add(Take(kFront));
  }
  Store("Car-paints", sheet.Whole());
}

TEST_F(CarGallery, Stages) {
  Open(960, 380);
  CarVisuals& car = Show("FordMustangGT390");
  // One livery serves all stages: it is built once and applied anew after each change of stage.
  const Ref<SceneObject> livery = BuildTemplate("Liveries/fordmustanggt390_livery_stripes");
  Sheet sheet(2, CarVisualsData::NumRestorationStages, 960, 380);
  for (int stage = 0; stage < CarVisualsData::NumRestorationStages; ++stage) {
    car.SetBodyRestorationStage(static_cast<float>(stage));
    car.SetTyreRestorationStage(static_cast<float>(stage));
    car.ShowForSaleSign(stage == 0);
    car.ApplyLivery(livery, true);
    sheet.Add(Take(kFront));
  }
  Store("Car-stages", sheet.Whole());
}

}  // namespace
