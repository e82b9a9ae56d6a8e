/*
 * Deals prize cards with known contents, turns them and checks what the player is credited. A test
 * fixes the rewards around the opening of the screen, waits until a card may be chosen, taps it,
 * waits for the prize pop-up and confirms. The credit comes with that confirmation, not with the
 * turning, so most checks compare the profile before and after it. The last test comes to the
 * cards by winning an online race instead of opening their screen directly.
 */
#include "data/multiplayer_database.h"
#include "economy/consumables_manager.h"
#include "economy/derev_a_durad_rewards_manager.h"
#include "economy/derevadurad_car_piece_chooser.h"
#include "economy/fuel_manager.h"
#include "economy/rp_bonus_manager.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/kit/text_sprite.h"
#include "online/streak_manager.h"
#include "played_prizes.h"
#include "profile/topics/player_seen.h"
#include "screens/prizes/cards/pop_up_reward_card.h"
#include "screens/prizes/derev_a_durad_screen.h"
#include "support/on_screen.h"
#include "support/played_online.h"
#include "support/played_race.h"
#include "support/played_results.h"
#include "support/purse.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/prizes_screens.h"

namespace {

using State = DerevADuradScreen::ScreenState;

class PrizeTable : public PlayedPrizes {
 protected:
  static void PutAPieceOfTheStratosOnTop() {
    MultiplayerDatabase::Instance().Configuration.DerevaduradScriptingData = {};
    DerevaduradCarPieceChooser::OverrideCarKey = kStratos;
    // Leagues 0 to 2 get the same odds, so the result doesn't hang on the league the player is in.
    for (int league = 0; league < 3; ++league)
      DerevADuradRewardsManager::Instance().OverrideProbabilities({.CarParts = {{.Amount = 2, .Weight = 1}}},
                                                                  league);
  }
  // The first card holds that piece, unless something else is given here.
  void Deal(const std::map<int, DerevaduradPrize>& stacked) {
    PutAPieceOfTheStratosOnTop();
    // The screen must be open before single rewards are written over, and they must be written
    // before a card is turned.
    Open(ScreenID::DerevADurad);
    for (const auto& [place, prize] : stacked)
      *DerevADuradRewardsManager::Instance().GetPrecachedReward(place) = prize;
  }
  // With both marks set, the explaining pop-ups don't come between a test and its cards.
  static void SkipHelp(PlayerProfile& player) {
    player.Seen().MultiplayerTutorial_FirstPrizeCompleted =
        player.Seen().MultiplayerTutorial_CardsButNoCarPartCompleted = true;
  }
  static bool MayChoose() { return Live<DerevADuradScreen>().State() == State::WaitingForTap; }
  // The cast gives null when there is no pop-up or one of another kind, so both count as not seen.
  // A prize still on its way to Done doesn't count either.
  static bool SeesPrize() {
    const auto* popUp = dynamic_cast<PopUpRewardCard*>(PopUpManager::Instance()->PopUpScreenInstance());
    return popUp && popUp->State() == PopUpRewardCard::PopupState::Done;
  }
  bool ReachChoice() { return game->StepUntil(&MayChoose); }
  bool ReachPrize() { return game->StepUntil(&SeesPrize); }
  // Waiting for the choice first matters: a tap while the cards are being dealt is lost.
  void TakeCard(int place) {
    ASSERT_TRUE(ReachChoice());
    TapBelow(Format("Card{0}", place), "button");
    ASSERT_TRUE(ReachPrize());
    game->Confirm();
  }
  // The name of the texture tells whether a card is turned: a covered one shows card_bronze here,
  // a turned one the picture of its prize.
  static std::string FaceOf(int place) {
    return World::Find(Format("Card{0}", place))
        ->Get<MeshRenderer>()
        ->SharedMaterial()
        ->MainTexture()
        ->Name();
  }
};

TEST_F(PrizeTable, CardsAreDealtAfterTheHelpAndTurnedOneAtATime) {
  Start();
  GivePieces(kStratos, 4);
  const int cash = Player().GetCurrentCash(), gold = Player().GetCurrentGold();
  // Card 0 keeps the piece of the car, which makes five with the four given above. The cash has a
  // fraction to show that it is dropped: 1250.9 is credited as 1250.
  Deal({{1, {.type = Reward::Cash, .amount = 1250.9f}}, {2, {.type = Reward::Gold, .amount = 4}}});
  game->Wait(4);
  EXPECT_EQ(Live<DerevADuradScreen>().State(), State::Dealing) << "Verazaz is still talking";
  game->Confirm();
  game->Wait(0.7f);
  game->Picture("DerevADurad-dealing");
  // This tap comes during the dealing and must turn nothing; the choice is still to be reached
  // afterwards.
  TapBelow("Card0", "button");
  ASSERT_TRUE(ReachChoice());
  game->Press("Escape");
  game->Picture("DerevADurad");

  TapBelow("Card1", "button");
  // Tapped while card 1 is turning. It must stay covered, which its face shows once the first
  // prize is there.
  TapBelow("Card2", "button");
  ASSERT_TRUE(game->StepUntil([] { return FaceOf(1) == "Derevadurad/cash0"; }));
  game->Step(7);
  game->Picture("DerevADurad-turning");
  ASSERT_TRUE(ReachPrize());
  game->Picture("PopUp-prize-cash");
  EXPECT_EQ(FaceOf(2), "Derevadurad/card_bronze");
  EXPECT_EQ(Player().GetCurrentCash(), cash) << "not before he takes it";
  // Confirmed twice in the same frame, straight at the pop-up, to see that the cash is still added
  // once.
  for (int press = 0; press < 2; ++press) PopUpManager::Instance()->PopUpScreenInstance()->OnConfirm();
  game->Wait(1);
  EXPECT_EQ(Player().GetCurrentCash(), cash + 1250);

  TapBelow("Card0", "button");
  ASSERT_TRUE(ReachPrize());
  game->Picture("PopUp-prize-piece");
  EXPECT_EQ(TextOf("PiecesText"), "5/10");
  game->Confirm();
  EXPECT_EQ(Player().GetPiecesOfMultiplayerCarWon(kStratos).size(), 5u);
  EXPECT_TRUE(DerevADuradScreen::HaveAwardedCarPartSinceStreakStart);

  TapBelow("Card1", "button");
  EXPECT_EQ(Live<DerevADuradScreen>().State(), State::WaitingForTap) << "that one is turned already";
  // Card 2 is the only one still covered, so the arrow must lead to it; the four gold pieces below
  // prove that it did.
  game->Press("RightArrow");
  game->Picture("DerevADurad-turned");
  game->Press("Return");
  ASSERT_TRUE(ReachPrize());
  game->Confirm();
  EXPECT_EQ(Player().GetCurrentGold(), gold + 4);
  EXPECT_EQ(Player().GetCurrentCash(), cash + 1250);
  ASSERT_TRUE(game->ReachPopUp()) << "she tells him of the cars, once";
  game->Confirm();
  EXPECT_TRUE(Player().Seen().MultiplayerTutorial_CardsButNoCarPartCompleted);
  EXPECT_TRUE(game->Reach(ScreenID::RespectRanking));
}

// One is taken, one turned, one still covered.
TEST_F(PrizeTable, CardsThatHeHasNotTakenLieThereWhenHeComesBack) {
  PlayedGarage::StorePlayer(computer, [](PlayerProfile& player) {
    // Starting without money makes the later sums those of the cards alone.
    SkipHelp(player);
    SetMoney(0, 0, player);
  });
  // The first game ends with this call. The second one below starts on the same computer and so
  // finds what the first has saved.
  computer.Run([](PlayedGame& before) {
    ASSERT_TRUE(PlayedGarage(before).Enter());
    VexaScreenManager::Instance()->PushScreen(ScreenID::DerevADurad);
    ASSERT_TRUE(before.Reach(ScreenID::DerevADurad));
    const DerevaduradPrize prizes[] = {{.type = Reward::Cash, .amount = 500},
                                       {.type = Reward::Cash, .amount = 70},
                                       {.type = Reward::Gold, .amount = 4}};
    for (int place = 0; place < 3; ++place)
      *DerevADuradRewardsManager::Instance().GetPrecachedReward(place) = prizes[place];
    // The first pass takes the 500. The second turns the card with 70 but leaves its pop-up
    // unconfirmed, so that money must not be there after the restart.
    for (const bool takes : {true, false}) {
      ASSERT_TRUE(before.StepUntil(&MayChoose));
      before.Press("Return");
      ASSERT_TRUE(before.StepUntil(&SeesPrize));
      if (takes) before.Confirm();
    }
  });
  game.emplace(computer);
  ASSERT_TRUE(game->ReachHome());
  EXPECT_EQ(Player().GetCurrentCash(), 500);
  game->Press("Return");
  ASSERT_TRUE(game->Reach(ScreenID::DerevADurad));
  // The two cards left now lie at places 0 and 1. They bring 70 cash, for 570 in all, and 4 gold:
  // the turned card has not lost its prize.
  TakeCard(0);
  TakeCard(1);
  EXPECT_EQ(Player().GetCurrentCash(), 570);
  EXPECT_EQ(Player().GetCurrentGold(), 4);
  EXPECT_TRUE(PlayedGarage(*game).Enter());
}

TEST_F(PrizeTable, EveryOtherKindOfPrizeIsCreditedOnce) {
  Start(SkipHelp);
  FuelManager& fuel = FuelManager::Instance();
  // An empty tank leaves room for the whole prize and makes the result easy to read: 3.5 units of
  // fuel are credited as 3.
  fuel.SpendFuel(fuel.GetFuel());
  // For a free upgrade the amount is its level, not a number of upgrades: 2 gives one upgrade of
  // level 2. The consumable is measured by its duration in minutes, with one minute of tolerance
  // below for the time that passes.
  Deal({{0, {.type = Reward::Fuel, .amount = 3.5f}},
        {1, {.type = Reward::FreeUpgrade, .amount = 2}},
        {2, {.type = Reward::Consumable, .duration = 20, .consumablesType = eCarConsumables::Tyre}}});
  TakeCard(0);
  TakeCard(1);
  // The faces are read before the last card is taken, because the screen moves on after it.
  EXPECT_EQ(FaceOf(0), "Derevadurad/fuel");
  EXPECT_EQ(FaceOf(1), "Derevadurad/upgrade2");
  TakeCard(2);
  EXPECT_EQ(fuel.GetFuel(), 3);
  EXPECT_EQ(Player().GetFreeUpgradesLeft(2), 1);
  EXPECT_NEAR(ConsumablesManager::GetMinutesRemainingForConsumable(eCarConsumables::Tyre), 20, 1);
}

TEST_F(PrizeTable, TheMysteryCardOutlastsAMoreUrgentPopup) {
  Start(SkipHelp);
  // Set before the screen opens, so that a single card is dealt.
  DerevADuradScreen::AwardingMysteryRacerCard = true;
  Deal({{0, {.type = Reward::RPBoost, .amount = 0.1f, .duration = 60}}});
  ASSERT_TRUE(ReachChoice());
  game->Wait(0.5f);
  game->Picture("DerevADurad-mystery");
  EXPECT_FALSE(IsShown("Card1"));
  TapBelow("Card0", "button");
  ASSERT_TRUE(ReachPrize());
  // The system pop-up covers the prize, and the next confirmation belongs to it. The bonus must
  // therefore still be 0; the prize then comes back and is credited by its own confirmation, which
  // also clears the flag.
  ASSERT_TRUE(PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Kit/Wide"), PopUpPriority::System));
  game->Wait(1);
  game->Confirm();
  EXPECT_EQ(RPBonusManager::GetCardBonusCount(), 0);
  ASSERT_TRUE(ReachPrize());
  game->Confirm();
  EXPECT_EQ(RPBonusManager::GetCardBonusCount(), 1);
  EXPECT_FALSE(DerevADuradScreen::AwardingMysteryRacerCard);
}

TEST_F(PrizeTable, BeatingTheMysteryRacerWinsTheTenthPiece) {
  PlayedOnline::StorePlayer(computer);
  PlayedOnline online(game.emplace(computer));
  ASSERT_TRUE(online.LogIn());
  // The car must not be owned already, or the tenth piece could not be seen to win it.
  Player().RemoveCar(Player().GetCarFromID(kStratos));
  GivePieces(kStratos, 9);
  PutAPieceOfTheStratosOnTop();
  online.StartRaceAgainst(ScriptedServer::RecordRun("MiniCooperS", 0));
  // The opponent is known once the race has been started. Naming him the mystery racer before the
  // finish makes this win earn the card.
  StreakManager::MysteryRacer = StreakManager::LastOpponentRaced;
  ASSERT_TRUE(PlayedRace(*game).DriveToResult());
  PlayedResults results(*game);
  ASSERT_TRUE(results.Skip());
  results.PressTile(PlayedResults::Tile::Next);
  ASSERT_TRUE(game->ReachPopUp());
  game->Confirm();
  ASSERT_TRUE(game->Reach(ScreenID::DerevADurad));
  ASSERT_TRUE(ReachChoice());
  game->Press("Return");
  ASSERT_TRUE(ReachPrize());
  game->Picture("PopUp-prize-tenth");
  game->Confirm();
  EXPECT_TRUE(Player().IsCarOwned(kStratos));
  EXPECT_TRUE(game->Reach(ScreenID::League));
}

}  // namespace
