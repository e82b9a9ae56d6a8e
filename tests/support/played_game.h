// The real game, booted as ./play does, and somebody who does only what a player can.
//
//   PlayedGame game;                                // from nothing
//   ASSERT_TRUE(game.ReachHome());
//   game.Picture("Home");
//
// A test that starts from a stored player, or closes the game and starts it again, has a Computer:
//
//   Computer computer;
//   computer.StoreCareerUpTo(eCarTier::TIER_3);
//   computer.Run([](PlayedGame& game) { ... });     // and the window is closed
//   PlayedGame game(computer);                      // the last run may be the test's own
//
// The player has had all introductions, so that home leads straight to the workshop and no advisor is in the way.
// Who wants them says so: PlayedGame game(Guidance::Followed), or Computer computer(Guidance::Followed). For one
// objective, a stored player gets PlayedObjectives::StartAt (played_objectives.h).
#pragma once

#include "cars/physics/e_car_tier.h"
#include "support/test_game.h"
#include "ui/stack/screen_key.h"

class PlayedGame;
class PlayerProfile;

enum class Guidance { Skipped, Followed };  // of a player who begins with nothing
ENUM(Ending, ClosesWindow, Dies)            // of a run of the game

// A data folder and a clock that outlast a run of the game. Each run is a process of its own, so all of them come
// before the test makes a game itself. What fails in one fails the test.
class Computer {
 public:
  explicit Computer(Guidance guidance = Guidance::Skipped);
  ~Computer();
  Computer(const Computer&) = delete;
  Computer& operator=(const Computer&) = delete;

  // Somebody plays the career by its rules, with his first car bought, until this holds. The function may also
  // change him: he is stored as it leaves him, and with the introductions behind him unless it says otherwise.
  Computer& StoreCareerUntil(const std::function<bool(PlayerProfile&)>& isFarEnough);
  Computer& StoreCareerUpTo(eCarTier tier);  // until he has a car of that tier
  void Run(const std::function<void(PlayedGame&)>& play, Ending ending = Ending::ClosesWindow);

  const std::string& Folder() const { return mFolder; }
  AppOptions Options() const;
  const Guidance NewPlayers;

 private:
  std::string mFolder;
};

class PlayedGame : public TestGame {
 public:
  explicit PlayedGame(Guidance guidance = Guidance::Skipped);
  explicit PlayedGame(const Computer& computer);
  explicit PlayedGame(AppOptions options, Guidance guidance = Guidance::Skipped);

  // ---- Waiting. False when it doesn't come about.
  bool Reach(ScreenKey screen, int mostFrames = 1500);  // and it has come to stay
  bool ReachHome();                                     // from the start, past what is said there
  bool ReachPopUp(int mostFrames = 90);
  void Wait(float seconds);
  void LeaveFor(double seconds);  // only the clocks go on

  // ---- Doing
  void Tap(std::string_view object);  // by name or path; then waits until the next press counts
  void TapAgain();                    // in the same place, whatever is there now
  void Press(std::string_view key);   // the same
  void Confirm() { Tap("ConfirmButton"); }
  void Cancel() { Tap("CancelButton"); }
  void CloseNotices();  // confirms whatever is said, until nothing more comes
  void CloseWindow();
  bool HasKeyboard = true;            // without one, a key fails the test
  std::function<void()> LooksAround;  // called before each tap and key, when the screen is at rest

  // A place worth seeing: ./check --pictures DIR stores the next frame as DIR/name.png.
  void Picture(const std::string& name);

  static ScreenKey CurrentScreen();
};
