// What the player has achieved, as the two tiles at home show it.
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/base/file.h"
#include "engine/kit/text_sprite.h"
#include "profile/player_profile.h"
#include "social/achievements_controller.h"
#include "social/social_game_platform_selector.h"
#include "support/on_screen.h"
#include "support/played_game.h"
#include "ui/cameras/gui_camera.h"
#include "ui/lists/vertical_list.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_carousel_screen.h"

namespace {

using enum Achievements::Entries;
using Board = Leaderboards::Entries;
using Texts = std::vector<std::string>;
using testing::ElementsAre;

constexpr float kLeaderboards = 1.5f, kAchievements = 2.5f;  // the middles of their tiles

// Somebody who had won this before anybody kept it for him.
void StoreOldCareer(Computer& computer) {
  computer.StoreCareerUntil([](PlayerProfile& player) {
    for (const Achievement won : {Reach130, BuyDodge})
      player.PlayerAchievements[static_cast<size_t>(won.Idx())].status = AchievementData::requested;
    const std::pair<Leaderboard, int> best[] = {
        {Board::Tier1Quarter, 14'482}, {Board::Tier2Half, 18'205}, {Board::OverallEarnings, 51'585}};
    for (const auto& [board, score] : best)
      player.PlayerScores[static_cast<size_t>(board.Idx())].score = score;
    return true;
  });
}

void Open(PlayedGame& game, float tile, ScreenKey screen) {
  constexpr int kTiles = 5;
  game.Tap(Format("{0},80", RoundToInt(tile * GUICamera::ScreenWorldWidth() / kTiles * kPixelsPerUnit)));
  ASSERT_TRUE(game.Reach(screen, 90));
}

Texts All(std::string_view part) {
  Texts texts;
  for (const TextSprite* text : LiveScreen().GetAllBelow<TextSprite>())
    if (text->Owner()->Name() == part) texts.push_back(text->Text);
  return texts;
}

bool IsAnnounced() {
  return AchievementsController::Instance().IsDisplaying();
}

TEST(OwnAchievements, TakeOverAnOldCareerSilentlyAndOutlastARestart) {
  Computer computer;
  StoreOldCareer(computer);
  computer.Run([](PlayedGame& game) {
    ASSERT_TRUE(game.ReachHome());
    EXPECT_FALSE(game.StepUntil(IsAnnounced, 120)) << "he has had them for long";
    SocialGamePlatformSelector::Instance().ReportAchievement(PerfectShift);
    EXPECT_TRUE(game.StepUntil(IsAnnounced, 10));
    game.Wait(4);
    Open(game, kAchievements, ScreenID::OwnAchievements);
    EXPECT_EQ(TextOf("CountText"), "3 / 39");
    game.Press("Escape");
    EXPECT_EQ(game.CurrentScreen(), ScreenID::Home);
  });
  PlayedGame game(computer);
  ASSERT_TRUE(game.ReachHome());
  Open(game, kAchievements, ScreenID::OwnAchievements);
  game.Picture("Achievements");
  ASSERT_EQ(All("NameText").size(), 39u);
  EXPECT_EQ(All("NameText").front(), Achievement(PerfectShift).Name()) << "the latest";
  EXPECT_THAT(All("WhenText"),
              ElementsAre(testing::MatchesRegex("[0-9]+ [A-Z][a-z]+ 20[0-9]+"), "Won", "Won"));

  const VerticalList& cards = dynamic_cast<VerticalList&>(*Live<VexaCarouselScreen>().CarouselList());
  game.Play("wheel -1");
  game.Wait(1);
  const float wheeled = cards.Offset();
  EXPECT_GT(wheeled, 0);
  game.Play("drag 640,120 640,420");
  game.Wait(1);
  EXPECT_GT(cards.Offset(), wheeled);
  game.Picture("Achievements-to-win");
}

TEST(OwnRecords, ShowWhatHeHasDrivenAndEarned) {
  Computer computer;
  StoreOldCareer(computer);
  PlayedGame game(computer);
  ASSERT_TRUE(game.ReachHome());
  const auto report = [](int score, Leaderboard board) {
    SocialGamePlatformSelector::Instance().ReportScore(score, board);
  };
  report(15'000, Board::Tier1Quarter);  // worse
  report(22'077, Board::Tier1Half);
  report(60'000, Board::OverallEarnings);
  Open(game, kLeaderboards, ScreenID::OwnRecords);
  game.Picture("Leaderboards-own");
  Texts values = All("ValueText");
  ASSERT_EQ(values.size(), 12u);
  values.resize(6);
  EXPECT_THAT(values, ElementsAre("60,000", "-", "14.482 s", "22.077 s", "-", "18.205 s"));
  game.Press("Escape");
  for (const Board tier :
       {Board::Tier2Quarter, Board::Tier3Quarter, Board::Tier4Quarter, Board::Tier5Quarter})
    report(10'000, tier);
  Open(game, kLeaderboards, ScreenID::OwnRecords);
  EXPECT_EQ(All("ValueText")[1], "54.480 s") << "now that he has driven in every tier";
}

TEST(OwnAchievements, OutlastAFileThatIsDamagedOrCantBeWritten) {
  Computer computer;
  StoreOldCareer(computer);
  computer.Run([](PlayedGame& game) {
    ASSERT_TRUE(game.ReachHome());
    EXPECT_TRUE(WriteFile(PersistentFolder() + "/records", "{ \"achievements\": 7"));
  });
  computer.Run([](PlayedGame& game) {
    ASSERT_TRUE(game.ReachHome());
    Open(game, kAchievements, ScreenID::OwnAchievements);
    EXPECT_EQ(TextOf("CountText"), "2 / 39");
    EXPECT_TRUE(DeleteFile(PersistentFolder() + "/records"));
    std::filesystem::create_symlink("/proc/nowhere/records", PersistentFolder() + "/records");
    game.ExpectError("Can't");
    SocialGamePlatformSelector::Instance().ReportAchievement(PerfectShift);
    game.Step(2);
  });
  PlayedGame game(computer);
  game.ExpectError("Can't");
  ASSERT_TRUE(game.ReachHome());
  Open(game, kAchievements, ScreenID::OwnAchievements);
  EXPECT_EQ(TextOf("CountText"), "3 / 39");
}

}  // namespace
