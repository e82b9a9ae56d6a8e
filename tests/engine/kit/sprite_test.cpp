/*
 * Checks the size of sprites, the part of a picture they show, what their materials do to it, and
 * how several of them become one piece. Sizes are asked for without drawing, even on inactive
 * objects. The tests on the Ui fixture draw a frame and look up colours at places in UI units,
 * over a black background. Where a table of cases is drawn, each sprite is destroyed before the
 * next is added, so that none covers another.
 */
#include "engine/kit/sprite.h"

#include "engine/base/text.h"
#include "engine/kit/combined_pieces.h"
#include "engine/kit/ui.h"

namespace {

TEST(Sprite, KnowsItsSizeAtOnce) {
  auto* holder = new SceneObject("Holder");
  holder->SetActive(false);  // as while a screen is being put together
  auto* sprite = (new SceneObject("Sprite", holder))->Add<Sprite>();
  EXPECT_EQ(sprite->GetSize(), Vector2(0));
  sprite->Picture = std::make_shared<Texture>(Image(100, 50));
  // 200 pixels make one unit, so 100 by 50 pixels are 0.5 by 0.25.
  EXPECT_EQ(sprite->GetSize(), Vector2(0.5f, 0.25f));
  sprite->Window = {0, 50, 20, 10};
  EXPECT_EQ(sprite->GetSize(), Vector2(0.1f, 0.05f));
  sprite->SetWidth(2);
  // Only the width is fixed now; the height still comes from the window, 10 / 200.
  EXPECT_EQ(sprite->GetSize(), Vector2(2, 0.05f));
  // Showing a picture anew drops both the window and the fixed width. At twice the size, 100
  // pixels make 100 * 2 / 200 = 1 unit.
  sprite->Show(sprite->Picture, 2);
  EXPECT_EQ(sprite->GetSize(), Vector2(1, 0.5f));

  sprite->Anchor = AnchorPoint::UpperLeft;
  // From an anchor at the upper left the sprite extends to the right and downwards, so y begins at
  // -0.5.
  EXPECT_EQ(sprite->Area(), (Rect{0, -0.5f, 1, 0.5f}));
  sprite->SetSize(-1, 0.5f);  // mirrored about its anchor
  // A negative width turns the sprite to the left of its anchor, but the area itself keeps a
  // positive width.
  EXPECT_EQ(sprite->Area(), (Rect{-1, -0.5f, 1, 0.5f}));
}

TEST_F(Ui, SpritesShowTheirPartOfThePicture) {
  // A window is its left edge, its lower edge counted down from the top of the picture, its width
  // and its height. So {0, 20, 40, 20} ends at row 20, is 20 high and shows the upper half. A
  // negative width mirrors it, and one larger than the picture repeats it.
  struct Case {
    const char* What;
    Rect Window;
    Vector2 Size;
    Colour UpperLeft, UpperRight, LowerLeft, LowerRight;
  };
  const Colour red = Colours::Red, green = Colours::Green, blue = Colours::Blue, white = Colours::White;
  const Case cases[] = {
      {"all", {}, {1, 1}, red, green, blue, white},
      {"all, counted from the lowest row", {0, 40, 40, 40}, {1, 1}, red, green, blue, white},
      {"all, from the row before", {0, 39, 40, 40}, {1, 1}, red, green, blue, white},
      {"all, from 0", {0, 0, 40, 40}, {1, 1}, red, green, blue, white},
      {"the upper half", {0, 20, 40, 20}, {1, 1}, red, green, red, green},
      {"the lower right quarter", {20, 40, 20, 20}, {1, 1}, white, white, white, white},
      {"a mirrored window", {39, 40, -40, 40}, {1, 1}, green, red, white, blue},
      {"mirrored by its size", {}, {-1, -1}, white, blue, green, red},
      {"repeated", {0, 40, 80, 40}, {2, 1}, red, green, blue, white},
  };
  for (const Case& c : cases) {
    auto* sprite = Add<Sprite>();
    sprite->Picture = Quarters();
    sprite->Window = c.Window;
    sprite->SetSize(c.Size.x, c.Size.y);
    const Image picture = DrawFrame();
    // 0.4 of the width lies well inside the outer quarters. For the repeated picture that is 0.8:
    // the left copy spans -1 to 0 and shows red there, the right copy shows green. The absolute
    // value keeps left on the left for mirrored sizes.
    const float x = std::abs(c.Size.x) * 0.4f;
    EXPECT_TRUE(Same(SeenAt(picture, {-x, 0.4f, 0}), c.UpperLeft)) << c.What;
    EXPECT_TRUE(Same(SeenAt(picture, {x, 0.4f, 0}), c.UpperRight)) << c.What;
    EXPECT_TRUE(Same(SeenAt(picture, {-x, -0.4f, 0}), c.LowerLeft)) << c.What;
    EXPECT_TRUE(Same(SeenAt(picture, {x, -0.4f, 0}), c.LowerRight)) << c.What;
    DestroyNow(sprite->Owner());
  }
}

TEST_F(Ui, SpritesShowWhatWasSetLast) {
  auto* sprite = Add<Sprite>();
  sprite->SetSize(1, 1);
  sprite->Tint = Colours::Red;
  EXPECT_TRUE(Same(SeenAt(DrawFrame(), {0, 0, 0}), Colours::Red))
      << "without a picture it is a plain rectangle";
  sprite->Tint = Colours::White;
  sprite->Animations = {
      {"Lamp", {Texture::Named("black"), std::make_shared<Texture>(Image(4, 4, Colours::Green))}}};
  EXPECT_TRUE(sprite->ShowFrame(1, "Lamp"));
  // The animation has the frames 0 and 1. A number beyond them is refused and leaves the green
  // picture in place.
  EXPECT_FALSE(sprite->ShowFrame(2));
  EXPECT_TRUE(Same(SeenAt(DrawFrame(), {0, 0, 0}), Colours::Green));
  // The sprite still has the same texture, so it must notice new pixels as well as a new picture.
  sprite->Picture->SetPixels(Image(4, 4, Colours::Blue));
  EXPECT_TRUE(Same(SeenAt(DrawFrame(), {0, 0, 0}), Colours::Blue));
  for (const Colour colour : {Colours::Red, Colours::Green}) {
    // Lets go of the old texture before the new one is made. If the new one gets the same address,
    // comparing pointers alone would still show the old colour.
    sprite->Picture = nullptr;
    sprite->Picture = std::make_shared<Texture>(Image(4, 4, colour));  // often in the memory of the last one
    EXPECT_TRUE(Same(SeenAt(DrawFrame(), {0, 0, 0}), colour));
  }
  sprite->Picture = nullptr;
  // Without a picture of its own, the sprite shows the texture of its material.
  sprite->OwnMaterial()->SetMainTexture(std::make_shared<Texture>(Image(4, 4, Colours::Yellow)));
  EXPECT_TRUE(Same(SeenAt(DrawFrame(), {0, 0, 0}), Colours::Yellow));
  sprite->SetShown(false);
  EXPECT_TRUE(Same(SeenAt(DrawFrame(), {0, 0, 0}), Colours::Black));
}

// They lie side by side in the atlas, and are drawn at a quarter of their size.
TEST_F(Ui, NoPictureShowsItsNeighboursAtASmoothEdge) {
  Draw::SetSamples(4);
  std::vector<Asset<Texture>> pictures;
  for (int i = 0; i < 9; ++i) {
    pictures.push_back(std::make_shared<Texture>(Image(40, 40, i % 2 ? Colours::Green : Colours::Red)));
    // The red ones go into the atlas too but are not shown, so a red pixel in the frame can only
    // come from a neighbour.
    Atlas::Find(pictures.back());
  }
  for (int i = 1; i < 9; i += 2) {  // each of them shifted by another part of a pixel
    // The screen has 50 pixels to a unit here, so the shifts are 1/8, 3/8, 5/8 and 7/8 of a pixel.
    const float shift = static_cast<float>(i) * 0.125f / 50;
    Add<Sprite>({static_cast<float>(i) * 0.3f - 1.5f + shift, shift, 0})->Picture = pictures[i];
  }
  const Image seen = DrawFrame();
  int red = 0, green = 0;
  for (size_t i = 0; i < seen.Pixels.size(); i += 4) {
    red += seen.Pixels[i] > 0;
    green += seen.Pixels[i + 1] > 0;
  }
  EXPECT_EQ(red, 0);
  // 40 pixels at a quarter of their size are 10, so four sprites cover 4 * 100 pixels, and their
  // smooth edges touch some more.
  EXPECT_GT(green, 4 * 100);
}

TEST_F(Ui, ShadedSpritesGoOutTogether) {
  const Asset<Texture> picture = Quarters();
  std::vector<Sprite*> sprites;
  for (int i = 0; i < 40; ++i) {
    sprites.push_back(
        Add<Sprite>({static_cast<float>(i % 8) * 0.7f - 2.4f, static_cast<float>(i / 8) * 0.6f - 1.2f, 0}));
    sprites.back()->Picture = picture;
    sprites.back()->Tint = {1, 1, 1, static_cast<float>(i) / 40};
  }
  // Own values in a material must not cost a draw call of their own: all 40 sprites are expected
  // in a single one.
  sprites[3]->OwnMaterial()->SetColour("_Tint", Colour(0, 1, 1));
  sprites[4]->OwnMaterial()->SetFloat("_Greyness", 1);
  sprites[5]->OwnMaterial()->SetFloat("_Opacity", 0);
  // Their tints had alphas of 3/40 to 5/40, which would hide what the materials do.
  for (int i : {3, 4, 5}) sprites[i]->Tint = Colours::White;
  const Image seen = DrawFrame();
  EXPECT_EQ(Draw::LastFrame().Calls, 1);
  const auto upperLeft = [&](int i) {
    // The sprites are 0.2 units wide, so this is the middle of the upper left quarter, the red
    // one.
    return SeenAt(seen, sprites[i]->Owner()->Position() + Vector3(-0.05f, 0.05f, 0));
  };
  EXPECT_TRUE(Same(upperLeft(3), Colours::Black));  // red under a tint without red
  // Red counts for 0.3 when the colour is turned to grey.
  EXPECT_TRUE(Same(upperLeft(4), Colour(0.3f, 0.3f, 0.3f)));
  EXPECT_TRUE(Same(upperLeft(5), Colours::Black));
}

TEST_F(Ui, MaterialsCutFadeAndPaint) {
  using Values = std::vector<std::pair<const char*, Vector4>>;
  // Features are names separated by spaces, and Set holds the values they read. Many cases come in
  // pairs that look at both sides of an edge, so a feature without effect fails in one of them.
  // With a progress of 0.5 the edge is in the middle: white at -0.1, black at 0.1.
  struct Case {
    const char* Features;
    Values Set;
    Vector2 Place;
    Colour Seen;
  };
  const Vector4 red(1, 0, 0, 1), green(0, 1, 0, 1);
  // The sprite covers the screen from -0.5 to 0.5 in UI units; its picture is white.
  const Case cases[] = {
      {"CLIP", {{"_ClipPos", Vector4(0.1f)}}, {0, 0.1f}, Colours::White},
      {"CLIP", {{"_ClipPos", Vector4(0.1f)}}, {0, 0.3f}, Colours::Black},
      {"CLIP CLIP_BELOW", {{"_ClipPos", Vector4(0.1f)}}, {0, 0.1f}, Colours::Black},
      {"CLIP CLIP_BELOW", {{"_ClipPos", Vector4(0.1f)}}, {0, 0.3f}, Colours::White},
      {"CLIP", {{"_ClipPosBelow", Vector4(0)}}, {0, -0.1f}, Colours::Black},
      {"SPLIT", {{"_FadePos", Vector4(0)}, {"_OtherAlpha", Vector4(0)}}, {0.47f, 0}, Colours::Black},
      {"SPLIT", {{"_FadePos", Vector4(0)}, {"_OtherAlpha", Vector4(0)}}, {-0.47f, 0}, Colours::White},
      {"CHANNELS",
       {{"_TintRed", red}, {"_TintGreen", Vector4(0)}, {"_TintBlue", Vector4(0)}},
       {0, 0},
       Colours::Red},
      {"PROGRESS", {{"_Progress", Vector4(0.5f)}}, {-0.1f, 0}, Colours::White},
      {"PROGRESS", {{"_Progress", Vector4(0.5f)}}, {0.1f, 0}, Colours::Black},
      {"RADIAL",
       {{"_Foreground", red}, {"_Background", green}, {"_RadiusX", Vector4(0.1f)}},
       {0, 0},
       Colours::Red},
      {"RADIAL",
       {{"_Foreground", red}, {"_Background", green}, {"_RadiusX", Vector4(0.1f)}},
       {0.45f, 0},
       Colours::Green},
      {"GRADIENT",
       {{"_TintLow", green}, {"_TintMid", green}, {"_TintHigh", red}},
       {0, -0.4f},
       Colours::Green},
      {"CORNERS", {{"_ClipX", Vector4(0.1f)}, {"_ClipY", Vector4(0.2f)}}, {0.49f, 0.49f}, Colours::Black},
      {"CORNERS", {{"_ClipX", Vector4(0.1f)}, {"_ClipY", Vector4(0.2f)}}, {0.49f, 0}, Colours::White},
      {"CROSSFADE", {{"_Fade", Vector4(1)}}, {0, 0}, Colours::Blue},
      {"MASK", {}, {0, 0}, Colours::Black},
  };
  for (const Case& c : cases) {
    auto* sprite = Add<Sprite>();
    sprite->SetSize(1, 1);
    Material* material = sprite->OwnMaterial();
    for (const std::string& feature : Split(c.Features, " ")) material->SetFeature(feature);
    // Textures can't stand in the table, which holds vectors only, so the two features that need
    // one get it here. The black mask hides the whole sprite.
    if (material->HasFeature("CROSSFADE"))
      material->SetTexture("_MultiTex", std::make_shared<Texture>(Image(4, 4, Colours::Blue)));
    if (material->HasFeature("MASK")) material->SetTexture("_Mask", Texture::Named("black"));
    for (const auto& [name, value] : c.Set) material->SetVector(name, value);
    const Colour seen = SeenAt(DrawFrame(), Vector3(c.Place, 0));
    EXPECT_TRUE(Same(seen, c.Seen, 0.05f)) << c.Features << " at " << c.Place.x << ", " << c.Place.y;
    DestroyNow(sprite->Owner());
  }
}

TEST_F(Ui, MeshesMayHaveTheSameMaterial) {
  const Asset<Material> material = Material::Make("UI");
  material->SetColour("_Tint", {0, 1, 1});
  material->SetFloat("_Opacity", 0.5f);
  AddSquare({0, 0, 0}, material);
  // White under a tint without red, at half opacity over black, leaves half of green and blue.
  EXPECT_TRUE(Same(SeenAt(DrawFrame(), {0, 0, 0}), Colour(0, 0.5f, 0.5f)));
}

TEST_F(Ui, PiecesCombineIntoOne) {
  auto* holder = new SceneObject("Holder");
  holder->SetActive(false);  // sizes and pictures are there all the same
  auto* left = Add<Sprite>({-1, 0, 0}, holder);
  auto* right = Add<Sprite>({1, 0, 0}, holder);
  auto* under = Add<Sprite>({1, 0, 1}, holder);
  for (Sprite* sprite : {left, right, under}) sprite->SetSize(0.5f, 0.5f);
  left->Tint = Colours::Red;
  under->Tint = Colours::Green;
  auto* parent = new SceneObject("Parent");
  // The empty entry has to be skipped, as a caller may pass a piece that isn't there.
  CombinedPieces* all = CombinedPieces::Make({left->Owner(), nullptr, right->Owner(), under->Owner()},
                                             nullptr, "Default", parent);
  // The outer edges are at -1 - 0.25 and 1 + 0.25, which makes 2.5. The piece underneath adds
  // nothing to the size.
  EXPECT_EQ(all->GetSize(), Vector2(2.5f, 0.5f));
  // Yellow leaves the left piece red and turns the white one on the right yellow, so tints of the
  // pieces and of the whole are multiplied.
  all->OwnMaterial()->SetColour("_Tint", {1, 1, 0});
  parent->SetPosition({0, 0.5f, 0});
  // The reference doesn't keep the sprite alive. It has to be empty after the frame, because the
  // pieces are destroyed once they are combined.
  const Ref<Sprite> gone = left;
  const Image picture = DrawFrame();
  EXPECT_FALSE(gone);
  EXPECT_TRUE(Same(SeenAt(picture, {-1, 0.5f, 0}), Colours::Red));
  // Two pieces lie here. The one at z 0 covers the green one at z 1, which would show as pure
  // green under the yellow tint.
  EXPECT_TRUE(Same(SeenAt(picture, {1, 0.5f, 0}), Colour(1, 1, 0)));
}

}  // namespace
