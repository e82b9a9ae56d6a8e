/*
 * Checks how a run of the game is set up, paced and ended, without opening a window. Options are
 * read from made-up command lines, and bad ones must end in an exception. Tests about starting or
 * ending a run build the app themselves, while the others use a test game that they step frame by
 * frame. For the order of events at the end, a component and a closing callback write letters into
 * one shared string, which is read once the app is gone.
 */
#include "engine/app/app.h"

#include <gmock/gmock.h>

#include "engine/app/screen.h"
#include "engine/base/clock.h"
#include "engine/base/file.h"
#include "engine/base/random.h"
#include "engine/draw/camera.h"
#include "engine/object/content.h"
#include "engine/object/frame.h"
#include "engine/object/time.h"
#include "support/test_game.h"

// Writes down when the game is paused.
class PauseWatcher : public Component {
 public:
  // Static, because the component is gone with the app by the time the string is read.
  static inline std::string sSeen;

 private:
  void OnFrame() override { sSeen += 'f'; }
  void OnAppPause(bool paused) override { sSeen += paused ? 'p' : 'r'; }
  FIELDS(Component)
};
COMPONENT(PauseWatcher)

namespace {

AppOptions ReadOptions(std::vector<const char*> arguments) {
  // The first argument is the program's name, which isn't an option and would otherwise swallow
  // the first one.
  arguments.insert(arguments.begin(), "vexa");
  return AppOptions::Read(static_cast<int>(arguments.size()), const_cast<char**>(arguments.data()));
}

TEST(App, ReadsItsOptionsOrSaysWhatIsWrong) {
  const AppOptions options =
      ReadOptions({"--headless", "--frames", "300", "--size", "640x480", "--seed", "7"});
  EXPECT_TRUE(options.Headless);
  EXPECT_EQ(options.Frames, 300);
  EXPECT_EQ(options.Width, 640);
  EXPECT_EQ(options.Height, 480);
  EXPECT_EQ(options.Seed, 7);
  // Each entry is wrong in its own way: an unknown option, a missing value, zero, no number, half
  // a size, a width of zero, an option in place of a value, and a stray word.
  for (const std::vector<const char*>& wrong : std::vector<std::vector<const char*>>{{"--fast"},
                                                                                     {"--frames"},
                                                                                     {"--frames", "0"},
                                                                                     {"--frames", "x"},
                                                                                     {"--size", "640"},
                                                                                     {"--size", "0x5"},
                                                                                     {"--data", "--headless"},
                                                                                     {"x"}})
    EXPECT_THROW(ReadOptions(wrong), std::runtime_error) << wrong.front();
}

TEST(App, SaysWhatItCannotDoWithout) {
  // Gives back the message, or "nothing" if the run went well, so that a failed check shows which
  // of the two happened.
  const auto start = [](const std::string& dataFolder) {
    try {
      App({.Headless = true, .Drawing = false, .Frames = 1, .DataFolder = dataFolder}).Run("Start");
    } catch (const std::runtime_error& error) {
      return std::string(error.what());
    }
    return std::string("nothing");
  };
  // On Linux nobody can make a folder in /proc, not even root, so this fails for every user.
  EXPECT_THAT(start("/proc/vexa"), testing::HasSubstr("can't be stored in /proc/vexa"));
  Content::SetFolder("/nowhere");
  EXPECT_THAT(start(""), testing::HasSubstr("/nowhere/scenes/Start.json is missing"));
}

TEST(App, APictureThatCannotBeStoredIsAFailure) {
  // Drawing stays on here, unlike in the test above, since there has to be a picture to store.
  App app({.Headless = true, .Frames = 1, .ScreenshotFile = "/proc/picture.png"});
  EXPECT_THROW(app.Run(""), std::runtime_error);
}

TEST(App, HeadlessRunsAreAllTheSame) {
  setenv("TMPDIR", "/nowhere", 1);
  const TestGame game;
  // The clock starts at a fixed noon and the random numbers at seed 1, so other tests can rely on
  // exact dates and draws.
  EXPECT_EQ(DeviceClock::UtcNow(), DateTime(2027, 6, 1, 12));
  EXPECT_EQ(GameRandom().Bits(), Random(1).Bits());
  EXPECT_TRUE(ListFiles(DataFolder()).empty());
}

TEST(App, TimePassesByTheFrame) {
  TestGame game;
  // 90 frames at 60 a second are 1.5 seconds. The device's clock moves along with them, and its
  // whole seconds read 1.
  game.Step(90);
  EXPECT_NEAR(Time::Now(), 1.5, 1e-5);
  EXPECT_EQ(DeviceClock::UtcNow().Second(), 1);
}

TEST(App, EndsWhenAskedToAndTellsOfThatBeforeItPauses) {
  std::string folder;
  {
    // The limit of ten frames is a net: if quitting didn't work, the run would still end, but with
    // more than two letters f.
    App app({.Headless = true, .Drawing = false, .Frames = 10});
    folder = DataFolder();
    (new SceneObject("Watcher"))->Add<PauseWatcher>()->Owner()->KeepAcrossScenes();
    App::Closing.Add(+[] { PauseWatcher::sSeen += 'c'; });
    // One call inside the other puts the quitting off to the second frame, hence two letters f
    // before the c and the p.
    RunInFrame([] { RunInFrame([] { App::Quit(); }); });
    app.Run("Intermission");
  }
  EXPECT_EQ(PauseWatcher::sSeen, "ffcp");
  // The folder of such a run is temporary and goes when the app is destroyed, which is why its
  // name is noted inside the block.
  EXPECT_FALSE(FolderExists(folder));
}

TEST(App, DrawsWithoutADisplayInAnySize) {
  TestGame game(TestGame::Drawing, 320, 180);
  auto* camera = (new SceneObject("Camera"))->Add<Camera>();
  camera->Background = Colour(1, 0.5f, 0);
  const std::string first = DataFolder() + "/first.png", second = DataFolder() + "/second.png";
  // The commands run in order, so the first picture has the old size and the second the new one.
  game.Play("screenshot " + first + "\nresize 200x150\nscreenshot " + second);
  const std::optional<Image> small = Image::Decode(ReadFile(first).value_or("")),
                             large = Image::Decode(ReadFile(second).value_or(""));
  ASSERT_TRUE(small && large);
  EXPECT_EQ(small->Width, 320);
  EXPECT_EQ(large->Width, 200);
  EXPECT_EQ(large->Height, 150);
  // A point away from the middle shows that the background fills the new size too.
  EXPECT_NEAR(large->At(150, 100).G, 0.5f, 0.01f);
}

}  // namespace
