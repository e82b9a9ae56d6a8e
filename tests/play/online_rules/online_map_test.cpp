// The way into online play, and the map's panel for it.
#include "engine/object/world.h"
#include "guidance/objective_chain.h"
#include "guidance/objective_manager.h"
#include "net/user_manager.h"
#include "online/multiplayer_utils.h"
#include "online/seasons/season_server_database.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "profile/topics/player_seen.h"
#include "screens/map/pins/map_pin_selected.h"
#include "support/on_screen.h"
#include "support/played_garage.h"
#include "support/played_map.h"
#include "support/played_online.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/online_screens.h"

namespace {

using Pin = CustomPin::CustomType;
using Fault = ScriptedServer::Fault;

// Follows a player from the workshop to the map's online panel and back, through first hints, lost
// streaks, a ban and damaged server answers. Tests walk with GoToMap and GoBack and read what the
// game tells them with Said. The scripted server has to be damaged before the request that should
// meet the fault goes out. ServicesShown looks at five kinds of pin, and a pin that doesn't exist
// counts like a hidden one, so 0 covers both.
int ServicesShown() {
  int count = 0;
  for (const Pin type : {Pin::Leaderboards, Pin::PrizeList, Pin::Consumables, Pin::SeasonInfo, Pin::RPInfo})
    if (const Ref pin = PlayedMap::Screen()->EventSelect->GetPinFor(type)) count += pin->Owner()->IsActive();
  return count;
}

std::string Said(PlayedGame& game) {
  // Waits for a pop-up first, so "nothing" means that none came within that wait.
  return game.ReachPopUp() ? PopUpTitle() : "nothing";
}

// Without answering what is said there.
void GoToMap(PlayedGame& game) {
  PlayedGarage(game).PressTile(WorkshopScreen::MenuItems::Race);
  ASSERT_TRUE(game.Reach(ScreenID::CareerModeMap));
  game.Wait(1.5f);
}

void GoBack(PlayedGame& game) {
  game.Press("Escape");
  ASSERT_TRUE(PlayedGarage(game).ReachWorkshop());
}

TEST(OnlineMap, LeadsIntoALeague) {
  auto [computer, game, online] = OnlinePlayer();
  ASSERT_TRUE(online.EnterMap());
  game.Wait(2);
  game.Picture("CareerModeMap-online");
  EXPECT_EQ(ServicesShown(), 5);
  game.Press("RightArrow");
  EXPECT_EQ(CareerModeMapScreen::mapPaneSelected(), CareerModeMapScreen::kOnlinePanel);
  ASSERT_TRUE(online.PressRace());
  ASSERT_TRUE(game.Reach(ScreenID::League));
  game.Press("Escape");
  EXPECT_TRUE(game.Reach(ScreenID::CareerModeMap));
}

TEST(OnlineMap, IsIntroducedToANewcomer) {
  Computer computer;
  PlayedOnline::StoreNewcomer(computer);
  PlayedGame game(computer);
  PlayedOnline online(game);
  // Asked anew at each check, as the objective moves on while the test runs.
  const auto objective = [] { return ObjectiveManager::Instance()->CurrentMultiplayerObjectiveEnum(); };
  ASSERT_TRUE(game.ReachHome());
  game.Press("Return");
  EXPECT_EQ(Said(game), "TEXT_POPUPS_MULTIPLAYER_UNLOCKED_TITLE");
  game.Picture("Workshop-online-unlocked");
  ASSERT_TRUE(PlayedGarage(game).ReachWorkshop());
  EXPECT_TRUE(MultiplayerUtils::IsMultiplayerUnlocked());
  game.Picture("Workshop-online-hint");

  ASSERT_TRUE(online.EnterWorkshop());
  game.Wait(1);
  EXPECT_EQ(objective(), ObjectiveEnum::PressOnlineNext);
  GoToMap(game);
  EXPECT_EQ(Said(game), "TEXT_POPUPS_MULTIPLAYER_MAP_DISPLAYED_TITLE");
  game.Confirm();
  game.Picture("CareerModeMap-online-first");
  EXPECT_EQ(ServicesShown(), 0);
  EXPECT_EQ(objective(), ObjectiveEnum::CompleteMultiplayerRace);

  const Ref select = PlayedMap::Screen()->EventSelect;
  const Ref<BasePin> pins[] = {select->EventPins().front(), select->GetPinFor(Pin::RPInfo)};
  select->DisplayMultiplayerDisabledPins(pins);
  const Ref padlock = World::Find("DisabledPinPlaceholder(Clone)");
  // Of the two pins handed over, the padlock found must stand on the second, the one for RPInfo.
  EXPECT_LT(glm::distance(padlock->Position(), pins[1]->Owner()->Position()), 0.001f);
  select->DisplayMultiplayerDisabledPins({});
  // The padlock goes with the next step, and the Ref to it then tests false.
  game.Step();
  EXPECT_FALSE(padlock);

  ASSERT_TRUE(online.PressRace());
  EXPECT_EQ(Said(game), "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_LEAGUE_INTRO_1_TITLE");
  game.Confirm();
  // Reports a lost race without driving one. That is enough to move the objective from completing
  // a race to winning one.
  ObjectiveManager::Instance()->RaceResultCheck(false, true);
  EXPECT_EQ(objective(), ObjectiveEnum::WinMultiplayerRace) << "a lost race is a race, too";
}

TEST(OnlineMap, TellsOfRPOnceAndOfTheTeamAfterLostStreaks) {
  auto [computer, game, online] = OnlinePlayer([](PlayerProfile& player) {
    // Clearing both flags makes the two explanations due again: RP on the first visit, the team
    // after lost streaks.
    player.Seen().MultiplayerTutorial_BloggerRPInfoCompleted =
        player.Seen().MultiplayerTutorial_RespectBubbleDisplayed = false;
  });
  ASSERT_TRUE(online.EnterWorkshop());
  GoToMap(game);
  EXPECT_EQ(Said(game), "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_RP_INFO_TITLE");
  game.Confirm();
  const Ref map = PlayedMap::Screen();
  EXPECT_EQ(map->PinSelected()->CurrentPin().Get(), map->EventSelect->GetPinFor(Pin::RPInfo).Get());
  EXPECT_FALSE(Player().Seen().MultiplayerTutorial_RespectBubbleDisplayed);

  // Three more lost streaks bring the first title, then the second, then silence.
  for (const char* said : {"TEXT_CONSUMABLES_MAP_UPSELL_POPUP_TITLE_0",
                           "TEXT_CONSUMABLES_MAP_UPSELL_POPUP_TITLE_1", "nothing"}) {
    // The last round's pop-up may still be open and would take the Escape meant for the map.
    game.CloseNotices();
    GoBack(game);
    // Counted before the map is entered, since the hint is expected on arrival.
    ++Player().Online().TotalMultiplayerStreaksLost;
    GoToMap(game);
    EXPECT_EQ(Said(game), said);
  }
  game.Picture("CareerModeMap-online-team");
  EXPECT_TRUE(Player().Seen().MultiplayerTutorial_RespectBubbleDisplayed);
}

TEST(OnlineMap, ShowsNoEventOfTheCareerThatAnObjectiveAsksFor) {
  auto [computer, game, online] = OnlinePlayer([](PlayerProfile& player) {
    // Reopens the objective for a restriction event, so the career map selects one. The online map
    // must select an online event in spite of it.
    std::erase(player.ObjectivesCompleted, ObjectiveChain::Of(ObjectiveEnum::CompleteRestrictionEvent).UID);
  });
  ASSERT_TRUE(game.ReachHome());
  game.Press("Return");
  ASSERT_TRUE(game.Reach(ScreenID::CareerModeMap));
  game.CloseNotices();
  game.Wait(1);
  EXPECT_EQ(PlayedMap::Pane()->SelectedRaceEvent()->Kind, eRaceEventKind::Restriction);
  GoBack(game);
  ASSERT_TRUE(online.EnterMap());
  EXPECT_TRUE(PlayedMap::Pane()->SelectedRaceEvent()->IsOnlineEvent());
}

TEST(OnlineMap, SendsBackWhoCannotPlay) {
  auto [computer, game, online] = OnlinePlayer();
  ASSERT_TRUE(online.EnterWorkshop());
  // Banned only after he has entered the online workshop, so it is the way to the map that turns
  // him back.
  UserManager::CurrentAccount()->IsBanned = true;
  GoToMap(game);
  EXPECT_EQ(Said(game), "TEXT_POPUPS_BANNED_TITLE");
  game.Confirm();
  EXPECT_EQ(CareerModeMapScreen::mapPaneSelected(), 0);
  EXPECT_EQ(Said(game), "nothing");

  GoBack(game);
  // The ban is lifted before the token is emptied, so the second refusal has one cause. This time
  // he ends in the workshop, not on another pane of the map.
  UserManager::CurrentAccount()->IsBanned = false;
  UserManager::CurrentAccount()->MPToken.clear();
  ASSERT_TRUE(online.EnterWorkshop());
  GoToMap(game);
  game.Confirm();
  EXPECT_TRUE(game.Reach(ScreenID::Workshop));
}

TEST(OnlineMap, ShowsItsLockWithoutATier) {
  Computer computer;
  PlayedMap::StorePlayer(computer, eCarTier::TIER_1);
  PlayedGame game(computer);
  PlayedOnline online(game);
  ASSERT_TRUE(PlayedMap(game).Enter());
  // Selected directly, so the locked panel is shown without relying on the keys.
  PlayedMap::Screen()->OnPanelSelected(CareerModeMapScreen::kOnlinePanel);
  game.Wait(1);
  game.Picture("CareerModeMap-online-locked");
  EXPECT_EQ(ServicesShown(), 0);
  EXPECT_FALSE(PlayedMap::Pane()->RaceButton->IsActive());
}

class DamagedLogin : public testing::TestWithParam<Fault> {};

TEST_P(DamagedLogin, LeavesHimHisCareer) {
  // A distinct RP value, so that a reset or a number taken from a damaged answer would show at the
  // end.
  auto [computer, game, online] = OnlinePlayer([](PlayerProfile& player) { player.SetPlayerRP(4820); });
  // Set before the garage is entered, because the login is sent on the way there, as the check of
  // the calls confirms.
  online.Server.Damage("acc_connect_127", GetParam());
  ASSERT_TRUE(PlayedGarage(game).Enter());
  ASSERT_FALSE(online.Server.Calls("acc_connect_127").empty());
  const int cash = Player().GetCurrentCash();
  game.Tap("ModeSwitchButtons");
  game.Wait(1);
  game.CloseNotices();
  GoToMap(game);
  game.CloseNotices();
  // Some faults may have sent him back already, and then there is no map to leave.
  if (PlayedMap::Screen()) game.Press("Escape");
  EXPECT_TRUE(game.Reach(ScreenID::Workshop));
  EXPECT_EQ(Player().GetCurrentCash(), cash);
  EXPECT_EQ(Player().GetPlayerRP(), 4820);
}

// Names each case after its fault. The test framework needs these names to be unique.
INSTANTIATE_TEST_SUITE_P(OnlineMap, DamagedLogin, testing::ValuesIn(ScriptedServer::kFaults),
                         [](const auto& each) { return EnumName(each.param); });

TEST(OnlineMap, CanBeLeftWhateverIsToldOfSeasons) {
  auto [computer, game, online] = OnlinePlayer();
  ASSERT_TRUE(online.LogIn());
  const int cash = Player().GetCurrentCash();
  for (const Fault fault : ScriptedServer::kFaults) {
    SCOPED_TRACE(EnumName(fault));
    ASSERT_TRUE(online.EnterWorkshop());
    online.Server.Damage("ziz_status", fault);
    online.AskForSeasons();
    GoToMap(game);
    game.CloseNotices();
    GoBack(game);
    // Mended and asked again at the end of a round, so the next fault also strikes a player who is
    // properly online.
    online.Server.Mend("ziz_status");
    online.AskForSeasons();
    ASSERT_TRUE(MultiplayerUtils::IsMultiplayerOnline());
  }
  EXPECT_EQ(Player().GetCurrentCash(), cash);
}

TEST(OnlineMap, IsNotThereAsTheGameIsShipped) {
  Computer computer;
  PlayedOnline::StoreNewcomer(computer);
  PlayedGame game(computer);
  // The same newcomer as in the introduction, but no PlayedOnline is made, and online play stays
  // locked.
  ASSERT_TRUE(PlayedMap(game).Enter());
  EXPECT_FALSE(MultiplayerUtils::IsMultiplayerUnlocked());
  EXPECT_FALSE(UserManager::Instance().loggedIn);
  EXPECT_FALSE(SeasonServerDatabase::DoWeHaveStatusAndStandings());
  EXPECT_EQ(CareerModeMapScreen::mapPaneSelected(), 1);
}

}  // namespace
