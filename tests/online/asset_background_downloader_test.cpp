/*
 * Downloads an asset database over HTTP from a server with one prepared answer and checks when the
 * game takes it over. The fixture points servers.json at that server and steps the game until the
 * downloader is idle; OnStartup and a load from local storage then play the next start. Whether
 * "newer" is in the client's data afterwards tells if the download was installed. The version poll
 * is tested on its own, with answers handed straight to WebRequest::Transport.
 */
#include "online/asset_background_downloader.h"

#include <gtest/gtest.h>

#include "assets/asset_database_client.h"
#include "engine/base/log.h"
#include "one_answer.h"
#include "online/asset_database_version_poll.h"
#include "platform/file_utils.h"
#include "support/test_assets.h"
#include "support/test_game.h"
#include "ui/stack/scene_load_manager.h"

using Type = VexaAssetTypes;

namespace {

class AssetBackgroundDownloaderTest : public testing::Test {
 protected:
  AssetBackgroundDownloaderTest() {
    (new SceneObject("SceneLoadManager"))->Add<SceneLoadManager>();
    Assets.AddText("a", Type::configuration_file, "{}").Write();
    // Added after Write, so what was written lacks it, while the text that Assets.Database() gives
    // later has it.
    Assets.AddWithoutBundle("newer", Type::upgrade);
    AssetBackgroundDownloader::MustUpdateClientEvent.Add(&MustUpdate, &Flag::Set);
  }
  // From a server that has this database, and nothing else.
  void Download(const std::string& database) {
    // The database is appended after Format has run, so braces in it are not taken for
    // placeholders.
    OneAnswer server(Format("HTTP/1.1 200 OK\r\nContent-Length: {0}\r\n\r\n", database.size()) + database);
    JsonDict address, servers;
    address.Set("S3ServerUrlBase", server.Url());
    servers.Set("AndroidProd", std::move(address));
    WriteFile(Assets.Folder() + "/settings/servers.json", servers.ToString());
    Downloader.DownloadAssetDatabase(2);
    // Without this check a download that never started would pass, since StepUntil finds an idle
    // downloader at once.
    EXPECT_TRUE(Downloader.IsBusy());
    EXPECT_TRUE(Game.StepUntil([&] { return !Downloader.IsBusy(); }));
  }
  bool HasNewerAfterStart() {
    Downloader.OnStartup();
    Client.LoadDatabaseFromLocalStorage();
    return Client.Data().AssetExists("newer");
  }

  struct Flag : public PlainObject {
    void Set() { IsSet = true; }
    bool IsSet = false;
  } MustUpdate;
  TestGame Game;
  TestAssets Assets;
  LogCapture Log;
  AssetDatabaseClient& Client = AssetDatabaseClient::Instance();
  AssetBackgroundDownloader& Downloader = *(new SceneObject("Downloader"))->Add<AssetBackgroundDownloader>();
};

TEST_F(AssetBackgroundDownloaderTest, InstallsANewerDatabaseAtTheNextStart) {
  Download(Assets.Database());
  EXPECT_FALSE(Client.Data().AssetExists("newer")) << "not while the game runs";
  EXPECT_TRUE(HasNewerAfterStart());
  EXPECT_FALSE(MustUpdate.IsSet);
}

TEST_F(AssetBackgroundDownloaderTest, LeavesOutWhatIsNotComplete) {
  // Also without a bundle, but a configuration_file, where "newer" is an upgrade and gets through
  // in the test above. This one entry keeps the whole database out.
  Assets.AddWithoutBundle("missing", Type::configuration_file);
  Download(Assets.Database());
  EXPECT_FALSE(HasNewerAfterStart());
}

TEST_F(AssetBackgroundDownloaderTest, LeavesOutWhatIsNotOurs) {
  Download(Replace(Assets.Database(), "newer", "NEWER"));
  EXPECT_FALSE(HasNewerAfterStart());
}

TEST_F(AssetBackgroundDownloaderTest, NewerDataMayNeedANewerGame) {
  Download(Assets.Database("99.0"));
  EXPECT_FALSE(HasNewerAfterStart());
  EXPECT_TRUE(MustUpdate.IsSet);
}

TEST(AssetDatabaseVersionPoll, TellsWhatTheServerHas) {
  TestGame game;
  auto* poll = (new SceneObject("Poll"))->Add<AssetDatabaseVersionPoll>();
  std::string answer;
  WebRequest::Transport = [&](WebRequest& request) { request.Answer(200, answer); };
  // The rows build on each other through LatestVersion: "{}" names no version, so the 12 of the
  // row before stays.
  for (const auto& [text, version] :
       {std::pair("no JSON", 0), {R"({"version":0})", 0}, {R"({"version":12})", 12}, {"{}", 12}}) {
    answer = text;
    poll->StartRequest("https://server/version");
    game.Step();
    EXPECT_EQ(AssetDatabaseVersionPoll::LatestVersion, version) << text;
  }
}

}  // namespace
