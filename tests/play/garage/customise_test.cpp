// Paint, liveries and the number plate, in the running game.
#include <gmock/gmock.h>

#include "data/currency_database.h"
#include "engine/draw/camera.h"
#include "profile/player_profile.h"
#include "screens/customise/customise_screen.h"
#include "screens/customise/livery_catalogue.h"
#include "screens/customise/livery_customise_screen.h"
#include "screens/garage/scene_manager_garage.h"
#include "support/on_screen.h"
#include "support/played_garage.h"
#include "support/purse.h"
#include "texts/name_validater.h"
#include "ui/lists/horizontal_list.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals.h"
#include "widgets/tiles/colour_swatch_list_item.h"

namespace {

using Tile = CustomiseScreen::MenuItems;
using namespace LiveryCatalogue;

class Customising : public testing::Test {
 protected:
  // He drives a car whose first livery has stripes. The second needs a better body.
  void Enter(int bodyStage, int cash, int gold) {
    // The body stage decides which paints and liveries are unlocked, so each test picks it along
    // with the money. Owned and fitted are set together, as if he had bought the part and put it
    // on.
    PlayedGarage::StorePlayer(mComputer, [=](PlayerProfile& player) {
      player.GiveCar(kCar, 0, 0, false, false);
      player.SetCurrentlySelectedCarDBKey(kCar);
      CarUpgradeStatus& body = player.GetCurrentCar()->StatusOf(eUpgradeType::BODY);
      body.levelOwned = body.levelFitted = bodyStage;
      SetMoney(cash, gold, player);
    });
    mGame.emplace(mComputer);
    PlayedGarage garage(*mGame);
    ASSERT_TRUE(garage.Enter());
    garage.PressTile(WorkshopScreen::MenuItems::Customise);
    ASSERT_TRUE(mGame->Reach(ScreenID::Customise));
  }
  void Open(Tile tile, ScreenKey screen) {
    // Two steps left lead to the first tile from wherever the selection was. The steps right are
    // the tile's number, so MenuItems must keep the order in which the tiles stand.
    for (int i = 0; i < 2; ++i) mGame->Press("LeftArrow");
    for (int i = 0; i < static_cast<int>(tile); ++i) mGame->Press("RightArrow");
    mGame->Press("Return");
    ASSERT_TRUE(mGame->Reach(screen));
    mGame->Wait(0.5f);
  }
  // Waits after the key so that the paint or livery has time to appear on the car before it is
  // checked.
  void Choose(const char* key) {
    mGame->Press(key);
    mGame->Wait(1);
  }
  void GoBack() {
    mGame->Press("Escape");
    ASSERT_TRUE(mGame->Reach(ScreenID::Customise));
  }
  void Type(const std::string& text) {
    mGame->Play("+0 text " + text);
    mGame->Wait(0.1f);
  }
  // Car is what is stored for the player and Seen what stands in the garage. While something is
  // only tried on the two differ, and most of these tests compare them.
  static CarGarageInstance& Car() { return *Player().GetCurrentCar(); }
  static CarVisuals& Seen() { return *SceneManagerGarage::Instance()->currentCarVisuals; }
  static HorizontalList& Swatches() { return *Live<RepaintScreen>().ColourList(); }

  static constexpr const char* kCar = "FordMustangGT390";
  Computer mComputer;
  std::optional<PlayedGame> mGame;
};

TEST_F(Customising, PaintIsFreeButFlipPaintNeedsTheBestBody) {
  Enter(4, 0, 0);
  mGame->Picture("Customise");
  Open(Tile::Paint, ScreenID::PaintCustomise);
  Choose("RightArrow");
  EXPECT_EQ(Seen().CurrentColorIndex(), 1);
  mGame->Picture("PaintCustomise");

  // The last swatch is the flip paint. At body stage 4 it is locked, so choosing it must leave the
  // stored colour at 1.
  Swatches().SetSelectedIndex(Swatches().MaxIndex());
  mGame->Wait(1);
  EXPECT_TRUE(static_cast<ColourSwatchListItem*>(Swatches().SelectedItem())->IsLocked());
  EXPECT_EQ(Car().AppliedColourIndex, 1);

  // Leaving without a wait must still store the choice, and the car in the garage must show it as
  // well.
  Swatches().SetSelectedIndex(2);  // and away at once
  GoBack();
  EXPECT_EQ(Car().AppliedColourIndex, 2);
  EXPECT_EQ(Seen().CurrentColorIndex(), 2);
}

TEST_F(Customising, FlipPaintIsExplainedOnce) {
  // Stage 5 unlocks the flip paint. The mark for new paint goes once it has been seen, and the
  // explanation must not come a second time.
  Enter(5, 0, 0);
  EXPECT_TRUE(Car().HasNewPaint());
  mGame->Picture("Customise-new-paint");
  Open(Tile::Paint, ScreenID::PaintCustomise);
  ASSERT_TRUE(mGame->ReachPopUp());
  mGame->Confirm();
  Swatches().SetSelectedIndex(Swatches().MaxIndex());
  GoBack();
  EXPECT_TRUE(Seen().CurrentColorIsFlip());
  EXPECT_FALSE(Car().HasNewPaint());
  Open(Tile::Paint, ScreenID::PaintCustomise);
  EXPECT_FALSE(mGame->ReachPopUp());
}

TEST_F(Customising, ALiveryIsTriedBoughtAndTintedAndWhatIsOnlyTriedComesOff) {
  Enter(1, 100000, 0);
  // Entry 1 of the offers is the livery that a single RightArrow shows.
  const std::string stripes = OfferedFor(Car(), false).at(1);
  Open(Tile::Livery, ScreenID::LiveryCustomise);
  Choose("RightArrow");
  EXPECT_TRUE(Seen().CurrentlyAppliedLivery);
  mGame->Picture("LiveryCustomise");
  // Going back without paying takes the livery off the car, and nothing is stored.
  GoBack();
  EXPECT_FALSE(Seen().CurrentlyAppliedLivery);
  EXPECT_EQ(Car().AppliedLiveryName, "");

  Open(Tile::Livery, ScreenID::LiveryCustomise);
  Choose("RightArrow");
  mGame->Press("Return");
  ASSERT_TRUE(mGame->ReachPopUp());
  mGame->Confirm();
  EXPECT_EQ(Player().GetCurrentCash(), 100000 - GetCashCostFromAssetID(stripes));
  EXPECT_TRUE(Car().HasLivery(stripes));
  // UpArrow leads to the row of tints, RightArrow picks the second one, and DownArrow returns to
  // the liveries.
  Choose("UpArrow");
  Choose("RightArrow");
  Choose("DownArrow");

  Choose("RightArrow");  // the locked one
  EXPECT_FALSE(Seen().CurrentlyAppliedLivery);
  mGame->Picture("LiveryCustomise-locked");
  // A locked livery isn't offered for money. Going back puts on the livery he has bought, together
  // with the tint he chose for it.
  mGame->Press("Return");
  EXPECT_FALSE(mGame->ReachPopUp());
  GoBack();
  EXPECT_EQ(Car().AppliedLiveryName, stripes);
  EXPECT_TRUE(Seen().CurrentlyAppliedLivery);
  EXPECT_EQ(Car().AppliedLiveryColorIndex, 1);
  EXPECT_EQ(Seen().CurrentLiveryColorIndex(), 1);
}

TEST_F(Customising, WhatIsOnlyTriedComesOffWhenAnotherScreenComes) {
  Enter(2, 0, 0);
  const std::string stripes = OfferedFor(Car(), false).at(1);
  Car().AddLivery(stripes);
  Open(Tile::Livery, ScreenID::LiveryCustomise);
  // Puts on his own livery with the second tint, then moves to the next livery, which shows the
  // first tint. The stored choice and the car now differ.
  for (const char* key : {"RightArrow", "UpArrow", "RightArrow", "DownArrow", "RightArrow"}) Choose(key);
  ASSERT_EQ(Seen().CurrentLiveryColorIndex(), 0);

  // The screen is closed from outside here, without Escape, so the tried livery must come off on
  // this way out too.
  VexaScreenManager::Instance()->PopToScreen(ScreenID::Workshop);
  ASSERT_TRUE(mGame->Reach(ScreenID::Workshop));
  // The car may have to be loaded again, and its tint can be checked only when that is done.
  ASSERT_TRUE(mGame->StepUntil([] { return SceneManagerGarage::Instance()->CarIsLoaded(); }));
  EXPECT_EQ(Car().AppliedLiveryName, stripes);
  EXPECT_EQ(Car().AppliedLiveryColorIndex, 1);
  EXPECT_EQ(Seen().CurrentLiveryColorIndex(), 1);
}

TEST_F(Customising, ALiveryOfHisOwnStaysOffWhileTheBodyIsTooPoorForIt) {
  Enter(1, 0, 0);
  // Entry 2 needs a better body than stage 1. Owning it isn't enough for it to be put on.
  Car().AddLivery(OfferedFor(Car(), false).at(2));
  Open(Tile::Livery, ScreenID::LiveryCustomise);
  Choose("RightArrow");
  Choose("RightArrow");
  GoBack();
  EXPECT_EQ(Car().AppliedLiveryName, "");
}

TEST_F(Customising, OnlyTheLiveryWhosePriceHePressedIsForSale) {
  Enter(1, 100000, 0);
  Open(Tile::Livery, ScreenID::LiveryCustomise);
  // The price button is let go and RightArrow follows, at once in the first round and a moment
  // later in the second. By then the selection has moved on, so neither livery may be offered.
  for (const char* meanwhile : {"", "+1 "}) {
    Choose("RightArrow");
    mGame->Play(Format("press BlackButtonBot\n+6 release\n{0}key RightArrow", meanwhile));  // the locked one
    EXPECT_FALSE(mGame->ReachPopUp());
    Choose("LeftArrow");
    Choose("LeftArrow");
    EXPECT_FALSE(Seen().CurrentlyAppliedLivery) << "the rows go on working";
  }

  Choose("RightArrow");
  // No waits between these keys: the purchase starts before the new tint has had time to appear,
  // and must still include it.
  mGame->Play("key UpArrow\nkey RightArrow\nkey Return");  // a tint, and at once to the till
  ASSERT_TRUE(mGame->ReachPopUp());
  mGame->Wait(1);
  mGame->Confirm();
  EXPECT_EQ(Seen().CurrentLiveryColorIndex(), 1);
  EXPECT_EQ(Car().AppliedLiveryColorIndex, 1) << "he gets what he sees";
}

TEST_F(Customising, TheRowsComeBackWhenHeCannotPay) {
  Enter(2, 0, 0);
  Open(Tile::Livery, ScreenID::LiveryCustomise);
  Choose("RightArrow");
  mGame->Press("Return");
  ASSERT_TRUE(mGame->ReachPopUp());
  // Refusing the offer of money must leave nothing bought, and the rows must take keys again.
  Choose("Escape");
  EXPECT_TRUE(Car().OwnedLiveries.empty());
  Choose("LeftArrow");
  EXPECT_FALSE(Seen().CurrentlyAppliedLivery);

  // An unknown name comes back as it is and costs nothing, so callers needn't check it first.
  EXPECT_EQ(GetNiceNameFromAssetID(Car(), "odd"), "odd");
  EXPECT_EQ(GetCashCostFromAssetID("odd"), 0);
}

TEST_F(Customising, OnlyAPlateThatIsPaidForIsStored) {
  Enter(0, 0, 1000);
  const std::string before = Car().NumberPlate.Text;
  Open(Tile::NumberPlate, ScreenID::NumberPlate);
  // Accepting a plate that hasn't been changed must not bring up an offer.
  mGame->Press("Return");
  ASSERT_TRUE(mGame->Reach(ScreenID::Customise));
  EXPECT_FALSE(mGame->ReachPopUp());

  const auto clearPlate = [&] {
    Open(Tile::NumberPlate, ScreenID::NumberPlate);
    // Seven presses empty the longest plate there can be.
    for (int i = 0; i < 7; ++i) mGame->Press("Backspace");
  };
  for (const char* nothing : {"", "  "}) {
    clearPlate();
    if (*nothing) Type(nothing);
    mGame->Press("Return");
    ASSERT_TRUE(mGame->Reach(ScreenID::Customise));
    EXPECT_FALSE(mGame->ReachPopUp()) << "an empty plate isn't for sale";
  }
  // The refusal comes first because it has to leave the old text in place. After a purchase there
  // would be a new one to compare with.
  for (const bool pays : {false, true}) {
    clearPlate();
    // The plate leaves out the exclamation mark and the é, makes capitals and stops at seven
    // characters: "v8- fast" has eight, so "V8- FAS" is left.
    Type("v8!-é fast");
    mGame->Picture("NumberPlate");
    mGame->Press("Return");
    ASSERT_TRUE(mGame->Reach(ScreenID::Customise));
    ASSERT_TRUE(mGame->ReachPopUp());
    mGame->Picture("NumberPlate-offer");
    pays ? mGame->Confirm() : mGame->Cancel();
    mGame->Wait(1);
    EXPECT_EQ(Car().NumberPlate.Text, pays ? "V8- FAS" : before);
    EXPECT_EQ(Player().GetCurrentGold(), 1000 - (pays ? CurrencyDatabase::ChangeNumberPlateCost() : 0));
    mGame->Wait(3);
    // The camera goes to the negative side of z only after a purchase, and stays on the other when
    // he refuses.
    EXPECT_EQ(Camera::Main()->Owner()->Position().z < 0, pays) << "he sees what he has paid for";
    if (pays) mGame->Picture("NumberPlate-new");
  }
}

TEST(PlayerNames, WhatTheFontCannotDrawIsReplaced) {
  TestGame game;
  EXPECT_TRUE(NameValidater::GetIsNameValid("Zoë"));
  // Each character the font lacks becomes one question mark, and the rest of the name stays. A
  // question mark in a name is itself refused, as the check on "Zoë?" shows.
  EXPECT_EQ(NameValidater::ReplaceUnsupportedCharacters("Zoë\U00013000!"), "Zoë?!");
  EXPECT_FALSE(NameValidater::GetIsNameValid("Zoë\U00013000"));
  EXPECT_FALSE(NameValidater::GetIsNameValid("Zoë?"));
  // A folder with characters that can't be drawn shrinks as a whole to a single ellipsis. Question
  // marks are no reason for that in a path, so "What now?" stays.
  EXPECT_EQ(NameValidater::ShortenUnsupportedFolders("/home/Zoë/画像/What now?/Vexa"),
            "/home/Zoë/…/What now?/Vexa");
}

}  // namespace
