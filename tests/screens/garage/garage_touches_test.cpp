#include "screens/garage/camera/garage_touches.h"

#include <gtest/gtest.h>

namespace {

using Kind = GarageTouches::InputType;
using Fingers = std::vector<Vector2>;

struct Moment {
  Fingers Down{};
  Kind Expected = Kind::None;
  float Seconds = 0.05f;
  bool IsUsable = true;
};

const Fingers kOne{{100, 100}}, kTwo{{100, 100}, {200, 100}};

TEST(GarageTouches, TellsTapsFromDragsAndPinches) {
  const std::pair<const char*, std::vector<Moment>> cases[] = {
      {"a tap, and one too soon after it",
       {{kOne}, {{}, Kind::Tap}, {kOne}, {}, {kOne, Kind::None, 0.6f}, {{}, Kind::Tap}}},
      {"held too long", {{kOne}, {kOne, Kind::Touched, 0.2f}, {{}, Kind::Touched}, {}}},
      {"moved too far", {{kOne}, {{{107, 100}}, Kind::Touched}, {{}, Kind::Touched}}},
      {"slid into a corner", {{kOne}, {kOne, Kind::Tap, 0.05f, false}}},
      {"opened, and one finger lifts late",
       {{kTwo}, {{{100, 100}, {226, 100}}, Kind::Split}, {kOne}, {{}, Kind::None, 1.5f}}},
      {"closed", {{kTwo}, {{{100, 100}, {175, 100}}}, {{{100, 100}, {174, 100}}, Kind::Pinch}}},
      {"two that came one after the other, and didn't move", {{kOne}, {kTwo}, {}}},
  };
  for (const auto& [name, moments] : cases) {
    GarageTouches touches({.PinchPixels = 25, .TapPixels = 7, .PauseAfterPinch = 2});
    for (const Moment& moment : moments)
      EXPECT_EQ(touches.Read(moment.Down, moment.IsUsable, moment.Seconds), moment.Expected)
          << name << ", at " << &moment - moments.data();
  }
}

}  // namespace
