// A racer's card.
#include <gmock/gmock.h>

#include "cars/car_database.h"
#include "engine/base/file.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "online/replays/player_replay.h"
#include "profile/player_profile.h"
#include "screens/profile/multiplayer_profile_screen.h"
#include "screens/profile/profile_share.h"
#include "screens/profile/stat_box.h"
#include "screens/profile/stat_list.h"
#include "social/social_controller.h"
#include "support/on_screen.h"
#include "support/played_game.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/pictures/avatar_picture.h"

namespace {

using Stat = StatBox::StatType;

// Keeps the order in which the boxes are found below the live screen, which the test compares as
// well as their kinds.
std::vector<Stat> Figures() {
  std::vector<Stat> figures;
  for (const StatBox* box : LiveScreen().GetAllBelow<StatBox>()) figures.push_back(box->Stat);
  return figures;
}

// Reads the left text of each row in the list, so the number of rows and their wording can both be
// checked; a card without a car list gives an empty vector.
std::vector<std::string> CarRows() {
  std::vector<std::string> rows;
  for (const StatListItemListText* row : LiveScreen().GetAllBelow<StatListItemListText>())
    rows.push_back(row->LeftText->Text);
  return rows;
}

TEST(ProfileCard, ThePlayersOwnOpensFromTheHomeScreen) {
  Computer computer;
  // The callback both fills in the figures and says when the career is far enough, here at three
  // cars. It sets fixed values instead of adding to them, so running it more than once does no
  // harm.
  computer.StoreCareerUntil([](PlayerProfile& player) {
    player.BestOverallQuarterMileTime = 12.345f;
    player.TotalDistanceTravelled = 31000;
    player.TotalPlayTime = 95;
    return player.CarsOwned.size() >= 3;
  });
  PlayedGame game(computer);
  ASSERT_TRUE(game.ReachHome());
  game.Picture("Home-career");
  // Four steps to the left bring the selection to the tile that opens the profile; a change in the
  // order of the home tiles breaks this walk.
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
  ASSERT_TRUE(game.ReachHome());
  MultiplayerProfileScreen::Opponent = std::make_shared<OpponentInfo>();
  MultiplayerProfileScreen::Opponent->PlayerReplay = std::make_shared<PlayerReplay>();
  // A reference into the replay that the screen's static Opponent holds, so later changes to the
  // card are seen by the next screen that is pushed, without handing it over again.
  PlayerInfo& card = *MultiplayerProfileScreen::Opponent->PlayerReplay->playerInfo;
  MultiplayerProfileScreen::IsOwnProfile = false;
  card.DisplayName = "Night Owl";
  card.PreferredVexaAvatarPic = 3;
  card.TotalOnlineRacesWon = 7, card.TotalOnlineRacesLost = 3, card.RankPoints = 1200;
  // Takes the first ten cars of the database. The inner assignment also makes each one the current
  // car, so CarDBKey ends as the tenth key and stays within the list.
  for (const CarInfo* car : CarDatabase::Instance().GetAllCars())
    if (card.Top10CarsDBKey.size() < 10) card.Top10CarsDBKey.push_back(card.CarDBKey = car->Key);
  // One index for each of the ten keys, so that the two lists match in length.
  card.Top10CarsPPIndex.assign(10, 400);
  // Changes the number of cars owned, shows the profile anew and reads its rows after a short
  // wait, so each call tests the card as it stands at that moment.
  const auto rowsWith = [&](int carsOwned) {
    card.CarsOwned = carsOwned;
    VexaScreenManager::Instance()->PushSingletonScreen(ScreenID::MultiplayerProfile);
    game.Wait(0.2f);
    return CarRows();
  };
  // Of 25 cars ten are named, and an eleventh row speaks of the 15 left over.
  EXPECT_THAT(rowsWith(25),
              testing::AllOf(testing::SizeIs(11), testing::Contains(testing::HasSubstr(" 15 "))));
  game.Picture("MultiplayerProfile-opponent");
  // With exactly ten owned nothing is left over, so the extra row goes.
  EXPECT_EQ(rowsWith(10).size(), 10u);
  // Ten cars are named but only three owned: the card contradicts itself and no car is listed.
  EXPECT_EQ(rowsWith(3).size(), 0u);
  // Ten owned gave ten rows above, so now the unknown key must be what empties the list. The
  // picture number is put out of the ordinary too, and the screen still has to open.
  card.Top10CarsDBKey[4] = card.CarDBKey = "NoSuchCar";
  card.PreferredVexaAvatarPic = 99;
  EXPECT_EQ(rowsWith(10).size(), 0u);
}

TEST(ProfileCard, IsSharedAsAPictureWhereSharingIsOn) {
  Computer computer;
  computer.StoreCareerUpTo(eCarTier::TIER_3);
  AppOptions options = computer.Options();
  // Drawing has to be on before the game is made, since the test reads pixels of the shared
  // picture.
  options.Drawing = true;
  PlayedGame game(options);
  ASSERT_TRUE(game.ReachHome());
  SocialController::SetTwitterDisabled(false);
  Player().BestOverallQuarterMileTime = 11.204f;
  Player().TotalDistanceTravelled = 201000;
  for (int tile = 0; tile < 4; ++tile) game.Press("LeftArrow");
  game.Press("Return");
  ASSERT_TRUE(game.Reach(ScreenID::MultiplayerProfile, 10));
  // The cast by reference throws if the live screen is of another type, so a wrong screen can't go
  // unnoticed.
  dynamic_cast<MultiplayerProfileScreen&>(Live<VexaCarouselScreen>()).NameOverride = "Night Owl";
  game.Wait(0.5f);
  game.Picture("MultiplayerProfile-share");
  game.Tap("TwitterButton");

  const std::string file = ReadFile(SocialController::ProfileSnapshotPath()).value_or("");
  const std::optional<Image> picture = Image::Decode(file);
  ASSERT_TRUE(picture);
  EXPECT_EQ(std::pair(picture->Width, picture->Height), std::pair(1024, 700));
  // One point within the header is compared with the colour of the player's tier; red and blue may
  // each differ by up to 0.1.
  const Colour header = picture->At(800, 496), tier = MultiplayerProfileScreen::GetTierColour();
  EXPECT_NEAR(header.R, tier.R, 0.1f);
  EXPECT_NEAR(header.B, tier.B, 0.1f);
  // The picture is kept for looking at only where the environment names a folder; otherwise the
  // test leaves no copy there.
  if (const char* folder = std::getenv("VEXA_PICTURES"))
    WriteFile(std::string(folder) + "/ProfileShare.png", file);

  // The larger the distance, the fewer the decimals: two for 0.5, one for 12.34, none for 1234.5,
  // which is rounded and gets a thousands separator.
  EXPECT_THAT((std::vector{ProfileShare::MilesString(0.5f), ProfileShare::MilesString(12.34f),
                           ProfileShare::MilesString(1234.5f)}),
              testing::ElementsAre("0.50", "12.3", "1,235"));
}

TEST(ProfileCard, AStrangersPictureIsFetchedOnceAndAHelmetStandsForOneThatFails) {
  PlayedGame game;
  ASSERT_TRUE(game.Reach(ScreenID::Home));
  // Builds an avatar of its own for each call and hands it back, so that the test can watch it
  // after the picture arrives or fails.
  const auto show = [](const std::shared_ptr<PlayerInfo>& card) {
    const Ref avatar = BuildTemplate("Profile/Avatar")->Get<AvatarPicture>();
    avatar->SetAvatarPictureToPreferredAvatar(card, false);
    return avatar;
  };
  // Each call makes a new card, so two strangers with the id "77" share the id but not the object.
  const auto stranger = [](const char* id) {
    const auto card = std::make_shared<PlayerInfo>();
    card->FacebookID = id;
    card->PreferredVexaAvatarPic = 9;
    return card;
  };
  // Two helmets matter below: number 6 for cards whose picture is not asked for, number 1 for a
  // request that fails.
  const auto helmet = [](int number) { return Texture::Load(Format("VexaAvatars/avatar_v{0}", number)); };
  EXPECT_EQ(show(stranger("77"))->AvatarTexture(), helmet(6)) << "nobody is signed in";
  const auto ofPlatform = stranger("");
  ofPlatform->GameCenterID = "g100";
  EXPECT_EQ(show(ofPlatform)->AvatarTexture(), helmet(6)) << "a desktop's players have no pictures";

  SocialController::LoggedIntoFacebook = true;
  // Being signed in is not enough: an id with path parts in it gets the helmet at once, while the
  // plain "77" below is left waiting.
  EXPECT_EQ(show(stranger("../../key"))->AvatarTexture(), helmet(6));
  const auto card = stranger("77");
  const Ref waiting = show(card), other = show(stranger("78"));
  // A second avatar asks for the same id and is destroyed before the answer comes, so the event
  // below has to cope with one that is gone.
  DestroyNow(show(stranger("77"))->Owner());
  ASSERT_TRUE(waiting->IsWaitingForPicture());
  const std::string path = SocialController::FriendsPicsPath() + "/wide.png";
  // Twice as wide as it is high, to see that the sprite still gets its set height of 0.26.
  ASSERT_TRUE(WriteFile(path, Image(200, 100, Colours::White).ToPng()));
  SocialController::fbGotProfilePicEvent("77", path);
  EXPECT_NEAR(waiting->Get<Sprite>()->Height(), 0.26f, 1e-5f);
  // The same card shown again has the same texture at once, with no second event.
  EXPECT_EQ(show(card)->AvatarTexture(), waiting->AvatarTexture());
  EXPECT_TRUE(other->IsWaitingForPicture());
  // The failure reaches the avatar still waiting, which turns to the helmet; the one already
  // filled keeps the picture stored on its card.
  SocialController::fbGotProfilePicFailedEvent("");
  EXPECT_EQ(other->AvatarTexture(), helmet(1));
  EXPECT_EQ(waiting->AvatarTexture(), card->Avatar);
}

}  // namespace
