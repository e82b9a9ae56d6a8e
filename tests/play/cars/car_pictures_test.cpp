// Pictures of cars, their plates and their makers' emblems, in the running game.
#include <gmock/gmock.h>

#include <filesystem>

#include "career/feature_car_controller.h"
#include "career/feature_car_database.h"
#include "cars/car_database.h"
#include "cars/manufacturer_database.h"
#include "engine/base/file.h"
#include "engine/base/text.h"
#include "engine/draw/draw.h"
#include "engine/draw/shading/light.h"
#include "engine/object/content.h"
#include "engine/object/scenes.h"
#include "handover/game_systems.h"
#include "screens/showroom/room/showroom_manufacturer_logo.h"
#include "support/played_game.h"
#include "ui/stack/screens/home_screens.h"
#include "visuals/car/car_visuals.h"
#include "visuals/snapshots/car_snapshot_manager.h"
#include "visuals/snapshots/feature_car_snapshot.h"
#include "visuals/snapshots/number_plate_manager.h"

namespace {

using Slot = AsyncBundleSlotDescription;
using testing::ElementsAre, testing::UnorderedElementsAre;

class CarPictures : public testing::Test {
 protected:
  void SetUp() override {
    ASSERT_TRUE(game.Reach(ScreenID::Home));
    car = CarGarageInstance("FordGT");
  }
  static CarSnapshotManager& Manager() { return CarSnapshotManager::Instance(); }

  // What the callback is given lands in `pictures`.
  CarSnapshotManager::SnapshotTaken Keep() {
    // A picture that failed arrives as null and is kept too, so the size of pictures counts
    // answers and not successes.
    return {nullptr, [this](Asset<Texture> picture) { pictures.push_back(picture); }};
  }
  // Cleared first, so pictures[0] is the answer to this request, whether it comes at once or in a
  // later step. Null means that the answer was null or never came; in the second case the EXPECT
  // has noted it.
  Asset<Texture> Take(const CarGarageInstance& of, CarSnapshotConfig config = {}) {
    pictures.clear();
    Manager().GenerateSnapshot(of, config, Slot::AICar, Slot::AICarLivery, Keep());
    EXPECT_TRUE(game.StepUntil([&] { return !pictures.empty(); }));
    return pictures.empty() ? nullptr : pictures[0];
  }
  Ref<SceneObject> Load(Slot slot, const std::string& name) {
    AsyncSwitching::Instance()->RequestAsset(slot, name, {}, nullptr);
    game.Step(5);
    return AsyncSwitching::Instance()->GetCar(slot);
  }

  PlayedGame game;
  CarGarageInstance car;
  std::vector<Asset<Texture>> pictures;
};

TEST_F(CarPictures, AreTakenOnceAndAnewWhenTheFileIsDamaged) {
  const CarSnapshotConfig config{CarSnapshotType::VSScreenRight, 301};
  const Asset<Texture> fresh = Take(car, config);
  ASSERT_TRUE(fresh);
  // The height is half the width, and the odd 301 shows that it is rounded down to 150.
  EXPECT_EQ(std::pair(fresh->Width(), fresh->Height()), std::pair(301, 150));
  EXPECT_FALSE(AsyncSwitching::Instance()->CurrentObject(Slot::AICar)->IsActive());

  // Take is not used here: without a step in between, the second answer must come from within the
  // call, as a cached picture's does.
  Manager().GenerateSnapshot(car, config, Slot::AICar, Slot::AICarLivery, Keep());
  ASSERT_EQ(pictures.size(), 2u);
  EXPECT_TRUE(pictures[1]->Name().starts_with("Cached"));
  EXPECT_EQ(pictures[1]->Height(), 150);

  // Begins as a PNG does but holds no image, so the first bytes alone do not show the damage. The
  // picture must then be taken afresh and stored again, which the last line checks.
  WriteFile(Manager().GetSnapshotCachePath(car, config), "\x89PNG and no more");
  EXPECT_TRUE(Take(car, config)->Name().starts_with("Fresh"));
  EXPECT_TRUE(Manager().LoadSnapshotFromCache(car, config));
}

TEST_F(CarPictures, ComeThoughTheCacheCanNotBeWritten) {
  std::filesystem::remove_all(Manager().CachePath());
  // A file in the place of the folder stops all writing below it, whatever rights the user has.
  WriteFile(Manager().CachePath(), "a file where the folder should be");
  EXPECT_TRUE(Take(car));
  EXPECT_FALSE(Manager().SnapshotCacheExists(car));
}

TEST_F(CarPictures, AllWhoAskAreAnsweredEvenWhenTheirSlotIsTakenAway) {
  for (const char* key : {"FordGT", "MiniJCW", "BMW125i"}) Manager().GenerateSnapshot(key, Keep());
  AsyncSwitching::Instance()->ClearSlot(Slot::AICar);
  ASSERT_TRUE(game.StepUntil([&] { return pictures.size() == 3; }, 30));
  // The first request may be answered with null, as its slot was cleared under it; the two after
  // it still have to get their pictures.
  EXPECT_TRUE(pictures[1] && pictures[2]);
}

TEST_F(CarPictures, LeaveTheCarAndThePlayersPlateAsTheyWere) {
  const Ref<SceneObject> shown = Load(Slot::AICar, car.CarInfo()->ModelTemplateString);
  const Ref<CarVisuals> visuals = shown->Get<CarVisuals>();
  const Asset<Texture> plate = NumberPlateManager::Instance().PlayerNumPlate->Texture();
  // These are set to something other than a fresh car would have, so that a picture which resets
  // the car instead of restoring it is noticed.
  shown->SetPosition({3, 0, 4});
  visuals->ApplyNumberPlate(plate);
  visuals->ShowForSaleSign(true);
  const Quaternion light = Manager().DirectionalLight->Owner()->LocalRotation();

  car.NumberPlate.Text = "RIVAL";
  Manager().GenerateSnapshot(car, {CarSnapshotType::VSScreenRight, 64}, shown, nullptr, Keep());
  ASSERT_TRUE(pictures.at(0));
  EXPECT_EQ(NumberPlateManager::Instance().PlayerNumPlate->Texture(), plate);
  EXPECT_EQ(visuals->CurrentlyAppliedNumberPlateTex(), plate);
  EXPECT_EQ(shown->Position(), Vector3(3, 0, 4));
  EXPECT_EQ(shown->Layer(), 0);
  EXPECT_TRUE(visuals->ShowingForSale());
  EXPECT_FALSE(visuals->DirectionalLight);
  EXPECT_EQ(Manager().DirectionalLight->Owner()->LocalRotation(), light);

  // No picture is expected of a car that is switched off, but whoever asked is still answered,
  // with null.
  shown->SetActive(false);
  Manager().GenerateSnapshot(car, shown, Keep());
  EXPECT_FALSE(pictures.at(1));
}

TEST_F(CarPictures, HaveNamesThatStayInTheirFolder) {
  car.AppliedLiveryName = "FordGT_Livery_Stripes";
  car.AppliedColourIndex = 2;
  car.NumberPlate.Text = "AB 12";
  car.StatusOf(eUpgradeType::TYRES).levelFitted = 5;
  const auto build = std::make_shared<const Content::Files>(Content::Files{{Content::kBuild, "0123456789"}});
  Content::LayOver(build);
  Manager().SetCachePath("");
  // The livery loses the car's name and _Livery_, the space in the plate becomes an underscore,
  // and t5 is the tyre level fitted. The default size is 256.
  EXPECT_EQ(Manager().GetSnapshotCacheName(car), "FordGT_Stripes_pc2_lc0_s256_v01234567_nAB_12_b0_t5.png");
  car.AppliedLiveryName = "fordgt_livery_stripes";
  // Slashes and dots are written as %2F and %2E; left as they are, this plate would lead out of
  // the cache folder.
  car.NumberPlate.Text = "/../x";
  EXPECT_EQ(Manager().GetSnapshotCacheName(car, {CarSnapshotType::VSScreenLeft, 500}),
            "FordGT_stripes_pc2_lc0_s500_v01234567_n%2F%2E%2E%2Fx_b0_t5_VsLeft.png");
}

TEST_F(CarPictures, AreMovedFromAPlayersOldFolderAndPruned) {
  Manager().ClearCache();
  const std::string folder = Manager().CachePath() + "/", current = Manager().GetSnapshotCacheName(car);
  // Cuts the part from _v up to _n out of a real name, so that the invented names pass for
  // pictures of the running build.
  const size_t version = current.find("_v"), plate = current.find("_n", version);
  const auto pictureOf = [&](const std::string& car, int size = 256) {
    return Format("{0}_pc0_lc0_s{1}{2}_nOLD_b0_t0.png", car, size, current.substr(version, plate - version));
  };
  constexpr const char* kOfAnotherBuild = "Other_pc0_lc0_s500_v1_n_b0_t0.png";
  for (const std::string& name :
       {current, pictureOf("fordgt", 500), "ann/" + pictureOf("FordGT"), pictureOf("Other"),
        pictureOf("FordGT40Vexa"), std::string(kOfAnotherBuild), std::string("ann/") + kOfAnotherBuild})
    WriteFile(folder + name, "shared");
  WriteFile(folder + "ann/" + pictureOf("Other"), "hers");
  for (const char* name : {"", ".", "..", "ann"}) Manager().SetCachePath(name);
  // Eight files were written: the two of the other build go, and so does ann's own picture of
  // Other, because a shared one exists. The FordGT picture from ann moves up, which leaves five.
  EXPECT_EQ(ListFiles(folder, true).size(), 5u);
  EXPECT_EQ(ReadFile(folder + pictureOf("Other")), "shared");
  EXPECT_FALSE(FolderExists(folder + "ann"));

  // What somebody else has put there stays, whatever is cleared.
  for (const char* name : {"FordGT_me.png", "ann/me.png"}) WriteFile(folder + name, "the player's");
  Manager().SetCachePath("ann");
  Manager().ClearUnusedSnapshots(CarGarageInstance());
  Manager().ClearUnusedSnapshots(car);
  // The other FordGT picture of size 256 is gone, while FordGT40Vexa, whose name only begins
  // alike, stays. ListFiles does not look into ann here.
  EXPECT_THAT(ListFiles(folder), UnorderedElementsAre(pictureOf("FordGT40Vexa"), current, pictureOf("Other"),
                                                      pictureOf("fordgt", 500), "FordGT_me.png"));
  Manager().ClearCache();
  EXPECT_THAT(ListFiles(folder, true), ElementsAre("FordGT_me.png", "ann/me.png"));
}

TEST_F(CarPictures, OfRivalsStayOnlyWhileTheyAreNew) {
  const CarSnapshotConfig rivals{.IsRivals = true};
  const auto store = [&](int plate, CarSnapshotConfig config) {
    car.NumberPlate.Text = std::to_string(plate);
    const std::string path = Manager().GetSnapshotCachePath(car, config);
    WriteFile(path, "a picture");
    // The plate number also sets the file's time, in hours from a fixed point, so the order of age
    // does not depend on how fast the files are written.
    std::filesystem::last_write_time(path, std::filesystem::file_time_type() + std::chrono::hours(plate));
    return path;
  };
  // The player's own picture is older than all the rivals' and must stay all the same, since age
  // counts only among rivals.
  const std::string own = store(0, {}), oldest = store(1, rivals);
  std::string last;
  for (int race = 2; race <= 500; ++race) {
    Manager().ClearOldRivals();
    last = store(race, rivals);
  }
  EXPECT_TRUE(FileExists(own) && FileExists(last));
  EXPECT_FALSE(FileExists(oldest));
  EXPECT_LT(ListFiles(Manager().CachePath()).size(), 100u);
}

TEST_F(CarPictures, AreReadBesideTheGameUnlessThatIsCalledOff) {
  std::vector<bool> answers;
  const auto note = [&](Asset<Texture> picture, bool ok) { answers.push_back(picture && ok); };
  // Both call the same function, yet KillAsyncLoad has to tell them apart.
  const CarSnapshotManager::ImageLoaded kept(nullptr, note), killed(nullptr, note);
  Manager().AsyncLoadSnapshot(car, kept);
  EXPECT_EQ(answers, std::vector{false});
  Take(car);
  // The one to be killed is asked for twice, before and after the other: both its answers must be
  // dropped and the one between them kept, though a step has passed by then.
  for (const auto& callback : {killed, kept, killed}) Manager().AsyncLoadSnapshot(car, callback);
  game.Step();
  Manager().KillAsyncLoad(killed);
  game.Step(2);
  EXPECT_EQ(answers, (std::vector{false, true}));
}

TEST_F(CarPictures, TheFeatureCarGetsItsOwnAndGivesItsSlotBack) {
  FeatureCarDatabase::Instance().ProcessEventAssetDataString(
      R"({ "FeatureCars": [ { "Car": "FordGT", "StartDate": "01/06/2027", "EndDate": "10/06/2027" } ] })");
  EXPECT_FALSE(FeatureCarSnapshot::Generating() || FeatureCarSnapshot::Load()) << "it hasn't begun";
  // The start date is not waited for but marked as passed; the cache is dropped afterwards, as it
  // may still hold the answer from before.
  FeatureCarController::GetFeatureCarConfig("FordGT")->GetProfileData().StartDateElapsed = true;
  FeatureCarController::InvalidateFeatureCarCache();
  FeatureCarSnapshot::Generate();
  ASSERT_TRUE(game.StepUntil([] { return !FeatureCarSnapshot::Generating(); }));
  EXPECT_EQ(FeatureCarSnapshot::Load()->Width(), FeatureCarSnapshot::Size);
  // Here the slot is empty afterwards, whereas a picture taken by Take leaves its car there,
  // switched off.
  EXPECT_FALSE(AsyncSwitching::Instance()->CurrentObject(Slot::AICar));
}

TEST_F(CarPictures, EveryMakerHasItsEmblems) {
  for (const auto& [id, maker] : ManufacturerDatabase::Instance().Manufacturers()) {
    EXPECT_TRUE(maker.iconAvailable && maker.logoAvailable) << id;
    EXPECT_TRUE(Load(Slot::ManufacturerLogo, maker.badge)->Get<ShowroomManufacturerLogo>()->backpanelTexture)
        << id;
  }
}

// Each type of picture. Where pictures are stored, they are seen as CarPicture-Default.png and so on.
TEST(CarPicturesDrawn, ShowTheWholeCarAsLargeAsItGoes) {
  TestGame game(AppOptions{.Headless = true, .OnlyScreenshots = true});
  Scenes::Open("Start");
  ASSERT_TRUE(game.StepUntil([] { return GameSystems::SystemsReady; }, 2000));
  // Indexed by the number of the type, so there has to be a car for each type, or the index runs
  // past the end.
  const char* keys[] = {"MiniCooperS",  "FordGT",          "DodgeChargerRT",
                        "AudiR8V10LMS", "ChevroletImpala", "ShelbyCobra"};
  for (const EnumInfo::Value& type : EnumValues<CarSnapshotType>()) {
    CarGarageInstance car(keys[type.Number]);
    car.AppliedColourIndex = static_cast<int>(type.Number);
    car.NumberPlate.Text = "DRAG 42";
    CarUpgradeStatus::SetupLovedCarUpgrades(car.UpgradeStatus);
    const CarSnapshotConfig config{static_cast<CarSnapshotType>(type.Number), 512};
    CarSnapshotManager::Instance().GenerateSnapshot(car, config, Slot::AICar, Slot::AICarLivery, {});
    ASSERT_TRUE(
        game.StepUntil([&] { return CarSnapshotManager::Instance().SnapshotCacheExists(car, config); }));
    const std::string file = *ReadFile(CarSnapshotManager::Instance().GetSnapshotCachePath(car, config));
    if (const char* folder = std::getenv("VEXA_PICTURES"))
      WriteFile(Format("{0}/CarPicture-{1}.png", folder, type.Name), file);

    const Image image = *Image::Decode(file);
    // The start values are the wrong way round: with no opaque pixel, right - left is -512 and the
    // check fails. The car has to span more than 512 * 2 / 3 = 341 columns.
    int left = image.Width, right = 0;
    float onEdge = 0;
    for (int y = 0; y < image.Height; ++y)
      for (int x = 0; x < image.Width; ++x) {
        if (image.At(x, y).A == 1) left = std::min(left, x), right = std::max(right, x);
        // The car must not be cut off: along the border nothing may be even 5% opaque.
        if (x == 0 || y == 0 || x == image.Width - 1 || y == image.Height - 1)
          onEdge = std::max(onEdge, image.At(x, y).A);
      }
    EXPECT_GT(right - left, image.Width * 2 / 3) << type.Name;
    EXPECT_LT(onEdge, 0.05f) << type.Name;
  }
}

}  // namespace
