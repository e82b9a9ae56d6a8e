// Liveries and cars as the game's screens get them: out of their bundles.
#include "assets/asset_database_client.h"
#include "assets/async_switching.h"
#include "cars/livery_unlock_database.h"
#include "engine/base/text.h"
#include "engine/draw/mesh.h"
#include "engine/object/read_ahead.h"
#include "support/played_game.h"
#include "ui/stack/screens/home_screens.h"
#include "visuals/car/car_livery_projector.h"

namespace {

using Slot = AsyncBundleSlotDescription;

// Steps the game until the bundle's callback has run, and is true only if an answer came in time
// and was a good one. The answer is shared with the callback, which may still run after this
// function has given up and returned. Its empty state means no answer yet, which a plain bool
// couldn't tell from a failure.
bool Load(PlayedGame& game, Slot slot, const std::string& asset) {
  auto answer = std::make_shared<std::optional<bool>>();
  AsyncSwitching::Instance()->RequestAsset(
      slot, asset, {nullptr, [=](bool ok, const std::string&) { *answer = ok; }}, nullptr);
  return game.StepUntil([&] { return answer->has_value(); }) && **answer;
}

TEST(Liveries, AllThatAreSoldComeWithPicturesAndAnIcon) {
  PlayedGame game;
  ASSERT_TRUE(game.Reach(ScreenID::Home));
  AssetDatabaseClient& assets = AssetDatabaseClient::Instance();
  EXPECT_TRUE(assets.Directory().GetNonLocalResources().empty());
  const auto liveries = assets.Data().GetAssetsOfType(VexaAssetTypes::livery);
  EXPECT_GE(liveries.size(), 66u);
  // The code goes into every message, since one test covers all the liveries. A livery that won't
  // load ends the test, because the projector can't be fetched without it.
  for (const JsonDictPtr& livery : liveries) {
    const std::string code = livery->GetString("code");
    EXPECT_TRUE(assets.Directory().GetAssetDirectoryEntry(code + "_icon")) << code;
    ASSERT_TRUE(Load(game, Slot::AICarLivery, code)) << code;
    const Ref projector =
        AsyncSwitching::Instance()->GetLivery(Slot::AICarLivery)->GetBelow<CarLiveryProjector>();
    EXPECT_TRUE(projector && projector->liveryTextures[0] && projector->liveryTextures[2]) << code;
  }
  const std::string present = "minijcw_livery_chequers";
  EXPECT_EQ(assets.Data().IntAssetAttributeValue(present, "gold"), 0);
  EXPECT_EQ(LiveryUnlockDatabase::Instance().GetUnlockLevel(present), 0);
}

// The order of the three checks matters. Loading must have left the decoded body ready, and taking
// it here removes it. GetCar then has to make the car without that mesh. Making it must also have
// used up the glass, so nothing is left to take.
TEST(Liveries, ACarIsDecodedBeforeItIsMade) {
  PlayedGame game;
  ASSERT_TRUE(game.Reach(ScreenID::Home));
  ASSERT_TRUE(Load(game, Slot::AICar, "FordGT"));
  EXPECT_TRUE(ReadAhead::Take<MeshData>("mesh", "Cars/FordGT/Body"));
  EXPECT_TRUE(AsyncSwitching::Instance()->GetCar(Slot::AICar)) << "what isn't there is read after all";
  EXPECT_FALSE(ReadAhead::Take<MeshData>("mesh", "Cars/FordGT/Glass"));
}

}  // namespace
