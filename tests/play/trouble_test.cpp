// The running game when its files are damaged, or its folder isn't its own.
#include <gmock/gmock.h>

#include <filesystem>

#include "boot/start_watch.h"
#include "engine/base/file.h"
#include "engine/object/content.h"
#include "engine/object/scenes.h"
#include "profile/player_profile_manager.h"
#include "support/on_screen.h"
#include "support/played_game.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"

using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {

// One damaged file: where it lies in the content, and the text that is found there instead of the
// real one.
struct Damage {
  const char *File, *Text;
};
// GoogleTest finds this by the argument's type when it names a case. It gives the length instead
// of the broken text, as in "scenes/Splash.json 7" for the one cut off early.
void PrintTo(const Damage& damage, std::ostream* out) {
  *out << damage.File << " " << std::strlen(damage.Text);
}
class DamagedStart : public testing::TestWithParam<Damage> {};

TEST_P(DamagedStart, EndsWithASentenceThatNamesTheFile) {
  const auto files =
      std::make_shared<const Content::Files>(Content::Files{{GetParam().File, GetParam().Text}});
  // Laid over before the App is made, so that whatever reads the content already meets the damage.
  Content::LayOver(files);
  App app({.Headless = true, .Drawing = false, .Frames = 3000});
  StartWatch::Begin();
  // Returning normally is a failure, and so is an exception of another type or one whose message
  // leaves out the path.
  EXPECT_THAT([&] { app.Run("Start"); }, ThrowsMessage<std::runtime_error>(HasSubstr(GetParam().File)));
}

// Empty, cut off in the middle, or valid JSON with the wrong thing in it: a parser alone would let
// "{}" and "[1]" through.
INSTANTIATE_TEST_SUITE_P(
    Trouble, DamagedStart,
    testing::Values(Damage{"scenes/Start.json", ""}, Damage{"scenes/Splash.json", "{ \"chil"},
                    Damage{"scenes/Splash.json", "{}"}, Damage{"scenes/Frontend.json", "[1]"},
                    Damage{"scenes/Frontend.json", "{}"}, Damage{"data/CarPPData.json", "{ 1"},
                    Damage{"templates/Prefabs/Splash.json", "{"}));

// A sign stays on every screen meanwhile.
TEST(Trouble, AProfileThatCannotBeWrittenIsToldOnceEachTimeAndWrittenLater) {
  PlayedGame game;
  ASSERT_TRUE(game.ReachHome());
  game.ExpectError("Can't");
  const std::string folder = PersistentFolder() + "/pp";
  std::filesystem::remove_all(folder);
  // Permissions don't bind root, but nobody can create a file below a path that is itself a plain
  // file.
  ASSERT_TRUE(WriteFile(folder, "a file in its place stops even root"));
  PlayerProfile::Active()->AddCash(777);
  const int cash = PlayerProfile::Active()->GetCurrentCash();
  ASSERT_TRUE(game.ReachPopUp());
  EXPECT_THAT(PopUpBody(), HasSubstr(DataFolder()));
  game.Picture("PopUp-cannot-save");
  game.Confirm();
  // The failure lasts, but the player isn't told of it a second time.
  EXPECT_FALSE(game.ReachPopUp(900));
  for (const ScreenKey screen : {ScreenID::Options, ScreenID::Workshop, ScreenID::CareerModeMap}) {
    VexaScreenManager::Instance()->PushScreen(screen);
    ASSERT_TRUE(game.Reach(screen));
    EXPECT_TRUE(IsShown("NotSavedSign")) << EnumName(screen);
    game.Picture("NotSaved-" + EnumName(screen));
  }

  // This takes away only the obstacle. The folder went at the beginning, so the next save has to
  // make it again.
  ASSERT_TRUE(DeleteFile(folder));
  game.Wait(6);
  EXPECT_FALSE(IsShown("NotSavedSign"));
  // Read again from storage, so that the cash compared below isn't just what memory still held.
  PlayerProfileManager::Instance()->LoadActiveProfile();
  EXPECT_EQ(PlayerProfile::Active()->GetCurrentCash(), cash);

  // A save has worked in between, so this is a new failure and is told again.
  std::filesystem::remove_all(folder);
  ASSERT_TRUE(WriteFile(folder, "again, on another day"));
  PlayerProfile::Active()->AddCash(1);
  EXPECT_TRUE(game.ReachPopUp());
  game.Close();
  EXPECT_THAT(App::Failure(), HasSubstr(DataFolder()));  // the program says so, too
}

TEST(Trouble, ADamagedCareerIsToldAndKept) {
  Computer computer;
  const std::string newest = computer.Folder() + "/documents/pp/temp",
                    former = computer.Folder() + "/cache/pp/temp";
  // Starts the game once more on the same computer. An ASSERT in here leaves only the inner
  // function, not the whole test.
  const auto start = [&](int cash, const char* name) {
    computer.Run([&](PlayedGame& game) {
      ASSERT_TRUE(game.Reach(ScreenID::Home));
      ASSERT_TRUE(game.ReachPopUp());
      EXPECT_THAT(PopUpBody(), HasSubstr(newest + ".damaged"));
      game.Picture(name);
      EXPECT_EQ(Player().GetCurrentCash(), cash);
    });
  };
  computer.Run([](PlayedGame& game) {
    ASSERT_TRUE(game.ReachHome());
    Player().AddCash(777);
    game.Step(2);
  });
  // Only the newest copy is spoilt, so the 777 has to come from the former one.
  ASSERT_TRUE(WriteFile(newest, ""));
  start(777, "PopUp-career-damaged");
  // With both copies spoilt there is nothing to go back to, and he starts with 0.
  for (const std::string& copy : {newest, former}) ASSERT_TRUE(WriteFile(copy, std::string(5000, '\0')));
  start(0, "PopUp-career-lost");
}

TEST(Trouble, ACareerWhoseDiskIsMissingIsLeftAlone) {
  Computer computer;
  const std::string career = computer.Folder() + "/documents/pp/temp", disk = computer.Folder() + "/disk";
  computer.Run([](PlayedGame& game) {
    ASSERT_TRUE(game.ReachHome());
    Player().AddCash(777);
    game.Step(2);
  });
  std::filesystem::remove(career);
  // The link points into a folder that doesn't exist, as it would with the disk unplugged.
  std::filesystem::create_symlink(disk + "/temp", career);
  TestGame game(computer.Options());
  Scenes::Open("Start");
  EXPECT_TRUE(game.StepUntil([] { return !App::Failure().empty(); }, 3000));
  EXPECT_THAT(App::Failure(), HasSubstr(disk + "/temp"));
  game.Close();
  // Had the game made the folder itself, a new career would have begun beside the real one.
  EXPECT_FALSE(FolderExists(disk));
}

TEST(Trouble, WhatKilledWritesLeftIsClearedAtTheStart) {
  Computer computer;
  const std::string folder = computer.Folder() + "/documents/pp/";
  // Only the first name has the ending of an unfinished write. The second starts with a dot as
  // well, but has to stay.
  for (const char* name : {".temp.4711.3.vexa-unfinished", ".mail.2024.12", "notes"})
    ASSERT_TRUE(WriteFile(folder + name, "x"));
  const PlayedGame game(computer);
  EXPECT_THAT(ListFiles(folder), testing::ElementsAre(".mail.2024.12", "notes"));
}

TEST(Trouble, ASecondGameStaysOffTheFolder) {
  Computer computer;
  // Held until the test ends. The second game must already fail in its constructor, before it
  // runs.
  const FolderLock firstGame(computer.Folder());
  EXPECT_THAT([&] { App second(computer.Options()); },
              ThrowsMessage<std::runtime_error>(HasSubstr("running already")));
}

}  // namespace
