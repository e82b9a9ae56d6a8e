// The makers, the showroom, and buying a car there.
#include <gtest/gtest.h>

#include "cars/car_database.h"
#include "data/currency_database.h"
#include "economy/arrival_manager.h"
#include "economy/currency_utils.h"
#include "economy/special_offers_database.h"
#include "engine/app/screen.h"
#include "engine/draw/camera.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "engine/object/world.h"
#include "handover/dealer.h"
#include "net/player_profile_file.h"
#include "profile/topics/player_seen.h"
#include "race/game_data_database.h"
#include "screens/garage/scene_manager_garage.h"
#include "screens/showroom/room/scene_manager_showroom.h"
#include "screens/showroom/room/showroom_camera_manager.h"
#include "screens/showroom/showroom_screen.h"
#include "support/on_screen.h"
#include "support/played_career.h"
#include "support/played_dealer.h"
#include "support/played_garage.h"
#include "support/purse.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/controls/runtime_button.h"
#include "ui/lists/horizontal_list.h"
#include "ui/popups/bubble_manager.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/offer_sticker.h"
#include "widgets/panels/cost_container.h"

namespace {

// The usual car of these tests. They rely on its being of the first tier, on sale for cash as well
// as for gold, and to be had restored and as found. Another key put here would have to offer the
// same.
constexpr const char* kCar = "FordThunderbird";

// Enough for the cars in either currency. What a purchase costs is tested as a difference from the
// sum before it, so these amounts may change as long as they cover the prices.
void MakeRich(PlayerProfile& player) {
  player.AddCash(200000);
  player.AddGold(2000);
}

// In a row, what he has chosen stands in the middle of the screen.
std::string BesideTheMiddle(int pixels, int height) {
  // The offset counts from the middle, negative to the left. On a screen 1280 wide, -216 and 60
  // give "424,60".
  return Format("{0},{1}", static_cast<int>(Screen::Width()) / 2 + pixels, height);
}

// A player with one car and money for more, in his workshop.
class Dealer : public testing::Test {
 protected:
  void SetUp() override { ASSERT_TRUE(garage.Enter()); }

  // There is a room only while the showroom is open. Where it may be gone, the tests ask IfThere
  // instead.
  static SceneManagerShowroom& Room() { return *SceneManagerShowroom::Instance(); }
  // The key must be one that the database knows, since the result is dereferenced unchecked.
  static const CarInfo& Model(const std::string& key) { return *CarDatabase::Instance().GetCar(key); }
  static CostContainer& Box() { return *ShowroomScreen::Active()->CostBox(); }
  // Reads the player back from his file, as a restart would. FinishWriting has to come first, or a
  // save still under way could leave the older state to be read. The result is a profile of its
  // own, to be held against Player() in memory.
  static PlayerProfile Stored() {
    PlayerProfileFile::FinishWriting();
    PlayerProfile stored(Player().Name());
    EXPECT_TRUE(stored.Load());
    return stored;
  }
  // The mode is put into Handover before the push, so that it is there when the showroom opens.
  // AwaitCar follows because the screen is reached before its car stands there.
  void Open(ShowroomMode mode) {
    Handover::Dealer.ScreenMode = mode;
    VexaScreenManager::Instance()->PushScreen(ScreenID::Showroom);
    ASSERT_TRUE(game.Reach(ScreenID::Showroom) && dealer.AwaitCar());
  }
  // Repeat brings the angle into the range from 0 to 360, so that a turn of -24.8 degrees reads as
  // 335.2 and can be compared with one number.
  static float Yaw() { return Repeat(Room().CurrentCar()->LocalEuler().y, 360); }

  Computer computer;
  PlayedGame game{PlayedGarage::StorePlayer(computer, MakeRich)};
  PlayedGarage garage{game};
  PlayedDealer dealer{game};
};

TEST_F(Dealer, HasTheNextCarOnShowWithinHalfASecond) {
  ASSERT_TRUE(dealer.Enter(kCar));
  // Both choices go to the neighbour on the left, once by key and once by a tap 216 pixels beside
  // the middle.
  for (const std::string& choice : {std::string("key LeftArrow"), "tap " + BesideTheMiddle(-216, 60)}) {
    game.Wait(1);
    const CarInfo* before = Room().CurrentCarInfo();
    // Taken before the choice is played, so that handling the input counts towards the 30 frames,
    // which are half a second at sixty a second.
    const uint64_t start = Time::FrameCount();
    game.Play(choice);
    // A changed CurrentCarInfo alone isn't enough, as the camera may still be away. The car counts
    // as seen once the camera's x is below 3.5 as well. During the change there may be no info,
    // hence the first check.
    const auto isSeen = [&] {
      constexpr float kBesideTheWall = 3.5f;
      return Room().CurrentCarInfo() && Room().CurrentCarInfo() != before &&
             Camera::Main()->Owner()->Position().x < kBesideTheWall;
    };
    game.Picture("Showroom-changing");
    ASSERT_TRUE(game.StepUntil(isSeen));
    EXPECT_LE(Time::FrameCount() - start, 30u) << choice;
    game.Picture("Showroom-changed");
    // Lets the change finish before the next round notes which car it starts from.
    EXPECT_TRUE(dealer.AwaitCar());
  }
}

TEST_F(Dealer, ASpecialOfferStandsBesideWhatHeSaves) {
  // This and the offer below are set before he enters, so that the showroom opens with both in
  // force.
  const_cast<GameData&>(GameDataDatabase::Instance().GameData()).GoldCostOnlyForUnlockedTiers = false;
  // An offer on all cars, with dates so far apart that it is running at whatever time the game's
  // clock shows in these tests.
  SpecialOffersDatabase::Instance().Configuration.Offers = {{.Name = "now",
                                                             .Type = SpecialOffer::OfferType::AllCars,
                                                             .Amount = 45,
                                                             .StartDate = "01/01/2000",
                                                             .EndDate = "01/01/2037"}};
  ASSERT_TRUE(dealer.Enter("ShelbyCobra"));
  game.Wait(1);
  game.Picture("Showroom-offer");
  const SceneObject& sticker = *CommonUI::Instance()->Owner()->GetBelow<OfferSticker>()->Owner();
  // The sticker is treated as a circle, whose radius is half of its scaled width.
  const float radius = sticker.LocalScale().x * sticker.Get<Sprite>()->GetSize().x / 2;
  const TextSprite& saved = *Box().uiTxtTitle;
  // Half of the text's width and height, added to its position, leads to one corner of it. The
  // text stays clear of the sticker if that corner is further from the sticker's middle than the
  // radius.
  const Vector2 end = Vector2(saved.Owner()->Position()) + Vector2(saved.Width(), saved.Height()) / 2.0f;
  EXPECT_GT(glm::distance(end, Vector2(sticker.Position())), radius);
}

TEST_F(Dealer, ShowsACarFromBothSidesAndWithoutMenus) {
  garage.PressTile(WorkshopScreen::MenuItems::Showroom);
  ASSERT_TRUE(game.Reach(ScreenID::Manufacturer));
  game.Wait(1);
  game.Picture("Manufacturer");
  game.Press("LeftArrow");
  game.Wait(0.5f);
  game.Picture("Manufacturer-tier");
  game.Tap("LargeIconButton");
  ASSERT_TRUE(game.Reach(ScreenID::Showroom));
  game.Picture("Showroom-back");
  // The one step with LeftArrow on the makers' screen chose the fifth tier, so no car of another
  // tier may be listed.
  for (const CarInfo* car : ShowroomScreen::Active()->CarsInList())
    EXPECT_EQ(car->BaseCarTier, eCarTier::TIER_5);
  ASSERT_TRUE(dealer.AwaitCar());
  game.Picture("Showroom-tier5");
  // One Escape leaves the showroom, the second the makers' screen.
  game.Press("Escape");
  game.Press("Escape");
  ASSERT_TRUE(garage.ReachWorkshop());
  // The showroom's room is given up on leaving, not just hidden, and the garage shows its car.
  EXPECT_FALSE(SceneManagerShowroom::IfThere());
  EXPECT_TRUE(SceneManagerGarage::currentCar()->IsActive());

  ASSERT_TRUE(dealer.Enter(kCar));
  // Each side has its own angle: 335.2 degrees for the restored car, 140 for the car as found. The
  // camera changes sides too, and stands at a negative z for the latter.
  EXPECT_NEAR(Yaw(), 335.2f, 0.1f);
  EXPECT_FALSE(Room().CurrentCarVisuals()->HasRust());
  game.Picture("Showroom-loved");
  ASSERT_TRUE(dealer.ShowSide(false));
  EXPECT_NEAR(Yaw(), 140, 0.1f);
  EXPECT_TRUE(Room().CurrentCarVisuals()->HasRust());
  EXPECT_LT(Camera::Main()->Owner()->Position().z, -4);
  game.Picture("Showroom");

  ASSERT_TRUE(dealer.ShowSide(true));
  game.Tap(BesideTheMiddle(88, 200));  // the second paint
  game.Wait(0.5f);
  // Paints count from 0, so the second one is 1.
  EXPECT_EQ(Room().CurrentCarVisuals()->CurrentColorIndex(), 1);
  game.Tap("150,400");
  EXPECT_EQ(game.CurrentScreen(), ScreenID::Showroom) << "the figures are no part of the room";
  // A hand that trembles: half a second of holding with a move of two pixels across and one down.
  // It must still open the free camera.
  game.Play("press 640,400\n+0.5s move 642,401\nrelease");
  ASSERT_TRUE(game.Reach(ScreenID::ShowroomFreeCam, 30));
  game.Wait(1.2f);
  game.Picture("ShowroomFreeCam");
  // Six drags in the same direction, 900 pixels across each time, to push the camera against its
  // limit.
  for (int i = 0; i < 6; ++i) game.Play("drag 1100,400 200,300 0.3s");
  game.Wait(2);
  game.Picture("ShowroomFreeCam-turned");
  const Vector3 place = Camera::Main()->Owner()->Position();
  // Normalised on the floor plane, the place loses its distance and keeps its direction. An x of
  // -0.76 is about 49 degrees away from the z axis.
  EXPECT_NEAR(glm::normalize(Vector2(place.x, place.z)).x, -0.76f, 0.07f) << "it stops at its limit";
  game.Press("Escape");
  ASSERT_TRUE(game.Reach(ScreenID::Showroom, 30));
  ASSERT_TRUE(dealer.AwaitCar());
  // The free camera must give back the showroom with the paint and the car that were chosen before
  // it.
  EXPECT_EQ(ShowroomScreen::Active()->ColourList()->SelectedIndex(), 1);
  EXPECT_EQ(Room().CurrentCarInfo()->Key, kCar);
}

// Until the camera is there, no price is. Whoever clicks too early, where it will be, doesn't mean the car behind.
TEST_F(Dealer, TakesAClickForThePriceThatIsThereAndNoneInFlight) {
  ASSERT_TRUE(dealer.Enter(kCar));
  // Measured while the price is at rest. During a flight it isn't there, and the clicks below aim
  // at where it will be.
  const Vector2 price = *PlaceOf(*Box().BlackButtonTop->Runtime()->UIButton());
  bool loved = Room().ShowingLovedCar();
  // The delays run from early in the flight to after its end. Flipping the side in each round
  // gives each click a flight of its own.
  for (const float delay : {0.1f, 0.5f, 0.9f, 1.1f, 1.25f, 1.5f}) {
    loved = !loved;
    game.Play(loved ? "tap DummyLovedButton" : "tap DummyUnlovedButton");
    game.Wait(delay);
    // Noted just before the press, since the price may appear while the button is held. A pop-up
    // has to follow exactly when the price was there at that moment.
    const bool isThere = Box().IsActive();
    game.Play(Format("press {0},{1}\n+0.1s release", RoundToInt(price.x), RoundToInt(price.y)));
    EXPECT_EQ(game.ReachPopUp(20), isThere) << delay;
    if (isThere) game.Cancel();
    // Time for a wrong click to take effect. Had it gone through to the car, the free camera would
    // now be the current screen.
    game.Wait(2);
    ASSERT_EQ(game.CurrentScreen(), ScreenID::Showroom) << delay;
  }
}

// A slow computer has long frames, in which a hand does more than one thing.
TEST_F(Dealer, AsksOnlyAboutTheCarAndThePriceThatHePressed) {
  ASSERT_TRUE(dealer.Enter(kCar));
  // The button stays down at the end of this script. Each use adds what the other hand does in the
  // meantime, and when the button is let go.
  const std::string press = "press BlackButtonTop\n+6 ";
  const std::string name = LocalisationManager::Translate(Model(kCar).MediumName());
  // The restored car's price, as the showroom opens with that side.
  const std::string cash = CurrencyUtils::GetCashString(Model(kCar).BuyPrice(true), false);

  // Enter comes while the mouse still holds the cash button, and the release only after the pop-up
  // is up. The two together must lead to one question, with the cash price in it.
  game.Play(press + "key Return");
  ASSERT_TRUE(game.ReachPopUp());
  EXPECT_NE(PopUpBody().find(cash), std::string::npos) << "Enter means cash, also while the mouse holds it";
  game.Play("release");
  game.Cancel();

  for (const char* row : {"DownArrow", "UpArrow"})  // the cars, and the paints
    for (const char* choice : {"key RightArrow", "+1 key RightArrow", "wheel -1"}) {
      // The round before may have moved on to another car, so each one starts from kCar again. The
      // row then decides whether the arrow or the wheel would change the car or the paint.
      ASSERT_TRUE(dealer.Choose(kCar));
      game.Press(row);
      const int paint = ShowroomScreen::Active()->ColourList()->SelectedIndex();
      game.Play(press + "release\n" + choice);
      game.Wait(1);
      // No question at all is a good outcome too, when the choice came through before the click
      // did. A question that does come must be about the car and the paint that were there at the
      // press.
      if (!HasPopUp()) continue;
      EXPECT_NE(PopUpBody().find(name), std::string::npos) << choice;
      EXPECT_EQ(ShowroomScreen::Active()->SelectedCar()->Key, kCar) << choice;
      EXPECT_EQ(ShowroomScreen::Active()->ColourList()->SelectedIndex(), paint) << choice;
      game.Cancel();
    }
}

// Whoever presses Enter until a film or an advisor has gone isn't shopping.
TEST_F(Dealer, SellsNoCarToWhoOnlyPressesEnter) {
  ASSERT_TRUE(dealer.Enter(kCar));
  // At least eight times, and then on until a pop-up is up. So the check below is made with the
  // question open, and shows that Enter hasn't answered it with yes.
  for (int i = 0; i < 8 || !HasPopUp(); ++i) game.Press("Return");
  EXPECT_FALSE(Player().IsCarBought(kCar) || ArrivalManager::Instance().isCarOnOrder(kCar));
  // Only after this move to the other button does Enter mean yes.
  game.Press("RightArrow");
  game.Picture("Showroom-confirm-keys");
  game.Press("Return");
  EXPECT_TRUE(ArrivalManager::Instance().isCarOnOrder(kCar));
}

TEST_F(Dealer, DeliversForCashAfterAWait) {
  const int cash = Player().GetCurrentCash();
  ASSERT_TRUE(dealer.BuyAndDrive(kCar));
  // BuyAndDrive takes the car as found: the price is that of BuyPrice(false), and its tyres are at
  // level 0.
  EXPECT_EQ(Player().GetCurrentCash(), cash - Model(kCar).BuyPrice(false));
  EXPECT_EQ(Player().GetCurrentCar()->StatusOf(eUpgradeType::TYRES).levelFitted, 0);

  ASSERT_TRUE(dealer.Enter(kCar));
  // On the car that he drives, this button has to do nothing. A second later there is no question,
  // no other screen and no second payment.
  game.Tap("BlueButton");
  game.Wait(1);
  EXPECT_FALSE(HasPopUp());
  EXPECT_EQ(game.CurrentScreen(), ScreenID::Showroom)
      << "he sits in it already, and can neither buy nor fetch it";
  EXPECT_EQ(Player().GetCurrentCash(), cash - Model(kCar).BuyPrice(false));
}

TEST_F(Dealer, SavesAnOrderWithItsPaymentAndSellsTheWait) {
  ASSERT_TRUE(dealer.Enter(kCar));
  game.Tap("BlackButtonTop");
  game.Picture("Showroom-confirm");
  game.Cancel();
  EXPECT_EQ(Stored().CashSpent, Player().CashSpent) << "no means no";

  const int cash = Player().GetCurrentCash();
  EXPECT_EQ(Box().uiTxtCash->Text, CurrencyUtils::GetCashString(Model(kCar).BuyPrice(true), false));
  ASSERT_TRUE(dealer.Buy(CostType::CASH));
  // One reading of the file for both checks: the payment and the order have to be in it together.
  // If they were saved apart, an exit between the two could keep one and lose the other.
  const PlayerProfile stored = Stored();
  EXPECT_EQ(stored.GetCurrentCash(), cash - Model(kCar).BuyPrice(true));
  ASSERT_EQ(stored.ArrivalQueue.size(), 1u);
  EXPECT_TRUE(stored.ArrivalQueue[0].Loved);
  // The delivery time comes in minutes and is stored in seconds, so 5 minutes would be 300.
  EXPECT_EQ(stored.ArrivalQueue[0].deliveryTimeSecs,
            60 * CurrencyDatabase::CarDeliveryTime(eCarTier::TIER_1));
  game.Picture("Showroom-delivery");
  // Both keys go down together, before a frame could show him where the first one led. His gold
  // must stay as it was.
  game.Play("key down RightArrow\nkey down Return\n+5 key up RightArrow\nkey up Return");
  game.Wait(0.5f);
  EXPECT_EQ(Player().GetCurrentGold(), stored.GetCurrentGold()) << "he hasn't seen yet what he has chosen";
  // Leaves the car on order, so that the wait can be sold to him later.
  game.Tap("Choice2");
  game.Picture("Showroom-ordered");

  // From the showroom this button asks about the wait again, and the first choice ends it for
  // gold. The cash is compared with the file's sum from just after the order, which had the car
  // paid already.
  game.Tap("BlueButton");
  game.Tap("Choice1");
  EXPECT_TRUE(Player().IsCarOwned(kCar));
  EXPECT_EQ(Player().GetCurrentCash(), stored.GetCurrentCash()) << "it isn't bought again";
  EXPECT_LT(Player().GetCurrentGold(), stored.GetCurrentGold());
  game.Picture("Showroom-owned");
  game.Press("Return");
  ASSERT_TRUE(garage.ReachWorkshop());
  // The new car has to be the selected one in the file as well, not only in memory.
  EXPECT_EQ(Stored().CurrentlySelectedCarDBKey(), kCar);
}

TEST_F(Dealer, HandsOverForGoldAtOnceWhatWasShown) {
  ASSERT_TRUE(dealer.Enter("FordGT"));
  EXPECT_FALSE(Box().uiTxtCash->IsActive()) << "its tier isn't open";
  // Goes up to the row of paints. The two steps to the right then lead from paint 0 to paint 2,
  // which the delivered car must wear.
  game.Press("UpArrow");
  game.Press("RightArrow");
  game.Press("RightArrow");
  game.Wait(0.5f);
  const int gold = Player().GetCurrentGold();
  ASSERT_TRUE(dealer.Buy(CostType::GOLD));
  game.Picture("Showroom-arrived");
  // Gold brings the car at once, so the file must hold the car itself and not an order for it.
  const PlayerProfile stored = Stored();
  EXPECT_EQ(stored.GetCurrentGold(), gold - Model("FordGT").GoldPrice(true));
  const CarGaragePtr car = stored.GetCarFromID("FordGT");
  ASSERT_TRUE(car);
  EXPECT_EQ(car->AppliedColourIndex, 2);
  EXPECT_TRUE(CarUpgradeStatus::IsCarLovedOrBetter(car->UpgradeStatus));
  // A restored car comes with better parts than the bare model, so its index has to lie above the
  // model's base.
  EXPECT_GT(car->CurrentPPIndex, Model("FordGT").BasePerformanceIndex);
}

TEST_F(Dealer, TakesNothingFromWhoCantPay) {
  SetGold(0);
  ASSERT_TRUE(dealer.Enter(kCar));
  game.Tap("BlackButtonBot");
  // Two checks: a pop-up has come, and it isn't the usual question whether to buy. Which one it is
  // instead is left open here.
  EXPECT_NE(PopUpTitle(), "");
  EXPECT_NE(PopUpTitle(), "TEXT_POPUPS_BUY_CAR_CONFIRM_TITLE");
  game.Cancel();
  EXPECT_FALSE(Player().IsCarOwned(kCar) || ArrivalManager::Instance().isCarOnOrder(kCar));
}

TEST_F(Dealer, SaysOnlyOfCarsForSaleThatTheyAreCheaperAsFound) {
  // Looks through all bubbles on show for the translated tip, so it doesn't matter how many others
  // there are.
  const auto isSaid = [] {
    return std::ranges::any_of(BubbleManager::Instance()->Messages(), [](const BubbleMessage* bubble) {
      return bubble->GetTextSprite()->Text == LocalisationManager::Translate("TEXT_LOVED_UNLOVED_TIP1");
    });
  };
  // The tip is for those who have never looked at a car as found. The flag is cleared here so that
  // it can appear at all, and visiting that side near the end of the test puts a stop to it.
  Player().Seen().HasVisitedUnlovedCar = false;
  const std::string own = Player().CurrentlySelectedCarDBKey();
  ASSERT_TRUE(dealer.Enter(own));
  EXPECT_FALSE(isSaid());
  game.Picture("Showroom-his-own");
  const auto& cars = ShowroomScreen::Active()->CarsInList();
  // Any other car in the same list will do. The result is dereferenced directly, so his maker must
  // have at least two.
  const CarInfo* other = *std::ranges::find_if(cars, [&](const CarInfo* car) { return car->Key != own; });
  ASSERT_TRUE(dealer.Choose(other->Key));
  EXPECT_TRUE(isSaid());
  game.Picture("Showroom-cheaper");
  // His own car isn't for sale to him, and FordGT40Vexa is only to be had restored, so the tip
  // would be untrue of either.
  for (const std::string& key : {own, std::string("FordGT40Vexa")}) {
    ASSERT_TRUE(dealer.Choose(key));
    EXPECT_FALSE(isSaid()) << key;
  }
  // Visits the other side and comes back to the one where the tip stood before.
  ASSERT_TRUE(dealer.Choose(other->Key) && dealer.ShowSide(false) && dealer.ShowSide(true));
  EXPECT_FALSE(isSaid()) << "he has seen it";
}

TEST_F(Dealer, TurnsToTheOnlySideThatACarHas) {
  // A car with two sides is turned to the one as found first. Choosing FordGT40Vexa then has to
  // turn the room back by itself.
  ASSERT_TRUE(dealer.Enter("FordGT") && dealer.ShowSide(false) && dealer.Choose("FordGT40Vexa"));
  EXPECT_TRUE(Room().ShowingLovedCar());
  // The restored side is seen from a positive z, the other from below -4.
  EXPECT_GT(Camera::Main()->Owner()->Position().z, 4);
  // Asking for the side that this car doesn't have brings an explanation and leaves the room as it
  // was.
  game.Tap("DummyUnlovedButton");
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUP_LOVEDONLY_TITLE");
  EXPECT_TRUE(Room().ShowingLovedCar());
}

// The room shows restored cars whenever it opens.
TEST_F(Dealer, ShowsWhoComesBackFromTheShopWhatHeHadLookedAt) {
  ASSERT_TRUE(dealer.Enter(kCar) && dealer.ShowSide(false));
  // The text differs by car and by side, so finding the same one later shows that both were
  // remembered, although the room was given up in between.
  const std::string price = Box().uiTxtCash->Text;
  game.Tap("ShopButton");
  ASSERT_TRUE(game.Reach(ScreenID::ShopOverview));
  EXPECT_FALSE(SceneManagerShowroom::IfThere());
  game.Press("Escape");
  ASSERT_TRUE(game.Reach(ScreenID::Showroom) && dealer.AwaitCar());
  EXPECT_FALSE(Room().ShowingLovedCar());
  EXPECT_TRUE(Room().CurrentCarVisuals()->HasRust());
  EXPECT_EQ(Box().uiTxtCash->Text, price);

  // The shop was a detour within one visit. Going back to the makers ends the visit, and the next
  // one starts with the restored side again.
  game.Press("Escape");
  ASSERT_TRUE(game.Reach(ScreenID::Manufacturer));
  game.Press("Return");
  ASSERT_TRUE(game.Reach(ScreenID::Showroom) && dealer.AwaitCar());
  EXPECT_TRUE(Room().ShowingLovedCar()) << "another visit";
}

TEST_F(Dealer, ShowsACarThatIsOnItsWayAsHeHasOrderedIt) {
  constexpr int kPaint = 2;
  // The order doesn't ask for a restored car, so the room has to show rust. Its 900 seconds are a
  // quarter of an hour, long enough to keep the car on its way.
  ArrivalManager::Instance().AddArrival(
      {.deliveryTimeSecs = 900, .arrivalType = ArrivalType::Car, .carId = kCar, .ColourIndex = kPaint});
  garage.PressTile(WorkshopScreen::MenuItems::CarSelect);
  ASSERT_TRUE(game.Reach(ScreenID::CarSelect));
  game.Wait(1);
  game.Tap(kCar);
  ASSERT_TRUE(game.Reach(ScreenID::Showroom) && dealer.AwaitCar());
  EXPECT_EQ(Room().CurrentCarInfo()->Key, kCar);
  EXPECT_TRUE(Room().CurrentCarVisuals()->HasRust());
  EXPECT_EQ(Room().CurrentCarVisuals()->CurrentColorIndex(), kPaint);
  game.Picture("Showroom-on-its-way");

  // First another maker's car, then the ordered one, both by way of the dealer. The side that the
  // order had set must not stick to later visits, while the ordered paint still belongs to its
  // car.
  for (const char* car : {"MiniCooperS", kCar}) {
    game.Press("Escape");
    game.Press("Escape");
    ASSERT_TRUE(garage.ReachWorkshop() && dealer.Enter(car));
    EXPECT_TRUE(Room().ShowingLovedCar()) << "another maker's room, and what he leafs through after it";
  }
  EXPECT_EQ(Room().CurrentCarVisuals()->CurrentColorIndex(), kPaint);
}

TEST_F(Dealer, ChargesAnAgentsDealAsShownAndAsksBeforeItIsLost) {
  // The car and its discount are put into Handover before Open, which adds only the mode and then
  // pushes the screen.
  Handover::Dealer.AgentDealCar = &Model(kCar);
  Handover::Dealer.AgentDealDiscountUnloved = 0.15f;
  Open(ShowroomMode::SpecialOffer);
  EXPECT_FALSE(Room().ShowingLovedCar());
  // The discount is rounded down first and then taken off. Of 105 gold, 105 * 15 / 100 is 15,
  // which leaves 90, while 105 * 85 / 100 would give 89. The order of the steps has to match what
  // the box shows.
  const int price = Model(kCar).GoldPrice(false) - Model(kCar).GoldPrice(false) * 15 / 100;
  EXPECT_EQ(Box().uiTxtGold->Text, CurrencyUtils::GetGoldString(price, false));
  game.Picture("Showroom-deal");
  // Leaving would lose the deal, so a question comes first. Cancel keeps him in the showroom with
  // the deal still open.
  game.Press("Escape");
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUPS_AGENT_CAR_DEAL_TITLE");
  game.Cancel();

  const int gold = Player().GetCurrentGold();
  ASSERT_TRUE(dealer.Buy(CostType::GOLD));
  EXPECT_EQ(Player().GetCurrentGold(), gold - price);
  // Closes what came up after the purchase. With the deal used, Escape now leads out to the
  // workshop.
  game.Cancel();
  game.Press("Escape");
  EXPECT_TRUE(garage.ReachWorkshop());
}

TEST_F(Dealer, FetchesOnlyTheCarOnWhichHeStops) {
  Open(ShowroomMode::Tier);
  const Ref screen = ShowroomScreen::Active();
  const std::string first = screen->SelectedCar()->Key;
  // Counted while the first car stands there, as a measure for the end of the test, when the same
  // car is back.
  const size_t components = World::FindAll<Component>(true).size();
  int switches = 0;
  Room().CarSwitched.Add(screen, [&] { ++switches; });
  // The held key runs through the list for 2.9 seconds. The selection moves on, but no car may be
  // fetched before the key is let go, and then exactly one.
  game.Play("key down RightArrow\n+2.9s key up RightArrow");
  EXPECT_EQ(switches, 0);
  ASSERT_NE(screen->SelectedCar()->Key, first);
  ASSERT_TRUE(dealer.AwaitCar());
  EXPECT_EQ(switches, 1);

  // At every moment of a flight, a load and a painting.
  for (int pause = 20; pause < 220; pause += 7)
    game.Play(Format("key RightArrow\n+{0} key LeftArrow\nkey LeftArrow\n+{0} wheel 0", pause));
  ASSERT_TRUE(dealer.AwaitCar());
  EXPECT_EQ(Handover::Dealer.LastSelectedCar, screen->SelectedCar()->Key);
  // Back to the first car, so that the count compares like with like. The margin of 30 allows for
  // small parts that come and go, but not for the remains of whole cars.
  ASSERT_TRUE(dealer.Choose(first));
  EXPECT_NEAR(World::FindAll<Component>(true).size(), components, 30) << "nothing is left of the others";
}

TEST_F(Dealer, WithoutCarsSendsHimBack) {
  std::vector<CarInfo> cars;
  // emplace_back returns the new copy, which is then taken off sale. The database's own cars are
  // left alone while they are being read, and the changed list replaces them afterwards.
  for (const CarInfo* car : CarDatabase::Instance().GetAllCars())
    cars.emplace_back(*car).IsAvailableInShowroomAndUpgrade = false;
  CarDatabase::Instance().SetupCarDatabase(cars);
  VexaScreenManager::Instance()->PushScreen(ScreenID::Manufacturer);
  // The makers' screen does open, and has to find out for itself that it has nothing to show and
  // leave within five frames.
  ASSERT_TRUE(game.Reach(ScreenID::Manufacturer, 2));
  EXPECT_TRUE(game.Reach(ScreenID::Workshop, 5));
}

// Two games run one after the other on the same computer. The first ends with the function given
// to Run, and the second knows only what was stored by then. This needs its own Computer, hence no
// fixture.
TEST(FirstCar, IsTheOneThatWasPaidForAlsoAfterARestart) {
  constexpr const char* kChosen = "FordMustangGT390";  // which he has driven in the lessons, and liked
  Computer computer(Guidance::Followed);
  computer.Run([](PlayedGame& game) {
    PlayedDealer dealer(game);
    ASSERT_TRUE(
        PlayedCareer(game).PlayUntil([] { return PlayedGame::CurrentScreen() == ScreenID::Showroom; }));
    ASSERT_TRUE(dealer.AwaitCar());
    game.Press("Return");
    EXPECT_FALSE(game.ReachPopUp()) << "he may only have hurried the agent along";
    ASSERT_TRUE(dealer.Choose(kChosen));
    game.Tap(BesideTheMiddle(88, 200));  // the second paint
    game.Wait(0.5f);
    ASSERT_TRUE(dealer.Buy(CostType::CASH));
    // The car is paid for, but the lessons aren't over: it neither counts as bought nor waits in
    // the arrival queue. The order has to outlast the restart all the same.
    EXPECT_FALSE(Player().HasBoughtFirstCar);
    EXPECT_TRUE(Player().ArrivalQueue.empty());
  });

  PlayedGame game(computer);
  PlayedCareer somebody(game);
  ASSERT_TRUE(somebody.PlayUntil([] { return PlayedGame::CurrentScreen() == ScreenID::Showroom; }));
  // An attempt to move on to another car. The one that was paid for must stay selected.
  game.Press("RightArrow");
  ASSERT_TRUE(PlayedDealer(game).AwaitCar());
  game.Picture("Showroom-deliver");
  EXPECT_EQ(ShowroomScreen::Active()->SelectedCar()->Key, kChosen);
  EXPECT_FALSE(SceneManagerShowroom::Instance()->ShowingLovedCar());
  // Taken before the delivery, to show that handing over the car doesn't charge him again.
  const int cash = Player().GetCurrentCash();
  ASSERT_TRUE(somebody.PlayUntil([] { return Player().HasBoughtFirstCar; }));
  ASSERT_EQ(Player().CarsOwned.size(), 1u);
  EXPECT_EQ(Player().GetCurrentCar()->CarDBKey, kChosen);
  EXPECT_EQ(Player().GetCurrentCar()->AppliedColourIndex, 1);
  EXPECT_EQ(Player().GetCurrentCash(), cash);
  // The order is cleared once the car has been delivered.
  EXPECT_EQ(Player().FirstCarOrderKey, "");
}

}  // namespace
