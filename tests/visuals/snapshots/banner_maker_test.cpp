/*
 * Banners are put together from the layers that a config names: pictures that can be shifted and
 * mirrored, and a mask that cuts the alpha. One test asks the built maker for its recipes, the
 * other lays its own picture files over the content, which must happen before a config that names
 * them is used, and looks for single pixels.
 */
#include "visuals/snapshots/banner_maker.h"

#include "career/feature_car_controller.h"
#include "engine/object/content.h"
#include "engine/object/template.h"
#include "support/test_game.h"

namespace {

constexpr int kWidth = BannerMaker::Width, kHeight = BannerMaker::Height;

TEST(BannerMaker, HasARecipeForEachRaceOfAFeature) {
  const TestGame game;
  const Ref<BannerMaker> maker = Assets::Load<Template>("Race/BannerMaker")->Build()->Get<BannerMaker>();
  constexpr int kRaces = FeatureCarController::NumFeatureEvents;
  for (const std::string& design : maker->GetDescendantObjectNames({"FeatureCar"})) {
    // Dereferenced without a check, so the last index, kRaces - 1, must have a recipe; the indices
    // just outside the range give null.
    const Image banner = BannerMaker::Create(*maker->GetConfig({"FeatureCar", design}, kRaces - 1))->Read();
    EXPECT_EQ(banner.At(kWidth / 2, kHeight / 2).A, 1);
    EXPECT_EQ(banner.At(0, 0).A, 0);
    for (const int index : {-1, kRaces}) EXPECT_FALSE(maker->GetConfig({"FeatureCar", design}, index));
  }
  EXPECT_FALSE(maker->GetConfig({"Unknown", "Classic"}, 0));
}

TEST(BannerMaker, MovesMirrorsAndMasksItsLayers) {
  const TestGame game;
  Image dot(kWidth, kHeight);
  dot.Set(1, 0, Colours::White);
  const auto files = std::make_shared<Content::Files>(Content::Files{
      {"textures/Banners/Backdrops/BannerDot.png", dot.ToPng()},
      {"textures/Banners/Dirts/BannerSmall.png", Image(8, 8, Colours::Red).ToPng()},
      {"textures/Banners/Masks/BannerHalf.png", Image(kWidth, kHeight, {1, 1, 1, 0.4f}).ToPng()}});
  Content::LayOver(files);
  BannerConfig& config = *(new SceneObject)->Add<BannerConfig>();
  config.Dirt1.Name = "Small";  // of the wrong size, and left out

  // The one white pixel at x 1, y 0 is followed to its index y * kWidth + x. Shifts wrap round:
  // kWidth + 10 moves it to 11, and -1 in y to the last row. Mirroring takes x to kWidth - x, and
  // with a shift of 10 and both flags it lands on 10 - 1 = 9.
  const std::pair<ImageConfig, int> dots[] = {{{"Dot"}, 1},
                                              {{"Dot", kWidth + 10}, 11},
                                              {{"Dot", 0, -1}, kWidth * (kHeight - 1) + 1},
                                              {{"Dot", 0, 0, true}, kWidth - 1},
                                              {{"Dot", 10, 0, true, true}, 9}};
  for (const auto& [image, place] : dots) {
    config.Backdrop = image;
    const BannerMaker::Pixels pixels = BannerMaker::CreatePixels(config);
    EXPECT_EQ(std::ranges::find(pixels, Colours::White) - pixels.begin(), place);
  }

  config.Mask.Name = "Half";
  // Threshold, dropoff and expected alpha for a mask of 0.4: right on the threshold a soft edge
  // gives half, and without a dropoff the step is hard, 1 at 0.39 and 0 at 0.41.
  const Vector3 edges[] = {{0.4f, 0.1f, 0.5f}, {0.6f, 0.1f, 0}, {0.39f, 0, 1}, {0.41f, 0, 0}};
  for (const Vector3 edge : edges) {
    config.MaskThreshold = edge.x;
    config.MaskDropoff = edge.y;
    EXPECT_NEAR(BannerMaker::CreatePixels(config)[0].A, edge.z, 0.01f);
  }
}

}  // namespace
