/*
 * Chooses who speaks around a career race, and builds the popup. Each PreRace or PostRace first
 * sorts out the events that do not concern it, then picks texts by tier and outcome, and passes
 * them with the callback to Show. After a race the crews are asked before the ladder, and the
 * first to take the event ends the search. The answers tell whether the event was taken, which is
 * not the same as a popup being on the screen.
 */
#include "race_scene/states/chatter.h"

#include "cars/car_database.h"
#include "engine/base/random.h"
#include "profile/player_profile.h"
#include "race/race_event_info.h"
#include "race_scene/race/pause_game.h"
#include "race_scene/race/race_controller.h"
#include "race_scene/states/crew_chatter.h"
#include "ui/popups/pop_up_dialogue.h"
#include "ui/popups/pop_up_manager.h"

// The text ids count tiers from 1, hence the added one. A value outside the five tiers gives 1, so
// the ids stay within range.
static int NumberOf(eCarTier tier) {
  return tier >= eCarTier::TIER_1 && tier <= eCarTier::TIER_5 ? static_cast<int>(tier) + 1 : 1;
}

// Callers test this before they read the event, as it is what turns away a null one.
static bool IsOfCareer(const RaceEventData* event) {
  return event && event->Parent();
}

static bool Show(PopUp popUp, const std::string& title, const std::string& body,
                 const Callback<>& dismissed) {
  popUp.Title = title;
  popUp.BodyText = body;
  // The callers pass finished text, not ids, and the popup has to be told so.
  popUp.TitleAlreadyTranslated = popUp.BodyAlreadyTranslated = true;
  popUp.ConfirmAction = dismissed;
  return PopUpManager::Instance()->TryShowPopUp(popUp);
}

bool Chatter::PreRace(const Callback<>& dismissed, const RaceEventData* event) {
  return LadderChatter::PreRace(dismissed, event);
}

bool Chatter::PostRace(const Callback<>& dismissed, const RaceEventData* event, bool playerWon) {
  // A crew leader's taunt keeps the official from speaking after the same race.
  return CrewTauntChatter::PostRace(dismissed, event, playerWon) ||
         LadderChatter::PostRace(dismissed, event, playerWon);
}

std::string Chatter::GetCrewLeaderName(eCarTier tier) {
  return Format("TEXT_NAME_CREWLEADER_TIER{0}", NumberOf(tier));
}

std::string Chatter::GetCrewLeaderGraphic(eCarTier tier) {
  return PopUpManager::graphics_crewLeaderTier(NumberOf(tier));
}

// ---- The crews

bool CrewTauntChatter::PostRace(const Callback<>& dismissed, const RaceEventData* event, bool playerWon) {
  // The order matters: the null test inside IsOfCareer has to pass before the next line reads the
  // event.
  if (playerWon || !IsOfCareer(event) || RaceEventInfo::Instance().IsTestRun) return false;
  if (!event->IsCrewRace() && !event->IsBossRace()) return false;

  const int tier = NumberOf(event->Tier);
  PopUp popUp = PopUp::Named("Chatter/CrewLeader");
  popUp.Graphic = PopUpManager::GetAdvisorTexture(Chatter::GetCrewLeaderGraphic(event->Tier));
  popUp.ImageCaption = Chatter::GetCrewLeaderName(event->Tier);
  popUp.BossTier = tier;
  // The result of Show is not used: a lost crew or boss race counts as taken even if the popup was
  // turned down. An event that is both gets the crew's words.
  if (event->IsCrewRace())
    Show(popUp, CrewChatter::GetCrewLostRaceTitle(tier), CrewChatter::GetCrewLostRace(tier), dismissed);
  else
    Show(popUp, CrewChatter::GetBossLoseRaceTitle(tier), CrewChatter::GetBossLoseRace(tier), dismissed);
  return true;
}

// ---- The ladder

static bool HasOfficial(const RaceEventData& event) {
  return event.IsLadderSemiFinal() || event.IsLadderFinal();
}

// A final with the ending WIN_T2 gives TEXT_CHATTER_LADDER_FINAL_WIN_T2, and a semi-final has SEMI
// in its place.
static std::string LadderText(bool isFinal, const std::string& ending) {
  return Format("TEXT_CHATTER_LADDER_{0}_{1}", isFinal ? "FINAL" : "SEMI", ending);
}

bool LadderChatter::PreRace(const Callback<>& dismissed, const RaceEventData* event) {
  const Ref race = RaceController::IfThere();
  // A restarted race is left out, so the official does not repeat himself on each new try.
  if (!IsOfCareer(event) || !race || race->RaceIsRestart) return false;
  // True here only says that this is the first run of a career race; nothing is shown and nothing
  // is paused.
  if (!HasOfficial(*event)) return true;

  const bool isFinal = event->IsLadderFinal();
  PopUp popUp = PopUp::Named("Chatter/Official");
  popUp.KillAction = dismissed;  // a more urgent one may take its place
  if (!Show(popUp, GetTitle(isFinal), GetPreRace(NumberOf(event->Tier), isFinal), dismissed)) return true;

  // The race is paused only once the popup has an instance. Pausing for one that still waits would
  // stop the race with nothing there to dismiss.
  PopUpDialogue* shown = PopUpManager::Instance()->PopUpScreenInstance();
  if (!shown) return true;  // it waits for a change of screen
  shown->DisableBackground();
  PauseGame::Pause(false);
  return true;
}

bool LadderChatter::PostRace(const Callback<>& dismissed, const RaceEventData* event, bool playerWon) {
  if (!IsOfCareer(event) || !HasOfficial(*event)) return false;
  const bool isFinal = event->IsLadderFinal();
  PopUp popUp = PopUp::Named("Chatter/Official");
  popUp.Graphic = PopUpManager::GetAdvisorTexture(playerWon ? PopUpManager::graphics_raceOfficialPleased
                                                            : PopUpManager::graphics_raceOfficialWorried);
  Show(popUp, GetTitle(isFinal),
       playerWon ? GetWinRace(NumberOf(event->Tier), isFinal) : GetLoseRace(isFinal), dismissed);
  return true;
}

std::string LadderChatter::GetTitle(bool isFinal) {
  // The same title serves before and after the race, so PostRace shows the PRERACE one too.
  return LocalisationManager::Translate(LadderText(isFinal, "PRERACE_TITLE"));
}

std::string LadderChatter::GetPreRace(int tier, bool isFinal) {
  return LocalisationManager::Translate(LadderText(isFinal, Format("PRERACE_T{0}", tier)));
}

std::string LadderChatter::GetWinRace(int tier, bool isFinal) {
  const std::string id = LadderText(isFinal, Format("WIN_T{0}", tier));
  // The third tier's words have a gap for the short name of the player's current car; the others
  // are translated as they are.
  if (tier != 3) return LocalisationManager::Translate(id);
  return LocalisationManager::Format(
      id, CarDatabase::Instance().GetCarShortName(Player().CurrentlySelectedCarDBKey()));
}

std::string LadderChatter::GetLoseRace(bool isFinal) {
  constexpr int kConsolations = 5;
  const int drawn = GameRandom().Range(1, kConsolations + 1);
  // A repeat moves on by one and wraps: 3 after 3 becomes 4, and 5 after 5 becomes 1. The initial
  // -1 equals no draw, so the first one stands.
  lastUsed = drawn == lastUsed ? drawn % kConsolations + 1 : drawn;
  return LocalisationManager::Translate(LadderText(isFinal, Format("LOSE_{0}", lastUsed)));
}
