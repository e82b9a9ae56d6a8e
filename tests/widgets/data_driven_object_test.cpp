/*
 * A node asks for a described object by asset id, and what is delivered is built into children
 * below it, with translations looked up first and the arguments put in after. Assets, translations
 * and provider are set up before the first request, and the answers come through a callback while
 * frames are stepped.
 */
#include "widgets/spare/data_driven_object.h"

#include <gmock/gmock.h>

#include "assets/asset_provider_client.h"
#include "assets/memory_asset_pool.h"
#include "engine/base/log.h"
#include "engine/kit/text_sprite.h"
#include "support/test_assets.h"
#include "support/test_game.h"
#include "texts/localisation_manager.h"

namespace {

TEST(DataDrivenObject, BuildsWhatIsDeliveredWithItsTextsFilledInOnce) {
  TestGame game;
  TestAssets assets;
  LogCapture log;
  assets.AddTemplate("DataDrivenScreen", VexaAssetTypes::configuration_file, R"({ "position": [1, 2, 3],
      "components": [ { "TextSprite": { "Text": "{0} has won" } } ],
      "children": [ { "name": "Later", "active": false, "components": [ { "TextSprite": { "Text": "TEXT_HELLO" } } ] } ] })");
  assets.AddText("Other", VexaAssetTypes::configuration_file, "{}");
  assets.AddWithoutBundle("Missing", VexaAssetTypes::configuration_file).Write();
  ASSERT_TRUE(LocalisationManager::LoadTable(R"({ "Translations": { "TEXT_HELLO": "Hello, {0}" } })"));
  (new SceneObject("Provider"))->Add<AssetProviderClient>();
  DataDrivenObject& node = *(new SceneObject("Node"))->Add<DataDrivenObject>();
  // The brace would upset a second round of filling in, so it shows that arguments are put in once
  // and then left alone.
  node.StringFormatArgs = {"{Ann"};

  std::vector<bool> answers;
  for (const char* id : {"DataDrivenScreen", "Other", "Missing", "DataDrivenScreen"}) {
    node.CreateDataDrivenObjectFromAssetID(
        id, {&node, [&](Ref<SceneObject> built) { answers.push_back(built); }});
    game.Step(8);
  }
  // Four requests give three answers: of the two that build nothing, one is told false and the
  // other hears nothing.
  EXPECT_THAT(answers, testing::ElementsAre(true, false, true));
  std::vector<std::string> texts;
  for (const TextSprite* text : node.Owner()->GetAllBelow<TextSprite>(true)) texts.push_back(text->Text);
  EXPECT_THAT(texts, testing::ElementsAre("{Ann has won", "Hello, {Ann", "{Ann has won", "Hello, {Ann"));
  const MemoryAsset* kept = MemoryAssetPool::Instance().GetMemoryAsset("datadrivenscreen", 1);
  // The built objects are still there, yet they do not hold on to the asset.
  EXPECT_TRUE(!kept || kept->refCount == 0);

  node.DestroyChildren();
  game.Step();
  EXPECT_TRUE(node.Owner()->Children().empty());
}

}  // namespace
