/*
 * Queues pop-ups that nobody asked for and shows them one at a time. Await puts them in gWaiting;
 * at the end of each frame's input LetNextCome moves the first suitable one to gShown, if Now says
 * that nobody has the player's attention. It stays there until it is closed, or goes back when it
 * is displaced.
 */
#include "ui/attention.h"

#include <algorithm>
#include <deque>

#include "engine/object/frame.h"
#include "handover/frontend.h"
#include "handover/online.h"
#include "profile/player_profile_manager.h"
#include "ui/input/input_owner.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/base_screen.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/vexa_screen_manager.h"

using Attention::Holder;
using Attention::Interruption;

namespace {

using Scene = SceneLoadManager::Scene;

std::deque<Interruption> gWaiting;
std::optional<Interruption> gShown;  // until it is answered

bool IsRacing(ScreenKey screen) {
  return Ask::IsMapStartingRace() ||
         (SceneLoadManager::IsIn(Scene::Race) && (screen == ScreenID::Dummy || screen == ScreenID::Pause));
}

bool SaysTheSame(const PopUp& one, const PopUp& other) {
  return one.Title == other.Title && one.BodyText == other.BodyText;
}

// The first in line that fits the current screen. Those meant for other screens keep their place
// and hold nobody up.
std::deque<Interruption>::iterator Next() {
  const Ref screens = VexaScreenManager::IfThere();
  const ScreenKey screen = screens ? screens->CurrentScreen() : ScreenID::Invalid;
  return std::ranges::find_if(
      gWaiting, [=](const Interruption& each) { return each.At == ScreenID::Invalid || each.At == screen; });
}

void LetNextCome() {
  if (gWaiting.empty() || Attention::Now() != Holder::Nobody) return;
  for (auto next = Next(); next != gWaiting.end(); next = Next()) {
    Interruption taken = std::move(*next);
    // It leaves the queue before Holds and the pop-up manager are called, so nothing they add can
    // upset the iterator. One that has lapsed or isn't shown is gone, and the search starts
    // afresh.
    gWaiting.erase(next);
    if ((taken.Holds && !taken.Holds()) || !PopUpManager::Instance()->TryShowPopUp(taken.Says)) continue;
    gShown = std::move(taken);
    return;
  }
}

}  // namespace

AT_START {
  Frame::InputOver.Add(&LetNextCome);  // no screen changes after that, and no press of this frame answers it
  PopUpManager::Displaced.Add(+[](const PopUp&) {
    // At the front, so that it is the first to return.
    if (gShown) gWaiting.push_front(*std::exchange(gShown, std::nullopt));
  });
  PopUpManager::PopUpClosed.Add(+[] { gShown.reset(); });
  PlayerProfileManager::PlayerLeaves.Add(+[] { gWaiting.clear(); });
}

Holder Attention::Now() {
  const Ref screens = VexaScreenManager::IfThere();
  const BaseScreen* screen = screens ? screens->ActiveScreen() : nullptr;
  if ((screens && screens->CurrentState() == ScreenManager::State::SCREEN_WILL_CHANGE) ||
      SceneLoadManager::IsIn(Scene::Loading) || Ask::IsShowingLoading() || Ask::IsShowingLoadingPanel())
    return Holder::ChangeOfScreen;
  if (screen && IsRacing(screen->ID())) return Holder::Race;
  if (screen && screen->IsShow()) return Holder::Show;
  if (Ask::IsAdvertShowing()) return Holder::Advert;
  const InputOwner input = WhoHasInput();
  if (input == InputOwner::PopUp) return Holder::PopUp;
  // While all input is shut off, a pop-up couldn't be answered.
  if (input == InputOwner::Nobody) return Holder::Show;
  return input == InputOwner::Typing || input == InputOwner::KeyChoice ? Holder::Typing : Holder::Nobody;
}

bool Attention::IsFree() {
  // Something waiting for another screen doesn't count.
  return Now() == Holder::Nobody && Next() == gWaiting.end();
}

bool Attention::IsFreeForNews() {
  const bool isInFrontend = !SceneLoadManager::IfThere() || SceneLoadManager::IsIn(Scene::Frontend);
  return isInFrontend && !Ask::IsPlayingMultiplayer() && IsFree();
}

void Attention::Await(Interruption interruption) {
  const PopUp* shown = PopUpManager::Instance()->GetCurrentPopUp();
  // Title and body alone decide what is the same; buttons and screen don't.
  if (shown && SaysTheSame(*shown, interruption.Says)) return;
  const auto same = std::ranges::find_if(
      gWaiting, [&](const Interruption& each) { return SaysTheSame(each.Says, interruption.Says); });
  if (same == gWaiting.end())
    gWaiting.push_back(std::move(interruption));
  else
    *same = std::move(interruption);
}
