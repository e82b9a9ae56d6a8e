/*
 * Pictures are fetched by id from bundles that the tests write themselves, through a provider
 * client that is put into the scene first. An answer comes some frames after StartFetch, so 30
 * frames are stepped before the result is read.
 */
#include "widgets/pictures/asset_texture_provider.h"

#include <gtest/gtest.h>

#include "assets/asset_provider_client.h"
#include "support/test_assets.h"
#include "support/test_game.h"

TEST(AssetTextureProviderTest, GivesTheSecondThingInABundleOrTheOnlyOne) {
  TestGame game;
  TestAssets assets;
  assets.AddPictures("Falcon_icon", {"Small", "Large"}).AddPictures("Badge", {"Only"}).Write();
  (new SceneObject("Provider"))->Add<AssetProviderClient>();
  const auto* owner = new SceneObject("Owner");
  const auto fetch = [&](const char* id, bool cancel) {
    std::string name = "no answer";
    AssetTextureProvider provider(id);
    provider.StartFetch(Callback<Asset<Texture>>(
        owner, [&](Asset<Texture> picture) { name = picture ? picture->Path() : "no picture"; }));
    if (cancel) provider.CancelFetch();
    game.Step(30);
    return name;
  };
  EXPECT_EQ(fetch("Falcon_icon", false), "Large");
  EXPECT_EQ(fetch("Badge", false), "Only");
  EXPECT_EQ(fetch("Badge", true), "no answer");
  // An unknown id gets no call at all, not a call with an empty picture.
  EXPECT_EQ(fetch("Unknown", false), "no answer");
}

TEST(AssetTextureProviderTest, LetsGoOfWhoAskedOnceThereIsNothingMoreToTell) {
  TestGame game;
  TestAssets assets;
  assets.AddPictures("Badge", {"Only"}).Write();
  (new SceneObject("Provider"))->Add<AssetProviderClient>();
  for (const char* id : {"Badge", "Unknown"}) {
    const auto held = std::make_shared<int>();
    AssetTextureProvider provider(id);
    provider.StartFetch({nullptr, [held](Asset<Texture>) {}});
    game.Step(30);
    // The provider is still alive here, so a count of 1 shows that the callback was dropped when
    // the fetch ended, not by the provider's destructor.
    EXPECT_EQ(held.use_count(), 1) << id;
  }
}
