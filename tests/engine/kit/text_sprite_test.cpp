/*
 * Checks text sprites first by the measures they report without a frame, then by the pixels that
 * DrawFrame returns. Drawn reduces a picture to the bounds and the greatest brightness of what is
 * lit, which the tests compare with the sizes the text gives for itself. The last tests draw texts
 * along with many sprites, to see that letters survive it and that both share a draw call.
 */
#include "engine/kit/text_sprite.h"

#include "engine/kit/ui.h"

namespace {

TEST(TextSprite, MeasuresItselfAtOnce) {
  auto* holder = new SceneObject("Holder");
  // Below an inactive object and without a frame, the sizes have to be worked out when they are
  // asked for.
  holder->SetActive(false);
  auto* text = (new SceneObject("Text", holder))->Add<TextSprite>();
  EXPECT_EQ(text->GetSize(), Vector2(0));
  text->Text = "RGBA(1.000, 0.000, 0.000, 1.000)one two";
  const float width = text->Width();
  EXPECT_GT(width, 0.2f);
  EXPECT_EQ(width, text->WidthOf("one two"));
  EXPECT_EQ(text->Text, "RGBA(1.000, 0.000, 0.000, 1.000)one two");
  text->CharacterSize *= 2;
  EXPECT_FLOAT_EQ(text->Width(), 2 * width);
  // The letters are twice as large now, so the text is twice as wide as this limit and breaks at
  // its space.
  text->MaxWidth = width;
  EXPECT_EQ(text->LineCount(), 2);
  EXPECT_FLOAT_EQ(text->Height(), 2 * text->LineHeight());
  text->Anchor = AnchorPoint::LowerRight;
  // The area is relative to the anchor: from the lower right corner it begins a full width to the
  // left.
  EXPECT_FLOAT_EQ(text->Area().X, -text->Width());
  EXPECT_TRUE(text->CanDraw(U'✪'));
}

// The columns or rows of the picture on which something is drawn.
struct Drawn {
  // The bounds start inside out, so the first lit pixel sets all four. If nothing is lit, Right
  // and Top stay -1 and Brightest stays 0.
  int Left = 1 << 20, Right = -1, Bottom = 1 << 20, Top = -1;
  float Brightest = 0;

  explicit Drawn(const Image& picture) {
    for (int y = 0; y < picture.Height; ++y)
      for (int x = 0; x < picture.Width; ++x) {
        // Green stands for brightness here, so pure red or blue counts as dark.
        const float light = picture.At(x, y).G;
        if (light < 0.02f) continue;
        Left = std::min(Left, x), Right = std::max(Right, x), Bottom = std::min(Bottom, y),
        Top = std::max(Top, y);
        Brightest = std::max(Brightest, light);
      }
  }
};

TEST_F(Ui, TextsStandWhereTheyAreMeasured) {
  auto* text = Add<TextSprite>();
  text->Text = "HHHH";
  text->CharacterSize = 0.8f;  // 40 pixels
  const Drawn drawn(DrawFrame());
  // The middle column is 160, and half the width at 50 pixels to a unit makes 25 pixels per unit
  // of width.
  EXPECT_NEAR(drawn.Left, 160 - text->Width() * 25, 4);
  EXPECT_NEAR(drawn.Right, 160 + text->Width() * 25, 4);
  EXPECT_NEAR(drawn.Top + drawn.Bottom, 180, 2) << "capitals stand in the middle";
  // A capital is expected to be 0.711 of the character size high, here about 28 rows.
  EXPECT_NEAR(drawn.Top - drawn.Bottom, 40 * 0.711f, 1.5f);
}

TEST_F(Ui, TextsAreSharpWhenTheyRest) {
  auto* text = Add<TextSprite>({0.0133f, 0.0071f, 0});  // between pixels
  text->Text = "E";
  text->Typeface = Font::Load("Label");
  text->CharacterSize = 0.5f;
  // The bars of the letter fill whole rows, from the first frame on and again when it has moved.
  const auto edges = [&] {
    const Image picture = DrawFrame();
    const Drawn drawn(picture);
    int soft = 0;
    for (int y = drawn.Bottom; y <= drawn.Top; ++y) {
      // Goes through one column just right of the letter's middle. A row that is neither dark nor
      // fully lit there is a blurred edge of a bar.
      const float light = picture.At((drawn.Left + drawn.Right) / 2 + 1, y).G;
      soft += light > 0.1f && light < 0.9f;
    }
    return soft;
  };
  const int sharp = edges();
  EXPECT_LE(sharp, 2);
  text->Owner()->SetLocalPosition(0.5f, 0.2171f, 0);
  // The frame right after the move isn't judged; the next one must be as sharp as before.
  edges();
  EXPECT_EQ(edges(), sharp);
}

TEST_F(Ui, TextsTakeColours) {
  auto* text = Add<TextSprite>();
  text->Text = "▲RGBA(0.000, 1.000, 0.000, 1.000)▲";
  text->CharacterSize = 1.5f;
  text->Tint = {1, 0, 0, 0.5f};
  const Image picture = DrawFrame();
  // Two equal triangles make up the text, so their middles lie a quarter of the width to either
  // side of its centre.
  const float quarter = text->Width() / 4;
  EXPECT_TRUE(Same(SeenAt(picture, {-quarter, 0, 0}), Colour(0.5f, 0, 0)));
  EXPECT_TRUE(Same(SeenAt(picture, {quarter, 0, 0}), Colour(0, 0.5f, 0))) << "a code keeps the text's alpha";

  text->Text = "▲";
  // Black letters have no green, so the brightness can come from the shadow alone, and below, once
  // that is clear, from the outline alone.
  text->Tint = Colours::Black;
  text->Shadow = {Colours::Green, {0.3f, 0}, 0};
  EXPECT_GT(Drawn(DrawFrame()).Brightest, 0.9f) << "a shadow lies beside it";
  text->Shadow.Tint = Colours::Clear;
  text->Outline = {Colours::Green, 0.1f};
  EXPECT_GT(Drawn(DrawFrame()).Brightest, 0.9f) << "an outline around it";
}

TEST_F(Ui, LettersAreMadeAgainWhenPicturesTookTheirPlace) {
  const auto brightest = [] {
    auto* text = Add<TextSprite>();
    text->Text = "H";
    text->CharacterSize = 1;
    const float light = Drawn(DrawFrame()).Brightest;
    DestroyNow(text->Owner());
    return light;
  };
  EXPECT_GT(brightest(), 0.9f);
  std::vector<Sprite*> pictures;  // fill a page
  for (int i = 0; i < 16; ++i) {
    pictures.push_back(Add<Sprite>());
    // Black pictures add no light of their own. Later they are hidden rather than destroyed, so
    // they keep their textures but can't cover the second H.
    pictures.back()->Picture = std::make_shared<Texture>(Image(510, 510, Colours::Black));
  }
  DrawFrame();
  for (Sprite* picture : pictures) picture->SetShown(false);
  EXPECT_GT(brightest(), 0.9f);
}

TEST_F(Ui, TextsAndSpritesGoOutTogether) {
  for (int i = 0; i < 20; ++i) {
    // Two columns of ten rows, from -1.4 up to 1.3, with each text in front of its own sprite.
    const float y = static_cast<float>(i % 10) * 0.3f - 1.4f, x = i < 10 ? -1.5f : 1.5f;
    Add<Sprite>({x, y, 0.1f})->SetSize(1, 0.25f);
    Add<TextSprite>({x, y, 0})->Text = "Row " + std::to_string(i);
  }
  DrawFrame();
  EXPECT_EQ(Draw::LastFrame().Calls, 1);
}

}  // namespace
