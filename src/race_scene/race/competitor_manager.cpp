/*
 * Keeps the race's competitors in one shared list, the player first and any opponent second. Two
 * handlers fill it: one for a race alone or against an AI, the other for a race against a recorded
 * run. What is added first counts as the player, so the order of adding matters. During the race
 * Step passes each fixed update on to the competitors in that order. DestroyCompetitorComponents
 * ends the stepping, and the next Clear allows it again.
 */
#include "race_scene/race/competitor_manager.h"

#include <ranges>

#include "engine/base/at_start.h"
#include "engine/base/log.h"
#include "handover/online.h"
#include "handover/race.h"
#include "metrics/metrics_calculate.h"
#include "race/race_event_info.h"
#include "race_scene/race/ai_competitor.h"
#include "race_scene/race/local_competitor.h"
#include "race_scene/race/network_competitor.h"
#include "race_scene/race/race_car.h"
#include "race_scene/race/race_car_audio.h"
#include "race_scene/race/race_car_visuals.h"
#include "race_scene/race/scene_step_time.h"
#include "visuals/car/car_visuals.h"

static void SetUpCompetitors(eRaceOpponent opponent) {
  CompetitorManager& competitors = *CompetitorManager::Instance();
  competitors.Clear();
  // For a replay the list stays empty here and SetUpReplayRace fills it. That has to come after
  // this call, or Clear would throw its two competitors away.
  if (opponent == eRaceOpponent::Replay) return;
  competitors.AddCompetitor(eRaceCompetitorType::LOCAL_COMPETITOR);
  if (opponent == eRaceOpponent::None) return;
  competitors.AddCompetitor(eRaceCompetitorType::AI_COMPETITOR);
  // The opponent's details come from the current event, so one must have been chosen before.
  competitors.OtherCompetitor()->PlayerInfo->PopulateFromEvent(*RaceEventInfo::Instance().CurrentEvent);
}

static void SetUpReplayRace(const PlayerReplay& replay) {
  auto opponent = std::make_unique<NetworkCompetitor>();
  opponent->LoadReplay(replay);
  CompetitorManager& competitors = *CompetitorManager::Instance();
  competitors.Clear();
  competitors.AddCompetitor(std::make_unique<LocalCompetitor>(true));
  competitors.AddCompetitor(std::move(opponent));
}

AT_START {
  Handover::ReplayChosen.Add(&SetUpReplayRace);
  Handover::CompetitorsNeeded.Add(&SetUpCompetitors);
  Ask::OnlineRivalName.AnswerWith([] {
    const Ref rival = CompetitorManager::Instance()->OtherCompetitor();
    return rival ? rival->PlayerInfo->DisplayName : "Error";
  });
  MetricsCalculate::OpponentCard.AnswerWith([]() -> const PlayerInfo* {
    const Ref rival = CompetitorManager::Instance()->OtherCompetitor();
    return rival ? rival->PlayerInfo.get() : nullptr;
  });
}

Ref<CompetitorManager> CompetitorManager::Instance() {
  static CompetitorManager manager;
  return &manager;
}

void CompetitorManager::Clear() {
  mCompetitors.clear();
  mHasCleanedUp = false;
  Handover::LocalCard.reset();
}

void CompetitorManager::AddCompetitor(std::unique_ptr<RaceCompetitor> competitor) {
  // This must come before the push: afterwards the list is no longer empty and competitor is null.
  if (mCompetitors.empty()) Handover::LocalCard = competitor->PlayerInfo;
  mCompetitors.push_back(std::move(competitor));
}

void CompetitorManager::AddCompetitor(eRaceCompetitorType type) {
  switch (type) {
    case eRaceCompetitorType::LOCAL_COMPETITOR:
      // The leading :: is needed, as inside this class LocalCompetitor is the method.
      return AddCompetitor(std::make_unique<::LocalCompetitor>(false));
    case eRaceCompetitorType::AI_COMPETITOR:
      return AddCompetitor(std::make_unique<AICompetitor>());
    case eRaceCompetitorType::NETWORK_COMPETITOR:
      // He has no run yet: until LoadReplay his grid and race steps do nothing, and
      // ReplayedOpponent gives null.
      return AddCompetitor(std::make_unique<NetworkCompetitor>());
    default:
      LogError("unknown competitor type");
  }
}

Ref<RaceCompetitor> CompetitorManager::At(size_t index) const {
  if (index < mCompetitors.size()) return mCompetitors[index].get();
  return Ref<RaceCompetitor>::Missing(index == 0 ? "LocalCompetitor" : "OtherCompetitor");
}

const NetworkCompetitor* CompetitorManager::ReplayedOpponent() const {
  // An AI opponent fails the cast and gives null, just as a missing one does.
  const auto* opponent =
      mCompetitors.size() > 1 ? dynamic_cast<NetworkCompetitor*>(mCompetitors[1].get()) : nullptr;
  return opponent && opponent->PlaybackReplayData ? opponent : nullptr;
}

std::string CompetitorManager::GetLocalPlayerName() const {
  return LocalCompetitor() ? LocalCompetitor()->PlayerInfo->DisplayName : "";
}

void CompetitorManager::Step(void (RaceCompetitor::*update)()) {
  // The competitors stay in the list after their components are destroyed, so this flag keeps the
  // updates off them.
  if (mHasCleanedUp) return;
  const SceneStepTime stepTime;
  for (const auto& competitor : mCompetitors) (*competitor.*update)();
}

void CompetitorManager::ResetCarVisuals() {
  for (const auto& competitor : mCompetitors) competitor->CarVisuals->RaceVisuals->Reset();
}

void CompetitorManager::SwitchToRaceWheels() {
  for (const auto& competitor : mCompetitors) competitor->CarVisuals->SwitchToRaceWheels();
}

void CompetitorManager::StopAudio() {
  for (const auto& competitor : mCompetitors)
    if (competitor->RaceCarAudio) competitor->RaceCarAudio->Stop();
}

void CompetitorManager::DestroyCompetitorComponents() {
  // The opponent goes before the player; the entries themselves remain until Clear.
  for (const auto& competitor : mCompetitors | std::views::reverse) competitor->Destroy();
  mHasCleanedUp = true;
}
