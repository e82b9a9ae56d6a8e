/*
 * A number plate's text is cleaned, drawn into a texture on a later frame, and announced to
 * whoever asked. The manager has to outlive a change of scene because requests may still be
 * waiting then; a plate that already has its texture answers straight away.
 */
#include "engine/object/scenes.h"
#include "engine/object/template.h"
#include "support/test_game.h"
#include "visuals/snapshots/number_plate_manager.h"

namespace {

NumberPlateManager& MakeManager() {
  Assets::Load<Template>("Prefabs/NumberPlateManager")->Build()->KeepAcrossScenes();
  return NumberPlateManager::Instance();
}

TEST(NumberPlate, TakesOnlyWhatAPlateCanSay) {
  // Upper case, without the exclamation marks, and cut to seven characters, the space included.
  EXPECT_EQ(NumberPlate::SafeString("ab c!!1234567"), "AB C123");
  EXPECT_EQ(NumberPlate::SafeString("12-ü/34"), "12-34");
}

TEST(NumberPlate, IsRenderedOnceAndEverybodyHearsOfIt) {
  TestGame game;
  NumberPlateManager& manager = MakeManager();
  std::vector<Asset<Texture>> heard;
  const NumberPlateRendered hear(nullptr, [&](NumberPlate& plate) { heard.push_back(plate.Texture()); });

  NumberPlate mine;
  mine.Text = "abc-12";
  manager.RenderPlayerNumberPlate(mine, hear);
  mine.RenderDeferred(hear);
  {
    NumberPlate same = mine;  // and gone before its turn, as is the scene
    manager.RenderOpponentNumberPlate(same, hear);
  }
  Scenes::Open("Intermission");
  EXPECT_TRUE(heard.empty());
  game.Step();
  ASSERT_EQ(heard.size(), 3u);
  EXPECT_EQ(mine.Text, "ABC-12");
  EXPECT_EQ(heard, (std::vector{mine.Texture(), mine.Texture(), manager.OpponentNumPlate->Texture()}));
  // The opponent's plate was copied from this one, with the same text and colours, and still gets
  // a texture of its own.
  EXPECT_NE(heard[0], heard[2]);

  mine.RenderDeferred(hear);
  EXPECT_EQ(heard.at(3), heard[0]);
  mine.TextColor = Colours::Red;
  EXPECT_TRUE(mine.StaleTexture());
  game.ExpectError("changed text colour");
  // The old picture is still given out, with an error; asking for the texture does not draw the
  // new colour.
  EXPECT_EQ(mine.Texture(), heard[0]);
}

TEST(NumberPlate, ShowsItsWidestTextInsideItsBorder) {
  const TestGame game(TestGame::Drawing);
  const Asset<Texture> plate =
      MakeManager().RenderImmediate({"WWWWWWW", Colours::Green, Colours::Red, Colours::Blue});
  EXPECT_TRUE(plate->IsPicture()) << "what is only drawn may be lost while the computer sleeps";
  const Image image = plate->Read();
  // The colours along its middle, each once: border, sheet, text, ...
  std::string seen;
  for (int x = 0; x < image.Width; ++x) {
    const Colour pixel = image.At(x, image.Height / 2);
    // Pixels blended at the edges of letters may match none of the three and are then skipped.
    const char name = pixel.R > 0.8f ? 'T' : pixel.G > 0.7f ? 's' : pixel.B > 0.8f ? 'B' : '\0';
    if (name && !seen.ends_with(name)) seen += name;
  }
  // Sheet between border and text on both sides shows that seven letters, the most a plate keeps,
  // do not touch the border.
  EXPECT_TRUE(seen.starts_with("sBsTsT") && seen.ends_with("TsTsBs")) << seen;
}

}  // namespace
