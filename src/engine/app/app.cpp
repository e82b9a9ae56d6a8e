/*
 * Starts the game's window, drawing, sound and input, runs it frame by frame and closes it in
 * order. The constructor claims the data folder before it opens the window; Run then opens the
 * first scene or the showcase and calls RunFrame until IsOver. Quit and Fail only set flags shared
 * by the whole program, so a frame always runs to its end, and Run throws the failure once all is
 * closed. Headless runs take a fixed clock, seed and frame time, so that they can be repeated.
 */
#include "engine/app/app.h"

#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <random>
#include <stdexcept>

#include "engine/app/input_script.h"
#include "engine/app/screen.h"
#include "engine/app/screen_capture.h"
#include "engine/app/settings.h"
#include "engine/app/showcase.h"
#include "engine/base/background.h"
#include "engine/base/clock.h"
#include "engine/base/file.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/draw/draw.h"
#include "engine/draw/same_picture.h"
#include "engine/input/input.h"
#include "engine/object/content.h"
#include "engine/object/frame.h"
#include "engine/object/scenes.h"
#include "engine/sound/sound.h"

namespace {

constexpr double kHeadlessFrame = 1.0 / 60.0;
constexpr double kLeftAloneAfter = 3;               // seconds
constexpr const char* kFullScreen = "full_screen";  // the setting: as the player left it

bool gIsHeadless = false, gIsPlayersOwn = false, gIsDebug = false, gQuits = false, gHasReadFailure = false;
double gTouchedAt = 0;
std::string gFailure, gWantedQuality;

// Null without a path. Errors in the script get the file's name put before them, as the parser
// sees only the text.
std::unique_ptr<InputScript> ReadScript(const std::string& path) {
  if (path.empty()) return nullptr;
  const std::optional<std::string> text = ReadFile(path);
  if (!text) throw std::runtime_error(path + " can't be read");
  try {
    return std::make_unique<InputScript>(*text);
  } catch (const std::runtime_error& error) {
    throw std::runtime_error(path + ", " + error.what());
  }
}

// Better no game than one that forgets what the player has won.
void RequireDataFolder() {
  if (MakeFolder(DataFolder()) && access(DataFolder().c_str(), W_OK) == 0) return;
  throw AppTrouble(Format(
      "Your progress can't be stored in {0}. Make this folder writable, or name another one with --data.",
      DataFolder()));
}

// Doesn't throw, as it is called from within a scene's loading: it notes the reason, and Run
// throws it after closing.
void FailForFile(const std::string& file) {
  App::Fail(Format("The game can't go on: {0}/{1} is missing or damaged. Please install it anew.",
                   Content::Folder(), file));
}

std::unique_ptr<Window> OpenWindow(Window::Kind kind, const AppOptions& options) {
  try {
    auto window = std::make_unique<Window>(kind, options.Width, options.Height);
    // Drawing needs the window to exist, and a window of kind None has nothing to draw on.
    if (kind != Window::Kind::None) Draw::Start();
    if (options.FitsDesktop) window->FitDesktop();
    if (!gIsHeadless) window->SetFullScreen(Settings::GetInt(kFullScreen) != 0);
    return window;
  } catch (const std::runtime_error& error) {
    throw AppTrouble(error.what());
  }
}

// The computer, since this was asked last.
bool HasSlept() {
  constexpr double kShortest = 0.1;  // seconds: its two clocks aren't read in the same moment
  const double slept = SecondsSlept();
  static double before = slept;
  return slept - std::exchange(before, slept) > kShortest;
}

}  // namespace

// A folder that lives as long as this object and is deleted with all that is in it.
struct App::TemporaryFolder {
  std::string Path;

  TemporaryFolder() {
    std::error_code error;
    Path = std::filesystem::temp_directory_path(error);
    if (error || access(Path.c_str(), W_OK) != 0) Path = P_tmpdir;  // TMPDIR leads nowhere
    Path += "/vexa-XXXXXX";
    // Writes the folder's real name over the six X in Path itself, hence data().
    if (!mkdtemp(Path.data())) throw std::runtime_error("Can't make a folder like " + Path);
  }
  ~TemporaryFolder() {
    // With an error code remove_all reports no failure by throwing, which in a destructor would
    // end the program.
    std::error_code error;
    std::filesystem::remove_all(Path, error);
  }
};

App::App(AppOptions options) : mOptions(std::move(options)), mScript(ReadScript(mOptions.InputFile)) {
  // These come first: the folder, the window and the sound are chosen by them.
  gIsHeadless = mOptions.Headless;
  gIsPlayersOwn = !mOptions.Headless && mOptions.DataFolder.empty() && mOptions.Show.empty();
  gIsDebug = mOptions.Debug;
  gWantedQuality = mOptions.Quality;
  const Window::Kind kind = !gIsHeadless       ? Window::Kind::Shown
                            : mOptions.Drawing ? Window::Kind::Hidden
                                               : Window::Kind::None;
  // Before the window, so that a folder that is in use or can't be written stops the start without
  // a window flashing up.
  ClaimDataFolder();
  mWindow = OpenWindow(kind, mOptions);
  SamePicture::SetSpared(!gIsHeadless, Draw::IsInSoftware());
  Screen::Resized.Add(Callback<>(&Draw::Resize));
  Sound::Start(gIsHeadless ? SoundOutput::Silent : SoundOutput::Speakers);
  Input::Start();
  if (gIsHeadless) MakeAllRunsTheSame();
  // A seed from the options wins; otherwise a headless run takes 1, and a player's game a new one
  // each time.
  GameRandom().Seed(static_cast<uint64_t>(mOptions.Seed.value_or(gIsHeadless ? 1 : std::random_device()())));
}

// What is only shown or tried leaves the player's own game alone.
void App::ClaimDataFolder() {
  if (!mOptions.DataFolder.empty()) {
    SetDataFolder(mOptions.DataFolder);
  } else if (gIsHeadless || !mOptions.Show.empty()) {
    mOwnDataFolder = std::make_unique<TemporaryFolder>();
    SetDataFolder(mOwnDataFolder->Path);
  }
  RequireDataFolder();
  // The folder has to exist before it can be locked, which RequireDataFolder has seen to.
  mLock = std::make_unique<FolderLock>(DataFolder());
  if (mLock->IsTakenByAnother())
    throw AppTrouble(
        Format("The game is running already, with its progress in {0}. Go on in that window, or name "
               "another folder with --data.",
               DataFolder()));
  // Only under the lock: without it, these could be files that another running game is just
  // writing.
  for (const std::string& folder : {PersistentFolder(), CacheFolder()}) DeleteUnfinishedWrites(folder);
}

void App::MakeAllRunsTheSame() {
  DeviceClock::Set(DateTime(2027, 6, 1, 12));
  DoBackgroundWorkAtOnce(true);
}

// The members, and with them the window, are destroyed after this body, so drawing stops while its
// window is still there.
App::~App() {
  SamePicture::SetSpared(false);
  Draw::Stop();
}

void App::Run(const std::string& firstScene) {
  if (mOptions.Show.empty()) {
    Scenes::Unreadable.Add(&FailForFile);
    Scenes::Open(firstScene);
  } else {
    Showcase::Show(mOptions.Show);
  }
  // The callback holds this App; Close clears it first of all, so it can't start a second closing
  // from within the first.
  Window::DisplayLost.Add(nullptr, [this] { Close(); });
  while (!IsOver()) RunFrame();
  if (mScript && !mScript->IsDone())
    LogWarning("{0}, line {1}: the game ended before this was done", mOptions.InputFile,
               mScript->LineNumber());
  Close();
  // Stored only if the player has changed it during the game, by whatever way.
  if (!gIsHeadless && Screen::IsFullScreen() != (Settings::GetInt(kFullScreen) != 0)) {
    Settings::Set(kFullScreen, Screen::IsFullScreen() ? 1 : 0);
    Settings::Save();
  }
  // Thrown at the very end, so that even a game that failed has been closed and its settings
  // saved.
  if (gHasReadFailure) throw std::runtime_error(gFailure);
  if (!gFailure.empty()) throw AppTrouble(gFailure);
}

void App::Close() {
  Window::DisplayLost.Clear();
  Closing();
  if (!mWindow->IsMinimised()) Frame::SetPaused(true);  // otherwise the game is paused already
  Closed();
}

// A number of frames outranks the script: with both, the run lasts for just that many. Without
// either, a headless run ends after 60 frames of 1/60 second, and a window stays open until it is
// closed or the game quits.
bool App::IsOver() const {
  if (gQuits || mWindow->IsClosed()) return true;
  if (mOptions.Frames > 0) return mFrame >= mOptions.Frames;
  // Nobody could close it. Without a script, a second is enough to see something.
  return gIsHeadless && (mScript ? mScript->IsDone() : mFrame >= 60);
}

void App::RunFrame() {
  const double now = SecondsSinceStart();
  // The first frame has no earlier one to measure from, so it takes a sixtieth of a second, as
  // headless frames do however long they really take.
  const double seconds = gIsHeadless || mFrame == 0 ? kHeadlessFrame : now - mLastFrame;
  mLastFrame = now;
  // Counted before the work, so that IsOver is already true within the last frame, and the
  // screenshot below can be asked for there.
  ++mFrame;
  // Before the frame runs, so that what the script presses counts in this frame.
  if (mScript) mScript->Step(seconds);
  mWindow->ReadEvents();
  // What was drawn into targets may not have survived the sleep, so it has to be drawn again.
  if (!gIsHeadless && HasSlept()) Draw::TargetsLost();
  // The clock was set to a fixed date at the start, and moves on only by this.
  if (gIsHeadless) DeviceClock::Advance(TimeSpan::FromSeconds(seconds));
  if (mOptions.OnlyScreenshots)
    Draw::SetWatched(ScreenCapture::IsRequested() || (!mOptions.ScreenshotFile.empty() && IsOver()));
  Frame::Run(seconds);
  const bool isTouched =
      !Input::PressedKeys().empty() || !Input::Touches().empty() || Input::MouseMotion() != Vector2(0);
  if (isTouched) gTouchedAt = now;
  // After a touch at 10 seconds, the game counts as left alone once 13 have passed.
  SamePicture::SetLeftAlone(now > gTouchedAt + kLeftAloneAfter);
  // This only asks for the picture; Serve in the next step delivers it, so the order matters in
  // the last frame.
  if (!mOptions.ScreenshotFile.empty() && IsOver()) SaveScreenshot(mOptions.ScreenshotFile);
  if (!mOptions.OnlyScreenshots || Draw::IsWatched()) ScreenCapture::Serve();
  if (!Draw::IsWatched()) return;
  // The same picture needn't be shown twice, unless the window has lost the one it had.
  if (SamePicture::Holds() && !mWindow->HasLostPicture()) return mWindow->Rest();
  Draw::Present();
  mWindow->Show();
}

void App::Quit() {
  gQuits = true;
}
void App::Fail(std::string reason, bool hasRead) {
  // The first reason is kept, as later ones often follow from it. hasRead decides which kind of
  // exception Run throws.
  if (gFailure.empty()) {
    gFailure = std::move(reason);
    gHasReadFailure = hasRead;
  }
  Quit();
}
const std::string& App::Failure() {
  return gFailure;
}
bool App::IsHeadless() {
  return gIsHeadless;
}
bool App::IsPlayersOwn() {
  return gIsPlayersOwn;
}
bool App::IsDebug() {
  return gIsDebug;
}

const std::string& App::WantedQuality() {
  return gWantedQuality;
}
void App::SaveScreenshot(std::string path) {
  // The file is written when the request is served, not here. If that fails, the run ends with the
  // error as its reason.
  ScreenCapture::Request([path = std::move(path)](const Image& screen) {
    if (const FileResult written = WriteFile(path, screen.ToPng()); !written) Fail(written.Error());
  });
}
