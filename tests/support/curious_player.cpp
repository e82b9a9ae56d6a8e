/*
 * Tries out the controls on the screen, each in two forked copies of the game: one calls the
 * control's method, the other clicks it with the mouse. Afterwards each copy describes the game as
 * text, hands that back through a file, and ends; the two texts must match. The played game calls
 * LookAround through a hook that lives as long as this object. In the game itself nothing moves on
 * meanwhile, so both copies start from the same moment.
 */
#include "support/curious_player.h"

#include <sys/wait.h>
#include <unistd.h>

#include "engine/base/file.h"
#include "engine/input/input.h"
#include "engine/kit/button.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/frame.h"
#include "engine/object/world.h"
#include "handover/frontend.h"
#include "handover/game_systems.h"
#include "handover/garage.h"
#include "profile/player_profile.h"
#include "race_scene/hud/controls/hud_button.h"
#include "support/on_screen.h"
#include "support/played_career.h"
#include "ui/controls/runtime_button.h"
#include "ui/input/input_owner.h"
#include "ui/lists/pressable_list_item.h"
#include "ui/popups/bubble_message.h"

namespace {

bool IsSeen(const UiPiece* piece) {
  return piece->IsShown() && piece->Tint.A > 0.1f;
}

// The whole control, of which the button may be an invisible part.
const SceneObject& WholeOf(const Button& button) {
  // A list row comes before a runtime button, so a button inside a row stands for the whole row.
  if (const Ref item = button.Owner()->GetAbove<PressableListItem>()) return *item->Owner();
  if (const Ref control = button.Owner()->GetAbove<RuntimeButton>()) return *control->Owner();
  return *button.Owner();
}

bool IsSeen(const Button& button) {
  return std::ranges::any_of(WholeOf(button).GetAllBelow<UiPiece>(),
                             [](const UiPiece* piece) { return IsSeen(piece); });
}

// Bubbles go with any click.
std::string AllTexts() {
  std::vector<std::string> texts;
  for (const TextSprite* text : World::FindAll<TextSprite>()) {
    if (!IsSeen(text) || text->Text.empty() || text->Owner()->GetAbove<BubbleMessage>()) continue;
    const Vector3 place = text->Owner()->Position();
    // Places are rounded to tenths, so 1.26 becomes 13 and a tiny drift makes no difference.
    texts.push_back(Format("{0} at {1},{2}", text->Text, RoundToInt(place.x * 10), RoundToInt(place.y * 10)));
  }
  // Sorted, so that the order in which the world lists its objects doesn't matter.
  std::ranges::sort(texts);
  std::string all;
  for (const std::string& text : texts) all += text + "\n";
  return all;
}

std::string WhatIsThere() {
  // The broad facts come first, so the first difference found names a wrong screen before a wrong
  // label.
  std::string all = PlayedCareer::Where() + "\n" + VexaScreenManager::Instance()->DumpStack() + "\n";
  if (const PlayerProfile* player = PlayerProfile::Active())
    all += Format("{0} cash, {1} gold, {2} fuel, in {3}\n", player->GetCurrentCash(),
                  player->GetCurrentGold(), player->GetFuel(), player->CurrentlySelectedCarDBKey());
  return all + (Ask::IsGarageZoomedIn() ? "closely\n" : "") + AllTexts();
}

int CountFailures() {
  // A failed check adds a part and a passed EXPECT adds none, so a growing count means a failure.
  // It needs a running test, as there is no current test info outside one.
  return testing::UnitTest::GetInstance()->current_test_info()->result()->total_part_count();
}

// Compares line by line; a missing line reads as "nothing". "a, b" on two lines against "a" alone
// gives "b" instead of "nothing". An empty answer means that they are equal.
std::string FirstDifference(const std::string& one, const std::string& other) {
  const std::vector<std::string> left = Split(one, "\n"), right = Split(other, "\n");
  for (size_t line = 0; line < std::max(left.size(), right.size()); ++line) {
    const std::string a = line < left.size() ? left[line] : "nothing",
                      b = line < right.size() ? right[line] : "nothing";
    if (a != b) return Format("\"{0}\" instead of \"{1}\"", a, b);
  }
  return "";
}

}  // namespace

CuriousPlayer::CuriousPlayer(PlayedGame& game) : mGame(game) {
  // The hook holds this object's address, so the destructor must clear it, and the game must
  // outlive this object.
  game.LooksAround = [this] { LookAround(); };
}

CuriousPlayer::~CuriousPlayer() {
  mGame.LooksAround = nullptr;
}

void CuriousPlayer::LookAround() {
  if (!GameSystems::SystemsReady || Ask::IsShowingLoading()) return;
  for (Button* control : ControlsInSight()) {
    // The name contains objective, screen and popup title, so the same control is tried again when
    // one of these changes.
    const std::string name = Format("{0} {1}", PlayedCareer::Where(), WholeOf(*control).Path());
    if (mTried.insert(name).second) Try(*control);
  }
}

// The pedals of a race act while they are held. What a popup covers isn't meant to answer.
std::vector<Button*> CuriousPlayer::ControlsInSight() const {
  std::vector<Button*> controls;
  for (Button* button : World::FindAll<Button>())
    if (button->State() != ButtonState::Disabled && WhoHasInput(*button) == WhoHasInput() &&
        PlaceOf(*button) && IsSeen(*button) && !button->Owner()->GetAbove<HUDButton>())
      controls.push_back(button);
  return controls;
}

void CuriousPlayer::Try(Button& control) {
  ++Clicked;
  const std::string called = AfterCall(control), clicked = AfterClick(control);
  EXPECT_EQ(FirstDifference(clicked, called), "")
      << "a click on " << control.Path() << ", " << PlayedCareer::Where();
}

std::string CuriousPlayer::AfterClick(const Button& control) {
  return InACopy([&] {
    // Pressed for six frames, with a slight slip of the hand after three, which should still be a
    // click.
    const Vector2 place = *PlaceOf(control);
    Input::Report({InputEvent::Kind::MouseDown, 0, place});
    mGame.Step(kHeldFor / 2);
    Input::Report({InputEvent::Kind::MouseMove, place + Vector2(2, -1)});
    mGame.Step(kHeldFor / 2);
    Input::Report({InputEvent::Kind::MouseUp, 0, place + Vector2(2, -1)});
    mGame.Step(1 + kThenWaits);
  });
}

std::string CuriousPlayer::AfterCall(Button& control) {
  return InACopy([&] {
    // The mouse takes the same path over the same number of frames as in AfterClick, but with no
    // button down. So hovering and running animations can't make a difference.
    const Vector2 place = *PlaceOf(control);
    Input::Report({InputEvent::Kind::MouseMove, place});
    mGame.Step(kHeldFor / 2);
    Input::Report({InputEvent::Kind::MouseMove, place + Vector2(2, -1)});
    mGame.Step(kHeldFor / 2);
    // The handler may be called in each frame of the wait; the flag lets it act in the first
    // alone.
    bool isDue = true;
    Frame::Clicks.Add(nullptr, [&] {
      if (!std::exchange(isDue, false)) return;
      const Ref item = control.Owner()->GetAbove<PressableListItem>();
      item ? item->Press() : control.Click();
    });
    mGame.Step(1 + kThenWaits);
  });
}

// What it saves goes to a folder of its own.
std::string CuriousPlayer::InACopy(const std::function<void()>& act) {
  // Settled before the fork, so the copy still writes where the parent reads, after it has moved
  // to its own data folder.
  const std::string told = DataFolder() + "/told-by-a-copy";
  const int failures = CountFailures();
  // Otherwise text still in the buffers would be printed by both processes.
  std::fflush(nullptr);
  const pid_t process = fork();
  if (process == 0) {
    SetDataFolder(DataFolder() + "/copy");
    std::string seen;
    try {
      act();
      seen = WhatIsThere();
    } catch (const std::exception& error) {
      // An exception becomes the text to compare, and doesn't unwind into the test code, which
      // would then run on in the copy.
      seen = error.what();
    }
    WriteFile(told, seen);
    std::fflush(nullptr);
    // Ends without exit handlers or static destructors, which belong to the parent. The status is
    // 1 if the copy has added failures to those it was born with.
    _exit(CountFailures() > failures);
  }
  // Starts as a failure, in case waitpid doesn't fill it in.
  int status = -1;
  waitpid(process, &status, 0);
  EXPECT_EQ(status, 0) << "the game has failed in a copy, " << PlayedCareer::Where();
  return ReadFile(told).value_or("");
}
