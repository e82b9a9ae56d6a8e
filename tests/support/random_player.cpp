/*
 * Drives the game with weighted random actions, in stretches of up to 3500 frames, and after a
 * stretch checks that the player can still get back to the workshop or home, and at times into a
 * race. Nearly all input goes through Do, which notes the action and then plays it as a script;
 * the rest call Note themselves before they touch the engine. All choices draw on the one mRandom,
 * so an added, dropped or reordered draw changes everything that a seed plays afterwards. A
 * failure ends the loops, and Play then prints the last actions.
 */
#include "support/random_player.h"

#include "engine/app/screen.h"
#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/kit/button.h"
#include "engine/object/frame.h"
#include "engine/object/time.h"
#include "engine/object/world.h"
#include "handover/frontend.h"
#include "handover/game_systems.h"
#include "handover/garage.h"
#include "profile/player_profile.h"
#include "support/on_screen.h"
#include "support/played_garage.h"
#include "support/played_map.h"
#include "ui/popups/pop_up_dialogue.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

namespace {

constexpr int kFramesBetweenSenses = 3500;
constexpr size_t kActionsTold = 40;

bool HasFailed() {
  return testing::Test::HasFailure();
}

// The popup manager is asked only once the systems are ready. The helpers below rely on the null
// that comes before that.
Ref<PopUpDialogue> ShownPopUp() {
  return GameSystems::SystemsReady ? PopUpManager::Instance()->PopUpScreenInstance() : nullptr;
}

bool IsAskedToQuit() {
  return ShownPopUp() && ShownPopUp()->GetPopUpID() == PopUpID::QuitApp;
}

// A popup over the race counts as not being at the wheel, so it has to be answered before he
// drives on.
bool IsAtTheWheel() {
  return PlayedGame::CurrentScreen() == ScreenID::Dummy && !ShownPopUp();
}

bool IsBeingIntroduced() {
  return Ask::CurrentObjective() < ObjectiveEnum::CrewRaceFirst;
}

// Nothing is in the way there.
bool IsAtHomeOrInWorkshop() {
  const ScreenKey screen = PlayedGame::CurrentScreen();
  return (screen == ScreenID::Home || screen == ScreenID::Workshop) && !ShownPopUp() &&
         !Ask::IsShowingLoading();
}

std::string Where() {
  const Ref screens = VexaScreenManager::IfThere();
  if (!screens || !GameSystems::SystemsReady) return "starting";
  return Format("{0} ({1} deep)", PlayedCareer::Where(), screens->NumScreensOnStack());
}

// Climbs from the button's own object through its parents. It ends at the whole's object, or at
// null above the root, which means that the button lies elsewhere.
bool IsPartOf(const Button& button, const Component& whole) {
  const SceneObject* object = button.Owner();
  while (object && object != whole.Owner()) object = object->Parent();
  return object != nullptr;
}

std::string Written(Vector2 place) {
  return Format("{0},{1}", RoundToInt(place.x), RoundToInt(place.y));
}

}  // namespace

void RandomPlayer::Play(int frames) {
  // The end is a frame number, not a count of actions. An action is never cut short, so the last
  // one may run past it.
  const uint64_t end = Time::FrameCount() + static_cast<uint64_t>(frames);
  try {
    while (Time::FrameCount() < end && !HasFailed()) {
      // With 5000 frames the first stretch ends after 3500, and the second at the end of the 5000.
      // Frames spent in coming to his senses count, too.
      const uint64_t senses = std::min(end, Time::FrameCount() + kFramesBetweenSenses);
      while (Time::FrameCount() < senses && !HasFailed()) DoAnything();
      // At the end the window is closed wherever he is, as often as not.
      if (!HasFailed() && (Time::FrameCount() < end || mRandom.Range(0, 2) == 0)) ComeToSenses();
    }
  } catch (const std::exception& error) {
    // An exception becomes a test failure here, so that the picture and the list of actions below
    // still come out.
    ADD_FAILURE() << error.what();
  }
  if (!HasFailed()) return;
  mGame.Picture("RandomPlayer-failed");
  std::puts("The last that he did:");
  for (const std::string& action : mLastActions) std::puts(action.c_str());
}

// ---- At random

void RandomPlayer::DoAnything() {
  using Self = RandomPlayer;
  // The weights must add up to 100. The search below dereferences what it finds without a check,
  // and a smaller sum would let a high lot run off the end.
  constexpr std::pair<int, void (Self::*)()> kOutOfAHundred[] = {{28, &Self::ClickButton},
                                                                 {3, &Self::Hammer},
                                                                 {2, &Self::TouchTwoButtons},
                                                                 {2, &Self::Stutter},
                                                                 {1, &Self::ResizeWindow},
                                                                 {4, &Self::HeadForRace},
                                                                 {5, &Self::ClickTwoButtons},
                                                                 {8, &Self::ClickAnywhere},
                                                                 {4, &Self::ClickAndPressKey},
                                                                 {10, &Self::PressKey},
                                                                 {8, &Self::PressEnter},
                                                                 {5, &Self::PressEscape},
                                                                 {6, &Self::Drag},
                                                                 {3, &Self::TurnWheel},
                                                                 {2, &Self::LoseFocus},
                                                                 {1, &Self::Minimise},
                                                                 {1, &Self::TurnClock},
                                                                 {2, &Self::Watch},
                                                                 {1, &Self::StayAway},
                                                                 {4, &Self::PlayProperly}};
  // The question whether to quit is answered before anything is drawn, so no random action can
  // fall on it.
  if (IsAskedToQuit()) return AnswerPopUp();
  // The lot is 0 to 99, and each row takes its weight off until it drops below zero. A lot of 30
  // becomes 2 after ClickButton and -1 after Hammer, so Hammer is chosen.
  int lot = mRandom.Range(0, 100);
  (this->*std::ranges::find_if(kOutOfAHundred, [&](const auto& row) {
            return (lot -= row.first) < 0;
          })->second)();
  // Faults hide in the frames just after a press, and many buttons take no second one so soon.
  mGame.Step(mRandom.Range(0, 3) == 0 ? mRandom.Range(0, 3) : mRandom.Range(3, 30));
  ExpectNoDebts();
}

void RandomPlayer::ClickButton() {
  // Others call this directly, so the question whether to quit is met here again: a random button
  // might be the one that agrees.
  if (IsAskedToQuit()) return PressEscape();
  Do("tap " + Written(AnyButton()));
}

void RandomPlayer::ClickTwoButtons() {
  // Both places are picked before the first tap. If that tap changes the screen, the second still
  // lands where a button used to be.
  const std::string first = Written(AnyButton()), second = Written(AnyButton());
  Do("tap " + first);
  if (!IsAskedToQuit()) Do("tap " + second);
}

// Through a change of screen, or the end of a popup, and into what comes after it.
void RandomPlayer::Hammer() {
  // The place is fixed once, so a hammered tap hits the same spot 3 to 24 times, whatever has
  // appeared there meanwhile.
  const std::string scripts[] = {"tap " + Written(AnyButton()), "key Return", "key Escape"};
  const std::string& script = scripts[mRandom.Range(0, 3)];
  for (int times = mRandom.Range(3, 25); times > 0 && !IsAskedToQuit(); --times) Do(script);
}

// With two fingers, which leave in the same frame.
void RandomPlayer::TouchTwoButtons() {
  const Vector2 places[] = {AnyButton(), AnyButton()};
  Note(Format("touches {0} and {1}", Written(places[0]), Written(places[1])));
  // Both fingers go down before the first step, and both go up before the second, so the game sees
  // them held together in between.
  for (const auto kind : {InputEvent::Kind::FingerDown, InputEvent::Kind::FingerUp}) {
    for (const int finger : {0, 1}) Input::Report({kind, finger, places[finger]});
    mGame.Step(2);
  }
}

void RandomPlayer::ClickAnywhere() {
  Do("tap " + Written(AnyPlace()));
}

// Both arrive in one frame.
void RandomPlayer::ClickAndPressKey() {
  const std::string place = Written(AnyButton()), key = mRandom.Range(0, 2) == 0 ? "Escape" : "Return";
  // With 5 drawn, for instance, the script is "press 100,200", "+5 release", "key Return": the key
  // belongs to the moment of the release, not of the press.
  Do(Format("press {0}\n+{1} release\nkey {2}", place, mRandom.Range(1, 20), key));
}

void RandomPlayer::PressKey() {
  const std::string key = EnumName(AnyKey());
  // The text is the first letter of the key's name, so LeftArrow comes with an L.
  Do(Format("key down {0}\ntext {1}\n+{2} key up {0}", key, key.front(), mRandom.Range(1, 20)));
}

void RandomPlayer::Drag() {
  const std::string from = mRandom.Range(0, 2) == 0 ? Written(AnyButton()) : Written(AnyPlace()),
                    to = Written(AnyPlace());
  Do(Format("{0} {1} {2}", mRandom.Range(0, 3) == 0 ? "drag" : "flick", from, to));
}

void RandomPlayer::TurnWheel() {
  const std::string place = Written(AnyPlace());
  Do(Format("move {0}\nwheel {1}", place, mRandom.Range(-3, 4)));
}

void RandomPlayer::LoseFocus() {
  Note("goes to another window");
  Frame::SetFocus(false);
  mGame.Step(mRandom.Range(1, 40));
  Frame::SetFocus(true);
}

void RandomPlayer::Minimise() {
  // One time in four the absence may be as long as 99999 s, which is more than 27 hours; otherwise
  // it stays below 100 s.
  const int seconds = mRandom.Range(0, 4) == 0 ? mRandom.Range(0, 100000) : mRandom.Range(0, 100);
  Note(Format("minimises the window for {0} s", seconds));
  // Focus goes before the pause and comes back after it, and the time passes while the game is
  // paused.
  Frame::SetFocus(false);
  Frame::SetPaused(true);
  mGame.LeaveFor(seconds);
  Frame::SetPaused(false);
  Frame::SetFocus(true);
}

void RandomPlayer::TurnClock() {
  static constexpr std::array kHours = {1, 24, 365 * 24, 60 * 365 * 24};
  // The shift is added to what the clock says now, so several turns pile up. The largest is 60
  // years of 365 days, either way.
  const int hours = mRandom.Pick(kHours) * (mRandom.Range(0, 2) == 0 ? 1 : -1);
  Note(Format("turns the computer's clock by {0} h", hours));
  DeviceClock::Set(DeviceClock::UtcNow().AddHours(hours));
}

void RandomPlayer::ResizeWindow() {
  static constexpr std::array kSizes = {"960x720", "1280x720", "1280x720", "1680x720", "1920x1080"};
  Do(Format("resize {0}", mRandom.Pick(kSizes)));
}

void RandomPlayer::Stutter() {
  Note("has a busy computer");
  // Runs the frames directly, each with its own length between a millisecond and half a second,
  // instead of the even steps of mGame.
  for (int frames = mRandom.Range(1, 10); frames > 0; --frames)
    Frame::Run(static_cast<double>(mRandom.Range(0.001f, 0.5f)));
}

void RandomPlayer::Watch() {
  Note("watches");
  mGame.Step(mRandom.Range(30, 180));
}

void RandomPlayer::StayAway() {
  const int seconds = mRandom.Range(10, 1000);
  Note(Format("stays away for {0} s", seconds));
  mGame.LeaveFor(seconds);
}

void RandomPlayer::PlayProperly() {
  // A race comes first. TakeStep is used only during the introduction with no popup up; in all
  // other cases Return has to do.
  if (IsAtTheWheel()) return Drive();
  if (!GameSystems::SystemsReady || ShownPopUp() || !IsBeingIntroduced()) return PressEnter();
  Note("does what the game asks");
  try {
    // A step throws when it doesn't find what it expects, which is normal after random presses.
    // Caught here, it doesn't reach Play, where it would fail the test.
    mCareer.TakeStep();
  } catch (const std::exception& missing) {  // his own: the game's errors end in its log
    Note(Format("finds that the screen has changed: {0}", missing.what()));
  }
}

// By chance alone he would hardly ever leave the menus.
void RandomPlayer::HeadForRace() {
  for (int steps = mRandom.Range(1, 8); steps > 0 && !IsAtTheWheel(); --steps) {
    StepTowardsRace();
    mGame.Wait(0.8f);
  }
}

void RandomPlayer::StepTowardsRace() {
  Note("heads for a race");
  // The order matters: a popup or a zoomed-in garage is dealt with before the screen beneath. On
  // the map an active race button comes before the pin, so that one call picks the event and a
  // later one starts it. Elsewhere Return and Escape take turns by chance.
  const ScreenKey screen = PlayedGame::CurrentScreen();
  const Ref map = PlayedMap::Screen();
  if (ShownPopUp())
    AnswerPopUp();
  else if (Ask::IsGarageZoomedIn())
    PressEscape();
  else if (screen == ScreenID::Workshop)
    PlayedGarage(mGame).PressTile(WorkshopScreen::MenuItems::Race);
  else if (map && map->eventPane()->RaceButton->IsActive())
    PlayedMap(mGame).Tap(*map->eventPane()->RaceButton->Owner());
  else if (const Ref pin = PlayedMap::Pin(eRaceEventKind::RegulationRace))
    PlayedMap(mGame).Tap(*pin->Owner());
  else if (screen == ScreenID::Home || screen == ScreenID::League || screen == ScreenID::PlayerList ||
           mRandom.Range(0, 2) == 0)
    PressEnter();
  else
    PressEscape();
}

// ---- In his senses

// A workshop in which nothing answers would be no way out, so at times he goes on from there.
void RandomPlayer::ComeToSenses() {
  Note("comes to his senses");
  Insist("to the workshop or home", IsAtHomeOrInWorkshop, &RandomPlayer::TryWayOut);
  if (mRandom.Range(0, 2) == 0) Insist("to a race", IsAtTheWheel, &RandomPlayer::TryWayToRace);
}

void RandomPlayer::Insist(const char* goal, bool (*isThere)(), void (RandomPlayer::*tryIt)(int)) {
  constexpr int kMostAttempts = 300;
  for (int attempt = 0; attempt < kMostAttempts && !HasFailed(); ++attempt) {
    // The wait comes before the check, so that the last attempt has had time to take effect.
    mGame.Wait(0.7f);
    if (isThere()) return ExpectNoDebts();
    (this->*tryIt)(attempt);
  }
  if (!HasFailed()) ADD_FAILURE() << "there is no way " << goal << " from " << Where();
}

void RandomPlayer::TryWayToRace(int attempt) {
  constexpr int kPatience = 20;
  // This falls on attempts 19, 39, 59 and so on. From attempt 21 on, a random button is pressed
  // one time in three, in case the straight way is blocked.
  if (attempt % kPatience == kPatience - 1) StayAway();  // for fuel
  if (attempt > kPatience && mRandom.Range(0, 3) == 0)
    ClickButton();
  else if (IsBeingIntroduced() && !ShownPopUp() && mRandom.Range(0, 4) > 0)
    PlayProperly();
  else
    StepTowardsRace();
}

// He goes back. Where that doesn't help he does what he is told, and at last tries what else there is.
void RandomPlayer::TryWayOut(int attempt) {
  // Without a popup or a race, attempts 0 to 9 are all Escape. Attempts 10 to 19 are Escape one
  // time in three and otherwise PlayProperly. From 20 on, Escape, PlayProperly and a random button
  // are equally likely.
  constexpr int kPatience = 20;
  if (ShownPopUp())
    AnswerPopUp();
  else if (IsAtTheWheel())
    Drive();
  else if (attempt < kPatience / 2 || mRandom.Range(0, 3) == 0)
    PressEscape();
  else if (attempt < kPatience || mRandom.Range(0, 2) == 0)
    PlayProperly();
  else
    ClickButton();
}

void RandomPlayer::AnswerPopUp() {
  if (IsAskedToQuit()) return PressEscape();
  if (mRandom.Range(0, 3) == 0) return PressEnter();
  ClickButton();
}

void RandomPlayer::Drive() {
  Note("drives");
  // One race in four is driven badly, so that lost races are likely to turn up, too.
  mCareer.Race.How = mRandom.Range(0, 4) == 0 ? Driving::Badly : Driving::Well;
  EXPECT_TRUE(mCareer.Race.DriveUntil([] { return !IsAtTheWheel(); })) << "the race doesn't end";
  // TakeStep uses the same mCareer, so the bad driving mustn't outlast this race.
  mCareer.Race.How = Driving::Well;
}

// ---- His hands

Vector2 RandomPlayer::AnyPlace() {
  return {mRandom.Range(0, Screen::Width()), mRandom.Range(0, Screen::Height())};
}

// Mostly one of the popup, while there is one, and seldom one of the top bar: it is everywhere, and leads away.
Vector2 RandomPlayer::AnyButton() {
  // The popup is preferred four times in five. In the fifth, buttons beneath it can be hit as
  // well.
  const Ref popUp = mRandom.Range(0, 5) > 0 ? ShownPopUp() : nullptr;
  const Ref bar = GameSystems::SystemsReady && mRandom.Range(0, 12) > 0 ? CommonUI::Instance() : nullptr;
  std::vector<Vector2> places;
  for (const Button* button : World::FindAll<Button>()) {
    if (button->State() == ButtonState::Disabled) continue;
    // With a popup chosen, only its own buttons count and the bar plays no part. Without one,
    // everything but the bar's buttons counts, or everything when the bar is null.
    if (popUp ? !IsPartOf(*button, *popUp) : bar && IsPartOf(*button, *bar)) continue;
    if (const auto place = PlaceOf(*button)) places.push_back(*place);
  }
  // A screen without a usable button still gets a tap, somewhere.
  return places.empty() ? AnyPlace() : mRandom.Pick(places);
}

Key RandomPlayer::AnyKey() {
  using enum Key;
  // Repeats are weights: the right arrow has 3 chances in 14, the left one 2. Return and Escape
  // are missing because they have rows of their own in DoAnything.
  static constexpr std::array kKeys = {LeftArrow, LeftArrow, RightArrow, RightArrow, RightArrow,
                                       UpArrow,   DownArrow, Space,      Tab,        Backspace,
                                       P,         A,         Alpha7,     KeypadEnter};
  return mRandom.Pick(kKeys);
}

void RandomPlayer::Do(const std::string& script) {
  std::string line = script;
  std::ranges::replace(line, '\n', ';');
  // Noted before it is played, so that an action that crashes the game is already in the list and
  // the trace.
  Note(line);
  mGame.Play(script);
}

void RandomPlayer::Note(const std::string& action) {
  mLastActions.push_back(Format("  frame {0}, {1}: {2}", Time::FrameCount(), Where(), action));
  if (mLastActions.size() > kActionsTold) mLastActions.pop_front();
  if (!std::getenv("VEXA_TRACE")) return;
  std::puts(mLastActions.back().c_str());
  // Without the flush, the last lines could be lost in the buffer when the game crashes.
  std::fflush(stdout);
}

void RandomPlayer::ExpectNoDebts() const {
  const PlayerProfile* player = PlayerProfile::Active();
  // Early in the start there may be no active profile, and then there is nothing to check.
  if (!player) return;
  EXPECT_GE(player->GetCurrentCash(), 0);
  EXPECT_GE(player->GetCurrentGold(), 0);
  EXPECT_GE(player->GetFuel(), 0);
}
