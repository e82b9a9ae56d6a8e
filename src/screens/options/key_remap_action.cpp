/*
 * Lets the player give one action another key, in one row of the options. Remap arms the row,
 * waits for a key and asks again until it is acceptable, then settles clashes with the rows below
 * and saves. Rows count in the order of the Action enum: those above keep their keys, and those
 * below give way. OnFrame shows the current key and makes it blink while the row is armed.
 */
#include "screens/options/key_remap_action.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "texts/localisation_manager.h"

COMPONENT(KeyRemapAction)

using Action = KeyMappings::Action;

void KeyRemapAction::Init(Action action) {
  mAction = action;
  ActionText->Text = LocalisationManager::Format("TEXT_KEY_REMAPPING_ACTION",
                                                 LocalisationManager::Translate("TEXT_" + EnumName(action)));
  SetArmed(false);
}

void KeyRemapAction::SetArmed(bool armed) {
  constexpr Colour kAtRest{0.62f, 0.66f, 0.72f};
  // Zero means at rest, so an armed row starts from 1, which is also a phase that shows the key.
  mFlashTimer = armed ? 1 : 0;
  ActionText->Tint = KeyText->Tint = armed ? Colours::White : kAtRest;
  Highlight->SetActive(armed);
}

Routine KeyRemapAction::Remap() {
  const Ref keys = KeyMappings::Instance();
  const Key former = keys->GetMapping(mAction);
  SetArmed(true);
  for (;;) {
    co_await keys->RemapAction(mAction);
    AudioManager::PlaySound(AudioEvent::Frontend_Forward);
    const bool isTheWayBack = keys->GetMapping(mAction) == Key::Escape && mAction != Action::PAUSE;
    if (!isTheWayBack && !DoesClashWithPreviousMappings()) break;
    // The refused key is already in the mappings, so the former one is put back before the next
    // try.
    keys->SetMapping(mAction, former);
  }
  // Runs before the mappings are written, so that a swapped row below is saved too.
  HandOn(former);
  keys->WriteMappings();  // however he leaves, he keeps the keys that he has chosen so far
  SetArmed(false);
}

bool KeyRemapAction::DoesClashWithPreviousMappings() const {
  const KeyMappings& keys = *KeyMappings::Instance();
  for (int above = 0; above < static_cast<int>(mAction); ++above)
    if (keys.GetMapping(static_cast<Action>(above)) == keys.GetMapping(mAction)) return true;
  return false;
}

// A row below that had the new key gets the old one: who leaves now has no key that does two things.
void KeyRemapAction::HandOn(Key freed) const {
  KeyMappings& keys = *KeyMappings::Instance();
  for (int below = static_cast<int>(mAction) + 1; below < static_cast<int>(Action::COUNT); ++below)
    if (keys.GetMapping(static_cast<Action>(below)) == keys.GetMapping(mAction))
      keys.SetMapping(static_cast<Action>(below), freed);
}

void KeyRemapAction::OnFrame() {
  if (mFlashTimer != 0) mFlashTimer += 4 * Time::Delta();
  // Odd whole numbers show the key and even ones hide it. At 4 a second, 1 to 2 is a quarter of a
  // second shown, and 2 to 3 a quarter hidden.
  const bool isShown = mFlashTimer == 0 || TruncateToInt(mFlashTimer) % 2 == 1;
  KeyText->Text = isShown ? KeyMappings::Instance()->GetMappingString(mAction) : "";
}
