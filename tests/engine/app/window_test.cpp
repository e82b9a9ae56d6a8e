/*
 * Feeds hand-made SDL events into the queue, lets a frame or ReadEvents take them, and then looks
 * at what Input, Screen and Window say. Events are queued before the Step that should see them,
 * and a TestGame has to exist first, as it brings up the window these tests ask about. ShownAt
 * reads pixels back from the window itself. The last two tests check plain functions of Window
 * against tables and need no game.
 */
#include "engine/app/window.h"

#include <SDL.h>
#include <epoxy/gl.h>
#include <gmock/gmock.h>

#include "engine/app/screen.h"
#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/input/input.h"
#include "support/test_game.h"

namespace {

void Push(SDL_EventType type, const std::function<void(SDL_Event&)>& fill = {}) {
  SDL_Event event{};
  event.type = type;
  if (fill) fill(event);
  SDL_PushEvent(&event);
}

// As SDL tells of the left button: the place is a share of the window.
void PushMouse(SDL_EventType type, float x, float y) {
  Push(type, [=](SDL_Event& event) {
    event.tfinger.touchId = SDL_MOUSE_TOUCHID;
    event.tfinger.x = x;
    event.tfinger.y = y;
  });
}

void PushToWindow(Uint8 what) {
  Push(SDL_WINDOWEVENT, [=](SDL_Event& event) { event.window.event = what; });
}

TEST(Window, KeysHaveTheNumbersThatAreStored) {
  TestGame game(TestGame::Drawing, 64, 36);
  struct Case {
    SDL_Keycode Pressed;
    int Stored;
    SDL_Scancode Place = SDL_SCANCODE_UNKNOWN;
  };
  constexpr SDL_Keycode kCyrillic = 0x444;
  // Keys beyond ASCII go by their place where it has a letter or digit: the Cyrillic one at A is
  // stored as 97, é at 2 as 50. Others get 1000 plus their code: ü is 0xFC, 252, so 1252, and ž is
  // 0x17E, 382, so 1382.
  for (const Case& each : std::vector<Case>{{SDLK_UP, 273},
                                            {SDLK_DOWN, 274},
                                            {SDLK_RIGHT, 275},
                                            {SDLK_LEFT, 276},
                                            {SDLK_ESCAPE, 27},
                                            {SDLK_a, 97},
                                            {SDLK_DELETE, 127},
                                            {SDLK_KP_0, 256},
                                            {SDLK_KP_5, 261},
                                            {SDLK_KP_ENTER, 271},
                                            {SDLK_F5, 286},
                                            {SDLK_RSHIFT, 303},
                                            {SDLK_LSHIFT, 304},
                                            {kCyrillic, 97, SDL_SCANCODE_A},
                                            {kCyrillic, 57, SDL_SCANCODE_9},
                                            {kCyrillic, 48, SDL_SCANCODE_0},
                                            {0xE9, 50, SDL_SCANCODE_2},                // é
                                            {0xFC, 1252, SDL_SCANCODE_LEFTBRACKET},    // ü
                                            {0x17E, 1382, SDL_SCANCODE_BACKSLASH}}) {  // ž
    for (const SDL_EventType type : {SDL_KEYDOWN, SDL_KEYUP})
      Push(type, [&](SDL_Event& event) {
        event.key.keysym.sym = each.Pressed;
        event.key.keysym.scancode = each.Place;
      });
    game.Step();
    // Down and up came before the same Step, yet the key must count as held for that one frame.
    // The second Step lets the release through before the next case.
    EXPECT_TRUE(Input::IsHeld(static_cast<Key>(each.Stored))) << each.Stored;
    game.Step();
  }
}

TEST(Window, PlacesCountInTheGamesPixelsFromBelow) {
  TestGame game(TestGame::Drawing, 640, 360);
  // The mouse counts from the middle of its pixel: half a window pixel is 1 of the picture's 1280
  // by 720, which gives (1, 1). A finger gets no such half: 0.5 * 1280 is 640 and (1 - 0.25) * 720
  // is 540.
  PushMouse(SDL_FINGERDOWN, 0, 359 / 360.0f);
  Push(SDL_FINGERDOWN, [](SDL_Event& event) {
    event.tfinger.fingerId = 12345678901;
    event.tfinger.x = 0.5f;
    event.tfinger.y = 0.25f;
  });
  game.Step();
  ASSERT_EQ(Input::Touches().size(), 2u);
  EXPECT_EQ(Input::Touches()[0].Position, Vector2(1, 1));
  EXPECT_EQ(Input::Touches()[1].Position, Vector2(640, 540));
}

TEST(Window, NarrowerThanFourToThreeHasBarsThatDoNotCount) {
  TestGame game(TestGame::Drawing, 600, 1000);
  // 720 * 4 / 3 is 960. The picture takes 600 * 3 / 4 = 450 rows of the window, which leaves bars
  // of (1000 - 450) / 2 = 275.
  EXPECT_EQ(Screen::Width(), 960);
  EXPECT_EQ(Screen::WindowHeight(), 450);
  PushMouse(SDL_FINGERDOWN, 299 / 600.0f, 275 / 1000.0f);  // the picture's first row
  game.Step();
  ASSERT_EQ(Input::Touches().size(), 1u);
  // The middle of that row is half a window pixel below the top, 0.5 * 720 / 450 = 0.8, so 720 -
  // 0.8.
  EXPECT_NEAR(Input::Touches()[0].Position.y, 719.2f, 0.1f);
  Screen::SetWindowSize(1, 2);  // something is left of the picture
  game.Step();
  EXPECT_EQ(Screen::WindowHeight(), 2);
}

TEST(Window, LetsGoOfWhatTheMouseHoldsWhenAnotherOneComesUp) {
  TestGame game(TestGame::Drawing, 64, 36);
  // Each line is a frame: what comes before it, and what is seen of the left button.
  struct Case {
    std::function<void()> Comes;
    std::optional<TouchPhase> Seen;
  };
  const std::vector<Case> cases = {
      {[] { PushMouse(SDL_FINGERDOWN, 0, 0); }, TouchPhase::Began},
      {[] { PushToWindow(SDL_WINDOWEVENT_FOCUS_LOST); }, TouchPhase::Canceled},
      {[] { PushToWindow(SDL_WINDOWEVENT_FOCUS_GAINED); }, std::nullopt},
      {[] { PushMouse(SDL_FINGERUP, 0, 0); }, std::nullopt},  // held until now, or lost on its way
      {[] { PushMouse(SDL_FINGERDOWN, 0, 0); }, TouchPhase::Began},
      {[] { PushMouse(SDL_FINGERUP, 0, 0); }, TouchPhase::Ended},
  };
  for (size_t i = 0; i < cases.size(); ++i) {
    cases[i].Comes();
    game.Step();
    const std::vector<Touch>& touches = Input::Touches();
    EXPECT_EQ(touches.empty() ? std::nullopt : std::optional(touches[0].Phase), cases[i].Seen) << i;
    // Held is true just in the frame of Began: the next case already cancels or ends it.
    EXPECT_EQ(Input::IsMouseHeld(0), cases[i].Seen == TouchPhase::Began) << i;
  }
}

// Not only what was covered: on Wayland its title bar waits for a picture, too.
TEST(Window, ShowsAPictureThatStandsStillOnceMoreAfterASwitchOfWindows) {
  TestGame game(TestGame::Drawing, 64, 36);
  for (const SDL_WindowEventID change :
       {SDL_WINDOWEVENT_FOCUS_LOST, SDL_WINDOWEVENT_FOCUS_GAINED, SDL_WINDOWEVENT_EXPOSED}) {
    game.Step();
    EXPECT_FALSE(Window::Current()->HasLostPicture()) << change;
    PushToWindow(change);
    // Called without a Step, as a whole frame would draw and so clear the mark again.
    Window::Current()->ReadEvents();
    EXPECT_TRUE(Window::Current()->HasLostPicture()) << change;
  }
}

TEST(Window, RestsWhileItIsMinimisedAndSwitchesToFullScreenByKey) {
  TestGame game(TestGame::Drawing, 64, 36);
  PushToWindow(SDL_WINDOWEVENT_MINIMIZED);
  PushToWindow(SDL_WINDOWEVENT_RESTORED);  // without this one the frame would never come
  const auto enter = [&](SDL_EventType type, Uint16 modifier) {
    Push(type, [=](SDL_Event& event) {
      event.key.keysym.sym = SDLK_RETURN;
      event.key.keysym.mod = modifier;
    });
    game.Step();
  };
  enter(SDL_KEYDOWN, KMOD_LALT);
  EXPECT_TRUE(Screen::IsFullScreen());
  EXPECT_FALSE(Input::IsPressed(Key::Return));
  enter(SDL_KEYDOWN, KMOD_NONE);
  // The release must reach the game although Alt is held now, or Return would stay down for good.
  enter(SDL_KEYUP, KMOD_LALT);  // which came down later
  EXPECT_FALSE(Input::IsHeld(Key::Return));
  Push(SDL_QUIT);
  game.Step();
  EXPECT_TRUE(Window::Current()->IsClosed());
}

// What stands in it when the picture was put there, from below.
Colour ShownAt(int x, int y) {
  Draw::Present();
  Image pixel(1, 1);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
  glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel.Pixels.data());
  // Puts back the binding that the read above replaced, so that the game goes on with its own
  // target.
  CurrentTarget::Restore();
  return pixel.At(0, 0).WithAlpha(1);
}

// Whole, with its bars, its clicks and its pictures at their places, and smoothly stretched.
TEST(Window, ThatIsTooLargeForSoftwareShowsAPictureOfHalfItsSize) {
  // Must be set before the game creates its GL context, since Mesa reads it then.
  setenv("LIBGL_ALWAYS_SOFTWARE", "1", 1);
  TestGame game(TestGame::Drawing, 2400, 3000);
  (new SceneObject("Left"))->Add<Camera>()->Background = Colours::Red;
  auto* right = (new SceneObject("Right"))->Add<Camera>();
  right->Background = Colours::Blue;
  right->View = {0.5f, 0, 0.5f, 1};
  struct Case {
    int Width, Height, Bar, DrawnWidth;
  };
  // 2400 x 3000 leaves a 4 to 3 picture of 2400 x 1800 between bars of 600, drawn at half, 1200.
  // The wider 2560 x 1600 is drawn whole, so width alone does not decide.
  for (const Case& each : std::vector<Case>{{2400, 3000, 600, 1200},
                                            {1200, 900, 0, 1200},  // as many as before
                                            {2560, 1600, 0, 2560},
                                            {3840, 2160, 0, 1920}}) {
    SCOPED_TRACE(each.Width);
    Screen::SetWindowSize(each.Width, each.Height);
    game.Step();
    PushMouse(SDL_FINGERDOWN, 0.5f, static_cast<float>(each.Bar) / static_cast<float>(each.Height));
    game.Step();
    EXPECT_EQ(Draw::ScreenTarget()->PixelWidth(), each.DrawnWidth);
    EXPECT_NEAR(Input::MousePosition().y, 719.5f, 0.5f);
    const int middle = each.Width / 2, top = each.Height - each.Bar - 1;
    for (const int y : {each.Bar, top}) {
      EXPECT_EQ(ShownAt(0, y), Colours::Red);
      // Stretched twofold, the two window pixels next to the seam mix both colours, here 1199 and
      // 1200. So the pure colours are looked for at 1198 and 1201, and a trace of red at 1200.
      EXPECT_EQ(ShownAt(middle - 2, y), Colours::Red);
      EXPECT_EQ(ShownAt(middle + 1, y), Colours::Blue);
      EXPECT_EQ(ShownAt(each.Width - 1, y), Colours::Blue);
    }
    if (each.Bar > 0) EXPECT_EQ(ShownAt(0, top + 1), Colours::Black);
    const bool isStretched = each.DrawnWidth < each.Width;
    EXPECT_EQ(ShownAt(middle, top).R > 0, isStretched);
    const Image capture = Draw::Capture();
    EXPECT_EQ(capture.Width, each.Width);
    EXPECT_EQ(capture.Height, each.Height - 2 * each.Bar);
    EXPECT_EQ(capture.At(middle, 0).R > 0, isStretched);
  }
}

// The result is at least one turn, else a whole number near the ratio: 144 / 60 = 2.4 gives 2, 50
// / 60 gives 1. A limit of 0 means none and gives 1.
TEST(Window, FramesStayForAWholeNumberOfTheDisplaysTurns) {
  struct Case {
    int Display, Limit, Turns;
  };
  for (const Case& each : std::vector<Case>{
           {60, 60, 1}, {60, 30, 2}, {50, 60, 1}, {75, 60, 1}, {144, 60, 2}, {144, 0, 1}, {240, 60, 4}})
    EXPECT_EQ(Window::TurnsOfFrame(each.Display, each.Limit), each.Turns)
        << each.Display << ", " << each.Limit;
}

TEST(Window, IsAsLargeAsTheDesktopsScaleAsksForAndItsRoomAllows) {
  struct Case {
    const char* Desktop;
    SDL_Rect Now;
    float Scale;
    SDL_Rect Free, Wanted;
  };
  for (const Case& each : std::vector<Case>{
           {"usual", {320, 180, 1280, 720}, 1, {0, 0, 1920, 1050}, {320, 180, 1280, 720}},
           {"dense", {1280, 720, 1280, 720}, 2, {0, 0, 3840, 2110}, {640, 360, 2560, 1440}},
           {"dense and small", {320, 240, 1280, 720}, 2, {1, 50, 1918, 1100}, {1, 50, 1918, 1100}},
           {"low", {43, 24, 1280, 720}, 1, {1, 20, 1364, 700}, {43, 20, 1280, 700}},
           {"on the right", {2000, 500, 1280, 720}, 1, {1920, 0, 1280, 1024}, {1920, 304, 1280, 720}}}) {
    // The size grows by the scale about the window's middle, is cut to the free room and then
    // pushed inside. Dense: the middle (1920, 1080) stays, so 2560 x 1440 starts at (640, 360). On
    // the right: y becomes 1024 - 720 = 304.
    const SDL_Rect place = Window::Fit(each.Now, each.Scale, each.Free);
    EXPECT_TRUE(SDL_RectEquals(&place, &each.Wanted))
        << each.Desktop << ": " << place.w << " x " << place.h << " at " << place.x << ", " << place.y;
  }
}

}  // namespace
