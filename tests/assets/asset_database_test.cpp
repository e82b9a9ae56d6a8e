/*
 * Checks how the text of an asset database is validated, read and queried, how a directory finds
 * the bundle files, and which database the client takes. The client's fixture writes one database
 * as the game's content and keeps another, with one asset more, for the local storage; that asset
 * tells which of them was loaded. The last test damages the content's database and follows the
 * failure to the popup and the end of the game.
 */
#include "assets/asset_database_client.h"

#include <gmock/gmock.h>

#include "engine/base/log.h"
#include "platform/file_utils.h"
#include "support/test_assets.h"
#include "support/test_game.h"
#include "ui/popups/pop_up_manager.h"

using testing::ElementsAre;
using testing::SizeIs;
using Type = VexaAssetTypes;

namespace {

JsonDict Price(const char* cash) {
  JsonDict price;
  price.Set("cash", cash);
  return price;
}

TEST(AssetDatabaseData, AnswersForEachAsset) {
  TestAssets assets;
  assets.AddWithoutBundle("bmw125i", Type::vehicle, Price("100"));
  assets.AddWithoutBundle("bmw125i_eng_1", Type::upgrade, Price("many"));
  // The repeated code stays in the list of its type, which has two entries, while the dictionary
  // has one and lookups by code find this price.
  assets.AddWithoutBundle("bmw125i", Type::vehicle, Price("200"));
  AssetDatabaseData data;
  ASSERT_TRUE(data.ValidateAssetDatabase(assets.Database("1.2", 7)));
  EXPECT_FALSE(data.IsValid()) << "it was only checked";
  ASSERT_TRUE(data.Deserialize(assets.Database("1.2", 7)));
  EXPECT_EQ(data.ToString(), "v1.2_7_0");
  EXPECT_EQ(data.IntAssetAttributeValue("BMW125i", "cash"), 200) << "the later one counts";
  // A price that is no number, here "many", reads as 0.
  EXPECT_EQ(data.IntAssetAttributeValue("bmw125i_eng_1", "cash"), 0);
  EXPECT_EQ(data.GetAssetVersion("bmw125i"), 1);
  EXPECT_EQ(data.GetAssetVersion("fiat"), 0);
  EXPECT_FALSE(data.AssetExists("fiat"));
  EXPECT_THAT(data.GetAssetsOfType(Type::vehicle), SizeIs(2));
  EXPECT_THAT(data.GetAssetsOfTypeDict(Type::vehicle), SizeIs(1));
  EXPECT_THAT(data.GetAssetsOfType(Type::livery), SizeIs(0));
}

TEST(AssetDatabaseData, DamagedOnesFailTheCheck) {
  TestAssets assets;
  assets.AddWithoutBundle("bmw125i", Type::vehicle, Price("100"));
  const std::string good = assets.Database();
  AssetDatabaseData data;
  // The last of these is well-formed JSON with a price of 1 instead of 100, so parsing alone would
  // let it pass.
  for (const std::string& bad :
       {std::string(), good.substr(0, good.size() / 2), good.substr(0, good.size() - 2), "?" + good,
        std::string("[1,2]"), std::string("[{},[]]"), Replace(good, "\"100\"", "\"1\"")}) {
    EXPECT_FALSE(data.ValidateAssetDatabase(bad)) << bad;
  }
  EXPECT_FALSE(data.Deserialize(R"([{},[{"code":"a","type":"1"},{"type":"1"}]])"))
      << "an asset without a code";
  // One bad entry spoils the whole list: "a" stood before it and had a code, but is not kept
  // either.
  EXPECT_FALSE(data.AssetExists("a"));
}

TEST(AssetDirectory, KnowsWhereEachBundleIs) {
  TestAssets assets;
  assets.AddText("Shipped", Type::configuration_file, "{}", 3);
  assets.AddWithoutBundle("missing", Type::vehicle).AddWithoutBundle("missing_eng_1", Type::upgrade);
  assets.AddWithoutBundle("../../outside", Type::vehicle);
  AssetDatabaseData data;
  ASSERT_TRUE(data.Deserialize(assets.Database()));
  AssetDirectory directory;
  directory.BuildDirectory(data);
  // The upgrade has no file of its own, and the code that climbs out of the folder is not reported
  // either.
  EXPECT_THAT(directory.GetNonLocalResources(), ElementsAre("missing"));
  // The file's name is made of the code in lower case and the version 3 given above, while the
  // lookup takes any case.
  EXPECT_EQ(directory.GetBundlePath("SHIPPED"), assets.Folder() + "/AssetBundles/High/shipped.High.3");
  EXPECT_EQ(directory.GetBundlePath("missing"), "");
  EXPECT_EQ(directory.GetAssetDirectoryEntry("missing_eng_1"), nullptr) << "upgrades are no files";
}

class AssetDatabaseClientTest : public testing::Test {
 protected:
  AssetDatabaseClientTest() {
    Assets.AddText("a", Type::configuration_file, "{}");
    Assets.Write();
    Branch.AddText("a", Type::configuration_file, "{}");
    Branch.AddWithoutBundle("newer", Type::upgrade);
    Content::SetFolder(Assets.Folder());
  }
  void Store(const std::string& database) { FileUtils::WriteLocalStorage(TestAssets::kDatabase, database); }
  bool HasNewer() { return Client.Data().AssetExists("newer"); }

  // Built first and destroyed last, so the game is there for as long as the members below.
  TestGame Game;
  LogCapture Log;
  TestAssets Branch, Assets;
  AssetDatabaseClient& Client = AssetDatabaseClient::Instance();
};

TEST_F(AssetDatabaseClientTest, PrefersTheStoredOneWhenItIsGood) {
  Store(Branch.Database());
  // Nothing has called for a load yet, so the first use of Data() has to bring the stored
  // database.
  EXPECT_TRUE(HasNewer());
  // One is of version 0.9, the other has lost its first nine characters. Loading still succeeds,
  // with the game's own database.
  for (const std::string& bad : {Branch.Database("0.9"), Branch.Database().substr(9)}) {
    Store(bad);
    EXPECT_TRUE(Client.LoadDatabaseFromLocalStorage());
    EXPECT_FALSE(Client.IsCorrupted());
    EXPECT_FALSE(HasNewer());
  }
  EXPECT_FALSE(PopUpManager::Instance()->isShowingPopUp());
}

TEST(AssetDatabaseClient, WithoutAGoodOneTheGameEndsOnceThePlayerKnows) {
  TestGame game;
  const auto damaged = std::make_shared<Content::Files>();
  (*damaged)[TestAssets::kDatabase] = "[{}";
  Content::LayOver(damaged);
  game.ExpectError("came with the game is damaged");
  AssetDatabaseClient::Instance().LoadDatabaseFromLocalStorageAction();
  EXPECT_TRUE(AssetDatabaseClient::Instance().IsCorrupted());
  game.Step(2);
  // The popup goes away without an answer, yet two frames later it is there again. The failure
  // stays empty until ConfirmAction is called.
  PopUpManager::Instance()->KillPopUp();  // as a change of scene does
  game.Step(2);
  const PopUp* popUp = PopUpManager::Instance()->GetCurrentPopUp();
  ASSERT_TRUE(popUp);
  EXPECT_EQ(popUp->Title, "Corrupted Data");
  EXPECT_EQ(App::Failure(), "");
  popUp->ConfirmAction();
  EXPECT_THAT(App::Failure(), testing::HasSubstr("asset_database"));
}

}  // namespace
