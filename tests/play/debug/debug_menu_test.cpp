/*
 * Plays the debug menu in the running game: opening it with F12, walking its folders by tap and by
 * key, and using its buttons at home and over a race. The fixture starts a game with the debug
 * option on, and its helpers turn a row's name or a point on a panel into a tap on the window.
 * Results are read from the player, the log channels and the path text at the top of the menu. A
 * parameterised test jumps to each screen the menu can find, and the last test checks the layout
 * of panels without any taps.
 */
#include <gmock/gmock.h>

#include "core/vexa_debug.h"
#include "debug/menu/fancy_debug_buttons.h"
#include "debug/menu/fancy_debug_screen.h"
#include "engine/app/screen.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/template.h"
#include "engine/object/world.h"
#include "handover/race.h"
#include "net/user_manager.h"
#include "profile/player_profile.h"
#include "support/on_screen.h"
#include "support/played_garage.h"
#include "support/played_race.h"
#include "ui/lists/vertical_list.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/system_screens.h"

using testing::ElementsAre;

namespace {

AppOptions WithDebug(Computer& computer) {
  PlayedGarage::StorePlayer(computer);
  AppOptions options = computer.Options();
  options.Debug = true;
  return options;
}

// The labels come in the order of the menu's current list, so a test can compare both the contents
// and the order.
std::vector<std::string> Listed() {
  std::vector<std::string> labels;
  for (const auto& button : FancyDebugScreen::GetButtonList()) labels.push_back(button->GetButtonText());
  return labels;
}

std::string PathText() {
  return TextOf("CurrentDirText");
}

class DebugMenu : public testing::Test {
 protected:
  void SetUp() override { ASSERT_TRUE(game.ReachHome()); }
  void Open() {
    game.Press("F12");
    ASSERT_TRUE(game.Reach(ScreenID::FancyDebug));
  }
  // Rows are found by object name below the menu and tapped where they stand. A unit is 200
  // pixels, counted from the middle of a window 720 high: in a window 1280 wide, a row at (1,
  // -0.5) is tapped at 840,260. Each row is looked up just before its tap, since the tap before it
  // may have opened another folder. A missing row ends only this call, and the test that called
  // goes on.
  void Click(std::initializer_list<const char*> rows) {
    for (const char* row : rows) {
      const Ref found = FancyDebugScreen::Instance->Owner()->FindBelow(row);
      ASSERT_TRUE(found) << row;
      const Vector3 place = found->Position() * 200.0f;
      game.Tap(Format("{0},{1}", Screen::Width() / 2 + RoundToInt(place.x), 360 + RoundToInt(place.y)));
    }
  }
  // The point is measured from the panel's top left corner in the menu's own units. It is scaled
  // up to pixels and then turned over, because panels count y downwards and taps count it upwards.
  void ClickOnPanel(float x, float y) {
    const Rect& area = FancyDebugScreen::Instance->DebugArea;
    const Vector2 place = Vector2(area.X + x, area.Y + y) * FancyDebugScreen::DefaultScale;
    game.Tap(Format("{0},{1}", RoundToInt(place.x), 720 - RoundToInt(place.y)));
  }

  // Must stand before the game, whose initialiser stores a player on it.
  Computer computer;
  PlayedGame game{WithDebug(computer)};
};

}  // namespace

TEST(DebugMenuKey, DoesNothingWithoutTheOption) {
  PlayedGame game;
  ASSERT_TRUE(game.ReachHome());
  game.Press("F12");
  EXPECT_EQ(game.CurrentScreen(), ScreenID::Home);
}

TEST_F(DebugMenu, GivesAndTakesMoneyFuelAndNitrous) {
  Open();
  game.Picture("FancyDebug");
  EXPECT_THAT(Listed(), ElementsAre("More Cash", "Spend Cash", "More Gold", "Spend Gold", "Profile",
                                    "Screens", "Utils"));
  const int cash = Player().GetCurrentCash();
  // Cash is given twice and spent once, which has to come to 500000 more. Gold is given once and
  // spent twice, and must stop at 0 instead of going below it.
  Click({"More Cash", "More Cash", "Spend Cash", "More Gold", "Spend Gold", "Spend Gold"});
  EXPECT_EQ(Player().GetCurrentCash(), cash + 500000);
  EXPECT_EQ(Player().GetCurrentGold(), 0);

  // Removing fuel right after draining the tank tries the empty case before anything is added.
  Click({"Profile", "Fuel", "Drain Tank", "Remove Fuel", "Add Fuel"});
  for (int press = 0; press < 6; ++press) Click({"Add Potential Fire Hazard"});
  EXPECT_EQ(Player().GetFuel(), 251);

  // The menu remembers its folder while it is closed: it opens again in Fuel, not at the root.
  game.Press("Escape");
  ASSERT_TRUE(game.Reach(ScreenID::Home));
  Open();
  EXPECT_EQ(PathText(), "ROOT / Profile / Fuel / ");

  // PrevButton goes up one folder, from Fuel to Profile, where Super Nitrous is found.
  Click({"PrevButton", "Super Nitrous"});
  // Six presses leave 5, so the last one must not push the count further.
  for (int press = 0; press < 6; ++press) Click({"Add Super Nitrous"});
  EXPECT_EQ(UserManager::CurrentAccount()->SuperNitrous, 5);
  EXPECT_TRUE(Player().HasBoughtSuperNitrousForTier(eCarTier::TIER_5));
  Click({"Reset Super Nitrous"});
  EXPECT_FALSE(Player().HasBoughtSuperNitrousForTier(eCarTier::TIER_1));
}

TEST_F(DebugMenu, APanelStaysUntilAnotherButtonIsPressed) {
  Open();
  // Pressing the same button twice leaves its panel open. The path ends without a slash while a
  // panel is shown, and with one when only a folder is.
  Click({"Utils", "Log Channels...", "Log Channels..."});
  EXPECT_EQ(PathText(), "ROOT / Utils / Log Channels...");
  // Starts from no channels at all, so that the tap below can be seen to switch on exactly one.
  VexaDebug::ActiveChannels().clear();
  ClickOnPanel(8, 40 + 20 + 8);
  EXPECT_THAT(VexaDebug::ActiveChannels(), ElementsAre(VexaLogChannel::Adverts));
  game.Picture("FancyDebug-panel");
  // The button in the corner works both ways: the first tap switches on every channel, the second
  // none.
  ClickOnPanel(8, 8);
  EXPECT_EQ(VexaDebug::ActiveChannels().size(), EnumValues<VexaLogChannel>().size());
  ClickOnPanel(8, 8);
  EXPECT_TRUE(VexaDebug::ActiveChannels().empty());

  Click({"Device Quality"});
  game.Picture("FancyDebug-device");
  // A button with a panel of its own takes the place of the one shown. Camera shake has no panel,
  // so pressing it closes the old one and the path falls back to the folder.
  Click({"OBB Test"});
  EXPECT_EQ(PathText(), "ROOT / Utils / OBB Test");
  Click({"GUICamera Shake"});
  EXPECT_EQ(PathText(), "ROOT / Utils / ");
}

TEST_F(DebugMenu, ClearingTheDataStartsTheGameAnew) {
  Open();
  Click({"Utils", "Clear Data"});
  EXPECT_TRUE(game.Reach(ScreenID::Home));
}

TEST_F(DebugMenu, TheKeysLeadToAScreenAndAMissingOneIsMarked) {
  Open();
  // Nothing is selected at first, so the first press picks the first row and the sixth picks
  // Screens, which is sixth in the list. One Return opens that folder, the next its first entry.
  for (int row = 0; row < 6; ++row) game.Press("DownArrow");
  game.Press("Return");
  game.Press("Return");
  ASSERT_EQ(PathText(), "ROOT / Screens / Jump To Any Screen...");
  const std::vector<ScreenKey> screens = FancyDebugButtonSelectScreen::FindScreens();
  // Presses DownArrow once for each screen listed before the wanted one, so the first needs no
  // press. This relies on the selection standing on the first row, and on the screen being in the
  // list, as the loop has no other end.
  const auto choose = [&](ScreenKey screen) {
    for (auto row = screens.begin(); *row != screen; ++row) game.Press("DownArrow");
    game.Press("Return");
  };

  // This screen can't be opened, so the menu has to stay where it is.
  choose(ScreenID::DebugChangeBranch);
  EXPECT_EQ(game.CurrentScreen(), ScreenID::FancyDebug);
  // LeftArrow closes the list and Return builds it again. Only then does the row carry its mark,
  // and the selection is back on the first row, as the next choice needs.
  game.Press("LeftArrow");
  EXPECT_EQ(FancyDebugScreen::Instance->ActionButtonList()->NumItems(), 0);
  game.Press("Return");
  EXPECT_TRUE(World::Find("MISSING: DebugChangeBranch"));
  game.Picture("FancyDebug-screens");

  choose(ScreenID::Credits);
  EXPECT_TRUE(game.Reach(ScreenID::Credits));
}

TEST_F(DebugMenu, OverARaceItPausesAndListsOnlyWhatCanBeDoneThere) {
  PlayedRace race(game);
  race.Start(race.FirstLadderRace());
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::race));
  Open();
  EXPECT_TRUE(Handover::Pause.isGamePaused);
  // The money buttons and the screens, which are there at home, are left out during a race.
  EXPECT_THAT(Listed(), ElementsAre("Profile", "Utils"));
  Click({"Utils", "Trigger Kickback"});
  EXPECT_THAT(Listed(),
              ElementsAre("Build Info", "Trigger Kickback", "Log Channels...", "Device Quality", "OBB Test"));
  game.Picture("FancyDebug-race");

  // Leaving the menu leads to the pause screen, not straight into the race, so a second Escape is
  // needed before driving on. That the race can still reach its result shows that the menu's pause
  // was undone.
  game.Press("Escape");
  ASSERT_TRUE(game.Reach(ScreenID::Pause));
  game.Press("Escape");
  game.Press("F10");
  game.Press("F10");
  game.Picture("Race-overlay");
  EXPECT_TRUE(race.DriveToResult());
}

// A screen that lacks its race, opponent or season may complain. It must not end the program.
class DebugJumper : public DebugMenu, public testing::WithParamInterface<ScreenKey> {};

TEST_P(DebugJumper, TheGameOutlivesTheJump) {
  Open();
  Click({"Screens", "Jump To Any Screen..."});
  game.ExpectError("");
  // The row is sent the press directly instead of being tapped, so it needn't be in view in a long
  // list.
  ASSERT_TRUE(World::Find("ActionList")->Child(EnumName(GetParam()))->Send("OnButtonPress"));
  // Only a screen that has a template can come up. For the others it is enough that the program
  // goes on.
  if (Assets::Load<Template>("Screens/" + EnumName(GetParam()) + "Screen"))
    EXPECT_EQ(VexaScreenManager::Instance()->PeekScreen(), GetParam());
  game.Wait(6);
  // Accepts and leaves whatever came up, then asks for the menu again. No result is checked: the
  // game just has to live through it.
  for (const char* key : {"Return", "Return", "Escape", "Escape", "F12"}) game.Press(key);
  game.Wait(1);
}

// Makes one test for each screen the menu finds, named after it, as in
// DebugJumper.TheGameOutlivesTheJump/Credits. The list is asked for when the tests are registered,
// so FindScreens has to work before any game runs.
INSTANTIATE_TEST_SUITE_P(, DebugJumper, testing::ValuesIn(FancyDebugButtonSelectScreen::FindScreens()),
                         [](const auto& test) { return EnumName(test.param); });

// ---- The toolkit

TEST_F(DebugMenu, PanelsAreLaidOutInCells) {
  Open();
  FancyDebugButton panel("Panel", {});
  panel.MyScreen = FancyDebugScreen::Instance;
  const Rect area = panel.MyScreen->DebugArea;
  DebugGui gui;
  gui.Pass(area, 10, [&] {
    // Cells start at 44, two rows of 22 down. Two halves fill the first row, and a width of -1
    // takes what is left of it, here 0.
    panel.Reset();
    EXPECT_EQ(panel.NextRect(0.5f), (Rect{0, 44, area.Width / 2, 22}));
    EXPECT_EQ(panel.NextRect(0.5f), (Rect{area.Width / 2, 44, area.Width / 2, 22}));
    EXPECT_EQ(panel.NextRect(-1), (Rect{area.Width, 44, 0, 22}));
    // Doubling the scale halves the cell's coordinates and width. The full row ends at 44 + 22 =
    // 66, so the next begins at 66 / 2 = 33. CurrentY stays in the old units: 66 plus a row now
    // worth 44 gives 110.
    panel.SetScale(2.4f);
    EXPECT_EQ(panel.NextRect(-1), (Rect{0, 33, area.Width / 2, 22}));
    EXPECT_EQ(panel.CurrentY, 110);

    {
      // Each of these holds its setting until the end of the block. Asking for enabled inside a
      // disabled part must not enable it, and a line with a colour of its own must put the red
      // back.
      const auto red = panel.GuiColor(Colours::Red);
      const auto off = panel.GUIEnabled(false);
      const auto stillOff = panel.GUIEnabled(true);
      // Text given without arguments isn't formatted, so its braces are drawn as they are.
      panel.AddLine(Colours::Green, "{0} stands for itself");
      EXPECT_EQ(gui.Tint, Colours::Red);
      EXPECT_FALSE(gui.Enabled);
    }
    EXPECT_TRUE(gui.Enabled);

    // No tap reaches this pass, so each control has to hand back the value it was given and the
    // button must report no press.
    int pips = 3;
    bool isOn = true;
    panel.AddSlider(pips, 0, 10, 0.5f);
    panel.AddToggle(&isOn, "{0}", "on");
    panel.AddText(0.25f, Colours::Red, "{0} pips", pips);
    panel.AddBox(0.25f, Colours::Green);
    EXPECT_FALSE(panel.AddButton("Fill"));
    EXPECT_EQ(panel.AddLineWithTextField("Name", "Ann", 5), "Ann");
    EXPECT_TRUE(pips == 3 && isOn);
  });
}
