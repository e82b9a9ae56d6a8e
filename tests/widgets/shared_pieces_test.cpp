// Lists, selectors, cards and texts that any screen may use.
#include <gmock/gmock.h>

#include "engine/kit/sprite.h"
#include "engine/object/world.h"
#include "support/test_game.h"
#include "ui/lists/vertical_list.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/spare/selector_button_bit.h"
#include "ui/spare/selector_button_generator.h"
#include "widgets/pictures/general_profile_card.h"
#include "widgets/spare/scrolling_text_populator.h"
#include "widgets/spare/simple_text_list_item.h"
#include "widgets/spare/sprite_colour_animation_events.h"
#include "widgets/spare/sprite_colour_animator.h"
#include "widgets/spare/sprite_text_shadow.h"

namespace {

// Each test gets a game and an empty object, mRoot, on which it builds the piece it looks at.
// mGame stands before mRoot among the members, so the game is there before the first object is
// made and goes after the rest.
class SharedPieces : public testing::Test {
 protected:
  SharedPieces() {
    BuildTemplate("UI");
    mRoot->SetLayerOfAll("GUI");
  }
  // A window of 2 units, and rows of half a unit without gaps.
  Ref<VerticalList> ListOf(int rows) {
    const Ref list = BuildTemplate("Common/VerticalList", mRoot)->Get<VerticalList>();
    // Without dividers the height of the column is the number of rows times 0.5: 10 rows are 5
    // units, which leaves 3 to scroll in the window of 2.
    list->DividerHeight = 0;
    list->OnActivate();
    for (int i = 0; i < rows; ++i) {
      ListItem* row = (new SceneObject("Row"))->Add<ListItem>();
      row->ListItemHeight = 0.5f;
      list->AddItem(row);
    }
    list->MarkAllItemsAdded();
    return list;
  }

  TestGame mGame;
  SceneObject* mRoot = new SceneObject("Screen");
};

// The numbers follow from a window of 2 and rows of 5 units. The top of the window is at 1, so the
// second row, from 0.5 down to 0, has its middle at 0.25. Pulled past its start, the column stops
// at 0.4 * 2 = 0.8; thrown the other way, it stops at 5 - 2 = 3.
TEST_F(SharedPieces, AColumnFollowsFingerAndWheelAndSpringsBackFromItsEnds) {
  const Ref list = ListOf(10);
  EXPECT_EQ(list->GetItem(1)->Owner()->LocalPosition().y, 0.25f);
  mGame.Play("press 640,540\n+2 move 640,490\n+2 move 640,10\n+2 move 640,0");
  EXPECT_FLOAT_EQ(list->Offset(), -0.8f) << "no further than 40 % of the window";
  mGame.Play("+30 release");
  mGame.Step(90);
  EXPECT_EQ(list->Offset(), 0);
  mGame.Play("wheel -1\n+60 key DownArrow");
  mGame.Step(60);
  EXPECT_EQ(list->Offset(), 1);
  mGame.Play("flick 640,200 640,500");
  mGame.Step(90);
  EXPECT_EQ(list->Offset(), 3) << "thrown to its end";
}

TEST_F(SharedPieces, AColumnHasAScrollbarWhenItIsHigherThanItsWindow) {
  // Four rows are exactly as high as the window, 4 * 0.5 = 2, and must not show the bar; five are
  // 2.5 and must. Hidden means an alpha of 0, shown an alpha of 1.
  for (const int rows : {4, 5}) {
    const Ref list = ListOf(rows);
    mGame.Step();
    EXPECT_EQ(list->Owner()->Child("ScrollMid")->Get<Sprite>()->Tint.A, rows > 4) << rows;
  }
}

TEST_F(SharedPieces, ABlockOfTextIsARowOfItsOwnHeight) {
  LocalisationManager::OnAssetSystemLoad();
  const Ref list = ListOf(0);
  auto* populator = mRoot->Add<ScrollingTextPopulator>();
  populator->ScrollingText = "TEXT_FUEL_INVITE_BODY";
  populator->SetupInfoList(list, {0, 0, 0}, 0.05f, -0.05f, -2, 2);
  EXPECT_EQ(list->TotalHeightOfAllItems(), list->Owner()->GetBelow<TextSprite>()->Height());
}

TEST_F(SharedPieces, ASelectorKeepsBetweenItsFewestAndItsMost) {
  auto* row = mRoot->Add<SelectorButtonGenerator>();
  row->ButtonBit = Assets::Load<Template>("Misc/SelectorButtonBit");
  row->MaxConcurrentSelected = 2;
  row->Generate({"One", "Two", "Three"}, {1, 1, 1}, {1, 1, 1});
  std::string heard;
  row->OnOptionSelected.Add(
      row, [&](int index, bool isPressed) { heard += Format("{0}{1} ", isPressed ? "+" : "-", index); });
  EXPECT_FALSE(row->IsPressed(2));
  // At the start 0 and 1 are pressed, as no more than two may be. Pressing 2 pushes out 0, and
  // only "+2" is heard; pressing 1 lets it go, "-1"; the second press on 2 changes nothing, since
  // no other is left.
  for (const int index : {2, 1, 2})
    mRoot->Children()[static_cast<size_t>(index)]->Get<SelectorButtonBit>()->OnPress();
  EXPECT_EQ(heard, "+2 -1 ");
  EXPECT_FALSE(row->IsPressed(0)) << "the oldest has made room";
  EXPECT_TRUE(row->IsPressed(2)) << "the last one stays";
}

TEST_F(SharedPieces, ACardsFrameCoversItsSize) {
  const Ref card = BuildTemplate("Misc/ProfileCard", mRoot)->Get<GeneralProfileCard>();
  card->Width = 3, card->Height = 2;
  card->LoadPortrait(PopUpManager::GetAdvisorTexture(PopUpManager::graphics_agentTemplate), "Agent");
  const Bounds corner = card->Owner()->FindBelow("bottomRight")->Get<Sprite>()->WorldBounds();
  EXPECT_NEAR(corner.Max.x, 1.5f, 1e-4f);
  EXPECT_NEAR(corner.Min.y, -1, 1e-4f);
  card->UnloadProtrait();
  // A frame passes before the search, so the portrait need not be gone at once.
  mGame.Step();
  EXPECT_FALSE(card->Owner()->FindBelow("Portrait"));
}

TEST_F(SharedPieces, ShadowsFollowTheirTextAndColoursTheirEvents) {
  TextSprite* text = mRoot->Add<TextSprite>();
  TextSprite* shadow = (new SceneObject("Shadow", mRoot))->Add<TextSprite>();
  mRoot->Add<SpriteTextShadow>()->SetText("WON");
  EXPECT_EQ(shadow->Text, "WON");

  auto* animator = mRoot->Add<SpriteColourAnimator>();
  animator->StartColour = Colours::Black;
  animator->TextSpritesToColour = {text, nullptr};
  auto* events = mRoot->Add<SpriteColourAnimationEvents>();
  events->Events = {{"Glow", {animator}},
                    {"Hold", {animator}, SpriteColourAnimationEvent::eEventType::StopAnimation}};
  // The names differ from those above in their case, which must not matter. The null in the list
  // of texts must do no harm either.
  events->TriggerColourAnimationEvent("GLOW");
  mGame.Step(31);
  events->TriggerColourAnimationEvent("hold");
  mGame.Step(31);
  EXPECT_NEAR(text->Tint.R, 0.5f, 0.01f);
}

}  // namespace
