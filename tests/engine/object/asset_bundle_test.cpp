/*
 * Packs a small bundle, loads it from disk, from a local server or from the cache, and checks what
 * Content and BundleCache show afterwards. The fixture gives every test emptied content and data
 * folders with an old Car template in the content, so that the bundle's new one can be told from
 * it. Its Load runs the one frame that a BundleLoad needs to finish. Servers that answer once, and
 * an address where nobody answers, show whether a bundle came from the web or from the cache.
 */
#include "engine/object/asset_bundle.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/background.h"
#include "engine/base/file.h"
#include "engine/object/component.h"
#include "engine/object/frame.h"
#include "engine/object/template.h"
#include "one_answer.h"

namespace {

class AssetBundleTest : public testing::Test {
 protected:
  AssetBundleTest() {
    // A folder left by an earlier run with the same process number would otherwise bring its files
    // along.
    std::filesystem::remove_all(mFolder);
    Content::SetFolder(mFolder + "/content");
    SetDataFolder(mFolder + "/data");
    // Without waiting for other threads, a single frame is enough for a load to finish.
    DoBackgroundWorkAtOnce(true);
    WriteFile(mFolder + "/content/templates/Car.json", R"({ "tag": "Old" })");
  }
  ~AssetBundleTest() override { std::filesystem::remove_all(mFolder); }

  // The order of the assets gives their index: 0 is the text, 1 the template.
  static std::string PackCar() {
    return AssetBundle::Pack({{"text", "data/Car.json"}, {"template", "Car"}},
                             {{"templates/Car.json", R"({ "tag": "New" })"}, {"data/Car.json", "\n{}\n"}});
  }
  // Returns null when loading fails, and checks that an error text is there exactly when the
  // bundle isn't.
  std::shared_ptr<AssetBundle> Load(const std::string& address, int version = 1) {
    BundleLoad load(address, version);
    EXPECT_FALSE(load.IsDone()) << "not within the step that asks";
    Frame::Run(0.02);
    EXPECT_TRUE(load.IsDone());
    EXPECT_EQ(load.Bundle() == nullptr, !load.Error().empty()) << load.Error();
    return load.Bundle();
  }

  // Set before the constructor's body runs, which already needs it.
  const std::string mFolder = testing::TempDir() + "asset_bundle_test_" + std::to_string(getpid());
};

TEST_F(AssetBundleTest, NoNameOfAStoredFileLeadsOutOfTheContent) {
  // This file does exist, so the names below must be refused for where they lead, not because
  // nothing is there.
  WriteFile(mFolder + "/data/own", "his own");
  EXPECT_TRUE(Content::Exists("templates/Car.json"));
  for (const char* name : {"../data/own", "templates/../../data/own", "templates/.."}) {
    EXPECT_FALSE(Content::Exists(name));
    EXPECT_FALSE(Content::Read(name));
  }
}

TEST_F(AssetBundleTest, ItsFilesLieOverTheContentWhileItIsHeld) {
  // Loaded from the content first and held, to show that the bundle's file of the same name
  // doesn't change it.
  const Asset<Template> before = Assets::Load<Template>("Car");
  WriteFile(mFolder + "/car.High.2", PackCar());
  std::shared_ptr<AssetBundle> bundle = Load("jar:file://" + mFolder + "/car.High.2");
  ASSERT_TRUE(bundle);
  EXPECT_EQ(bundle->Text(), "\n{}\n");
  EXPECT_FALSE(bundle->Load<Template>(0)) << "a text is no template";
  // The bundle has two assets, so index 2 is past the end and gives null.
  EXPECT_FALSE(bundle->Load<Template>(2));
  const Asset<Template> car = bundle->Load<Template>(1);
  ASSERT_TRUE(car);
  EXPECT_EQ(car->Model()->Tag(), "New");
  EXPECT_EQ(before->Model()->Tag(), "Old");
  EXPECT_TRUE(Content::Exists("data/Car.json"));

  // Lets go of the last reference, which takes the bundle's files out of the content again.
  bundle = nullptr;
  EXPECT_FALSE(Content::Exists("data/Car.json"));
  EXPECT_EQ(car->Build()->Tag(), "New") << "what was loaded stays";
}

TEST_F(AssetBundleTest, DamagedAndMissingOnesSayWhatIsWrong) {
  const std::string packed = PackCar();
  // One byte short, cut after 20 bytes, a list where an object is due, and a negative length.
  for (const std::string& content :
       {packed.substr(0, packed.size() - 1), packed.substr(0, 20), std::string("[]\n"),
        std::string(R"({"files":[{"path":"a","length":-5}]})") + "\n"}) {
    WriteFile(mFolder + "/bad", content);
    EXPECT_FALSE(Load(mFolder + "/bad"));
  }
  EXPECT_FALSE(Load(mFolder + "/none"));
  EXPECT_FALSE(Load(""));
  EXPECT_FALSE(Load("http://127.0.0.1:9/car.High.1")) << "nobody answers there";
}

TEST_F(AssetBundleTest, DownloadedOnesAreKept) {
  const std::string packed = PackCar();
  OneAnswer server("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(packed.size()) + "\r\n\r\n" +
                   packed);
  EXPECT_TRUE(Load(server.Url(), 7));
  EXPECT_TRUE(Load(server.Url(), 7)) << "it would not answer twice";
  // The cache goes by the last part of the address together with the version.
  EXPECT_TRUE(BundleCache::Has("x", 7));

  // The answer arrives complete, as its length is right, but it isn't a bundle and so must not be
  // kept.
  OneAnswer broken("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\noops");
  EXPECT_FALSE(Load(broken.Url(), 8));
  EXPECT_FALSE(BundleCache::Has("x", 8));

  // One that was damaged on the disk since is downloaded again.
  WriteFile(mFolder + "/data/bundles/x@9.vexa-bundle", packed.substr(0, packed.size() / 2));
  OneAnswer again("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(packed.size()) + "\r\n\r\n" +
                  packed);
  // The first load fails on the damaged file and must leave the server's single answer for the
  // second.
  EXPECT_FALSE(Load(again.Url(), 9));
  EXPECT_TRUE(Load(again.Url(), 9));
}

TEST_F(AssetBundleTest, TheCacheServesDownloadedVersionsUntilItIsEmptied) {
  // Nobody answers at this address, so a load from it can succeed through the cache alone.
  const std::string name = "car.High.2", web = "http://127.0.0.1:9/" + name;
  WriteFile(mFolder + "/data/bundles/car.High.2@2.vexa-bundle", PackCar());
  for (const char* own : {"car.High.2@2", "songs/one.ogg"})
    WriteFile(mFolder + "/data/bundles/" + own, "the player's");
  EXPECT_TRUE(BundleCache::Has(name, 2));
  EXPECT_FALSE(BundleCache::Has(name, 3));
  // The path would lead to the stored file, but a name with folders in it is refused.
  EXPECT_FALSE(BundleCache::Has("../bundles/" + name, 2));
  EXPECT_TRUE(Load("jar:file://" + name, 2));
  EXPECT_TRUE(Load(web, 2));
  EXPECT_FALSE(Load(web, 3));
  BundleCache::Clear();
  // The two files written above without the cache's ending survive.
  EXPECT_EQ(ListFiles(mFolder + "/data/bundles", true).size(), 2u) << "what he keeps there himself";
  EXPECT_FALSE(BundleCache::Has(name, 2));
  EXPECT_FALSE(Load(web, 2));
}

}  // namespace
