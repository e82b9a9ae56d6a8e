/*
 * Keeps a row of choices, moves the highlight along it with the arrow keys and runs the chosen
 * callback on Enter.
 */
#include "screens/shop/choice_by_keys.h"

#include <algorithm>

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "engine/kit/sprite.h"
#include "ui/input/desk_keys.h"

void ChoiceByKeys::Add(Sprite* highlight, const Callback<>& take) {
  mChoices.push_back({highlight, take});
}

void ChoiceByKeys::Follow() {
  if (mChoices.empty()) return;
  if (const int step = DeskKeys::TakeAcross(InputOwner::PopUp)) {
    const int last = static_cast<int>(mChoices.size()) - 1;
    // Among three, a first step of +1 picks place 2 and of -1 place 0; later steps stop at the
    // ends.
    mChosen = mChosen ? std::clamp(*mChosen + step, 0, last) : step < 0 ? 0 : last;
    for (int place = 0; const Choice& choice : mChoices) choice.Highlight->SetShown(place++ == mChosen);
  }
  if (!mChosen || !DeskKeys::TakeEnter(InputOwner::PopUp)) return;
  AudioManager::PlaySound(AudioEvent::Frontend_Forward);
  mChoices[static_cast<size_t>(*mChosen)].Take();
}
