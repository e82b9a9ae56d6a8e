/*
 * Replays short series of finger positions and frame lengths into GarageTouches and checks what
 * each frame reads as. A case keeps one GarageTouches for its whole series, so what an earlier
 * moment left behind decides the later ones. The second test asks IsTap() about a single touch:
 * how far it went, and whether a control lies under it.
 */
#include "screens/garage/camera/garage_touches.h"

#include <gtest/gtest.h>

#include "engine/draw/camera.h"
#include "engine/kit/button.h"

namespace {

using Kind = GarageTouches::InputType;
using Fingers = std::vector<Vector2>;

struct Moment {
  Fingers Down{};
  Kind Expected = Kind::None;
  float Seconds = 0.05f;
  Kind Noted = Kind::None;
};

const Fingers kOne{{100, 100}}, kTwo{{100, 100}, {200, 100}};

TEST(GarageTouches, TellsTapsFromDragsAndPinches) {
  // The limit has to be passed, not reached: fingers 100 apart that close to 75 change by 25 and
  // give nothing, and at 74 they are a Pinch.
  const std::pair<const char*, std::vector<Moment>> cases[] = {
      {"a double click is one tap, and the next a second later is another",
       {{{}, Kind::Tap, 0.05f, Kind::Tap},
        {{}, Kind::None, 0.2f, Kind::Tap},
        {{}, Kind::Tap, 0.6f, Kind::Tap}}},
      {"a drag", {{kOne, Kind::Dragged, 0.05f, Kind::Dragged}, {kOne}}},
      {"opened, and one finger lifts late",
       {{kTwo}, {{{100, 100}, {226, 100}}, Kind::Split}, {{}, Kind::None, 1.5f, Kind::Tap}}},
      {"closed", {{kTwo}, {{{100, 100}, {175, 100}}}, {{{100, 100}, {174, 100}}, Kind::Pinch}}},
      {"two that came one after the other, and didn't move", {{kOne}, {kTwo}, {}}},
  };
  for (const auto& [name, moments] : cases) {
    GarageTouches touches({.PinchPixels = 25, .PauseAfterPinch = 2});
    for (const Moment& moment : moments) {
      // Noted before the read, as the read of the same moment has to report it.
      if (moment.Noted != Kind::None) touches.Note(moment.Noted);
      EXPECT_EQ(touches.Read(moment.Down, moment.Seconds), moment.Expected)
          << name << ", at " << &moment - moments.data();
    }
  }
}

TEST(GarageTouches, ATapLastsAsLongAsAHandNeedsAndIsForNoControl) {
  GenericTouch touch{.Position = {105, 103}, .StartPosition = {100, 100}, .TotalTime = 1, .VALID = true};
  EXPECT_TRUE(GarageTouches::IsTap(touch));
  touch.Position.x = 130;
  EXPECT_FALSE(GarageTouches::IsTap(touch)) << "he turns the camera";

  (new SceneObject("GUICamera"))->Add<Camera>()->Orthographic = true;
  auto* button = (new SceneObject("Button"))->Add<Button>();
  button->Owner()->SetPosition({0, 0, 10});
  button->SetSize(1, 1);
  // Both ends are equal, so it is the button underneath that makes this no tap.
  touch.Position = touch.StartPosition = {640, 360};
  EXPECT_FALSE(GarageTouches::IsTap(touch));
}

}  // namespace
