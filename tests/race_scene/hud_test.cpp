// The HUD by itself, over a car that the test drives.
#include <gtest/gtest.h>

#include "cars/test_cars.h"
#include "engine/input/input.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/frame.h"
#include "engine/object/template.h"
#include "engine/object/time.h"
#include "handover/race.h"
#include "race_scene/hud/controls/nitrous_button_display.h"
#include "race_scene/hud/gauges/analogue_number.h"
#include "race_scene/hud/gauges/gear_lights_display.h"
#include "race_scene/hud/gauges/race_progress.h"
#include "race_scene/hud/gauges/tacho.h"
#include "race_scene/hud/input_manager.h"
#include "race_scene/hud/messages/race_centre_messaging.h"
#include "race_scene/hud/messages/race_top_messaging.h"
#include "race_scene/hud/race_hud_animator.h"
#include "race_scene/hud/race_hud_controller.h"
#include "race_scene/hud/race_hud_manager.h"
#include "support/test_game.h"
#include "texts/localisation_manager.h"
#include "ui/cameras/gui_camera.h"
#include "ui/input/key_mappings.h"

// Reads the inputs as a race does, and counts the steps that saw each.
class InputCounter : public Component {
 public:
  // Each counts the fixed steps in which its input was on, not the presses, so a press seen by two
  // steps would show up as 2.
  int Ups = 0, Downs = 0, Nitrous = 0, Throttle = 0, CatchAll = 0;

 private:
  void OnFixedStep() override {
    InputState& state = Inputs().InputState();
    Ups += state.GearChangeUp;
    Downs += state.GearChangeDown;
    Nitrous += state.Nitrous;
    Throttle += state.Throttle;
    CatchAll += state.CatchAll;
    // Several fixed steps can run in one frame. Presses are wiped after the first, so the next
    // doesn't see them again, while a held throttle stays on for every step.
    state.ForgetPresses();
    mWasRead = true;
  }
  void OnFrame() override {
    // The inputs are cleared only once a step has read them. At a high frame rate some frames pass
    // without a step, and clearing there would lose a press that nobody had seen.
    if (std::exchange(mWasRead, false)) Inputs().Reset();
    // Polling comes after the reset, which would otherwise wipe what was just polled.
    Inputs().PollInputs();
  }
  static InputManager& Inputs() { return *RaceHUDController::Instance()->GetInputManager(); }

  bool mWasRead = false;
};
COMPONENT(InputCounter)

namespace {

using Kind = InputEvent::Kind;

class HUD : public testing::Test {
 protected:
  HUD() {
    // In this mode a text shows its own key, so the tests can compare with names such as
    // TEXT_COUNTDOWN_GO whatever the language.
    LocalisationManager::SetMode(LocalisationManager::Mode::TEXT_);
    BuildTemplate("UI");
    mGame.Step();
    RaceHUDManager::Instance()->CreateHUD(&mCar.Physics, 400);
    mHud = RaceHUDController::IfThere();
  }
  static void Run(float seconds, int frameRate = 60) {
    // Rounding matters because a product such as 0.7 times 20 may come out just below 14, and
    // cutting it off would lose a frame.
    for (int i = 0; i < RoundToInt(seconds * static_cast<float>(frameRate)); ++i) Frame::Run(1.0 / frameRate);
  }
  Ref<SceneObject> Part(std::string_view name) const { return mHud->Owner()->FindBelow(name); }
  // Fingers are reported in screen coordinates, so a button's place is looked up at the moment of
  // the press instead of being written down.
  Vector2 PlaceOf(std::string_view name) const {
    return GUICamera::Instance()->WorldToScreenSpace(Part(name)->Position());
  }
  InputCounter& CountInputs() {
    mHud->HUDAnimator->ResetHUD(false);
    return *(new SceneObject("Counter"))->Add<InputCounter>();
  }

  // The order counts: the car and the HUD are made inside a running game, and members are
  // destroyed in reverse, so the game goes last.
  TestGame mGame;
  ReadyCar mCar;
  Ref<RaceHUDController> mHud;
};

class HUDAtAnyRate : public HUD, public testing::WithParamInterface<int> {
 protected:
  // This hides the base's version, so tests with a parameter run at their own rate without naming
  // it.
  static void Run(float seconds) { HUD::Run(seconds, GetParam()); }
};
// The fixed step runs about 50 times a second. At 20 frames several steps share a frame, at 60
// there is a little more than a frame for each step, and at 140 several frames pass between steps.
INSTANTIATE_TEST_SUITE_P(FramesInASecond, HUDAtAnyRate, testing::Values(20, 60, 140));

// ---- What the player presses

TEST_P(HUDAtAnyRate, EveryPressReachesExactlyOneStep) {
  const InputCounter& counter = CountInputs();
  for (int press = 0; press < 7; ++press) {
    // Down and up are reported before any frame runs, so the press is over by the time it is
    // polled and must still count.
    Input::Report({Kind::KeyDown, Key::RightArrow});
    Input::Report({Kind::KeyUp, Key::RightArrow});
    Input::Report({Kind::FingerDown, 1, PlaceOf("gearDownButton")});
    Input::Report({Kind::FingerUp, 1, PlaceOf("gearDownButton")});
    Run(0.25f);
  }
  EXPECT_EQ(counter.Ups, 7);
  EXPECT_EQ(counter.Downs, 7);
  EXPECT_EQ(counter.CatchAll, 0);
}

TEST_F(HUD, WhatIsHeldActsOnceExceptTheThrottle) {
  const InputCounter& counter = CountInputs();
  Input::Report({Kind::FingerDown, 1, PlaceOf("throttleButton")});
  Input::Report({Kind::FingerDown, 2, PlaceOf("gearUpButton")});
  Input::Report({Kind::KeyDown, Key::DownArrow});
  Run(1);
  // One second of holding gives about fifty steps; the margin allows for where the first and last
  // frame fall.
  EXPECT_NEAR(counter.Throttle, 50, 3);
  EXPECT_EQ(counter.CatchAll, counter.Throttle);
  EXPECT_EQ(counter.Ups, 1) << "when it goes down, not when it is let go";
  EXPECT_EQ(counter.Nitrous, 1);

  // The second finger is never lifted, so sliding off the button and back on isn't a new press.
  for (const Vector2 place : {Vector2(640, 400), PlaceOf("gearUpButton")}) {
    Input::Report({Kind::FingerMove, 2, place});
    Run(0.1f);
  }
  EXPECT_EQ(counter.Ups, 1) << "a finger that slips off and back";
}

TEST_F(HUD, PressesBehindThePauseScreenAreDropped) {
  const InputCounter& counter = CountInputs();
  Handover::Pause = {.isGamePaused = true, .hasPopup = true};
  mGame.Play("tap gearUpButton\nkey RightArrow");
  mGame.Step();
  // The pause ends before the next run, so a press that had merely been stored would come through
  // now.
  Handover::Pause = {};
  Run(0.2f);
  EXPECT_EQ(counter.Ups, 0);
}

TEST_F(HUD, AKeyOfThePlayersChoiceIsShownAndPauses) {
  KeyMappings& keys = *KeyMappings::Instance();
  keys.Owner()->SetActive(true);
  for (const auto& [action, key] :
       {std::pair(KeyMappings::Action::GEAR_UP, "key E"), {KeyMappings::Action::PAUSE, "key P"}}) {
    keys.StartRoutine(keys.RemapAction(action));
    mGame.Play(key);
    mGame.Step(2);
  }
  keys.Owner()->SetActive(false);
  // The HUD is built anew after the keys were changed, so that its buttons are labelled with them.
  // The old controller is gone with it and has to be fetched again.
  RaceHUDManager::Instance()->DestroyHUD();
  RaceHUDManager::Instance()->CreateHUD(&mCar.Physics, 400);
  mHud = RaceHUDController::IfThere();
  CountInputs();
  int pauses = 0;
  mHud->GetInputManager()->PausePressed.Clear();  // there is no race to pause
  mHud->GetInputManager()->PausePressed.Add(nullptr, [&] { ++pauses; });
  mGame.Play("key P\nkey Escape");
  // The chosen key joins Escape and doesn't replace it, so each of the two pauses once.
  EXPECT_EQ(pauses, 2);
  EXPECT_EQ(Part("gearUpButton")->GetBelow<TextSprite>()->Text, "E");
}

// ---- Coming and going

TEST_P(HUDAtAnyRate, SlidesTakeTheSameTime) {
  RaceHUDAnimator& animator = *mHud->HUDAnimator;
  animator.IntroduceHUD();
  Run(0.2f);
  EXPECT_NEAR(Part("AnimationPosBottomMiddle")->LocalPosition().y, -0.302f, 0.002f);
  // The slide is still going after 0.9 seconds and done after 1.05, which leaves room for one
  // frame more or less at the lowest rate.
  Run(0.7f);
  EXPECT_FALSE(animator.GetHUDIsInPositionOnscreen());
  Run(0.15f);
  EXPECT_TRUE(animator.GetHUDIsInPositionOnscreen());
  EXPECT_FALSE(animator.IsAnimating());

  animator.DismissHUDNextFrame();
  Run(1.2f);
  EXPECT_EQ(Part("AnimationPosTopLeft")->LocalPosition(), Vector3(0, 1.5f, 0));
  // This keeps saying yes after the HUD has slid away: it tells that the introduction was
  // completed, not that the HUD can be seen.
  EXPECT_TRUE(animator.GetHUDIsInPositionOnscreen());
  RaceHUDManager::Instance()->ResetHUD();
  EXPECT_FALSE(animator.HUDHasBeenIntroduced());
}

TEST_P(HUDAtAnyRate, TheCountdownStartsTheRaceOnceAndWaitsForAPause) {
  RaceCentreMessaging& centre = *mHud->hudRaceCentreMessage;
  int starts = 0;
  centre.FireStartRaceFromTrafficLightsEvent.Add(nullptr, [&] { ++starts; });
  centre.StartCountdown();
  // The pause falls in the middle of a text, half a second away from any change. The checks after
  // it come one second apart and so stay in the middle as well: 3 at 1.5 seconds, 2 at 2.5, 1 at
  // 3.5 and the start signal at 4.5. The five paused seconds don't count.
  Run(1.5f);
  Handover::Pause.isGamePaused = true;
  Run(5);
  EXPECT_EQ(starts, 0);
  Handover::Pause.isGamePaused = false;
  for (const char* text : {"3", "2", "1", "TEXT_COUNTDOWN_GO"}) {
    EXPECT_EQ(centre.Get<TextSprite>()->Text, text);
    Run(1);
  }
  EXPECT_EQ(starts, 1);
  EXPECT_TRUE(centre.IsWaiting());
  EXPECT_FALSE(centre.Get<TextSprite>()->IsShown());
}

// ---- Gauges

TEST_F(HUD, TheNeedleGoesMoreThanHalfWayIntoTheRed) {
  // Without a car behind it the gauge keeps the values that the test sets; the other gauge tests
  // do the same.
  mHud->SetPrimaryPhysics(nullptr);
  Tacho& tacho = *mHud->hudTacho;
  tacho.maximumRevs = 7200;
  tacho.Reset();
  tacho.currentRevs = 7200;
  Run(0.5f);
  EXPECT_EQ(tacho.RevRange(), 8000);
  // With 7200 as the maximum the scale ends at 8000, so the red part is 800 wide. The needle rests
  // at 7200 + 0.6 * 800 = 7680, which is -120 + 240 * 0.96 = 110.4 degrees.
  EXPECT_NEAR(tacho.NeedleAngle(), -120 + 240 * 7680.0f / 8000, 0.7f);
}

TEST_P(HUDAtAnyRate, DigitsComeToRestOnTheirNumber) {
  mHud->SetPrimaryPhysics(nullptr);
  AnalogueNumber& speed = *mHud->hudSpeedo;
  // The steps include carries over one and two places, a way down and a fall to zero, as the
  // wheels may turn differently in each.
  for (const int value : {19, 21, 105, 99, 0, 240}) {
    speed.Value = value;
    Run(0.25f);
    float shown = 0;
    // The number is put together from the hundreds down. Each position is taken modulo 10, because
    // a wheel may rest at 10 where it shows a 0. The exact comparison below fails if any wheel is
    // still between two digits.
    for (const size_t place : {2u, 1u, 0u}) shown = shown * 10 + Repeat(speed.DigitPosition(place), 10);
    EXPECT_EQ(shown, value);
  }
  mHud->hudGearDisplay->Value = 10;  // the longest gearboxes have a tenth gear
  Run(0.25f);
  EXPECT_EQ(mHud->hudGearDisplay->DigitPosition(0), 10);
}

TEST_F(HUD, GearLightsCountUpAndRedReplacesGreen) {
  mHud->SetPrimaryPhysics(nullptr);
  GearLightsDisplay& display = *mHud->hudGearLightsDisplay2;
  // For each light: o always lit, * flashing, . dark.
  const std::tuple<float, bool, const char*> cases[] = {
      {-1, false, "....."},    {0.55f, false, "o...."}, {0.75f, false, "ooo.."}, {0.76f, false, "oooo."},
      {0.82f, false, "ooo*."}, {0.82f, true, "oooo."},  {0.95f, false, "ooo.o"}};
  for (const auto& [revs, inNeutral, expected] : cases) {
    // One light is on at 0.55, three at 0.75 and four just above it. Between 0.8 and 0.85 the
    // fourth flashes, except in neutral, and past 0.9 the fifth comes on while the fourth goes
    // dark.
    display.state = {revs, 0.5f, 0.75f, 0.9f, 0.8f, 0.85f, inNeutral};
    std::array<int, 5> litFrames{};
    // One frame couldn't tell a flashing light from a steady one. Over twelve frames a steady one
    // is lit in all of them and a flashing one in some.
    for (int frame = 0; frame < 12; ++frame) {
      mGame.Step();
      for (size_t i = 0; i < litFrames.size(); ++i)
        litFrames[i] += display.lights[i]->Owner()->GetBelow<Sprite>()->IsShown();
    }
    std::string seen;
    for (const int frames : litFrames) seen += frames == 12 ? 'o' : frames > 0 ? '*' : '.';
    EXPECT_EQ(seen, expected) << revs;
  }
}

TEST_F(HUD, TheNitrousButtonIsThereOnlyWhileThereIsSome) {
  const auto isShown = [&] {
    // A frame has to pass before the button reflects what was just changed.
    mGame.Step();
    return mHud->hudNitrousButtonDisplay->Get<Sprite>()->IsShown();
  };
  Engine& engine = mCar.Physics.Engine;
  mCar.Physics.NitrousAvailable = true;
  // With nothing at the start, the share that is left would be zero divided by zero. The display
  // must give 0 here, and a NaN would fail the comparison.
  engine.NitrousTimeLeft = engine.NitrousTimeLeftAtStart = 0;
  EXPECT_FALSE(isShown());
  EXPECT_EQ(mHud->hudNitrousButtonDisplay->currentNitrous, 0);
  engine.NitrousTimeLeft = engine.NitrousTimeLeftAtStart = 2;
  EXPECT_TRUE(isShown());
  // The override hides the button although there is still nitrous left.
  mHud->OverrideNitrousState(true);
  EXPECT_FALSE(isShown());
}

TEST_F(HUD, BarsEndAtTheFlagAlsoAfterTheWindowHasChanged) {
  mHud->HUDAnimator->ResetHUD(false);
  // 900 is far beyond the 400 that the HUD was created for, so the bar has to stop at its end
  // instead of growing past the flag.
  mCar.Physics.DistanceTravelled = 900;
  mGame.Play("resize 960x720");
  mGame.Step(2);
  EXPECT_NEAR(Part("PlayerRight")->Position().x, 2.4f - 0.835f + 0.03f, 0.001f);
  EXPECT_FALSE(Part("RivalMid")->Get<Sprite>()->IsShown());
}

// ---- Messages

TEST_F(HUD, ALaunchIsRatedAndAShiftIsCoached) {
  mCar.RevTo(mCar.Physics.OptimalLaunchRPM);
  // The revs are right and the throttle is open, but the car hasn't been launched, so no advice
  // may appear yet.
  mCar.Step(kFullThrottle, 3);
  EXPECT_EQ(mHud->hudRaceGearMessageLower->Text(), "") << "no advice on the grid";
  mCar.Launch(mCar.Physics.OptimalLaunchRPM);
  mGame.Step();
  EXPECT_EQ(mHud->hudRaceGearMessage->Text(), "TEXT_HUD_MESSAGE_PERFECT_START");
  EXPECT_TRUE(Part("gearMessageGlow")->Get<Sprite>()->IsShown());
  Run(1.3f);
  EXPECT_FALSE(Part("gearMessageGlow")->Get<Sprite>()->IsShown());

  // Starting with an empty text means there is always a last entry to compare with, and only
  // changes are added.
  std::vector<std::string> advice{""};
  // The car is never shifted up here, so the revs climb through each region in turn and every
  // piece of advice appears once, in order.
  for (int step = 0; step < 400; ++step) {
    mCar.Step(kFullThrottle);
    if (mHud->hudRaceGearMessageLower->Text() != advice.back())
      advice.push_back(mHud->hudRaceGearMessageLower->Text());
  }
  EXPECT_EQ(advice, (std::vector<std::string>{"", "TEXT_HUD_MESSAGE_GET_READY", "TEXT_HUD_MESSAGE_SHIFT_NOW",
                                              "TEXT_HUD_MESSAGE_LATE"}));
  mCar.Step(kShiftUp);
  EXPECT_EQ(mHud->hudRaceGearMessage->Text(), "TEXT_HUD_MESSAGE_LATE_SHIFT");
}

TEST_F(HUD, WeakerDevicesGoWithoutEffects) {
  RaceHUDManager& manager = *RaceHUDManager::Instance();
  // 600 is the lowest of these levels with all five effects; one less leaves two, and 499 none.
  for (const auto& [detail, effects] : {std::pair(600, 5), {599, 2}, {499, 0}}) {
    manager.DestroyHUD();
    // The ceiling is set while there is no HUD, because the effects are chosen when it is created.
    Shader::SetGlobalDetailCeiling(detail);
    manager.CreateHUD(&mCar.Physics, 400);
    // This is called at each level, so it also has to cope with a HUD that has no vignette.
    manager.EnableVignette(true);
    const SceneObject* all[] = {manager.Dust, manager.DustParticles, manager.Vignette, manager.WindLines,
                                manager.Sparks};
    EXPECT_EQ(std::ssize(all) - std::ranges::count(all, nullptr), effects) << detail;
  }
}

TEST_F(HUD, CreatedTwiceItIsThereOnceAndLeavesNoListenerBehind) {
  RaceHUDManager::Instance()->CreateHUD(&mCar.Physics, 400);
  EXPECT_EQ(RaceHUDController::IfThere(), mHud);
  GearChangeLogic& logic = mCar.Physics.GearChangeLogic;
  mHud->hudRaceGearMessageLower->Reset(false);
  mHud->HookupGearEvents();
  EXPECT_TRUE(logic.FireEnterRPMRegionEvent.Empty()) << "it had listened twice";
  // The car outlives the HUD, so a listener left on its events would be called for an object that
  // no longer exists.
  RaceHUDManager::Instance()->DestroyHUD();
  EXPECT_TRUE(logic.FireGearChangeUpEvent.Empty());
  EXPECT_FALSE(RaceHUDController::IfThere());
}

}  // namespace
