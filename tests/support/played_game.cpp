/*
 * Boots the real game without a window, lets a test play it by taps and keys, and carries a player
 * from one run to the next. Computer owns a temporary folder and plays each run in a forked
 * process, so what passes between runs is what lies in that folder: the profile and the stored
 * clock. PlayedGame reads that clock, opens the start scene and then moves on frame by frame. The
 * waiting methods step until a condition holds or their frames run out, and each tap or key is
 * followed by a short wait.
 */
#include "support/played_game.h"

#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "engine/base/clock.h"
#include "engine/base/file.h"
#include "engine/input/input.h"
#include "engine/object/scenes.h"
#include "net/player_profile_file.h"
#include "profile/xp_database.h"
#include "support/belongings.h"
#include "support/career_player.h"
#include "support/on_screen.h"
#include "support/played_objectives.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

// At 60 frames a second this is 24 frames.
constexpr float kBetweenPresses = 0.4f;

// ./check sets both.
const char* PictureFolder() {
  return std::getenv("VEXA_PICTURES");
}
AppOptions PlayedOptions() {
  const char* size = std::getenv("VEXA_PICTURE_SIZE");
  const char* arguments[] = {"vexa", "--headless", "--size", size ? size : "1280x720"};
  AppOptions options = AppOptions::Read(std::size(arguments), const_cast<char**>(arguments));
  // Drawing is switched on only when pictures are wanted.
  options.Drawing = PictureFolder() != nullptr;
  return options;
}

// Between two runs, time stands still.
void StoreClock() {
  // Whole seconds are stored, one more than now, so that the next run doesn't begin earlier than
  // this one ended.
  EXPECT_TRUE(WriteFile(DataFolder() + "/clock", std::to_string(DeviceClock::UtcNow().UnixSeconds() + 1)));
}
void ReadClock() {
  // In a new folder there is no such file, and the clock is left as it is.
  if (const auto seconds = ReadFile(DataFolder() + "/clock"))
    DeviceClock::Set(DateTime::FromUnixSeconds(std::stoll(*seconds)));
}

void InProcessOfItsOwn(const std::function<void()>& run) {
  // Output still in the buffers would be copied by fork and printed by both processes.
  std::fflush(nullptr);
  const pid_t process = fork();
  if (process == 0) {
    try {
      run();
    } catch (const std::exception& error) {
      // An exception must not leave the child's branch, or the copy would go on running the
      // parent's test. It becomes a failure instead.
      ADD_FAILURE() << error.what();
    }
    std::fflush(nullptr);
    // _exit skips the destructors and exit handlers that the child has inherited, among them that
    // of the Computer, which would delete the folder. Failures reach the parent only as this
    // status.
    _exit(testing::Test::HasFailure());
  }
  // Begins as a failure, so that a waitpid that brings nothing doesn't pass for success.
  int status = -1;
  waitpid(process, &status, 0);
  EXPECT_EQ(status, 0) << "a run of the game has failed";
}

}  // namespace

// ---- The computer

Computer::Computer(Guidance guidance) : NewPlayers(guidance) {
  // Players who are played save more often than a disk likes.
  mFolder = (FolderExists("/dev/shm") ? "/dev/shm" : std::filesystem::temp_directory_path().string()) +
            "/vexa-XXXXXX";
  // mkdtemp writes the name it has chosen over the X's, in the string itself.
  if (!mkdtemp(mFolder.data())) throw std::runtime_error("can't make " + mFolder);
}

Computer::~Computer() {
  // With an error code, remove_all reports trouble there instead of throwing out of a destructor.
  std::error_code error;
  std::filesystem::remove_all(mFolder, error);
}

AppOptions Computer::Options() const {
  AppOptions options = PlayedOptions();
  options.DataFolder = mFolder;
  return options;
}

Computer& Computer::StoreCareerUntil(const std::function<bool(PlayerProfile&)>& isFarEnough) {
  InProcessOfItsOwn([&] {
    TestPlayer game({.Headless = true, .Drawing = false, .DataFolder = mFolder});
    CareerPlayer::LoadRules(game);
    CareerPlayer somebody(game, 1, CareerPlayer::OnThisAccount);
    bool goesOn = true;
    while (!isFarEnough(game.Player())) {
      // The condition is asked again after the last race, before this fails. A failure leaves only
      // the lambda, with nothing saved, and reaches the test by the exit status.
      ASSERT_TRUE(goesOn) << "the career is over before that";
      goesOn = somebody.PlayNextRace();
    }
    // He has only just reached his level: the next one would surprise tests of something else.
    XPDatabase& levels = XPDatabase::Instance();
    // Puts his XP back to where his level begins. If level 4 ends at 1000 and he has 1180 in level
    // 5, he is given -180.
    levels.AddPlayerXP(levels.XPTotalAtEndOfLevel(levels.GetLevelForPlayerXP() - 1) - levels.GetPlayerXP());
    // Objectives that the caller's function has completed are kept as they are.
    if (game.Player().ObjectivesCompleted.empty()) PlayedObjectives::SkipIntroductions(game.Player());
    game.Player().Save();
    // The process ends by _exit soon after, so the profile has to be written by then.
    PlayerProfileFile::FinishWriting();
    StoreClock();
    NoteBelongings();
  });
  return *this;
}

Computer& Computer::StoreCareerUpTo(eCarTier tier) {
  return StoreCareerUntil(
      [tier](PlayerProfile& player) { return player.GetCurrentCar()->CarInfo()->BaseCarTier >= tier; });
}

void Computer::Run(const std::function<void(PlayedGame&)>& play, Ending ending) {
  InProcessOfItsOwn([&] {
    PlayedGame game(*this);
    play(game);
    // A game that dies isn't closed, and only the clock is stored. CloseWindow does both.
    ending == Ending::Dies ? StoreClock() : game.CloseWindow();
    if (PlayerProfile::Active()) NoteBelongings();
  });
}

// ---- The game

PlayedGame::PlayedGame(Guidance guidance) : PlayedGame(PlayedOptions(), guidance) {}
PlayedGame::PlayedGame(const Computer& computer) : PlayedGame(computer.Options(), computer.NewPlayers) {}

PlayedGame::PlayedGame(AppOptions options, Guidance guidance) : TestGame(std::move(options)) {
  // The guidance and the clock have to be set before the start scene opens and begins to use them.
  if (guidance == Guidance::Skipped) PlayedObjectives::SkipThemForNewPlayers();
  ReadClock();
  Scenes::Open("Start");
}

ScreenKey PlayedGame::CurrentScreen() {
  const Ref<VexaScreenManager> screens = VexaScreenManager::IfThere();
  return screens ? screens->CurrentScreen() : ScreenID::Invalid;
}

bool PlayedGame::Reach(ScreenKey screen, int mostFrames) {
  return StepUntil(
      [=] {
        // A screen can be current while the manager is still busy with it, so the idle state is
        // asked for too.
        return CurrentScreen() == screen &&
               VexaScreenManager::Instance()->CurrentState() == ScreenManager::State::IDLE;
      },
      mostFrames);
}

bool PlayedGame::ReachHome() {
  if (!Reach(ScreenID::Home)) return false;
  CloseNotices();
  return true;
}

bool PlayedGame::ReachPopUp(int mostFrames) {
  if (!StepUntil([] { return PopUpManager::Instance()->PopUpScreenInstance() != nullptr; }, mostFrames))
    return false;
  Wait(kBetweenPresses);
  return true;
}

void PlayedGame::Wait(float seconds) {
  Step(RoundToInt(seconds * 60));
}

void PlayedGame::LeaveFor(double seconds) {
  // The clock jumps in one go and a single frame follows, whereas Wait plays all the frames in
  // between.
  DeviceClock::Advance(TimeSpan::FromSeconds(seconds));
  Step();
}

void PlayedGame::Tap(std::string_view object) {
  if (LooksAround) LooksAround();
  Play(Format("tap {0}", object));
  Wait(kBetweenPresses);
}

void PlayedGame::TapAgain() {
  const Vector2 place = Input::MousePosition();
  Tap(Format("{0},{1}", RoundToInt(place.x), RoundToInt(place.y)));
}

void PlayedGame::Press(std::string_view key) {
  // Without a keyboard the test is marked as failed, but the key is still sent and the play goes
  // on.
  EXPECT_TRUE(HasKeyboard) << key << " on " << EnumName(CurrentScreen());
  if (LooksAround) LooksAround();
  Play(Format("key {0}", key));
  Wait(kBetweenPresses);
}

void PlayedGame::CloseNotices() {
  // Ends when no popup comes within the frames that ReachPopUp allows. Ten are answered, and an
  // eleventh fails the test.
  for (int notices = 0; ReachPopUp(); ++notices) {
    const PopUp* shown = CurrentPopUp();
    if (!shown) return;  // it has gone with its scene
    ASSERT_LT(notices, 10) << "there is no end to " << shown->ToString();
    IsNagged() ? Cancel() : Confirm();
  }
}

void PlayedGame::CloseWindow() {
  // The clock is stored after closing, so the next run starts no earlier than that.
  Close();
  StoreClock();
}

// The frame passes in any case, so that the test goes the same way with pictures and without.
void PlayedGame::Picture(const std::string& name) {
  if (PictureFolder()) App::SaveScreenshot(Format("{0}/{1}.png", PictureFolder(), name));
  Step();
}
