/*
 * Checks how actions get their keys: read from the settings, chosen anew by the player, written
 * back, and named on the screen. The KeyMappings object is made at the first call of Mappings(),
 * so a test can store settings before it reads them. A remapping runs as a routine over several
 * frames and ends when it has taken a key.
 */
#include "ui/input/key_mappings.h"

#include <gtest/gtest.h>

#include "engine/app/settings.h"
#include "engine/base/file.h"
#include "support/test_game.h"
#include "texts/localisation_manager.h"
#include "ui/input/desk_keys.h"

namespace {

using Action = KeyMappings::Action;

class Keys : public testing::Test {
 protected:
  // Makes the object only if there is none yet; later calls return the same one with whatever was
  // changed in it.
  static KeyMappings& Mappings() {
    if (!KeyMappings::IfThere()) (new SceneObject("Keys"))->Add<KeyMappings>();
    return *KeyMappings::Instance();
  }

  TestGame mGame;
};

// Somebody who looks at the keys in each frame.
class Driver : public Component {
 public:
  int Down = 0, Held = 0, Up = 0, Back = 0;

 private:
  // The answers are true or false and are added as 1 or 0, so each count is a number of frames.
  void OnFrame() override {
    const KeyMappings& keys = *KeyMappings::Instance();
    Down += keys.GetKeyDown(Action::GEAR_UP);
    Held += keys.GetKey(Action::GEAR_UP);
    Up += keys.GetKeyUp(Action::GEAR_UP);
    Back += DeskKeys::BackButtonPressed();
    Back += DeskKeys::BackButtonPressed();  // the first one who asks takes it
  }
};

}  // namespace

COMPONENT(Driver)

TEST_F(Keys, AreReadFromTheSettingsAndHeardWhileNobodyChangesThem) {
  // Has to come before the first Mappings(), which reads the settings. Only this action differs
  // from its default.
  Settings::Set("km_gear_down", static_cast<int>(Key::Z));
  EXPECT_FALSE(KeyMappings::IfThere());
  // In the order of the Action values, since the loop casts its index.
  const Key expected[] = {Key::UpArrow, Key::DownArrow, Key::RightArrow, Key::Z, Key::Escape};
  for (int action = 0; action < 5; ++action)
    EXPECT_EQ(Mappings().GetMapping(static_cast<Action>(action)), expected[action]);

  // The object is inactive unless keys are being changed, and yet the driver below must hear his
  // keys.
  EXPECT_FALSE(Mappings().Owner()->IsActive());
  const Driver& driver = *(new SceneObject("Driver"))->Add<Driver>();
  mGame.Play("key down RightArrow\n+5 key up RightArrow\nkey Escape");
  mGame.Step(2);
  EXPECT_EQ(driver.Down, 1);
  // Held grows in each of the five frames or more, while Down and Up count one frame each.
  EXPECT_GE(driver.Held, 5);
  EXPECT_EQ(driver.Up, 1);
  EXPECT_EQ(driver.Back, 1);
}

TEST_F(Keys, ANewOneIsTheNextThatMayBeTaken) {
  // Some keys are passed over: F5 and CapsLock are ignored until G comes, and so is either Alt
  // until H. Shift and Escape may be taken.
  const struct {
    const char* Pressed;
    Key Taken;
  } cases[] = {
      {"key F5\nkey CapsLock\nkey G", Key::G},
      {"key down LeftShift\n+3 key up LeftShift", Key::LeftShift},
      {"key Escape", Key::Escape},
      {"key down LeftAlt\n+3 key up LeftAlt\nkey RightAlt\nkey H", Key::H},  // to another window and back
  };
  KeyMappings& keys = Mappings();
  // The object has to be active before a remapping is started on it.
  keys.Owner()->SetActive(true);
  for (const auto& each : cases) {
    const RunningRoutine remapping = keys.StartRoutine(keys.RemapAction(Action::THROTTLE));
    // Without a key the routine goes on waiting.
    mGame.Step(3);
    EXPECT_TRUE(remapping.IsRunning());
    mGame.Play(each.Pressed);
    mGame.Step(2);
    EXPECT_FALSE(remapping.IsRunning()) << each.Pressed;
    EXPECT_EQ(keys.GetMapping(Action::THROTTLE), each.Taken);
  }
  // A choice changes only the mapping in memory; the setting is still missing, so the default of
  // -1 comes back. WriteMappings then stores the H of the last case and the file is there.
  EXPECT_EQ(Settings::GetInt("km_throttle", -1), -1);
  keys.WriteMappings();
  EXPECT_EQ(Settings::GetInt("km_throttle"), static_cast<int>(Key::H));
  EXPECT_TRUE(ReadFile(DataFolder() + "/settings.json"));
}

TEST_F(Keys, AModifierThatStaysDownAnswersOnlyOnce) {
  KeyMappings& keys = Mappings();
  keys.Owner()->SetActive(true);
  keys.StartRoutine(keys.RemapAction(Action::THROTTLE));
  // No key up follows: Shift is taken while it is down and stays down for the second choice, which
  // must go on waiting instead of taking it too.
  mGame.Play("key down LeftShift");
  mGame.Step(3);
  ASSERT_EQ(keys.GetMapping(Action::THROTTLE), Key::LeftShift);

  const RunningRoutine next = keys.StartRoutine(keys.RemapAction(Action::NITRO));
  mGame.Step(3);
  EXPECT_TRUE(next.IsRunning());
}

TEST_F(Keys, AreCalledAsTheyArePrinted) {
  // Only three keys have a text in this table, so the other names have to come from the key
  // itself.
  LocalisationManager::LoadTable(
      R"({ "Translations": { "TEXT_KEY_UPARROW": "Up", "TEXT_KEY_LEFTSHIFT": "Shift",
                            "TEXT_KEY_LEFTALT": "Alt" } })");
  const std::pair<Key, const char*> cases[] = {
      {Key::UpArrow, "Up"},   {Key::LeftShift, "Shift"}, {Key::Alpha7, "7"},    {Key::Keypad7, "7"},
      {Key::KeypadPlus, "+"}, {Key::KeypadEquals, "="},  {Key::BackQuote, "`"}, {Key::A, "A"},
      {Key::F1, "F1"},        {Key{1252}, "Ü"},          {Key{1223}, "ß"},      {Key{1382}, "Ž"},
      {Key::LeftAlt, "Alt"},  // chosen before it was the desktop's
  };
  for (const auto& [key, name] : cases) {
    Settings::Set("km_nitrous", static_cast<int>(key));
    // The object exists from the first round on, so a changed setting has to be read again by
    // hand.
    Mappings().ReadMappings();
    EXPECT_EQ(Mappings().GetMappingString(Action::NITRO), name);
  }
}
