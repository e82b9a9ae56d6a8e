/*
 * Checks how the screen manager turns requests into changes of screen. Requests alter the stack at
 * once, while screens are built, activated and ended in the next update, so several requests in
 * one frame end in a single switch. Test screens, a test control and a listener write what happens
 * to them into one string, and the fixture's Step returns that string and empties it. The expected
 * strings therefore describe both the calls and their order. Some of the test screens misbehave on
 * purpose, depending on their id.
 */
#include "ui/stack/screen_manager.h"

#include "engine/base/log.h"
#include "engine/object/world.h"
#include "ui/controls/base_runtime_control.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen.h"
#include "ui/ui_fixture.h"

namespace {

// Global because the screens are built from templates and have no way to reach the fixture.
std::string gHeard;

}  // namespace

// A screen whose id stands in its template.
class PlainScreen : public VexaScreen {
 public:
  // Filled from the template through FIELDS, so one class can play the part of many screens.
  ScreenKey Id = ScreenID::Home;
  Callback<> WhenActivated;

  ScreenKey ID() const override { return Id; }
  // Dummy is the one screen here that the back key can't leave.
  bool HasBackButton() const override { return Id != ScreenID::Dummy; }
  // The note is written before anything else, so even an activation that fails is heard. Credits
  // throws, Pause pushes during its own activation, and Legal puts its swap off until the
  // activation is over.
  void OnActivate(bool alreadyOnStack) override {
    gHeard += (alreadyOnStack ? "back to " : "new ") + Name() + " ";
    if (Id == ScreenID::Credits) throw std::runtime_error("no credits");
    if (Id == ScreenID::Pause) VexaScreenManager::Instance()->PushScreen(ScreenID::Home);
    if (Id == ScreenID::Legal)
      AfterActivation({this, [] { VexaScreenManager::Instance()->SwapScreen(ScreenID::Home); }});
  }
  void OnDeactivate() override { gHeard += "end " + EnumName(Id) + " "; }
  FIELDS(VexaScreen, Id)
};
COMPONENT(PlainScreen)

class PlainControl : public BaseRuntimeControl {
 public:
  Vector2 Size() const override { return {1, 1}; }
  void OnActivate() override { gHeard += "control "; }
  void OnDeactivate() override { gHeard += "control off "; }
  void AdjustToBe(State) override {}

 private:
  // Starting comes later than activation, and the note shows by how much.
  void OnStart() override { gHeard += "start "; }
};
COMPONENT(PlainControl)

class ScreenStack : public UiFixture {
 protected:
  // Achievements is left out deliberately, as a test needs a screen that can't be built. Stats
  // gets its template from its own test.
  ScreenStack() {
    for (ScreenKey id : {ScreenID::Splash, ScreenID::Home, ScreenID::Options, ScreenID::Shop, ScreenID::Pause,
                         ScreenID::Legal, ScreenID::Credits, ScreenID::Dummy})
      WriteTemplate("Screens/" + EnumName(id) + "Screen",
                    R"({ "components": [ { "PlainScreen": { "Id": ")" + EnumName(id) + R"(" } } ] })");
    mScreens->ScreenChanged.Add(mScreens, [](ScreenKey id) { gHeard += "changed " + EnumName(id) + " "; });
  }
  std::string Step() {
    mGame.Step();
    return std::exchange(gHeard, "");
  }
};

TEST_F(ScreenStack, ManyRequestsInAFrameMakeOneSwitch) {
  EXPECT_EQ(mScreens->CurrentScreen(), ScreenID::Invalid);
  mScreens->PushScreen(ScreenID::Home);
  mScreens->PushScreen(ScreenID::Shop);
  mScreens->PushScreen(ScreenID::Options);
  EXPECT_EQ(mScreens->CurrentState(), ScreenManager::State::SCREEN_WILL_CHANGE);
  // Home and Shop are on the stack but were never built, since only the top one counts when the
  // frame comes.
  EXPECT_EQ(Step(), "new OPTIONS changed Options ");
  EXPECT_EQ(mScreens->ActiveScreen()->Owner()->Path(), "/Screens/OptionsScreen");
  EXPECT_EQ(Step(), "");
  mScreens->PopScreen();
  // This says "back to" although Shop is built for the first time: what matters is that it was
  // already on the stack.
  EXPECT_EQ(Step(), "end Options back to SHOP changed Shop ");
  mScreens->RefreshTopScreen();
  EXPECT_EQ(Step(), "end Shop new SHOP changed Shop ");
  EXPECT_EQ(mScreens->DumpStack(), "::Shop::Home");
}

TEST_F(ScreenStack, HistoriesLeadBack) {
  mScreens->PushScreen(ScreenID::Home);
  const ScreenKey history[] = {ScreenID::Shop, ScreenID::Options};
  mScreens->PushScreenWithFakedHistory(ScreenID::Shop, history);
  // The top is written first. The history is laid down in the order given, below the new screen
  // and above what was there.
  EXPECT_EQ(mScreens->DumpStack(), "::Shop::Options::Shop::Home");
  mScreens->PushSingletonScreen(ScreenID::Shop);
  // Both earlier entries of Shop are gone, and a single one is on top.
  EXPECT_EQ(mScreens->DumpStack(), "::Shop::Options::Home");
  EXPECT_TRUE(mScreens->IsNominalPreviousScreen(ScreenID::Options));
  // Completes the change without a frame, so that the state can be IDLE below.
  mScreens->UpdateImmediately();
  mScreens->PopToScreen(ScreenID::Credits);  // it isn't there
  mScreens->PopToScreen(ScreenID::Shop);     // it is on top
  EXPECT_EQ(mScreens->CurrentState(), ScreenManager::State::IDLE);
  mScreens->PopToScreen(ScreenID::Home);
  EXPECT_EQ(mScreens->DumpStack(), "::Home");
  mScreens->PopScreen();
  // With the stack empty, Splash is where the player would go next; there is nothing left for
  // another pop.
  EXPECT_EQ(mScreens->NominalNextScreen(), ScreenID::Splash);
  EXPECT_THROW(mScreens->PopScreen(), std::logic_error);
  const LogCapture log;
  // No update has run since Shop was shown, so it is still active even though the stack no longer
  // holds it.
  mScreens->RemoveScreenFromStack(ScreenID::Shop);
  EXPECT_TRUE(log.Contains("Can't remove the active screen!"));
}

TEST_F(ScreenStack, ControlsAreReadyBeforeTheScreenAndStartAfterIt) {
  WriteTemplate("Screens/StatsScreen", R"({ "components": [ { "PlainScreen": { "Id": "Stats" } } ],
                                           "children": [ { "name": "Control", "components": [ { "PlainControl": {} } ] } ] })");
  mScreens->PushScreen(ScreenID::Stats);
  // The control is activated before its screen but starts only after the change has been reported.
  // On leaving, the screen ends first.
  EXPECT_EQ(Step(), "control new STATS changed Stats start ");
  mScreens->PopScreen();
  EXPECT_EQ(Step(), "end Stats control off back to SPLASH changed Splash ");
}

TEST_F(ScreenStack, AScreenWithoutATemplateLeavesThePlayerWhereTheyAre) {
  mScreens->PushScreen(ScreenID::Home);
  Step();
  const LogCapture log;
  mScreens->PushScreen(ScreenID::Achievements);
  // Home isn't even ended: the switch is given up before the old screen is touched.
  EXPECT_EQ(Step(), "");
  EXPECT_TRUE(log.Contains("Achievements"));
  EXPECT_EQ(mScreens->CurrentScreen(), ScreenID::Home);
  EXPECT_EQ(mScreens->DumpStack(), "::Home");
  mScreens->PushScreen(ScreenID::Options);
  EXPECT_EQ(Step(), "end Home new OPTIONS changed Options ");
  // Home is below the active screen here and can be removed. When the next push fails, the
  // restored stack must not bring it back.
  mScreens->RemoveScreenFromStack(ScreenID::Home);
  mScreens->PushScreen(ScreenID::Achievements);
  Step();
  EXPECT_EQ(mScreens->DumpStack(), "::Options") << "what was removed before stays away";
}

TEST_F(ScreenStack, AScreenMayLeaveAtOnce) {
  const LogCapture log;
  mScreens->PushScreen(ScreenID::Pause);  // pushes while it activates: that waits for the next request
  EXPECT_EQ(Step(), "new PAUSE changed Pause ");
  EXPECT_TRUE(log.Contains("The screen Pause changed the stack"));
  // The push from inside the activation causes no switch by itself.
  EXPECT_EQ(Step(), "");
  mScreens->PushScreen(ScreenID::Legal);
  Step();
  // The swap asked for after activation is carried out one frame later, so Legal is properly shown
  // in between.
  EXPECT_EQ(Step(), "end Legal new HOME changed Home ");
}

// The game may be starting, or a race about to come.
TEST_F(ScreenStack, TheBackKeyLeavesOnlyScreensWithAWayBack) {
  mScreens->PushScreen(ScreenID::Options);
  mScreens->PushScreen(ScreenID::Shop);
  mScreens->PushScreen(ScreenID::Dummy);
  Step();
  mGame.Play("key Escape");
  EXPECT_EQ(Step(), "");
  mScreens->PopScreen();
  Step();
  mGame.Play("key Escape");
  EXPECT_EQ(Step(), "end Shop back to OPTIONS changed Options ");
}

TEST_F(ScreenStack, AnErrorLeavesNobodyBetweenTwoScreens) {
  const LogCapture log;
  mScreens->PushScreen(ScreenID::Credits);
  // The change is still reported, and the screen counts as the current one in spite of its error.
  EXPECT_EQ(Step(), "new CREDITS changed Credits ");
  EXPECT_TRUE(log.Contains("no credits"));
  EXPECT_EQ(Step(), "");  // it isn't built again and again
  mScreens->PopScreen();
  EXPECT_EQ(Step(), "end Credits back to SPLASH changed Splash ");
}
