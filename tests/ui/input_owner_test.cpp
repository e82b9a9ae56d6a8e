/*
 * Checks who gets keys, touches and the wheel when a screen, a popup, a text field and a driver
 * compete for them. The Listener stands for all that lies below and writes a word for each thing
 * it hears; After plays a script, runs two more frames and returns those words. The tests open and
 * kill popups between presses, since what counts is who had the input when a press began.
 */
#include "ui/input/input_owner.h"

#include <gtest/gtest.h>

#include "engine/kit/button.h"
#include "engine/object/template.h"
#include "support/test_game.h"
#include "ui/input/desk_keys.h"
#include "ui/input/gesture_event_system.h"
#include "ui/input/key_mappings.h"
#include "ui/input/touch_keyboard_helper.h"
#include "ui/input/touch_manager.h"
#include "ui/popups/pop_up_manager.h"

namespace {

using Action = KeyMappings::Action;

// A screen, a driver and a keyboard in one, who note what they hear.
class Listener : public Component {
 public:
  std::string Heard;

 private:
  void OnCreate() override {
    const Ref gestures = GestureEventSystem::Instance();
    gestures->Tap.Add(this, [this] { Heard += "tap "; });
    gestures->Drag.Add(this, [this] { Heard += "drag "; });
    gestures->Flick.Add(this, [this] { Heard += "flick "; });
  }
  // The throttle is asked for as held and gives a word in each frame, the nitrous only in the
  // frame its key goes down.
  void OnFrame() override {
    if (DeskKeys::BackButtonPressed()) Heard += "back ";
    if (KeyMappings::Instance()->GetKeyDown(Action::NITRO)) Heard += "nitrous ";
    if (KeyMappings::Instance()->GetKey(Action::THROTTLE)) Heard += "throttle ";
  }
};

class WhoHasTheInput : public testing::Test {
 protected:
  // The template brings the gesture system and the popup manager, so it has to be there before the
  // Listener signs up.
  WhoHasTheInput() {
    BuildTemplate("UI");
    mGame.Step(2);
    mListener = (new SceneObject("Listener"))->Add<Listener>();
  }
  // Stays until KillPopUp, so a script can play Escape or Return without ending the popup it is
  // testing.
  static void ShowPopUp() {
    PopUp popUp;
    popUp.IsWaitSpinner = true;  // no key closes it
    PopUpManager::Instance()->TryShowPopUp(popUp);
  }
  std::string After(std::string_view script) {
    mGame.Play(script);
    mGame.Step(2);
    return std::exchange(mListener->Heard, "");
  }

  TestGame mGame;
  Ref<Listener> mListener;
};

}  // namespace

COMPONENT(Listener)

TEST_F(WhoHasTheInput, NothingBelowAPopUpHearsAnythingAndNothingOfItActsLater) {
  for (const char* script : {"key Escape", "key Return", "key RightArrow", "key DownArrow", "tap 100,300",
                             "drag 300,300 900,300", "flick 300,300 900,300", "wheel 1"}) {
    ShowPopUp();
    EXPECT_EQ(After(script), "") << script;
    PopUpManager::Instance()->KillPopUp();
    mGame.Step(3);
    EXPECT_EQ(mListener->Heard, "") << script;
    // Without the popup the same script must be heard, or the silence before would prove nothing.
    EXPECT_NE(After(script), "") << script;
  }
}

TEST_F(WhoHasTheInput, APressBelongsToWhoeverHadTheInputWhenItWentDown) {
  EXPECT_NE(After("key down UpArrow"), "");
  ShowPopUp();
  // These two presses begin under the popup and belong to it, even though they are still down when
  // it goes.
  EXPECT_EQ(After("key down DownArrow\npress 300,300\nmove 900,300"), "");
  PopUpManager::Instance()->KillPopUp();
  mGame.Step();
  // Clears what the first frame brought, so that exactly one frame is compared: one "throttle "
  // and nothing from the arrow or the finger that went down later.
  mListener->Heard = "";
  mGame.Step();
  EXPECT_EQ(mListener->Heard, "throttle ") << "his foot has never left it";
  // This is a set of letters, those of "throttle ". Each of the other words has a letter outside
  // it, so any of them would be found, however often the throttle is heard.
  EXPECT_EQ(After("key up UpArrow\nkey up DownArrow\nmove 300,300\nrelease").find_first_not_of("throle "),
            std::string::npos);

  ShowPopUp();
  After("key down UpArrow");
  PopUpManager::Instance()->KillPopUp();
  EXPECT_EQ(After("+5 key up UpArrow"), "") << "it was for the popup";
}

TEST_F(WhoHasTheInput, APopUpInterruptsWhoTypesAndWhoChoosesAKey) {
  auto* keyboard = (new SceneObject("Keyboard"))->Add<TouchKeyboardHelper>();
  keyboard->ShowKeyboard("AB");
  mGame.Step();
  EXPECT_EQ(WhoHasInput(), InputOwner::Typing);
  // Whoever types has the arrow and the drag too, so nothing reaches the Listener.
  EXPECT_EQ(After("text C\nkey DownArrow\ndrag 300,300 900,300"), "");
  ShowPopUp();
  // The D and the Return are lost under the popup: the text goes from ABC to ABCE and the keyboard
  // stays open.
  After("text D\nkey Return");
  PopUpManager::Instance()->KillPopUp();
  After("text E");
  EXPECT_EQ(keyboard->Text, "ABCE");
  EXPECT_TRUE(keyboard->IsKeyboardActive());
  // Typing has to end here, or the choice of a key below wouldn't have the input.
  keyboard->HideKeyboard();

  KeyMappings& keys = *KeyMappings::Instance();
  keys.Owner()->SetActive(true);
  const RunningRoutine choice = keys.StartRoutine(keys.RemapAction(Action::THROTTLE));
  ShowPopUp();
  // Return goes to the popup and isn't taken as the new key. The choice waits on, and takes the G
  // once the popup is gone.
  After("key Return");
  PopUpManager::Instance()->KillPopUp();
  mGame.Step(3);
  EXPECT_EQ(keys.GetMapping(Action::THROTTLE), Key::UpArrow);
  After("key G");
  EXPECT_EQ(keys.GetMapping(Action::THROTTLE), Key::G);
}

TEST_F(WhoHasTheInput, ItEndsWithItsTaker) {
  auto* driver = new SceneObject("Driver");
  TakeInput(driver, InputOwner::Driving);
  mGame.Step();
  // A driver hears neither taps nor the back key, but his own keys still work.
  EXPECT_EQ(After("key Return\nkey Escape"), "");
  EXPECT_EQ(After("key DownArrow"), "nitrous ");
  // Nobody gives the input back by hand; it returns to the screen because the object that took it
  // is gone.
  DestroyNow(driver);
  EXPECT_EQ(WhoHasInput(), InputOwner::Screen);
}

// He holds the mouse on a button when a popup comes, and lets go when that has gone.
TEST_F(WhoHasTheInput, APressThatAPopUpHasCoveredIsOver) {
  Button* button = (new SceneObject("Button"))->Add<Button>();
  button->Owner()->SetLayer(Layers::Named("GUI"));
  button->SetSize(1, 1);
  int clicks = 0;
  button->Clicked.Add(mListener, [&] { ++clicks; });
  // Shows that the button can be clicked here, so that the count staying at 1 below means
  // something.
  mGame.Play("tap 640,360");
  EXPECT_EQ(clicks, 1);
  mGame.Play("press 640,360");
  ShowPopUp();
  mGame.Step(3);
  PopUpManager::Instance()->KillPopUp();
  mGame.Step(3);
  mGame.Play("release");
  EXPECT_EQ(clicks, 1);
}
