/*
 * Leads from the list of online opponents through the choice of a card and the versus screen to a
 * loading race. Cards are tapped in the middle of the area they report, and waits go by the state
 * of the screens, with a limit. List, Cards and Versus look their screens up at each call, because
 * these come and go between frames.
 */
#include "support/played_opponents.h"

#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "screens/loading/loading_screen_manager.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"

void PlayedOpponents::Open() {
  // The event has to be set before the list opens. It is the first of its group, the same one that
  // PlayedOnline::StartRaceAgainst takes.
  const RaceEventGroup& events = *RaceEventDatabase::Instance().EventData()->ZaduVadOvuzaEvents.FirstGroup();
  RaceEventInfo::Instance().PopulateFromRaceEvent(events.RaceEvents.front());
  VexaScreenManager::Instance()->PushScreen(ScreenID::PlayerList);
  mGame.Step();
}

bool PlayedOpponents::ReachCards() {
  // Cards is null until the list is up, so it is asked for first. Cards that take taps may still
  // lie under the loading screen.
  return mGame.StepUntil(
      [] { return Cards() && Cards()->TakesTaps() && !LoadingScreenManager::Instance()->IsShowingLoading(); },
      1500);
}

bool PlayedOpponents::Choose(int slot) {
  TapCard(slot);
  return ReachVersus();
}

bool PlayedOpponents::ReachVersus() {
  return mGame.StepUntil(
      [] {
        return Versus() &&
               Versus()->CurrentState() == MultiplayerVersusScreen::ScreenState::PlayerInteraction;
      },
      1500);
}

bool PlayedOpponents::PressRace() {
  mGame.Tap("RaceButton");
  // Either will do: the screen may already have gone by the time it is looked at.
  return mGame.StepUntil([] { return !Versus() || Versus()->IsReadyToLoad(); }, 60);
}

void PlayedOpponents::TapCard(int slot) {
  TapMiddle(Cards()->ScreenArea(slot));
}

void PlayedOpponents::TapFace(int slot) {
  TapMiddle(Cards()->ProfileScreenArea(slot));
}

void PlayedOpponents::TapMiddle(const Rect& pixels) {
  // An area at X 100 with a width of 50 is tapped at 125.
  mGame.Play(Format("tap {0},{1}", RoundToInt(pixels.X + pixels.Width / 2),
                    RoundToInt(pixels.Y + pixels.Height / 2)));
  mGame.Step(2);
}

Ref<PlayerListScreen> PlayedOpponents::List() {
  // Any other screen on top makes the cast null, and Cards null with it.
  return dynamic_cast<PlayerListScreen*>(VexaScreenManager::Instance()->ActiveScreen());
}

Ref<OpponentCardManager> PlayedOpponents::Cards() {
  return List() ? List()->Owner()->GetBelow<OpponentCardManager>() : nullptr;
}

Ref<MultiplayerVersusScreen> PlayedOpponents::Versus() {
  // The versus screen hangs below the loading screen manager, not on the stack of screens where
  // the list is found.
  return LoadingScreenManager::Instance()->Owner()->GetBelow<MultiplayerVersusScreen>();
}
