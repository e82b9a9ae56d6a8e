#include "screens/story/crew_progression_setup.h"

#include "core/metrics_log.h"
#include "engine/base/log.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "screens/story/crew_progression_screen.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

int CrewProgressionSetup::GetCrew(const RaceEventData* event) {
  return event ? static_cast<int>(event->Tier) : 0;
}

int CrewProgressionSetup::GetMember(const RaceEventData& event) {
  int races = 0;
  return event.IsProgressionRace(races);
}

void CrewProgressionSetup::Tell(const std::function<void(CrewProgressionScreen&)>& script, StoryEnd end,
                                ScreenKey screenBelow) {
  const Ref screens = VexaScreenManager::Instance();
  if (screenBelow == ScreenID::Invalid)
    screens->PushScreen(ScreenID::CrewProgression);
  else
    screens->PushScreenWithFakedHistory(ScreenID::CrewProgression, std::array{screenBelow});
  try {
    screens->UpdateImmediately();
    const Ref screen = CrewProgressionScreen::Instance();
    CrewProgressionScreen::End = end;
    script(*screen);
  } catch (const std::exception& error) {
    LogError("The story can't start: {0}", error.what());
    CrewProgressionScreen::Leave(end);
    screens->UpdateImmediately();  // half a script must not run
  }
}

bool CrewProgressionSetup::PreRaceSetupCrewProgressionScreen() {
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  if (!event || !event->IsCrewBattle()) return false;
  const int crew = GetCrew(event);
  bool& wasIntroduced = Player().Seen().CrewProgressionIntroductionPlayed;

  if (crew == 0 && event->IsFirstCrewMemberRace() && !std::exchange(wasIntroduced, true)) {
    Tell(&CrewProgressionScreen::SetupIntroduction, StoryEnd::Race);
    Log::AnEvent(Events::IntroToCrews);
  } else if (event->IsCrewRace()) {
    Tell([&](auto& screen) { screen.SetupRaceAgainstCrewMember(crew, GetMember(*event)); }, StoryEnd::Race);
  } else if (event->IsBossRace()) {
    Tell([&](auto& screen) { screen.SetupRaceAgainstLeader(crew, event->BossRaceIndex()); }, StoryEnd::Race);
  } else {
    return false;
  }
  return true;
}

bool CrewProgressionSetup::PostRaceSetupCrewProgressionScreen(ScreenKey screenBelow) {
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  const RaceResultsTracker::Result& result = RaceResultsTracker::You();
  if (!event || !event->IsCrewBattle() || !result || !result->IsWinner || result->EventID != event->EventID)
    return false;
  const int crew = GetCrew(event);

  if (event->IsCrewRace())
    Tell([&](auto& screen) { screen.SetupCrewMemberDefeated(crew, GetMember(*event)); }, StoryEnd::Back,
         screenBelow);
  else if (event->IsBossRace())
    TellOfBossRaceWon(crew, event->BossRaceIndex(), screenBelow);
  else
    return false;
  return true;
}

void CrewProgressionSetup::TellOfBossRaceWon(int crew, int bossRace, ScreenKey screenBelow) {
  constexpr int kLastRace = 2;
  if (bossRace < kLastRace)
    Tell([=](auto& screen) { screen.SetupLeaderDefeatedStrike(crew, bossRace); }, StoryEnd::Back,
         screenBelow);
  else if (crew == CrewProgressionScreen::FinalCrew)
    Tell(&CrewProgressionScreen::SetupFinalLeaderDefeated, StoryEnd::FinalChallenge, screenBelow);
  else
    Tell([=](auto& screen) { screen.SetupLeaderDefeated(crew); }, StoryEnd::TierUnlocked, screenBelow);
}
