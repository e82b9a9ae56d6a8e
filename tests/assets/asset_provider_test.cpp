/*
 * Checks the way from a request for an asset to its answer: one bundle serves several askers, and
 * each request that is answered with it counts as a reference. The askers write into one list,
 * which AnswersAfter empties once it has run the given frames, so a check sees just what is new. A
 * release withdraws a wait or gives a reference back, and the bundle leaves the memory with the
 * last one.
 */
#include "assets/asset_provider_client.h"

#include <gmock/gmock.h>

#include "assets/asset_loader_pool.h"
#include "assets/asset_texts.h"
#include "assets/memory_asset_pool.h"
#include "engine/base/log.h"
#include "support/test_assets.h"
#include "support/test_game.h"

using testing::ElementsAre;
using testing::IsEmpty;
using Type = VexaAssetTypes;

// Somebody who asks for assets, and notes the answers.
class Asker : public Component {
 public:
  // Static, so that the order of answers to different askers can be checked. It outlives a test
  // too: what is not taken out shows up in the next.
  static inline std::vector<std::string> Answers;

  // The asker is both the target of the answer and the owner of the request, and it is the owner
  // that a release goes by.
  bool Ask(std::string_view id) {
    return AssetProviderClient::Instance().RequestAsset(id, {this, &Asker::OnReady}, this);
  }
  void Release(std::string_view id) { AssetProviderClient::Instance().ReleaseAsset(id, this); }
  // Runs after the answer is noted, so a test can ask or release in the middle of an answer and
  // count that one already.
  std::function<void()> Then = [] {};

 private:
  void OnReady(const std::string& id, const BundlePtr& bundle) {
    Answers.push_back(Owner()->Name() + " " + id + " " + (bundle ? bundle->Text().value_or("?") : "failed"));
    Then();
  }
};
COMPONENT(Asker)

namespace {

class AssetProviderTest : public testing::Test {
 protected:
  AssetProviderTest() {
    Assets.AddText("Prizes", Type::prizes, "gold").AddText("Seasons", Type::seasons, "four");
    Assets.AddWithoutBundle("missing", Type::configuration_file).Write();
    (new SceneObject("Provider"))->Add<AssetProviderClient>();
  }
  // 0 means either that the asset is not in memory or that nobody holds it.
  int References(const std::string& id) {
    const MemoryAsset* asset = MemoryAssetPool::Instance().GetMemoryAsset(id, 1);
    return asset ? asset->refCount : 0;
  }
  std::vector<std::string> AnswersAfter(int frames) {
    Game.Step(frames);
    return std::exchange(Asker::Answers, {});
  }

  TestGame Game;
  TestAssets Assets;
  LogCapture Log;
  Asker* Ann = (new SceneObject("Ann"))->Add<Asker>();
  Asker* Ben = (new SceneObject("Ben"))->Add<Asker>();
};

TEST_F(AssetProviderTest, OneBundleServesAllWhoAskForIt) {
  EXPECT_TRUE(Ann->Ask("PRIZES"));
  EXPECT_FALSE(Ann->Ask("prizes")) << "he waits already";
  EXPECT_TRUE(Ben->Ask("prizes"));
  EXPECT_THAT(Asker::Answers, IsEmpty());
  // The answers come in the reverse order of the requests. The one that was refused brings neither
  // an answer nor a reference.
  EXPECT_THAT(AnswersAfter(5), ElementsAre("Ben prizes gold", "Ann prizes gold"));
  EXPECT_EQ(References("prizes"), 2);
  EXPECT_FALSE(AssetLoaderPool::Instance().isLoading());

  // In memory, too, each request is one reference.
  Ann->Ask("prizes");
  Ben->Ask("prizes");
  EXPECT_THAT(AnswersAfter(5), ElementsAre("Ben prizes gold", "Ann prizes gold"));
  EXPECT_EQ(References("prizes"), 4);
  // Four references less two of Ann's and one of Ben's leave 1.
  for (Asker* asker : {Ann, Ann, Ben}) asker->Release("prizes");
  EXPECT_EQ(References("prizes"), 1);
  Ben->Release("Prizes");
  EXPECT_THAT(MemoryAssetPool::Instance().MemoryAssets(), IsEmpty());
}

// There are three ways to stop waiting: a release, a release of all that an owner asked for, and
// the end of the asker's object. The loads leave no bundle behind.
TEST_F(AssetProviderTest, WhoeverNoLongerWaitsIsNotAnswered) {
  Ann->Ask("prizes");
  Ann->Release("prizes");
  Ann->Ask("seasons");
  AssetProviderClient::Instance().ReleaseRequestsForOwner(Ann);
  Ben->Ask("seasons");
  DestroyNow(Ben->Owner());
  EXPECT_THAT(AnswersAfter(5), IsEmpty());
  EXPECT_THAT(MemoryAssetPool::Instance().MemoryAssets(), IsEmpty());
}

TEST_F(AssetProviderTest, ClearedLoadsAreAnsweredOnce) {
  Ann->Ask("prizes");
  // Ann still waits when her load is thrown away, so she is told of a failure. The next request
  // has to begin a load of its own.
  AssetLoaderPool::Instance().Clear();
  EXPECT_THAT(AnswersAfter(5), ElementsAre("Ann prizes failed"));
  EXPECT_EQ(References("prizes"), 0);
  Ann->Ask("prizes");
  EXPECT_THAT(AnswersAfter(5), ElementsAre("Ann prizes gold"));
}

TEST_F(AssetProviderTest, AnAnswerMayAskAndWithdraw) {
  // Ben asked last and is answered first, so he withdraws Ann's wait while answers are being
  // given, and she hears nothing. He asks again after answers 1 and 2 and stops at 3.
  Ben->Then = [&] {
    Ann->Release("missing");
    if (Asker::Answers.size() < 3) EXPECT_TRUE(Ben->Ask("missing")) << "this is a new load";
  };
  Ann->Ask("missing");
  Ben->Ask("missing");
  EXPECT_THAT(AnswersAfter(20),
              ElementsAre("Ben missing failed", "Ben missing failed", "Ben missing failed"));
}

TEST_F(AssetProviderTest, GivesTextsToDatabases) {
  std::vector<std::string> texts;
  const auto note = [&](const std::optional<std::string>& text) { texts.push_back(text.value_or("none")); };
  AssetTexts::Request(Type::seasons, "", note);  // the first of the sort
  AssetTexts::Request(Type::prizes, "Prizes", note);
  AssetTexts::Request(Type::configuration_file, "missing", note);
  AssetTexts::Request(Type::prizes, "seasons", note);
  // The request for "seasons" as a prize fails at once, because the sort does not fit. The asset
  // without a bundle is known to the database and fails later, in loading.
  EXPECT_THAT(texts, ElementsAre("none")) << "there is no such asset";
  Game.Step(5);
  EXPECT_THAT(texts, testing::UnorderedElementsAre("none", "four", "gold", "none"));
  EXPECT_THAT(MemoryAssetPool::Instance().MemoryAssets(), IsEmpty());
}

}  // namespace
