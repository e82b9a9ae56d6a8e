/*
 * Checks the slots in which cars are shown. A request names a slot and a car; the car is loaded
 * over some frames, and its object then replaces the one that stood there. Loaded() runs five
 * frames and empties the garage's list, so each check sees the answers since the last one. GetCar
 * hands a car out once for each answered request that brought one, which is why the tests keep
 * what it returns.
 */
#include "assets/async_switching.h"

#include <gmock/gmock.h>

#include "assets/asset_provider_client.h"
#include "assets/memory_asset_pool.h"
#include "engine/base/log.h"
#include "support/test_assets.h"
#include "support/test_game.h"

using testing::ElementsAre;
using testing::IsEmpty;
using Slot = AsyncBundleSlotDescription;

class Garage : public Component {
 public:
  std::vector<std::string> Loaded;

  void Ask(std::string_view car, bool useExisting = false) {
    // The owner is the garage's object and not the component; ClearCallbacks has to be given the
    // same one.
    AsyncSwitching::Instance()->RequestAsset(Slot::GarageCar, car, {this, &Garage::OnLoaded}, Owner(),
                                             useExisting);
  }

 private:
  // Names arrive in lower case, whatever the case of the request, and a failed load is noted as
  // "no missing".
  void OnLoaded(bool loadedOk, const std::string& name) { Loaded.push_back((loadedOk ? "" : "no ") + name); }
};
COMPONENT(Garage)

namespace {

class AsyncSwitchingTest : public testing::Test {
 protected:
  AsyncSwitchingTest() {
    for (const char* car : {"Falcon", "Rocket"}) Assets.AddTemplate(car, VexaAssetTypes::vehicle, "{}");
    Assets.AddWithoutBundle("missing", VexaAssetTypes::vehicle).Write();
    (new SceneObject("Provider"))->Add<AssetProviderClient>();
  }
  std::vector<std::string> Loaded() {
    Game.Step(5);
    return std::exchange(InGarage->Loaded, {});
  }

  TestGame Game;
  TestAssets Assets;
  LogCapture Log;
  AsyncSwitching& Switching = *AsyncSwitching::Instance();
  Garage* InGarage = (new SceneObject("Garage"))->Add<Garage>();
};

TEST_F(AsyncSwitchingTest, OnlyTheLastCarCounts) {
  InGarage->Ask("Falcon");
  // No frame has run since the first request, so this one replaces it, and a single answer comes.
  InGarage->Ask("Rocket");
  EXPECT_THAT(Loaded(), ElementsAre("rocket"));
  const Ref<SceneObject> rocket = Switching.GetCar(Slot::GarageCar);
  ASSERT_TRUE(rocket);
  EXPECT_EQ(rocket->Parent(), Switching.Owner());
  // It was asked for as GarageCar, yet HumanCar gives the same name.
  EXPECT_EQ(Switching.CurrentName(Slot::HumanCar), "rocket");
  // The bundle is given back once the car has been made from it.
  EXPECT_THAT(MemoryAssetPool::Instance().MemoryAssets(), IsEmpty());

  InGarage->Ask("Falcon");
  EXPECT_TRUE(rocket) << "it stays until the other one takes its place";
  EXPECT_THAT(Loaded(), ElementsAre("falcon"));
  EXPECT_EQ(Switching.GetCar(Slot::GarageCar)->Name(), "Falcon(Clone)");
  // A Ref turns false when its object is destroyed, so the first car is gone and not just hidden.
  EXPECT_FALSE(rocket);
}

TEST_F(AsyncSwitchingTest, WhoOnlyBorrowsASlotTakesNothingAway) {
  EXPECT_TRUE(Switching.IsFree(Slot::GarageCar));
  InGarage->Ask("Falcon");
  // Clearing here must not stop the load: a slot that waits for a car is not free, though nothing
  // stands in it yet.
  Switching.ClearIfFree(Slot::GarageCar);
  EXPECT_THAT(Loaded(), ElementsAre("falcon")) << "it was on its way";
  const Ref<SceneObject> falcon = Switching.GetCar(Slot::GarageCar);
  Switching.ClearIfFree(Slot::GarageCar);
  ASSERT_TRUE(falcon) << "it is on show";
  // A hidden car no longer holds its slot, so the same call now destroys it.
  falcon->SetActive(false);
  Switching.ClearIfFree(Slot::GarageCar);
  EXPECT_FALSE(falcon);
}

TEST_F(AsyncSwitchingTest, WhatIsShownAlreadyComesAtOnce) {
  InGarage->Ask("Falcon");
  // Called for its frames; the answer that it returns is not needed.
  Loaded();
  SceneObject* falcon = Switching.GetCar(Slot::GarageCar);
  // A load that fails leaves the falcon where it stands.
  InGarage->Ask("missing");
  EXPECT_THAT(Loaded(), ElementsAre("no missing"));
  falcon->SetActive(false);
  InGarage->Ask("Rocket");
  // The falcon is still in the slot, though hidden, while the rocket is on its way. Because of the
  // true it is answered within this call, shown again, and the rocket is dropped: no later frame
  // brings an answer.
  InGarage->Ask("FALCON", true);
  EXPECT_THAT(std::exchange(InGarage->Loaded, {}), ElementsAre("falcon"));
  EXPECT_THAT(Loaded(), IsEmpty());
  EXPECT_EQ(Switching.GetCar(Slot::GarageCar), falcon);
  EXPECT_TRUE(falcon->IsActive());
  EXPECT_EQ(Switching.GetCar(Slot::GarageCar), nullptr) << "nothing was loaded since";
}

TEST_F(AsyncSwitchingTest, AClearedSlotAnswersNobody) {
  InGarage->Ask("Falcon");
  // Takes away the answer but not the load, so the car still arrives. ClearSlot, further down,
  // ends both.
  Switching.ClearCallbacks(Slot::GarageCar, InGarage->Owner());
  EXPECT_THAT(Loaded(), IsEmpty());
  EXPECT_TRUE(Switching.GetCar(Slot::GarageCar)) << "somebody else may want it";
  InGarage->Ask("Rocket");
  Switching.ClearSlot(Slot::GarageCar);
  EXPECT_THAT(Loaded(), IsEmpty());
  EXPECT_EQ(Switching.CurrentObject(Slot::GarageCar), nullptr);
  EXPECT_THAT(MemoryAssetPool::Instance().MemoryAssets(), IsEmpty());
}

TEST(AsyncSwitching, BringsTheCarsOfTheGame) {
  TestGame game;
  (new SceneObject("Provider"))->Add<AssetProviderClient>();
  AsyncSwitching& switching = *AsyncSwitching::Instance();
  // Without a callback or an owner the car is loaded all the same, and GetCar fetches it.
  switching.RequestAsset(Slot::HumanCar, "ChevroletImpala", nullptr, nullptr);
  game.Step(5);
  const SceneObject* car = switching.GetCar(Slot::HumanCar);
  ASSERT_TRUE(car);
  EXPECT_TRUE(car->FindBelow("BodyShell"));
}

TEST(AsyncSwitching, TellsLiveriesByTheirNames) {
  for (const char* name : {"falcon_livery_storm", "No Livery 2"})
    EXPECT_TRUE(AsyncSwitching::IsLiveryName(name));
  // Plain "No Livery" does not count although "No Livery 2" does, so it is not enough to look for
  // the word.
  for (const char* name : {"", "No Livery", "falcon"}) EXPECT_FALSE(AsyncSwitching::IsLiveryName(name));
}

}  // namespace
