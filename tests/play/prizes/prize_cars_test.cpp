/*
 * Follows pieces of prize cars from the profile to a finished car in the garage. Fresh pieces fly
 * into the photo of their car, a complete car is collected through the sports pack screen, and
 * missing pieces can be bought with gold. Tests put pieces into the profile before they open a
 * screen, then wait for the photo to reach the state they need, since flights and reveals take
 * time. The gallery and the pin on the map are checked as ways to the photos, and the workshop as
 * the place where they end.
 */
#include "cars/car_database.h"
#include "economy/fuel_manager.h"
#include "economy/prize_car_price.h"
#include "engine/kit/text_sprite.h"
#include "played_prizes.h"
#include "profile/topics/player_seen.h"
#include "screens/garage/scene_manager_garage.h"
#include "screens/prizes/photos/blockeriser.h"
#include "screens/prizes/prize_list_screen.h"
#include "screens/prizes/prize_piece_give_screen.h"
#include "screens/prizes/sports_pack_screen.h"
#include "support/on_screen.h"
#include "support/played_online.h"
#include "support/purse.h"
#include "ui/lists/horizontal_list.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/prizes_screens.h"
#include "visuals/car/car_visuals.h"

namespace {

class PrizePhotos : public PlayedPrizes {
 protected:
  static void SkipHelp(PlayerProfile& player) {
    player.Seen().MultiplayerTutorial_FirstCarPartCompleted =
        player.Seen().MultiplayerTutorial_PrizeScreenCompleted = true;
  }
  // The photo in the middle of the list. It changes as the screen leafs on, so it is looked up
  // anew at each call and not kept.
  static Blockeriser& Photo() {
    return *Live<PrizePieceGiveScreen>().GetHorizontalList()->SelectedItem()->Get<Blockeriser>();
  }
  // Counts the parts of the current photo that aren't hidden; a piece still flying is therefore
  // not told apart by its position.
  static int PiecesShown() {
    int shown = 0;
    for (int id = 0; id < CarPiece::kCount; ++id) shown += !Photo().GetPart(id)->IsHidden();
    return shown;
  }
  // Asks the same function that makes the offer, with both gold prices of the car, so that tests
  // hold when prices change.
  static int PackCost(const std::string& key) {
    const CarInfo& car = *CarDatabase::Instance().GetCar(key);
    return SportsPackScreen::OfferFor(car.GoldPrice(true), car.GoldPrice(false)).Cost;
  }
  void ExpectTooLittleGold() {
    ASSERT_TRUE(game->ReachPopUp());
    EXPECT_EQ(PopUpTitle(), "TEXT_POPUPS_INSUFFICIENT_GOLD_TITLE");
    game->Cancel();
  }
  bool ReachBrowsing() {
    return game->StepUntil([] { return Live<PrizePieceGiveScreen>().IsBrowsing(); });
  }
  // Needs a completed car on the photo screen. It ends on the sports pack screen with the choice
  // still open, so the caller must take one of the packs.
  void CollectCar() {
    ASSERT_TRUE(game->StepUntil([] { return IsShown("CarRevealedButtons"); }));
    game->Wait(0.5f);
    game->Tap("ConfirmButton");
    ASSERT_TRUE(game->Reach(ScreenID::SportsPack));
    game->Wait(1.5f);
  }
};

TEST_F(PrizePhotos, NewPiecesFlyInCarByCar) {
  Start();
  // Two cars have fresh pieces and the Impala has none. The photos must go from the Stratos, 4 and
  // then 5 pieces, straight to the GT with 1 + 2 = 3, passing over the Impala.
  GivePieces(kStratos, 4, 1);
  GivePieces(kImpala, 7);
  GivePieces(kGT, 1, 2);
  Open(ScreenID::PrizePieceGive);
  ASSERT_TRUE(game->StepUntil([] { return Photo().IsLoaded; }));
  EXPECT_EQ(PiecesShown(), 4);
  ASSERT_TRUE(game->StepUntil([] { return PiecesShown() == 5; }));
  game->Press("RightArrow");
  EXPECT_EQ(Photo().PrizeCarID, kStratos) << "he can't leaf on in the middle of it";
  game->Picture("PrizePieceGive-flying");
  ASSERT_TRUE(ReachBrowsing());
  EXPECT_EQ(Photo().PrizeCarID, kGT);
  EXPECT_EQ(PiecesShown(), 3);
  // Nothing may be left as fresh once browsing begins, or the same pieces would fly in again next
  // time.
  for (const MultiplayerCarPrize& prize : Player().CarsWonInMultiplayer) EXPECT_EQ(prize.PiecesAwarded, 0);

  ASSERT_TRUE(game->ReachPopUp());
  game->Confirm();
  // The GT is the last photo, so there is no way further right; the Impala lies to its left.
  EXPECT_FALSE(IsShown("RightArrow"));
  game->Tap("LeftArrow");
  game->Wait(1);
  EXPECT_EQ(Photo().PrizeCarID, kImpala);
  game->Picture("PrizePieceGive");
  game->Tap("BackButton");
  ASSERT_TRUE(PlayedGarage(*game).ReachWorkshop());
  game->Wait(1);
  EXPECT_TRUE(SceneManagerGarage::Instance()->currentCarVisuals->IsActive()) << "his own car is back";
}

TEST_F(PrizePhotos, TheTenthPieceCompletesACarAndEachCarGetsItsSportsPack) {
  Start(SkipHelp);
  GivePieces(kStratos, 9, 1);
  GivePieces(kGT, 8, 2);
  // Enough for exactly one pack: the first car can have it, and the second must then be refused.
  SetGold(PackCost(kStratos));
  FuelManager& fuel = FuelManager::Instance();
  // Fuel is missing so that the refill that comes with the paid pack can be seen. It is taken
  // again before the second car, whose free choice must not refill it.
  fuel.SpendFuel(3);
  Open(ScreenID::PrizePieceGive);
  ASSERT_TRUE(game->StepUntil([] { return IsShown("CarRevealedButtons"); }));
  game->Wait(1.6f);
  game->Picture("PrizePieceGive-complete");
  game->Press("Escape");
  EXPECT_EQ(game->CurrentScreen(), ScreenID::PrizePieceGive) << "the car would never be offered again";
  game->Tap("ShareButton");
  ASSERT_TRUE(game->ReachPopUp());
  game->Press("Return");
  CollectCar();
  // Escape must not leave here either, for the car has not been given yet.
  game->Press("Escape");
  game->Picture("SportsPack");
  TapBelow("RightPack", "TakeButton");
  game->Confirm();
  EXPECT_EQ(Player().GetCurrentGold(), 0);
  EXPECT_EQ(Player().CurrentlySelectedCarDBKey(), kStratos);
  EXPECT_TRUE(CarUpgradeStatus::IsCarLovedOrBetter(Player().GetCurrentCar()->UpgradeStatus));
  EXPECT_EQ(fuel.GetFuel(), fuel.CurrentMaxFuel());

  // The second complete car is still waiting, so the choice leads back to the photos and not yet
  // to the workshop.
  ASSERT_TRUE(game->Reach(ScreenID::PrizePieceGive));
  fuel.SpendFuel(3);
  CollectCar();
  const Ref disc = World::Find("Or");
  game->Tap("Or");
  // A scale of 0 is the start of the disc's entrance: the tap has begun it anew.
  EXPECT_EQ(disc->LocalScale().x, 0) << "the two are shown again";
  game->Wait(1);
  // The right pack costs gold that he no longer has. After the refusal the left one is still open
  // to him and gives the car with untouched upgrades.
  game->Press("RightArrow");
  game->Picture("SportsPack-keys");
  game->Press("Return");
  ExpectTooLittleGold();
  game->Press("LeftArrow");
  game->Press("Return");
  game->Press("Return");
  ASSERT_TRUE(game->Reach(ScreenID::Workshop));
  EXPECT_EQ(Player().CurrentlySelectedCarDBKey(), kGT);
  EXPECT_EQ(Player().GetCurrentCar()->UpgradeStatus, CarUpgradeStatus::All{});
  EXPECT_GT(Player().GetCurrentCar()->CurrentPPIndex, 0);
  EXPECT_LT(fuel.GetFuel(), fuel.CurrentMaxFuel());
}

TEST_F(PrizePhotos, TheSportsPackLeavesBetterPartsOnACarThatHeHadBefore) {
  Start(SkipHelp);
  Player().GiveCar(kStratos, 0, 0, false, false);
  // Level 5 is fitted before the pack is taken. The pack raises the other parts but must not put a
  // lower one in its place.
  Player().GetCarFromID(kStratos)->StatusOf(eUpgradeType::ENGINE) = {5, 5};
  GivePieces(kStratos, 9, 1);
  SetGold(1000);
  Open(ScreenID::PrizePieceGive);
  CollectCar();
  TapBelow("RightPack", "TakeButton");
  game->Confirm();
  EXPECT_EQ(Player().GetCarFromID(kStratos)->StatusOf(eUpgradeType::ENGINE).levelFitted, 5);
  EXPECT_TRUE(CarUpgradeStatus::IsCarLovedOrBetter(Player().GetCarFromID(kStratos)->UpgradeStatus));
}

TEST_F(PrizePhotos, MissingPiecesAreBoughtForExactlyTheirPrice) {
  Start(SkipHelp);
  GivePieces(kGT, 6);
  const int price = PrizeCarPrice::GoldCostToCompleteCar(kGT, 6);
  // One gold piece short must be refused; the exact price must then go through and leave 0.
  SetGold(price - 1);
  Open(ScreenID::PrizePieceGive);
  ASSERT_TRUE(ReachBrowsing());
  game->Tap("UnlockNowButton");
  ExpectTooLittleGold();
  EXPECT_FALSE(Player().IsCarOwned(kGT));

  SetGold(price);
  game->Press("Return");
  game->Confirm();
  EXPECT_EQ(Player().GetCurrentGold(), 0);
  EXPECT_TRUE(Player().IsCarOwned(kGT));
  game->Wait(0.5f);
  // Six pieces were there and four were bought, so all ten show before the car is collected.
  EXPECT_EQ(PiecesShown(), 10);
  CollectCar();
}

TEST_F(PrizePhotos, ThePinOnTheMapLeadsToThemAndACollectedCarToTheWorkshop) {
  PlayedOnline::StorePlayer(computer);
  PlayedOnline online(game.emplace(computer));
  ASSERT_TRUE(online.EnterMap());
  ASSERT_TRUE(online.PressPin(PlayedOnline::CustomType::PrizeList));
  ASSERT_TRUE(game->Reach(ScreenID::PrizeList)) << "the gallery, while there is nothing new";
  game->CloseNotices();
  game->Press("Escape");
  ASSERT_TRUE(game->Reach(ScreenID::CareerModeMap));
  // The same pin now leads elsewhere, because one piece is fresh. Nine seen and one new also
  // complete the car.
  GivePieces(kGT, 9, 1);
  ASSERT_TRUE(online.PressPin(PlayedOnline::CustomType::PrizeList));
  ASSERT_TRUE(game->Reach(ScreenID::PrizePieceGive));
  CollectCar();
  TapBelow("LeftPack", "TakeButton");
  game->Confirm();
  ASSERT_TRUE(game->Reach(ScreenID::Workshop));
  // Collecting clears the map from the stack. Popping the workshop then shows that no second one
  // lies under it.
  EXPECT_FALSE(VexaScreenManager::Instance()->IsScreenOnStack(ScreenID::CareerModeMap));
  VexaScreenManager::Instance()->PopScreen();
  EXPECT_NE(VexaScreenManager::Instance()->PeekScreen(), ScreenID::Workshop) << "there is one of it";
  EXPECT_EQ(Player().CurrentlySelectedCarDBKey(), kGT);
}

TEST_F(PrizePhotos, GoingOnLeavesThem) {
  Start(SkipHelp);
  GivePieces(kImpala, 7);
  // Both methods are called by name and must lead to the same place; each pass opens the screen
  // anew.
  for (const char* way : {"OnContinue", "OnContinueTap"}) {
    Open(ScreenID::PrizePieceGive);
    Live<PrizePieceGiveScreen>().Call(way);
    EXPECT_TRUE(game->Reach(ScreenID::Workshop)) << way;
  }
}

TEST_F(PrizePhotos, PiecesThatHeLeavesBeforeTheyLandComeAgain) {
  Start(SkipHelp);
  Open(ScreenID::PrizePieceGive);
  ASSERT_TRUE(ReachBrowsing());
  game->Picture("PrizePieceGive-empty");
  game->Press("Escape");
  ASSERT_TRUE(PlayedGarage(*game).ReachWorkshop());
  GivePieces(kGT, 2, 1);
  for (const int frames : {1, 40}) {  // while its picture is taken, and while the piece flies
    Open(ScreenID::PrizePieceGive);
    game->Step(frames);
    game->Press("Escape");
    ASSERT_TRUE(PlayedGarage(*game).ReachWorkshop());
    game->Wait(1);
    EXPECT_TRUE(SceneManagerGarage::Instance()->currentCarVisuals->IsActive());
    // The piece stays fresh because it never landed, so the second pass, which leaves later, finds
    // it ready to fly again.
    EXPECT_EQ(Player().CarsWonInMultiplayer[0].PiecesAwarded, 1);
  }
}

TEST_F(PrizePhotos, TheGalleryLeadsToAPhotoThatIsRevealedOnce) {
  Start(SkipHelp);
  GivePieces(kGT, 3);
  GivePieces(kImpala, 6);
  GivePieces("ValdesiFulmine", 4, 1);
  GivePieces(kStratos, 8);
  GivePieces("NoSuchCar", 2);
  Player().GiveCar(kStratos, 0, 0, false, false);
  // The key without a car is left out. The order is not by pieces alone: ValdesiFulmine has five
  // and still comes after the GT with three.
  EXPECT_EQ(PrizeListScreen::SortedCars(),
            (std::vector<std::string>{kStratos, kImpala, kGT, "ValdesiFulmine"}));
  Open(ScreenID::PrizeList);
  game->Wait(1.5f);
  game->Picture("PrizeList");
  // More presses than four cars need: the choice must stop at the last one and not begin again at
  // the front.
  for (int i = 0; i < 5; ++i) game->Press("RightArrow");
  game->Play("key Return");
  ASSERT_TRUE(game->Reach(ScreenID::PrizePieceGive));
  int reveals = 0;
  bool wasLifted = false;
  // Counts the frames in which the photo's frame grows past 1.02 after having been below it. A
  // reveal that lasts many frames thus counts once, and a second one would make it 2.
  ASSERT_TRUE(game->StepUntil([&] {
    const bool isLifted = Photo().Owner()->FindBelow("Frame")->LocalScale().x > 1.02f;
    reveals += isLifted && !wasLifted;
    wasLifted = isLifted;
    return Live<PrizePieceGiveScreen>().IsBrowsing();
  }));
  EXPECT_EQ(Photo().PrizeCarID, "ValdesiFulmine");
  EXPECT_EQ(reveals, 1);

  game->Press("Escape");
  ASSERT_TRUE(game->Reach(ScreenID::PrizeList));
  // Places count from 0, so this is the second car of the sorted list.
  TapBelow("Prize1", "HitBox");
  ASSERT_TRUE(ReachBrowsing());
  EXPECT_EQ(Photo().PrizeCarID, kImpala);
}

TEST_F(PrizePhotos, TheGalleryExplainsItselfAndThenLeadsToTheWorkshop) {
  Start();
  GivePieces(kImpala, 1);
  // The options lie between the workshop and the gallery, so Escape must go further back than one
  // screen.
  Open(ScreenID::Options);
  Open(ScreenID::PrizeList);
  ASSERT_TRUE(game->ReachPopUp());
  game->Confirm();
  game->Wait(1);
  game->Picture("PrizeList-first");
  game->Press("Escape");
  ASSERT_TRUE(game->Reach(ScreenID::Workshop));

  Player().RemoveAllFullyAndPartiallyWonMultiplayerCars();
  Open(ScreenID::PrizeList);
  ASSERT_TRUE(game->ReachPopUp());
  EXPECT_EQ(PopUpBody(), "TEXT_PRIZE_GALLERY_EMPTY");
  game->Confirm();
  // Without cars there is nothing to choose, and Return must leave him where he is.
  game->Press("Return");
  EXPECT_EQ(PlayedGame::CurrentScreen(), ScreenID::PrizeList);
}

}  // namespace
