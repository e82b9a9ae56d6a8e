/*
 * Draws real frames and reads back pixels, draw calls and texture places. One half covers sprites:
 * which of them share a call, what lies on top, how blending mixes and what hides a renderer. The
 * other half covers pictures: how small ones share atlas pages, when their room is given to
 * others, and how their pixels are found again after they left the atlas or the driver.
 */
#include <algorithm>

#include "engine/draw/drawing.h"
#include "engine/draw/pictures/atlas.h"
#include "engine/draw/pictures/stored_picture.h"
#include "engine/draw/quad_renderer.h"
#include "engine/object/content.h"

namespace {

// A picture of the screen's, two units wide.
QuadRenderer* AddSprite(Vector3 place, Asset<Material> material, Colour tint) {
  auto* object = new SceneObject("Sprite");
  object->SetPosition(place);
  auto* sprite = object->Add<QuadRenderer>();
  sprite->Materials = {std::move(material)};
  // The corners go around the square from the lower left one, and each carries the tint as its
  // vertex colour.
  sprite->SetQuads({{{-1, -1, 0}, tint, {0, 0}},
                    {{-1, 1, 0}, tint, {0, 1}},
                    {{1, 1, 0}, tint, {1, 1}},
                    {{1, -1, 0}, tint, {1, 0}}});
  return sprite;
}

// Compiles a material that differs only in its blending. The colour drawn is the sprite's tint
// times the material's _Tint, so changing _Tint is enough to make two materials look different.
Asset<Material> Layered(std::string_view blend) {
  return std::make_shared<Material>(Shader::Compile("Layered", R"(
@queue Transparent
@colour _Tint 1 1 1 1
passed vec4 Tint;
@pass Main
@blend )" + std::string(blend) + R"(
@cull off
@vertex
void main() { Tint = VertexColour; gl_Position = ToScreen(ToWorld(VertexPosition)); }
@fragment
void main() { Output = Tint * _Tint; })"));
}

}  // namespace

TEST_F(Drawing, ThousandsOfSpritesGoOutTogether) {
  const Asset<Material> pictures = Layered("alpha"), letters = Layered("alpha");
  // Materials that look alike are drawn together, so without this difference panes and letters
  // would not count as two.
  letters->SetColour("_Tint", {1, 1, 1, 0.9f});
  // Rows of panes with letters on them, as lists have them; depths alternate.
  for (int i = 0; i < 2000; ++i) {
    // Fifty to a row, closer together than their size, so neighbours overlap. All letters lie one
    // unit nearer than all panes, which is why one call for each material is enough.
    const Vector3 place(static_cast<float>(i % 50) * 0.6f - 15, static_cast<float>(i / 50) * 0.4f - 8, 0);
    AddSprite(place, pictures, Colours::Blue);
    if (i % 7 == 0) AddSprite(place - Vector3(0, 0, 1), letters, Colours::White);
  }
  Frame::Run(0.02);
  EXPECT_EQ(Draw::LastFrame().Calls, 2);
  // Every seventh of 2000, starting with the first, makes 286 letters, and each sprite has two
  // triangles.
  EXPECT_EQ(Draw::LastFrame().Triangles, 2 * (2000 + 286));
}

TEST_F(Drawing, LayersKeepTheirOrderAndStillShareCalls) {
  const Asset<Material> a = Layered("alpha"), b = Layered("alpha");
  b->SetColour("_Tint", {1, 1, 1, 0.99f});
  // Three piles side by side, in each of them a over b over a: what is apart may share calls, what overlaps
  // may not.
  for (const float x : {-8.0f, 0.0f, 8.0f}) {
    // The piles lie at different depths: 2 to 0, 10 to 8 and 18 to 16. Drawn strictly from far to
    // near, the materials would change so often that seven calls were needed. Three are enough if
    // all lowest sprites go first, then all middle ones, then all upper ones.
    AddSprite({x, 0, x + 10}, a, Colours::Red);
    AddSprite({x, 0, x + 9}, b, Colours::Green);
    AddSprite({x, 0, x + 8}, a, Colours::Blue);
  }
  const Image picture = DrawFrame();
  for (const float x : {-8.0f, 0.0f, 8.0f}) EXPECT_TRUE(Same(SeenAt(picture, {x, 0, 0}), Colours::Blue)) << x;
  EXPECT_EQ(Draw::LastFrame().Calls, 3);

  // Materials of their own that look alike go together, too.
  for (Renderer* sprite : World::FindAll<QuadRenderer>()) sprite->OwnMaterial();
  DrawFrame();
  EXPECT_EQ(Draw::LastFrame().Calls, 3);
}

TEST_F(Drawing, WhatIsNearerLaterOrHigherInOrderIsOnTop) {
  const Asset<Material> look = Layered("alpha");
  AddSprite({-8, 0, 5}, look, Colours::Red);  // nearer, though it was made first
  AddSprite({-8, 0, 6}, look, Colours::Green);
  AddSprite({0, 0, 5}, look, Colours::Green);
  AddSprite({0, 0, 5}, look, Colours::Red);  // made later
  // Order counts before depth: this one is farther away and still on top.
  AddSprite({8, 0, 6}, look, Colours::Red)->Order = 1;
  AddSprite({8, 0, 5}, look, Colours::Green);
  // A copy, as setting the queue on the shared material would move the other sprites too. The
  // later queue also wins over the nearer sprite.
  const Asset<Material> late = look->Copy();
  late->SetQueue(DrawQueue::Transparent + 1);
  AddSprite({0, 5, 6}, late, Colours::Red);
  AddSprite({0, 5, 5}, look, Colours::Green);
  const Image picture = DrawFrame();
  for (const Vector3 place : {Vector3(-8, 0, 0), Vector3(0), Vector3(8, 0, 0), Vector3(0, 5, 0)})
    EXPECT_TRUE(Same(SeenAt(picture, place), Colours::Red)) << place.x << " " << place.y;
}

TEST_F(Drawing, SpritesFollowTheirObjectAndTheirQuads) {
  QuadRenderer* sprite = AddSprite({0, 0, 0}, Layered("alpha"), Colours::Red);
  // Drawn once before anything changes, so that places or corners kept from an earlier frame would
  // show up below.
  DrawFrame();
  sprite->Owner()->SetPosition({5, 0, 0});
  Image picture = DrawFrame();
  EXPECT_TRUE(Same(SeenAt(picture, {0, 0, 0}), Colours::Black));
  EXPECT_TRUE(Same(SeenAt(picture, {5, 0, 0}), Colours::Red));
  // The corners are relative to the object, which is at x = 5 by now, so the sprite ends up at (5,
  // 5).
  for (QuadVertex& corner : sprite->ChangeQuads()) {
    corner.Position.y += 5;
    corner.Tint = Colours::Green;
  }
  picture = DrawFrame();
  EXPECT_TRUE(Same(SeenAt(picture, {5, 0, 0}), Colours::Black));
  EXPECT_TRUE(Same(SeenAt(picture, {5, 5, 0}), Colours::Green));
}

TEST_F(Drawing, BlendingMixesAsItSays) {
  struct Case {
    const char* Blend;
    Colour Wanted;
  };
  const Colour under(0.4f, 0.8f, 0.2f), over(0.5f, 0.25f, 1, 0.5f);
  // For red, with 0.5 at half opacity over 0.4: alpha gives 0.25 + 0.2, add 0.25 + 0.4, multiply
  // 0.5 * 0.4, premultiplied 0.5 + 0.2, and screen 1 - 0.5 * 0.6. Blue reaches 1.1 when
  // premultiplied and is cut to 1.
  const Case cases[] = {{"off", over},
                        {"alpha", {0.45f, 0.525f, 0.6f}},
                        {"add", {0.65f, 0.925f, 0.7f}},
                        {"multiply", {0.2f, 0.2f, 0.2f}},
                        {"premultiplied", {0.7f, 0.65f, 1}},
                        {"screen", {0.7f, 0.85f, 1}}};
  for (const Case& each : cases) {
    SceneObject* below = AddSquare({0, 0, 1}, under)->Owner();
    SceneObject* above = AddSprite({0, 0, 0}, Layered(each.Blend), over)->Owner();
    EXPECT_TRUE(Same(DrawFrame().At(160, 90), each.Wanted)) << each.Blend;
    // Both go before the next case, or its colours would mix with these.
    DestroyNow(below);
    DestroyNow(above);
  }
}

TEST_F(Drawing, ThreeSwitchesHideARendererWithoutTouchingEachOther) {
  MeshRenderer* square = AddSquare({0, 0, 0}, Colours::Red);
  const auto isSeen = [] { return DrawFrame().At(160, 90) == Colours::Red; };
  EXPECT_TRUE(isSeen());
  square->SetShown(false);
  EXPECT_FALSE(isSeen());
  square->Owner()->SetActive(false);
  // Showing the renderer does not wake its inactive object, and further down waking the object
  // does not enable the renderer.
  square->SetShown(true);
  EXPECT_FALSE(isSeen());
  square->SetEnabled(false);
  square->Owner()->SetActive(true);
  EXPECT_FALSE(isSeen());
  // Tells the state of its own switch only, not whether the square can be seen.
  EXPECT_TRUE(square->IsShown());
  square->SetEnabled(true);
  EXPECT_TRUE(isSeen());
  DestroyNow(square);
  EXPECT_FALSE(isSeen());
}

TEST_F(Drawing, APictureThatIsLoadedAgainFindsItsPlaceUnlessItHasChanged) {
  // Puts a file of this colour over the content and loads it anew. The texture is let go on
  // return, so the same place can be found again only by what the picture holds, not by the
  // texture object.
  const auto placeOf = [](Colour colour) {
    const auto files = std::make_shared<Content::Files>(
        Content::Files{{"textures/Tile.pixels", Image(8, 8, colour).Pack()}});
    Content::LayOver(files);
    return Atlas::Find(Texture::Load("Tile"));
  };
  const AtlasPlace first = placeOf(Colours::Red);
  EXPECT_EQ(placeOf(Colours::Red).Area, first.Area);
  EXPECT_NE(placeOf(Colours::Blue).Area, first.Area);
}

TEST_F(Drawing, PicturesThatNobodyHoldsGiveWayAndTheOthersStay) {
  std::vector<AtlasPlace> held;
  std::set<const Texture*> pages;
  for (int i = 0; i < 600; ++i) {  // some twenty pages full
    // Let go at the end of each round, so its room may be used again. The heights run through 40
    // to 239, as 37 and 200 have no common factor, which keeps the free room uneven.
    const AtlasPlace passing = Atlas::Add(Image(500, 40 + i * 37 % 200, Colours::Red));
    // Kept as plain pointers, for counting only: they do not hold the pages.
    pages.insert(passing.Page.Get());
    if (i % 25 == 0) held.push_back(Atlas::Add(Image(16, 8 + i / 10, Colours::Green)));
  }
  EXPECT_LE(pages.size(), 5u);
  for (const AtlasPlace& place : held) {
    const Image page = place.Page->Read();
    // The area is given in fractions of the page, so the page's size turns it into pixels.
    const Vector2 middle = place.Area.Centre() * Vector2(page.Width, page.Height);
    EXPECT_EQ(page.At(static_cast<int>(middle.x), static_cast<int>(middle.y)), Colours::Green);
  }
}

// In the atlas they are in no other memory, wherever they are wanted next.
TEST_F(Drawing, APictureGetsItsPixelsBackFromTheAtlas) {
  Image pixels(20, 10, Colours::Red);
  pixels.Set(3, 7, Colours::Green);
  const auto placed = [&] {
    const auto picture = std::make_shared<Texture>(pixels);
    Atlas::Find(std::make_shared<Texture>(Image(30, 10, Colours::Blue)));
    Atlas::Find(picture);
    return picture;
  };
  EXPECT_EQ(placed()->Read().Pixels, pixels.Pixels);

  const auto alone = placed();
  // A repeating texture cannot stay in a shared page, so it needs a texture of its own, filled
  // with the pixels from the atlas.
  alone->SetWrap(TextureWrap::Repeat);
  EXPECT_NE(alone->Handle(), 0u);
  EXPECT_EQ(alone->Read().Pixels, pixels.Pixels);

  const auto changed = placed();
  // Only four pixels are new; the others, such as the green one, have to come from the atlas
  // first.
  changed->SetPixels(Image(2, 2, Colours::White), 0, 0);
  Atlas::Find(changed);
  const Image seen = changed->Read();
  EXPECT_EQ(seen.At(1, 1), Colours::White);
  EXPECT_EQ(seen.At(3, 7), Colours::Green);
}

TEST_F(Drawing, APictureThatLeftTheDriverIsReadAgain) {
  Image pixels(600, 20, Colours::Red);
  pixels.Set(500, 7, Colours::Green);
  const auto files =
      std::make_shared<Content::Files>(Content::Files{{"textures/Wide.pixels", pixels.Pack()}});
  Content::LayOver(files);
  const Asset<Texture> wide = Texture::Load("Wide");
  // Twice, so that a picture that was already fetched again can leave and return once more.
  for (int time = 0; time < 2; ++time) {
    EXPECT_NE(wide->Handle(), 0u);
    EXPECT_EQ(wide->Read().Pixels, pixels.Pixels);
    dynamic_cast<StoredPicture&>(*wide).LetGo();
  }
  // After the last LetGo it is read without asking for a handle first.
  EXPECT_EQ(wide->Read().Pixels, pixels.Pixels);
}

TEST_F(Drawing, APictureThatGaveWayInTheAtlasComesBackWhole) {
  const auto files = std::make_shared<Content::Files>(
      Content::Files{{"textures/Tile.pixels", Image(40, 30, Colours::Green).Pack()}});
  Content::LayOver(files);
  Atlas::Find(Texture::Load("Tile"));
  // Nobody holds the tile's place or these ones, so the tile's room can be taken over before it is
  // loaded again.
  for (int i = 0; i < 100; ++i) Atlas::Add(Image(500, 200, Colours::Red));  // pages full
  const Asset<Texture> again = Texture::Load("Tile");
  Atlas::Find(again);
  EXPECT_EQ(again->Read().Pixels, Image(40, 30, Colours::Green).Pixels);
}

TEST_F(Drawing, ALargeTextureMovesIntoTheRoomOfOneThatHasGone) {
  // The texture lives only until the end of this line, which frees its handle. The next one has as
  // many pixels but another shape and must not get it.
  const unsigned room = Texture(Image(1024, 512, Colours::Red)).Handle();
  EXPECT_NE(Texture(Image(512, 1024)).Handle(), room);
  const Texture next(Image(1024, 512, Colours::Blue));
  EXPECT_EQ(next.Handle(), room);
  EXPECT_EQ(next.Read().At(1000, 500), Colours::Blue);
}

TEST_F(Drawing, SmallPicturesShareATexture) {
  const auto red = std::make_shared<Texture>(Image(20, 10, Colours::Red));
  const auto green = std::make_shared<Texture>(Image(8, 8, Colours::Green));
  const AtlasPlace a = Atlas::Find(red), b = Atlas::Find(green);
  EXPECT_EQ(a.Page, b.Page);
  EXPECT_EQ(Atlas::Find(red).Area, a.Area);
  const auto colourAt = [](const AtlasPlace& place, float x, float y) {
    const Image page = place.Page->Read();
    return page.At(
        static_cast<int>((place.Area.X + place.Area.Width * x) * static_cast<float>(page.Width)),
        static_cast<int>((place.Area.Y + place.Area.Height * y) * static_cast<float>(page.Height)));
  };
  // The first and the last pixel of each area: 0.99 of 20 is 19.8, which is cut to 19. A place
  // that is off by one would show a different colour.
  for (const float edge : {0.0f, 0.99f}) {
    EXPECT_EQ(colourAt(a, edge, edge), Colours::Red);
    EXPECT_EQ(colourAt(b, edge, edge), Colours::Green);
  }
  // New pixels get a new place; a texture that repeats stays by itself.
  red->SetPixels(Image(20, 10, Colours::Blue));
  EXPECT_EQ(colourAt(Atlas::Find(red), 0.5f, 0.5f), Colours::Blue);
  green->SetWrap(TextureWrap::Repeat);
  // As it stands alone, its page is the texture itself.
  EXPECT_EQ(Atlas::Find(green).Page.Get(), green.get());
}
