/*
 * Picks the scene the player is due and has a script fill the story screen with it. Before a race
 * the choice rests on the current event; GoOn makes it from the StoryToTell kept in the profile,
 * and some of those scenes are screens of their own. The scripted ones go through Tell, which
 * pushes the screen, updates the stack so that the instance exists, sets the end and only then
 * runs the script.
 */
#include "screens/story/crew_progression_setup.h"

#include "career/boost_nitrous.h"
#include "core/metrics_log.h"
#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "handover/story.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "screens/story/crew_progression_screen.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen_manager.h"

// Without an event this gives 0, the same as for the first tier, so callers have to check the
// event themselves.
int CrewProgressionSetup::GetCrew(const RaceEventData* event) {
  return event ? static_cast<int>(event->Tier) : 0;
}

int CrewProgressionSetup::GetMember(const RaceEventData& event) {
  int races = 0;
  return event.IsProgressionRace(races);
}

void CrewProgressionSetup::Tell(const std::function<void(CrewProgressionScreen&)>& script, StoryEnd end) {
  const Ref screens = VexaScreenManager::Instance();
  screens->PushScreen(ScreenID::CrewProgression);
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

  // The exchange stands last, so the flag is set only when the other two conditions hold. When it
  // was set before, the same race falls through to the next branch and gets the usual scene of a
  // crew member.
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

void CrewProgressionSetup::GoOn() {
  const Ref screens = VexaScreenManager::Instance();
  const StoryToTell story = Player().Seen().StoryToTell;
  switch (story.Scene) {
    case StoryScene::None:
      return;
    case StoryScene::RaceWon:
      return TellOfRaceWon(RaceEventDatabase::Instance().GetEventByEventIndex(story.Race));
    case StoryScene::NewTier:
      return screens->PushScreen(ScreenID::TierUnlocked);
    case StoryScene::RematchSettled:
      // The handover is filled before the push, so it is ready when the screen opens.
      Handover::Story.TierForChallenge = BoostNitrous::GetTierOfChallenge(story.Race);
      Handover::Story.HasWonChallenge = IsAmong(story.Race, Player().EventsCompleted);
      return screens->PushScreen(ScreenID::HighStakesFinished);
    case StoryScene::LastPicture:
      return screens->PushScreen(ScreenID::Credits);
  }
}

// A missing event or one of another kind clears the saved story; if it stayed, GoOn would choose
// it again at each call.
void CrewProgressionSetup::TellOfRaceWon(const RaceEventData* event) {
  const int crew = GetCrew(event);
  if (event && event->IsCrewRace())
    Tell([&](auto& screen) { screen.SetupCrewMemberDefeated(crew, GetMember(*event)); }, StoryEnd::Back);
  else if (event && event->IsBossRace())
    TellOfBossRaceWon(crew, event->BossRaceIndex());
  else
    Player().Seen().StoryToTell = {};  // there is nothing to tell
}

// A boss falls in his third race: bossRace 0 and 1 give a strike, and 2 leads to his defeat, or to
// the ending if his is the final crew.
void CrewProgressionSetup::TellOfBossRaceWon(int crew, int bossRace) {
  constexpr int kLastRace = 2;
  if (bossRace < kLastRace)
    Tell([=](auto& screen) { screen.SetupLeaderDefeatedStrike(crew, bossRace); }, StoryEnd::Back);
  else if (crew == CrewProgressionScreen::FinalCrew)
    Tell(&CrewProgressionScreen::SetupFinalLeaderDefeated, StoryEnd::FinalChallenge);
  else
    Tell([=](auto& screen) { screen.SetupLeaderDefeated(crew); }, StoryEnd::TierUnlocked);
}
