// Signed data: what is missing or damaged is told, and holds nobody up.
#include "assets/configuration_asset_loader.h"

#include <gtest/gtest.h>

#include "assets/asset_database_client.h"
#include "engine/base/log.h"
#include "platform/signed_text.h"
#include "support/test_assets.h"
#include "support/test_game.h"

namespace {

struct Prices {
  // No text below holds a 7, so finding it after a load means that the record was left as it was.
  int Gold = 7;
  RECORD(Gold)
};

// Load replaces the assets, starts the database again on them and searches the log for the popup's
// title. Database itself lives through the whole test, however often Load is called.
class SignedData : public testing::Test {
 protected:
  // Returns whether the player is told that something is wrong. There is no popup among these assets to show
  // it: that is logged.
  bool Load(const std::optional<std::string>& text) {
    // Made anew in each call, so that a message from an earlier load is not taken for one from
    // this.
    const LogCapture log;
    Assets.Clear();
    if (text) Assets.AddText("Prices", VexaAssetTypes::configuration_file, *text);
    // Without it, a load with no text would leave no assets at all, and more than the prices would
    // be missing.
    Assets.AddText("Other", VexaAssetTypes::configuration_file, "{}").Write();
    // The assets have to be read again before the prices are, or these would be looked up among
    // those of the load before.
    AssetDatabaseClient::Instance().LoadDatabaseFromLocalStorage();
    Database.Shutdown();
    EXPECT_FALSE(Database.IsInitialised());
    Database.Initialise();
    // This holds for damaged texts as well: it says that the attempt is over, not that the record
    // was read.
    EXPECT_TRUE(Database.IsInitialised());
    Game.Step();
    return std::ranges::any_of(log.Lines(), [](const LogCapture::Line& line) {
      return line.Text.find("Corrupted Data") != std::string::npos;
    });
  }
  static std::string Sign(const std::string& body) { return SignedText::Write(body, Signing::Active()); }

  TestGame Game;
  TestAssets Assets;
  ConfigurationDatabase<Prices> Database{"Prices"};
};

TEST_F(SignedData, IsTakenWhenItsSignatureFits) {
  EXPECT_EQ(Database.Configuration.Gold, 7) << "a record is there from the start";
  EXPECT_FALSE(Load(Sign(R"({"Gold":3})")));
  EXPECT_EQ(Database.Configuration.Gold, 3);
}

TEST_F(SignedData, LeavesTheRecordAloneWhenItIsDamaged) {
  // The one made by Replace says 4 where the signature was made for 3. The last two are signed
  // correctly but hold a list and a broken object, so a fitting signature is not enough.
  const std::optional<std::string> damaged[] = {std::nullopt,
                                                "",
                                                "{",
                                                "[]",
                                                R"(["{}"])",
                                                R"([1,2])",
                                                R"(["no object","{}"])",
                                                Replace(Sign(R"({"Gold":3})"), "3}", "4}"),
                                                Sign("[3]"),
                                                Sign("{\"Gold\":")};
  for (const auto& text : damaged) {
    EXPECT_TRUE(Load(text)) << text.value_or("missing");
    EXPECT_EQ(Database.Configuration.Gold, 7) << text.value_or("missing");
  }
}

class ForgetfulDatabase : public ConfigurationDatabase<Prices> {
 public:
  ForgetfulDatabase() : ConfigurationDatabase("Prices") {}
  // An empty initialiser brings back the default, so Gold is 7 again.
  void OnShutdown() override { Configuration = {}; }
};

TEST_F(SignedData, IsForgottenAtTheShutdownWhereItsDatabaseWantsThat) {
  // Used here to put the signed text among the assets; the second database below reads it for
  // itself.
  Load(Sign(R"({"Gold":3})"));
  ForgetfulDatabase forgetful;
  forgetful.Initialise();
  EXPECT_EQ(forgetful.Configuration.Gold, 3);
  forgetful.Shutdown();
  EXPECT_EQ(forgetful.Configuration.Gold, 7);
}

class PickyDatabase : public ConfigurationAssetLoader {
 public:
  PickyDatabase() : ConfigurationAssetLoader("Prices") {}
  // Stands for a database that cannot use a text which is sound in itself. The exception has to
  // end inside Initialise, which must still count as done.
  void ProcessEventAssetDataString(const std::string&) override { throw std::out_of_range("no such car"); }
};

TEST_F(SignedData, HoldsNobodyUpWhenItsDatabaseFails) {
  Game.ExpectError("prices");
  Load(Sign("{}"));
  PickyDatabase picky;
  EXPECT_NO_THROW(picky.Initialise());
  EXPECT_TRUE(picky.IsInitialised());
}

}  // namespace
