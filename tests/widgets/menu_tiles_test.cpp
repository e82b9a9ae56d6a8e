/*
 * Menu tiles are built from their templates and pressed through played touch input, where x 640 is
 * the middle and 200 pixels make one unit. A tile lights up once it can take the pressed lock it
 * shares with other lists, reports a tap on release, and must come back to rest however the press
 * ends. Its picture may arrive late from a provider, and its look follows the transitions of the
 * menu background. Frames are stepped between a press and a check so that the tile can react.
 */
#include "engine/draw/shading/material.h"
#include "engine/kit/text_sprite.h"
#include "ui/input/touch_manager.h"
#include "ui/lists/basic_menu_list_item.h"
#include "ui/lists/i_texture_provider.h"
#include "ui/stack/menu_background.h"
#include "ui/widget_fixture.h"
#include "widgets/bars/common_ui.h"

class MenuTiles : public Widgets {
 protected:
  BasicMenuListItem* MakeTile(float x, const char* text = "Race") {
    auto* tile = Build<BasicMenuListItem>("ListItems/BasicMenuListItem");
    tile->Owner()->SetLocalPosition(x, 0, 0);
    tile->Create(0, text, nullptr, 0.9f, GenericListItem::ShouldToUpper | GenericListItem::RoundLeft, true);
    tile->Tap.Add(Callback<ListItem*>(tile, [this](ListItem* item) { mTapped = item; }));
    return tile;
  }
  static bool IsLit(const ListItem* tile) { return IsShown(tile->Owner(), "CentralSpriteHit"); }
  static Vector3 TextPlace(const ListItem* tile) { return tile->Owner()->FindBelow("text")->LocalPosition(); }

  ListItem* mTapped = nullptr;
};

TEST_F(MenuTiles, OneOfAllIsPressedAtATime) {
  const BasicMenuListItem *left = MakeTile(-1), *right = MakeTile(1);
  EXPECT_EQ(left->Owner()->Name(), "Item: <Race>");
  EXPECT_EQ(left->Owner()->FindBelow("text")->Get<TextSprite>()->Text, "RACE");
  // While this is held the press below does not light the tile. The finger stays down, so the tile
  // can still light up once the lock is free again.
  ASSERT_TRUE(TouchManager::TryAndGetCarouselPressedLock());  // some other list's tile
  mGame.Play("press 440,360");
  mGame.Step(2);
  EXPECT_FALSE(IsLit(left));
  TouchManager::ReleaseCarouselPressedLock();
  mGame.Step();
  EXPECT_TRUE(IsLit(left));
  EXPECT_FALSE(IsShown(left->Owner(), "LeftEdge"));
  EXPECT_FALSE(IsLit(right));
  mGame.Play("release");
  // The tap is heard during the release itself; the light is checked a frame later.
  EXPECT_EQ(mTapped, left);
  mGame.Step();
  EXPECT_FALSE(IsLit(left));
  EXPECT_TRUE(TouchManager::TryAndGetCarouselPressedLock());
}

// A screen may grey a tile out when it is tapped, and give it back to the cache while a finger is still on it.
TEST_F(MenuTiles, AreNotLeftPressed) {
  BasicMenuListItem* tile = MakeTile(0);
  const Vector3 rest = TextPlace(tile);
  mGame.Play("press 640,360");
  mGame.Step(2);
  EXPECT_LT(TextPlace(tile).y, rest.y);
  // Greyed out with the finger still down: the release must not count as a tap, and the text must
  // still come back up.
  tile->GreyOutThisItem(true);
  mGame.Play("release");
  mGame.Step(2);
  EXPECT_EQ(mTapped, nullptr);
  EXPECT_FALSE(IsLit(tile));
  EXPECT_EQ(TextPlace(tile), rest);

  tile->GreyOutThisItem(false);
  mGame.Play("press 640,360");
  mGame.Step(2);
  EXPECT_TRUE(IsLit(tile));
  mGame.Play("move 640,405");  // still on it, but too far for a click
  mGame.Step(2);
  EXPECT_FALSE(IsLit(tile));
  mGame.Play("release");

  mGame.Play("press 640,360");
  mGame.Step(2);
  // No release has been played, so Create itself has to undo the press.
  tile->Create(1, "Shop", nullptr, 0.9f, GenericListItem::None, true);
  EXPECT_EQ(TextPlace(tile), rest);
}

TEST_F(MenuTiles, FadeAsTheyAreGreyedOut) {
  BasicMenuListItem* tile = MakeTile(0);
  const Ref<Sprite> picture = tile->Owner()->FindBelow("Overlay")->Get<Sprite>();
  mGame.Step();
  EXPECT_EQ(picture->Tint.A, 1);
  tile->GreyOutThisItem(true);
  mGame.Step(15);
  // Halfway after 15 frames: (1 + 0.25) / 2 = 0.625. After 35 the fade is over and rests at
  // exactly 0.25.
  EXPECT_NEAR(picture->Tint.A, 0.625f, 1e-3);
  mGame.Step(20);
  EXPECT_EQ(picture->Tint.A, 0.25f);
}

namespace {

// Hands its callback to the test instead of loading anything, so that the test decides when the
// picture arrives. It holds a reference, so the test's variable must live longer than the
// provider.
class LatePicture : public ITextureProvider {
 public:
  explicit LatePicture(Callback<Asset<Texture>>& whenReady) : mWhenReady(whenReady) {}
  void StartFetch(Callback<Asset<Texture>> whenReady) override { mWhenReady = std::move(whenReady); }
  void CancelFetch() override { mWhenReady = nullptr; }

 private:
  Callback<Asset<Texture>>& mWhenReady;
};

}  // namespace

TEST_F(MenuTiles, ShowThatTheyLoadAfterAWhile) {
  for (const int frames : {6, 20}) {
    Callback<Asset<Texture>> arrive;
    auto* tile = Build<BasicMenuListItem>("ListItems/BasicMenuListItem");
    tile->Create(0, "TEXT_BUTTON_OK", std::make_unique<LatePicture>(arrive), 0.9f, GenericListItem::None);
    mGame.Step(frames);
    // A wait of 6 frames shows no loading sign yet; one of 20 does.
    EXPECT_EQ(IsShown(tile->Owner(), "LoadingOverlay"), frames == 20);
    EXPECT_FALSE(tile->Ready());
    arrive(Texture::Load("Menu/Options"));
    mGame.Step(20);
    EXPECT_FALSE(IsShown(tile->Owner(), "LoadingOverlay"));
    EXPECT_TRUE(tile->Ready());
    EXPECT_EQ(tile->Owner()->FindBelow("Overlay")->Get<Sprite>()->Shown()->Path(), "Menu/Options");
    tile->Shutdown();
    // Shutdown cancels the fetch even though its picture has come, and CancelFetch empties this
    // variable.
    EXPECT_FALSE(arrive);
  }
}

TEST_F(MenuTiles, HaveABandBehindThemOnceTheCommonUIIsShown) {
  auto* common = Build<CommonUI>("CommonUI");
  const Ref<SceneObject> band = common->GetMenuBackground()->Owner()->FindBelow("Lower");
  mGame.Step();
  EXPECT_FALSE(band->IsActive());
  common->SetRankBars(eRankBarMode::MULTIPLAYER_RANK, false);
  common->ShowAll();
  EXPECT_TRUE(band->IsActive());
  EXPECT_EQ(common->RankBarMode(), eRankBarMode::XP_RANK);  // nobody saw the other
  mGame.Step();
  EXPECT_TRUE(band->IsActive());
}

TEST_F(MenuTiles, FollowTheLastLookThatTheirBackgroundWasAskedFor) {
  auto* background = Build<MenuBackground>("CommonUI/MenuBackground");
  const BasicMenuListItem* tile = MakeTile(0);
  // The material is shared, so a tint changed by the background can be read here without touching
  // the tile.
  const Material* light = tile->Owner()->FindBelow("CentralSpriteHit")->Get<Sprite>()->SharedMaterial().Get();
  const auto online = [&] {
    return background->Owner()->FindBelow("Lower")->Get<Sprite>()->SharedMaterial()->GetFloat("_Fade");
  };
  const Colour career = light->GetColour("_Tint");
  background->DoTransition(false, 0.7f);
  mGame.Step(21);
  // 21 frames of 1/60 s are 0.35 s, half of the 0.7 s.
  EXPECT_NEAR(online(), 0.5f, 0.03f);
  background->DoTransition(true, 0.2f);  // ends before the other one would have
  mGame.Step(60);
  EXPECT_EQ(online(), 0);
  EXPECT_EQ(light->GetColour("_Tint"), career);
  background->DoTransition(false, 0);
  // A duration of 0 takes effect within the call, with no frame in between.
  EXPECT_EQ(online(), 1);
  EXPECT_NE(light->GetColour("_Tint"), career);
}
