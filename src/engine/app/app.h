// The program around the game: its options, its window, and the loop that runs frames.
#pragma once

#include <memory>
#include <optional>
#include <stdexcept>
#include <string>

#include "engine/app/window.h"
#include "engine/object/event.h"

class FolderLock;
class InputScript;

// What keeps the game from running, in a sentence for the player.
struct AppTrouble : std::runtime_error {
  using std::runtime_error::runtime_error;
};

struct AppOptions {
  bool Headless = false;         // without a display, as fast as it goes and always the same way
  bool Drawing = true;           // headless runs that nobody looks at do without
  bool OnlyScreenshots = false;  // the screen is drawn only in frames that are stored
  int Frames = 0;                // after which it ends; 0 for no such number
  int Width = 1280, Height = 720;
  bool FitsDesktop = true;  // unless a size was asked for
  std::string InputFile, ScreenshotFile, DataFolder, Show;
  std::string Notice;   // all that is wanted: the desktop shows this, and there is no game
  std::string Quality;  // "low", "medium" or "high"; empty leaves it to the device
  std::optional<int> Seed;
  bool Debug = false;  // the developer's tools can be reached

  static AppOptions Read(int count, char** arguments);  // throws std::runtime_error for what it doesn't know
};

class App {
 public:
  // Throws AppTrouble when there is no display.
  explicit App(AppOptions options);
  ~App();
  App(const App&) = delete;
  App& operator=(const App&) = delete;

  // Runs the game from this scene on until it is closed, or over by its options.
  void Run(const std::string& firstScene);
  void RunFrame();
  void Close();  // as Run does when the game is over

  // The game is left for good, whoever ends it: the player, the desktop or the game itself. Minimising isn't that. The
  // last pause comes after it.
  static inline Event<> Closing;
  // After that pause: nobody changes anything any more, and what must last is written.
  static inline Event<> Closed;

  // Ends the program after this frame. The game hears of it first, as when its window is closed.
  static void Quit();
  // The same when the game can't go on. The player reads why, unless he has already, and Run throws it.
  static void Fail(std::string reason, bool hasRead = false);
  static const std::string& Failure();  // empty without one
  static bool IsHeadless();
  static bool IsPlayersOwn();  // in a window, and with the usual data folder
  static bool IsDebug();
  static const std::string& WantedQuality();
  static void SaveScreenshot(std::string path);  // of this frame, as a PNG file

 private:
  struct TemporaryFolder;

  void ClaimDataFolder();
  void MakeAllRunsTheSame();
  bool IsOver() const;

  const AppOptions mOptions;
  std::unique_ptr<TemporaryFolder> mOwnDataFolder;  // goes last, also when the start fails
  std::unique_ptr<FolderLock> mLock;
  std::unique_ptr<Window> mWindow;
  std::unique_ptr<InputScript> mScript;
  int mFrame = 0;
  double mLastFrame = 0;
};
