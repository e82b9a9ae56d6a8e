// The list of opponents: what the server is asked, the cards, and the ways out.
#include "cars/car_database.h"
#include "challenger.h"
#include "economy/fuel_manager.h"
#include "engine/base/file.h"
#include "profile/topics/online_record.h"
#include "profile/topics/player_seen.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "screens/online/opponents/opponent_card_creator.h"
#include "screens/online/opponents/opponent_search.h"
#include "screens/online/versus/multiplayer_vs_dummy.h"
#include "support/on_screen.h"
#include "support/played_race.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/shop_screens.h"

namespace {

using testing::ElementsAre;
using Cards = OpponentCardManager;
using Fault = ScriptedServer::Fault;

// The title's text key, by which the tests tell the pop-up of a failed request from the question
// whether he wants to leave.
constexpr const char* kError = "TEXT_POPUP_PLAYERLIST_NET_ERROR_TITLE";

// A slot is a place on the screen, not a number in StreakManager::Opponents: once CardSlots reads
// 0, 1, 2, 3, 6, 5, slot 4 shows opponent 6. The Ref is empty for a slot that no opponent is left
// to fill.
Ref<OpponentCard> CardIn(int slot) {
  return PlayedOpponents::Cards()->CardInSlot(slot);
}

// Keeps so many of the usual opponents, behind entries that are of no use.
void SendOnly(ScriptedServer& server, int usable) {
  // Each of the four useless entries fails in its own way: no object at all, an object without a
  // replay, a replay that is a number, and a replay whose text breaks off. They stand in front, so
  // the list has to pass over them to find anybody.
  server.Change(OpponentSearch::kCall, [usable](JsonDict& reply) {
    JsonList players;
    players.Read(R"([7, {}, {"replay_data": 3}, {"replay_data": "{\"D\":\"Q|"}])");
    // The usual players are read from the reply before Set puts the new list in their place.
    // Afterwards the same lookup would find the useless entries first.
    for (int i = 0; i < usable; ++i) players.Add(reply.GetJsonList("player_list")->GetJsonDict(i));
    reply.Set("player_list", std::move(players));
  });
}

// Follows the list from the request to the cards, then leaves it twice by way of the licence: once
// to come back and once to race.
TEST(PlayerList, AsksForElevenOpponentsAndKeepsTheirCards) {
  Challenger player;
  ASSERT_TRUE(player.OpenList());
  player.game.Wait(0.5f);
  player.game.Picture("PlayerList");

  const JsonDict asked = player.online.Server.Calls(OpponentSearch::kCall).at(0).Fields;
  EXPECT_EQ(asked.GetString("uid"), "4711");
  EXPECT_EQ(asked.GetString("num_replays"), "11");
  EXPECT_GT(std::stof(asked.GetString("replay_time_10")), 5);
  EXPECT_EQ(asked.GetString("current_car_id"), Player().GetCurrentCar()->CarDBKey);
  // The cars are numbered from 0, so num_car_ids less one is the last of them: with 5 cars that is
  // car_id_4. It has to be a key that the database knows.
  EXPECT_TRUE(CarDatabase::Instance().PeekGetCar(
      asked.GetString(Format("car_id_{0}", std::stoi(asked.GetString("num_car_ids")) - 1))));
  ASSERT_EQ(StreakManager::Opponents.size(), 11u);
  EXPECT_EQ(StreakManager::Opponents[2]->PlayerReplay->playerInfo->MatchId, "match2");
  EXPECT_EQ(CardIn(0)->ShownTexture(), CardIn(0)->FrontTexture.Get());
  // Eleven opponents but six files, because a card is drawn only for an opponent who has a slot.
  EXPECT_EQ(ListFiles(OpponentCardCreator::CacheDir()).size(), 6u);

  // His face leads to his licence. Back from there, only the card whose file is damaged is drawn again.
  const std::string damaged = OpponentCardCreator::CachePath(*CardIn(1));
  WriteFile(damaged, "no picture");
  player.opponents.TapFace(4);
  ASSERT_TRUE(player.game.Reach(ScreenID::MultiplayerProfile));
  VexaScreenManager::Instance()->PopScreen();
  // The screen is brought up at once, without time passing, so that the next two lines still see
  // which card is finished and which has to be drawn again. After a wait both would be finished.
  VexaScreenManager::Instance()->UpdateImmediately();
  EXPECT_TRUE(CardIn(0)->IsFinished());
  EXPECT_FALSE(CardIn(1)->IsFinished());
  ASSERT_TRUE(player.opponents.ReachCards());
  // The new drawing has replaced the damaged file under the same path, so it can be decoded again.
  EXPECT_TRUE(Texture::Decode(*ReadFile(damaged)));
  // Coming back uses the opponents he already has. A second request would deal him new ones.
  EXPECT_EQ(player.online.Server.Calls(OpponentSearch::kCall).size(), 1u);

  // The licence has a way to the race, too, and no way back once it is taken.
  player.opponents.TapFace(4);
  ASSERT_TRUE(player.game.Reach(ScreenID::MultiplayerProfile));
  player.game.Tap("GoRaceButton");
  player.game.Press("Escape");
  ASSERT_TRUE(player.opponents.ReachVersus());
  EXPECT_EQ(MultiplayerVSDummy::ReplayData, StreakManager::Opponents[4]->PlayerReplay);
  EXPECT_FALSE(StreakManager::Opponents[4]->Defeated);
}

// The index decides whether a neighbouring tier is added: a low one brings in the tier below, a
// high one the tier above. At the ends there is no neighbour, so TIER_1 with 1 and TIER_5 with 999
// stay alone.
TEST(PlayerList, AsksForCarsOfHisTierAndOfTheOneThatHeIsNear) {
  Challenger player;
  const auto tiersFor = [](eCarTier tier, int index) {
    CarGarageInstance car;
    car.CurrentTier = tier;
    car.CurrentPPIndex = index;
    std::set<int> tiers;
    const auto cars = OpponentSearch::GetEligibleMultiplayerCars(car);
    EXPECT_LE(cars.size(), 20u);
    // The enum counts from 0, so one is added to make TIER_1 read as 1 in the expectations. The
    // set drops duplicates and sorts, which gives ElementsAre a fixed order.
    for (const CarInfo* each : cars) tiers.insert(static_cast<int>(each->BaseCarTier) + 1);
    return tiers;
  };
  EXPECT_THAT(tiersFor(eCarTier::TIER_1, 1), ElementsAre(1));
  EXPECT_THAT(tiersFor(eCarTier::TIER_1, 999), ElementsAre(1, 2));
  EXPECT_THAT(tiersFor(eCarTier::TIER_3, 1), ElementsAre(2, 3));
  EXPECT_THAT(tiersFor(eCarTier::TIER_5, 999), ElementsAre(5));
}

TEST(PlayerList, FuelIsSpentOnceAndOnlyWhenThereIsEnough) {
  Challenger player;
  ASSERT_TRUE(player.OpenList());
  FuelManager& fuel = FuelManager::Instance();
  // With an empty tank a tap leads to the fuel screen, and nobody may be noted as the last
  // opponent raced.
  fuel.EmptyTank();
  player.opponents.TapCard(0);
  ASSERT_TRUE(player.game.Reach(ScreenID::GetMoreFuel));
  EXPECT_FALSE(StreakManager::LastOpponentRaced);

  fuel.FillTank(FuelAnimationLockAction::DONTCARE);
  PopUpManager::Instance()->KillPopUp();
  VexaScreenManager::Instance()->PopScreen();
  ASSERT_TRUE(player.opponents.ReachCards());
  for (const char* key : {"RightArrow", "DownArrow", "Return"}) player.game.Press(key);
  // Read straight after the choice, as the fuel is spent there and not at the start of the race.
  // The tank was full before, so anything below the maximum is the price.
  const int left = fuel.GetFuel();
  EXPECT_LT(left, fuel.CurrentMaxFuel());
  // A second card is tapped while the first choice is still on its way to the versus screen. It
  // must neither replace opponent 1 nor cost fuel again.
  player.opponents.TapCard(5);
  player.game.Picture("PlayerList-chosen");
  ASSERT_TRUE(player.opponents.ReachVersus());
  EXPECT_EQ(StreakManager::LastOpponentRaced, StreakManager::Opponents[1]);
  EXPECT_EQ(fuel.GetFuel(), left);
}

// A beaten card's place is filled from the slot below it, three further on, and the next unseen
// opponent comes in at the bottom. The slots must come out the same if the screen is rebuilt
// during the movement.
TEST(PlayerList, BeatenCardsMakeRoomAlsoWhenHeLeavesMeanwhile) {
  Challenger player;
  ASSERT_TRUE(player.OpenList());
  player.Beat(4);
  player.game.Wait(0.9f);
  player.game.Picture("PlayerList-beaten");
  ASSERT_TRUE(player.opponents.ReachCards());
  // Slot 4 is in the lower row, so nothing moves up and opponent 6, the first without a card, goes
  // straight into it.
  EXPECT_THAT(Cards::CardSlots, ElementsAre(0, 1, 2, 3, 6, 5));

  player.Beat(1);
  player.game.Wait(0.7f);
  // The screen is rebuilt before the cards have come to rest, as happens when he leaves in the
  // middle of it.
  VexaScreenManager::Instance()->RefreshTopScreen();
  player.game.Step();
  ASSERT_TRUE(player.opponents.ReachCards());
  // Opponent 6 has moved up from slot 4 to slot 1, and opponent 7 has taken slot 4.
  EXPECT_THAT(Cards::CardSlots, ElementsAre(0, 6, 2, 3, 7, 5));
  // Beaten opponents are only marked and stay in the list, so the numbers in CardSlots keep their
  // meaning.
  EXPECT_TRUE(StreakManager::Opponents[1]->Defeated && StreakManager::Opponents[4]->Defeated);

  player.Beat(0);
  ASSERT_TRUE(player.opponents.ReachCards());
  for (int slot = 0; slot < Cards::VisibleCardCount; ++slot) {
    // Compared exactly: once the cards can be chosen again, nothing of the movement may be left
    // over.
    EXPECT_EQ(CardIn(slot)->Owner()->LocalPosition(), PlayedOpponents::Cards()->CardPosition(slot));
    EXPECT_EQ(CardIn(slot)->ShownTexture(), CardIn(slot)->FrontTexture.Get());
  }
}

TEST(PlayerList, SixUsableOpponentsAreEnoughForALeague) {
  Challenger player([](PlayerProfile& profile) { profile.Online().BestEverMultiplayerWinStreak = 6; });
  // One short of the six that a league needs, so the whole answer is refused and none of the five
  // is kept.
  SendOnly(player.online.Server, 5);
  player.opponents.Open();
  ASSERT_TRUE(player.game.ReachPopUp(300));
  EXPECT_EQ(PopUpTitle(), kError);
  EXPECT_TRUE(StreakManager::OpponentListIsEmpty());

  Player().Online().KickedOutOfLeague = 2;
  SendOnly(player.online.Server, 6);
  // Confirming the error asks the server again, which now sends six.
  player.game.Confirm();
  ASSERT_TRUE(player.opponents.ReachCards());
  EXPECT_EQ(Player().Online().KickedOutOfLeague, 2) << "he may close the game before he has raced there";
  // Six are just enough for the slots, and nobody is left over to be the mystery racer.
  EXPECT_FALSE(StreakManager::MysteryRacer);
  // Slot 0 is beaten twice. First opponent 0 goes and opponent 3 moves up from slot 3, then he
  // goes as well. With no seventh opponent, slots 0 and 3 both stay empty.
  for (const int slot : {0, 0}) {
    player.Beat(slot);
    ASSERT_TRUE(player.opponents.ReachCards());
  }
  EXPECT_FALSE(CardIn(0) || CardIn(3));
  // A tap where no card is left must not start a race.
  player.opponents.TapCard(0);
  EXPECT_FALSE(MultiplayerVSDummy::LaunchingRace);
  player.game.Press("Return");  // the frame has gone to a card that is there
  EXPECT_TRUE(player.opponents.ReachVersus());
}

TEST(PlayerList, TheMysteryRacerIsUnmaskedWhenSomebodyElseIsRaced) {
  // The counter at 0 makes a mystery racer due, and the two unseen flags let both of his
  // explanations appear.
  Challenger player([](PlayerProfile& profile) {
    profile.Online().BestEverMultiplayerWinStreak = 6;
    profile.Online().StreaksUntilMysteryRacer = 0;
    profile.Seen().MultiplayerTutorial_MysteryRacerPopupShown =
        profile.Seen().MultiplayerTutorial_MysteryRacerUseItOrLoseItShown = false;
  });
  // Six opponents fill the slots, and the seventh, number 6, becomes the mystery racer.
  SendOnly(player.online.Server, 7);
  ASSERT_TRUE(player.OpenList());
  ASSERT_EQ(StreakManager::MysteryRacer, StreakManager::Opponents[6]);
  // The counter starts anew as soon as he is dealt, not when he is raced.
  EXPECT_GT(Player().Online().StreaksUntilMysteryRacer, 0);

  // He has no card at first. Beating slot 4 brings him in there, and only then is he explained.
  player.Beat(4);
  ASSERT_TRUE(player.game.ReachPopUp(300));
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_MYSTERY_RACER_TITLE");
  player.game.Confirm();
  ASSERT_TRUE(player.opponents.ReachCards());
  player.game.Picture("PlayerList-mystery");
  EXPECT_FALSE(CardIn(4)->FrontTexture || CardIn(4)->ShowsWhoItIs());

  // Racing somebody else gives up the chance: he stays in slot 4, but becomes an ordinary opponent
  // with a face and a licence.
  player.Beat(0);
  ASSERT_TRUE(player.game.ReachPopUp(400));
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_MYSTERY_RACER_UNUSED_TITLE");
  player.game.Confirm();
  EXPECT_FALSE(StreakManager::MysteryRacer);
  EXPECT_EQ(CardIn(4)->ShownTexture(), CardIn(4)->FrontTexture.Get());
  player.opponents.TapFace(4);
  EXPECT_TRUE(player.game.Reach(ScreenID::MultiplayerProfile));
}

TEST(PlayerList, LeavingAStreakBanksIt) {
  Challenger player;
  ASSERT_TRUE(player.OpenList());
  // Without a win there would be no streak to bank, and nothing to ask him about.
  player.Beat(0);
  ASSERT_TRUE(player.opponents.ReachCards());
  EXPECT_FALSE(CommonUI::Instance()->NavBar()->IsShowingBackButton());
  player.game.Press("Escape");
  EXPECT_EQ(PopUpTitle(), "TEXT_PLAYERLIST_BACKOUT");
  // The second Escape closes the question and leaves him on the list.
  player.game.Press("Escape");
  EXPECT_EQ(PopUpTitle(), "");

  // Added up before he leaves, because the bank is paid out on the way: 1000 in cash and 250 in
  // the bank must become 1250.
  const int cash = Player().GetCurrentCash() + StreakManager::CashBank();
  // Set to something other than 0, or the check after leaving would prove nothing.
  Player().Online().KickedOutOfLeague = 1;
  player.game.Tap("LeaveButton");
  player.game.Confirm();
  EXPECT_EQ(Player().Online().KickedOutOfLeague, 0) << "he gives up his place";

  EXPECT_EQ(PlayedGame::CurrentScreen(), ScreenID::League);
  EXPECT_TRUE(StreakManager::HasBanked());
  EXPECT_EQ(Player().GetCurrentCash(), cash);
}

TEST(PlayerList, ANewcomerMustRaceBeforeHeLeaves) {
  // Takes away what would mark him as experienced: his races, the finished lesson and the two
  // objectives. Erasing does no harm if the profile hasn't got them.
  Challenger player([](PlayerProfile& profile) {
    profile.Online().OnlineRacesWon = profile.Online().OnlineRacesLost = 0;
    profile.Seen().MultiplayerTutorial_VersusRaceTeamCompleted = false;
    std::erase_if(profile.ObjectivesCompleted, [](int id) { return id == 11002 || id == 11003; });
  });
  player.opponents.Open();
  ASSERT_TRUE(player.game.ReachPopUp(300));
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_PLAYER_LIST_INTRO_TITLE");
  player.game.Confirm();
  ASSERT_TRUE(player.opponents.ReachCards());
  // A newcomer is refused instead of being asked, and confirming that leaves him on the list,
  // where he can still choose.
  player.game.Press("Escape");
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_PLAYER_LIST_NO_LEAVING_TITLE");
  player.game.Confirm();
  ASSERT_TRUE(player.opponents.Choose(0));
  EXPECT_FALSE(PlayedOpponents::Versus()->Owner()->FindBelow("HireTeamButton")->IsActive());
}

TEST(PlayerList, AQuickRaceIsAgainstTheFirstWhoCanBeRaced) {
  Challenger player;
  // A single usable opponent is too few for the list, but a quick race needs no more. He stands
  // behind four useless entries, which have to be skipped.
  SendOnly(player.online.Server, 1);
  player.opponents.Open();
  RaceEventInfo::Instance().PopulateFromRaceEvent(
      RaceEventDatabase::Instance().EventData()->OnlineQuickRaceEvents.FirstGroup()->RaceEvents.front());
  EXPECT_TRUE(PlayedRace(player.game).DriveTo(RaceStateEnum::race));
}

TEST(PlayerList, AnAnswerThatComesTooLateIsIgnored) {
  Challenger player;
  StreakManager::SetCurrentLeague(1);
  player.online.Server.Damage(OpponentSearch::kCall, Fault::NeverComes);
  player.opponents.Open();
  player.game.Wait(1);
  player.game.Picture("PlayerList-waiting");
  ASSERT_TRUE(player.game.ReachPopUp(1300));
  player.game.Picture("PlayerList-error");
  // His league is remembered when the request fails, so the error doesn't cost him his place.
  EXPECT_EQ(Player().Online().KickedOutOfLeague, 1);
  player.online.Server.Mend(OpponentSearch::kCall);
  // The held answer arrives while the error is showing. It must not fill the list behind the
  // pop-up; only the new request after Confirm may do that.
  player.online.Server.AnswerHeldCalls();
  player.game.Wait(0.5f);
  EXPECT_TRUE(StreakManager::OpponentListIsEmpty());
  player.game.Confirm();
  EXPECT_TRUE(player.opponents.ReachCards());
  EXPECT_EQ(StreakManager::Opponents.size(), 11u);
}

// In the silver league, where the bar has no way back.
class DamagedList : public testing::TestWithParam<Fault> {};

// Runs once for each fault. Whatever the server does, he must get back to the workshop with the
// same cash, gold and fuel.
TEST_P(DamagedList, LeavesHimAWayOutAndAllThatHeHas) {
  Challenger player;
  const auto belongings = [] {
    return std::tuple(Player().GetCurrentCash(), Player().GetCurrentGold(),
                      FuelManager::Instance().GetFuel());
  };
  const auto before = belongings();
  StreakManager::SetCurrentLeague(1);
  player.online.Server.Damage(OpponentSearch::kCall, GetParam());
  player.opponents.Open();
  // A missing answer is noticed only when the request is given up, which takes far longer than
  // reading a bad one.
  player.game.Wait(GetParam() == Fault::NeverComes ? 21 : 2);

  // The number of tries is limited, so a list without a way out fails the test instead of hanging
  // it.
  for (int tries = 0; tries < 4 && PlayedOpponents::List(); ++tries) {
    if (PopUpTitle().empty()) player.game.Tap("LeaveButton");
    // The title is read again here, since the tap above may just have opened the question about
    // leaving. That one is confirmed, but the error is cancelled, because confirming it would send
    // another request.
    PopUpTitle() == kError ? player.game.Cancel() : player.game.Confirm();
  }
  player.game.CloseNotices();
  EXPECT_TRUE(player.game.Reach(ScreenID::Workshop));
  EXPECT_EQ(belongings(), before);
  EXPECT_TRUE(CommonUI::Instance()->NavBar()->ShopButtonIsEnabled);
}

// The name of the fault becomes part of the test's name, so a failure tells which one it was.
INSTANTIATE_TEST_SUITE_P(PlayerList, DamagedList, testing::ValuesIn(ScriptedServer::kFaults),
                         [](const auto& each) { return EnumName(each.param); });

TEST(MultiplayerUnlock, LeadsOnToTheMap) {
  Challenger player;
  VexaScreenManager::Instance()->PushScreen(ScreenID::MultiplayerUnlock);
  ASSERT_TRUE(player.game.Reach(ScreenID::MultiplayerUnlock));
  player.game.Wait(1);
  player.game.Picture("MultiplayerUnlock");
  player.game.Press("Return");
  EXPECT_TRUE(player.game.Reach(ScreenID::CareerModeMap));
}

}  // namespace
