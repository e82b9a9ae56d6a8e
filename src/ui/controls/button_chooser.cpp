/*
 * Moves a choice among buttons by arrow key and lets Enter reach the chosen one alone. OnFrame
 * takes the arrows, settles which button holds the choice, sets PressedByEnter on that one and
 * clears it on the others, then draws the frame; the button itself takes Enter in its own OnFrame.
 */
#include "ui/controls/button_chooser.h"

#include "audio/audio_manager.h"
#include "engine/kit/button.h"
#include "engine/kit/sprite.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/controls/runtime_button.h"
#include "ui/input/desk_keys.h"

COMPONENT(ButtonChooser)

static bool CanBePressed(const Ref<DummyTextButton>& button) {
  return button && button->Runtime() && button->Runtime()->UIButton()->IsActive();
}

// `chosen` has to be an index into `buttons` unless that list is empty.
void ButtonChooser::Offer(std::vector<Ref<DummyTextButton>> buttons, size_t chosen, bool asksFirst) {
  // Buttons of the last offer may stay on screen and would go on answering Enter.
  for (DummyTextButton* button : mButtons) button->PressedByEnter = false;
  mButtons = std::move(buttons);
  mChosen = chosen;
  mAsksFirst = asksFirst;
}

// While the chosen one is away, the first that is there takes its place.
void ButtonChooser::OnFrame() {
  Get<Sprite>()->Tint.A = 0;
  const auto first = std::ranges::find_if(mButtons, CanBePressed);
  // An empty list ends here too, before mChosen is used as an index.
  if (first == mButtons.end()) return;
  const InputOwner owner = WhoHasInput(*this);
  const int across = DeskKeys::TakeAcross(owner);
  if (const int by = across != 0 ? across : -DeskKeys::TakeUpwards(owner)) Step(by);
  const bool takesEnter = mIsSeen || !mAsksFirst;
  if (!takesEnter && DeskKeys::TakeEnter(owner)) mIsSeen = true;
  // mChosen itself doesn't change here, so the choice returns to its button once that can be
  // pressed again.
  DummyTextButton* chosen = CanBePressed(mButtons[mChosen]) ? mButtons[mChosen] : *first;
  for (DummyTextButton* button : mButtons) button->PressedByEnter = takesEnter && button == chosen;
  if (mIsSeen) Frame(*chosen);
}

// Stops at the ends instead of going round. When no button that way can be pressed the choice
// stays and no sound plays, but the frame shows from now on.
void ButtonChooser::Step(int by) {
  mIsSeen = true;
  const auto step = static_cast<size_t>(by);
  for (size_t next = mChosen + step; next < mButtons.size(); next += step)  // below 0 it wraps, and ends
    if (CanBePressed(mButtons[next])) {
      mChosen = next;
      return AudioManager::PlaySound(AudioEvent::Frontend_MapScroll);
    }
}

void ButtonChooser::Frame(const DummyTextButton& button) const {
  constexpr Vector2 kMargin{0.12f, 0.1f};
  const Ref frame = Get<Sprite>();
  const Vector2 size = (button.Runtime()->Size() + kMargin) * Vector2(button.Owner()->Scale());
  frame->SetSize(size.x, size.y);
  frame->Tint.A = 1;
  Owner()->SetPosition(button.Owner()->Position() - Vector3(0, 0, 0.02f));
}
