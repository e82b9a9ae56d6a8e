/*
 * A poster is made of strips with a front and a back face that turn by one shared animation time,
 * and it is scaled to the size of the screen. The tests set that time, run a frame so that the
 * faces take it up, and read a face's angle; after a resize the poster is adjusted by an explicit
 * call.
 */
#include "widgets/title/movie_poster.h"

#include <gtest/gtest.h>

#include "engine/object/template.h"
#include "support/test_game.h"
#include "widgets/title/movie_poster_piece.h"

namespace {

class Poster : public testing::Test {
 protected:
  Poster() {
    BuildTemplate("UI");
    mPoster = BuildTemplate("Misc/MoviePoster");
    // The animation time is static and would keep the value that an earlier test left.
    At(0);
  }
  // Degrees by which a face is turned away.
  float At(float time, const char* face = "Front4") {
    MoviePosterPiece::AnimTime = time;
    mGame.Step();
    const float angle = mPoster->Child(face)->LocalEuler().y;
    // Brings angles from 0 to 360 into -180 to 180, so 240 reads as -120 and an overshoot is
    // negative.
    return angle > 180 ? angle - 360 : angle;
  }

  TestGame mGame;
  SceneObject* mPoster;
};

}  // namespace

TEST_F(Poster, StripsTurnOneAfterAnotherAndBackAgain) {
  EXPECT_NEAR(At(-0.1f), 120, 0.01f);
  EXPECT_NEAR(At(-0.1f, "Back4"), 0, 0.01f);
  EXPECT_LT(At(0.4f), 90);
  // Strip 4 is past its side by now while strip 0 has not begun.
  EXPECT_NEAR(At(0.4f, "Front0"), 120, 0.01f);
  EXPECT_LT(At(0.7f), -0.5f) << "it swings past its end";
  for (const char* face : {"Front0", "Front4"}) EXPECT_NEAR(At(4, face), 0, 0.01f);
  EXPECT_NEAR(At(4, "Back4"), -120, 0.01f);
  for (const char* face : {"Front0", "Front4"}) EXPECT_NEAR(At(12, face), 120, 0.01f);
  EXPECT_NEAR(At(20), 0, 0.01f);
}

TEST_F(Poster, FillsTheScreen) {
  const struct {
    const char* Size;
    Vector2 Scale;
    float Y;
  } cases[] = {{"resize 960x720", {0.9375f, 0.9375f}, 0}, {"resize 1280x720", {1.25f, 1.21875f}, -0.1f}};
  for (const auto& each : cases) {
    mGame.Play(each.Size);
    mGame.Step();
    mPoster->Get<MoviePoster>()->AdjustPosition();
    // The width follows the screen's: 0.9375 * 1280 / 960 = 1.25.
    EXPECT_NEAR(mPoster->LocalScale().x, each.Scale.x, 1e-4f) << each.Size;
    EXPECT_NEAR(mPoster->LocalScale().y, each.Scale.y, 1e-4f) << each.Size;
    EXPECT_FLOAT_EQ(mPoster->LocalPosition().y, each.Y) << each.Size;
  }
}
