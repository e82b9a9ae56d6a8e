/*
 * Leads the player through online play in steps: an objective waits for its screen, explains with
 * a popup or points with a hint, and completes when the awaited step is taken. Control comes in
 * through ScreenHasChanged and, for the race steps, through the player list, race result and
 * respect hooks. The mDisplayed flags go through IsFirstTime, so a popup comes once until Reset
 * clears its flag.
 */
#include "objectives/online_objectives.h"

#include "engine/base/text.h"
#include "guidance/objective_manager.h"
#include "handover/online.h"
#include "objectives/objective_map.h"
#include "offers/pop_up_database.h"
#include "online/multiplayer_utils.h"
#include "online/seasons/season_server_database.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(ObjectiveUnlockMultiplayer)
COMPONENT(ObjectivePressOnlineWorld)
COMPONENT(ObjectivePressOnlineNext)
COMPONENT(ObjectiveCompleteMultiplayerRace)
COMPONENT(ObjectiveWinMultiplayerRace)

void OnlineObjective::VerazazSays(const char* topic, const Callback<>& onDismissed) {
  // The topic UNLOCKED gives TEXT_POPUPS_MULTIPLAYER_UNLOCKED_TITLE and the same with BODY, so a
  // new topic needs both texts.
  const auto text = [&](const char* part) { return Format("TEXT_POPUPS_MULTIPLAYER_{0}_{1}", topic, part); };
  Show(PopUpDatabase::Common.NewStargazerPopup(text("TITLE"), text("BODY")), onDismissed);
}

void OnlineObjective::OnStart() {
  // While online play is disabled the step's record is taken out of the profile, so steps that
  // wait for it through After don't find it. Without an active profile there is nothing to change.
  if (MultiplayerUtils::DisableMultiplayer && PlayerProfile::Active())
    std::erase(Player().ObjectivesCompleted, Rule().UID);
}

// ---- In the workshop

void ObjectiveUnlockMultiplayer::ScreenHasChanged(ScreenKey newScreen) {
  if (newScreen != ScreenID::Workshop) return;
  VerazazSays("UNLOCKED", {this, &ObjectiveUnlockMultiplayer::Unlock});
  Log::AnEvent(Events::PssstKid);
}

void ObjectiveUnlockMultiplayer::Unlock() {
  ObjectiveCompleted();
  Log::AnEvent(Events::OkVerazaz);
  // The workshop is already shown, so no screen change would start the next objective; it is told
  // here. Completing comes first, so that the current objective is no longer this one.
  if (Objective* first = ObjectiveManager::Instance()->CurrentMultiplayerObjective())
    first->ScreenHasChanged(ScreenID::Workshop);
}

void ObjectivePressOnlineWorld::Reset() {
  mHint.Dismiss();
  mButtonHandled = false;
}

void ObjectivePressOnlineWorld::ScreenHasChanged(ScreenKey newScreen) {
  if (newScreen != ScreenID::Workshop || Rule().CompletionState() == eObjectiveState::Disabled) return;
  auto* workshop = VexaScreenManager::Live<WorkshopScreen>();
  // With no workshop to point at, the step completes instead of holding up those after it.
  if (!workshop) return ObjectiveCompleted();
  workshop->ModeSwitchToMultiplayer.Add(this, &ObjectivePressOnlineWorld::OnModeSwitch);
  SceneObject* button = workshop->ModeSwitchButton();
  mHint.Below(Vector3(0), "TEXT_MULTIPLAYER_BUTTON_TOOLTIP", 0.05f);
  mHint.FixTo(button->Parent(), button->LocalPosition() + Vector3(0, -0.17f, 0));
}

void ObjectivePressOnlineWorld::OnModeSwitch(bool isMultiplayer) {
  // A switch back to the other garage doesn't count, and a second switch within the 0.7 seconds
  // must not start another routine, which would complete the step twice.
  if (!isMultiplayer || !IsFirstTime(mButtonHandled)) return;
  mHint.Kill();
  StartRoutine(CompleteSoon());
}

Routine ObjectivePressOnlineWorld::CompleteSoon() {
  co_await Seconds(0.7f);
  Log::AnEvent(Events::TapGoOnline);
  ObjectiveCompleted();
}

void ObjectivePressOnlineNext::ScreenHasChanged(ScreenKey newScreen) {
  mHint.Dismiss();
  // Reaching the map counts, whether or not he used the tile.
  if (newScreen == ScreenID::CareerModeMap) {
    Log::AnEvent(Events::TapsGarageNextToOnline);
    ObjectiveCompleted();
  } else if (newScreen == ScreenID::Workshop) {
    if (!VexaScreenManager::Live<WorkshopScreen>()) return ObjectiveCompleted();
    mHint.AboveTile(WorkshopScreen::MenuItems::Race, "TEXT_TAP_TO_GOTO_MAP", 1);
  }
}

// ---- The first race

void ObjectiveCompleteMultiplayerRace::ScreenHasChanged(ScreenKey newScreen) {
  // The map is used outside online play too, so nothing happens there until the garage is in
  // multiplayer mode.
  if (!Handover::GarageInMultiplayerMode) return;
  if (newScreen == ScreenID::CareerModeMap) return OnMap();
  mHint.Dismiss();
  // The screen is tested before the flag; the other way round, any other screen would use up the
  // popup.
  if (newScreen != ScreenID::League || !IsFirstTime(mDisplayedLeaguePopup)) return;
  VerazazSays("TUTORIAL_LEAGUE_INTRO_1", Logs(Events::LeagueOK));
  Log::AnEvent(Events::LeagueIntro);
}

void ObjectiveCompleteMultiplayerRace::OnMap() {
  // Without an active season the flag stays unused, so the popup can still come on a later visit.
  if (!SeasonServerDatabase::IsAnySeasonActive() || !IsFirstTime(mDisplayedMapPopup)) return;
  VerazazSays("MAP_DISPLAYED", Logs(Events::FreeEntryOK));
  Log::AnEvent(Events::TapsMultiplayer);
  ObjectiveMap::PointAtRaceButton(mHint, "TEXT_MULTIPLAYER_GO_RACE_TOOLTIP");
}

bool ObjectiveCompleteMultiplayerRace::OnReceivedPlayerList() {
  // True comes only from the call that puts up the popup.
  if (!IsFirstTime(mDisplayedListPopup)) return false;
  VerazazSays("TUTORIAL_PLAYER_LIST_INTRO", Logs(Events::PlayerlistOK));
  Log::AnEvent(Events::GoRaceMP);
  return true;
}

// A lost race completes this step as well; winning is left to the next objective.
void ObjectiveCompleteMultiplayerRace::RaceResultCheck(bool) {
  ObjectiveCompleted();
  mHint.Dismiss();
}

// ---- The first win

void ObjectiveWinMultiplayerRace::ScreenHasChanged(ScreenKey newScreen) {
  if (Player().Online().OnlineRacesWon <= 0) return;
  if (newScreen == ScreenID::PlayerList && IsFirstTime(mDisplayedImprovePopup))
    VerazazSays("TUTORIAL_IMPROVE", Logs(Events::NextOpponent, Completes()));
  // Reaching the map or workshop completes the step even if the popup on the player list never
  // came.
  if (newScreen == ScreenID::CareerModeMap || newScreen == ScreenID::Workshop) ObjectiveCompleted();
}

bool ObjectiveWinMultiplayerRace::ExplainRespect(const Callback<>& onDismissed) {
  // Before the first win the flag isn't used up. When this returns false, onDismissed is dropped
  // and the caller has to go on by itself.
  if (Player().Online().OnlineRacesWon <= 0 || !IsFirstTime(mDisplayedRespectPopup)) return false;
  VerazazSays("TUTORIAL_RESPECT", onDismissed);
  return true;
}
