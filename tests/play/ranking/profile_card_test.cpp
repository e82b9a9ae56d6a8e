// A racer's card, and the home screen's tiles around the one that leads to it.
#include <gmock/gmock.h>

#include "data/cars/car_database.h"
#include "engine/base/file.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "profile/player_profile.h"
#include "race/player_replay.h"
#include "screens/profile/multiplayer_profile_screen.h"
#include "screens/profile/profile_share.h"
#include "screens/profile/stat_box.h"
#include "screens/profile/stat_list.h"
#include "social/social_controller.h"
#include "support/played_game.h"
#include "ui/lists/base_list.h"
#include "ui/lists/list_item.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/avatar_picture.h"

namespace {

using Stat = StatBox::StatType;

VexaCarouselScreen& Shown() {
  return dynamic_cast<VexaCarouselScreen&>(*VexaScreenManager::Instance()->ActiveScreen());
}

std::vector<Stat> Figures() {
  std::vector<Stat> figures;
  for (const StatBox* box : Shown().Owner()->GetAllBelow<StatBox>()) figures.push_back(box->Stat);
  return figures;
}

std::vector<std::string> CarRows() {
  std::vector<std::string> rows;
  for (const StatListItemListText* row : Shown().Owner()->GetAllBelow<StatListItemListText>())
    rows.push_back(row->LeftText->Text);
  return rows;
}

TEST(ProfileCard, ThePlayersOwnOpensFromTheHomeScreen) {
  Computer computer;
  computer.StoreCareerUntil([](PlayerProfile& player) {
    player.BestOverallQuarterMileTime = 12.345f;
    player.TotalDistanceTravelled = 31000;
    player.TotalPlayTime = 95;
    return player.CarsOwned.size() >= 3;
  });
  PlayedGame game(computer);
  ASSERT_TRUE(game.Reach(ScreenID::Home));
  game.CloseNotices();
  game.Picture("Home-career");
  const BaseList& tiles = *Shown().CarouselList();
  EXPECT_TRUE(tiles.GetItem(1)->IsThisGreyedOut() && tiles.GetItem(2)->IsThisGreyedOut())
      << "leaderboards and achievements have no platform";

  for (int tile = 0; tile < 4; ++tile) game.Press("LeftArrow");
  game.Press("Return");
  ASSERT_TRUE(game.Reach(ScreenID::MultiplayerProfile, 10));
  game.Picture("MultiplayerProfile");
  EXPECT_THAT(Figures(), testing::ElementsAre(Stat::QuarterMileBestTime, Stat::TotalDistance, Stat::TotalTime,
                                              Stat::Level, Stat::TotalCashEver, Stat::TotalGoldEver,
                                              Stat::Numberofcarsowned));
  EXPECT_EQ(CarRows().size(), Player().CarsOwned.size());
  for (int step = 0; step < 4; ++step) game.Press("DownArrow");
  game.Picture("MultiplayerProfile-cars");
  game.Press("Escape");
  EXPECT_EQ(game.CurrentScreen(), ScreenID::Home);
}

TEST(ProfileCard, AStrangersCarsAreListedOnlyWhenHisCardMakesSense) {
  PlayedGame game;
  ASSERT_TRUE(game.Reach(ScreenID::Home));
  game.CloseNotices();
  MultiplayerProfileScreen::Opponent = std::make_shared<OpponentInfo>();
  MultiplayerProfileScreen::Opponent->PlayerReplay = std::make_shared<PlayerReplay>();
  PlayerInfo& card = *MultiplayerProfileScreen::Opponent->PlayerReplay->playerInfo;
  MultiplayerProfileScreen::IsOwnProfile = false;
  card.DisplayName = "Night Owl";
  card.PreferredVexaAvatarPic = 3;
  card.TotalOnlineRacesWon = 7, card.TotalOnlineRacesLost = 3, card.RankPoints = 1200;
  for (const CarInfo* car : CarDatabase::Instance().GetAllCars())
    if (card.Top10CarsDBKey.size() < 10) card.Top10CarsDBKey.push_back(card.CarDBKey = car->Key);
  card.Top10CarsPPIndex.assign(10, 400);
  const auto rowsWith = [&](int carsOwned) {
    card.CarsOwned = carsOwned;
    VexaScreenManager::Instance()->PushSingletonScreen(ScreenID::MultiplayerProfile);
    game.Wait(0.2f);
    return CarRows();
  };
  EXPECT_THAT(rowsWith(25),
              testing::AllOf(testing::SizeIs(11), testing::Contains(testing::HasSubstr(" 15 "))));
  game.Picture("MultiplayerProfile-opponent");
  EXPECT_EQ(rowsWith(10).size(), 10u);
  EXPECT_EQ(rowsWith(3).size(), 0u);
  card.Top10CarsDBKey[4] = card.CarDBKey = "NoSuchCar";
  card.PreferredVexaAvatarPic = 99;
  EXPECT_EQ(rowsWith(10).size(), 0u);
}

}  // namespace
