// The options, and the screens that only they lead to.
#include <gmock/gmock.h>

#include "economy/fuel_manager.h"
#include "engine/object/world.h"
#include "profile/player_profile.h"
#include "screens/story/pop_up_screen.h"
#include "support/played_game.h"
#include "ui/input/key_mappings.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/tiles/grid.h"
#include "widgets/tiles/grid_cells.h"

namespace {

using Action = KeyMappings::Action;

// Starts from the home screen, where the options are one step to the left. It returns nothing
// because ASSERT_TRUE can only be used in a function without a result.
void GoToOptions(PlayedGame& game) {
  ASSERT_TRUE(game.ReachHome());
  game.Press("LeftArrow");
  game.Press("Return");
  ASSERT_TRUE(game.Reach(ScreenID::Options, 10));
}

// Lists the keys in the order of the actions, from the throttle to the pause, so a test can
// compare all five at once.
std::vector<Key> MappedKeys() {
  std::vector<Key> keys;
  for (int action = 0; action < 5; ++action)
    keys.push_back(KeyMappings::Instance()->GetMapping(static_cast<Action>(action)));
  return keys;
}

// The settings are made in one game and read in a second one on the same computer, so they can
// only have come from what was stored.
TEST(Options, SwitchesAndKeysAreKeptOverARestart) {
  Computer computer;
  computer.Run([](PlayedGame& game) {
    GoToOptions(game);
    game.Tap("Keys");
    // The first W is taken for the throttle and the second refused, so Space goes to the second
    // action. With D, A and Escape that makes five keys from six presses.
    for (const char* key : {"W", "W", "Space"}) game.Press(key);  // one key doesn't do two things
    game.Picture("KeyRemapping");
    for (const char* key : {"D", "A", "Escape"}) game.Press(key);
    EXPECT_EQ(game.CurrentScreen(), ScreenID::KeyRemapping)
        << "for the pause, Escape is a key like any other";
    ASSERT_TRUE(game.Reach(ScreenID::Options, 90));
    // This turns off the music alone; the check after the restart makes sure that the sound stays
    // on.
    game.Tap("SoundMusicIcon");
    game.Picture("Options");
  });
  PlayedGame game(computer);
  ASSERT_TRUE(game.Reach(ScreenID::Home));
  EXPECT_TRUE(PlayerProfile::Active()->OptionMusicMute);
  EXPECT_FALSE(PlayerProfile::Active()->OptionSoundMute);
  EXPECT_THAT(MappedKeys(), testing::ElementsAre(Key::W, Key::Space, Key::D, Key::A, Key::Escape));
}

// Only the pause, which comes last, accepts Escape as its key. Here the second action is waiting
// for one, so Escape leaves the screen instead.
TEST(Options, EscapeLeavesTheKeysAndIsNotTakenForOne) {
  PlayedGame game;
  GoToOptions(game);
  game.Tap("Keys");
  game.Press("RightArrow");  // the throttle takes the key of the next gear
  game.Press("Escape");
  ASSERT_EQ(game.CurrentScreen(), ScreenID::Options);
  // Pressed after leaving, to show that no action is still waiting for a key.
  game.Press("X");
  // RightArrow has gone to the throttle, and the five keys are still all different, so no action
  // has lost its own.
  EXPECT_THAT(MappedKeys(), testing::ElementsAre(Key::RightArrow, Key::DownArrow, Key::UpArrow,
                                                 Key::LeftArrow, Key::Escape));
  EXPECT_FALSE(KeyMappings::Instance()->IsActive());
}

TEST(Options, TheStatisticsTellTheCareer) {
  Computer computer;
  // The condition also does some work: each time it is asked it sets the play time to 125, then
  // tells whether twelve races have been entered.
  computer.StoreCareerUntil(
      [](PlayerProfile& player) { return player.TotalPlayTime = 125, player.RacesEntered == 12; });
  PlayedGame game(computer);
  GoToOptions(game);
  game.Tap("Stats");
  game.Picture("Stats");
  const Ref grid = World::FindFirst<Grid>();
  EXPECT_THAT(grid->GetCell(1, 4)->Text(), testing::EndsWith(" / 12"));
  // 125 minutes are two hours and five minutes, and the minutes are filled up to two digits.
  EXPECT_EQ(grid->GetCell(1, 5)->Text(), "2h 05m");
  EXPECT_FALSE(grid->GetCell(0, 8));
}

TEST(Invitations, HaveTheirOnlyButtonInTheMiddle) {
  PlayedGame game;
  GoToOptions(game);
  VexaScreenManager::Instance()->PushScreen(ScreenID::SocialInvite);
  ASSERT_TRUE(game.Reach(ScreenID::SocialInvite));
  game.Picture("SocialInvite");
  // The position is relative to the parent, so 0 is its middle.
  EXPECT_EQ(World::Find("VideoAdButton")->LocalPosition().y, 0);
}

TEST(PopUpScreen, EnterAnswersAndTheBackKeyDoesNot) {
  PlayedGame game;
  GoToOptions(game);
  // Both buttons add to the same text, so a second answer would show up as well: if Escape
  // answered too, it would read "yesno".
  std::string answers;
  PopUpScreen::InitScreen({.Title = "TEXT_FUEL_INVITE_FRIEND_TITLE",
                           .Body = "TEXT_FUEL_INVITE_BODY",
                           .Graphic = PopUpManager::graphics_agentTemplate,
                           .Caption = "TEXT_NAME_AGENT",
                           .BlueButtonAction = {nullptr, [&] { answers += "yes"; }},
                           .BlueButtonText = "TEXT_BUTTON_YES",
                           .BlackButtonAction = {nullptr, [&] { answers += "no"; }},
                           .BlackButtonText = "TEXT_BUTTON_NO",
                           .IsBlueHarmless = true});
  // The contents have to be set before the screen is pushed, as they are what it shows.
  VexaScreenManager::Instance()->PushScreen(ScreenID::PopUp);
  game.Wait(0.5f);
  game.Picture("PopUp");
  game.Press("Return");
  EXPECT_EQ(answers, "") << "it has only shown where it stands";
  // The first Return only made the selection visible, so it takes this second one to press the
  // button.
  game.Press("Return");
  game.Press("Escape");
  EXPECT_EQ(answers, "yes");
  EXPECT_EQ(game.CurrentScreen(), ScreenID::Options);
}

}  // namespace
