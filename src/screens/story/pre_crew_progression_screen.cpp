/*
 * Plays a chosen part of the story from two static numbers, the crew and the member, both counted
 * from 0. Most scenes are scripts for CrewProgressionScreen; the high-stakes buttons fill
 * Handover::Story and push a screen that reads it.
 */
#include "screens/story/pre_crew_progression_screen.h"

#include "engine/base/text.h"
#include "engine/kit/text_sprite.h"
#include "handover/story.h"
#include "screens/story/crew_progression_screen.h"
#include "screens/story/crew_progression_setup.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(PreCrewProgressionScreen)

static void Preview(const std::function<void(CrewProgressionScreen&)>& script) {
  CrewProgressionSetup::Tell(script, StoryEnd::Back);
}

void PreCrewProgressionScreen::OnFrame() {
  CrewText->Text = Format("Crew: {0}", sCrew + 1);
  MemberText->Text = Format("Member/Leader Race: {0}", sMember + 1);
}

void PreCrewProgressionScreen::OnRaceTeamIntro() {
  Preview(&CrewProgressionScreen::SetupRaceTeamIntroduction);
}

void PreCrewProgressionScreen::OnIntroduction() {
  Preview(&CrewProgressionScreen::SetupIntroduction);
}

void PreCrewProgressionScreen::OnRaceAgainstCrewMember() {
  // Being static, both numbers need no capture: they are read when the script runs.
  Preview([](auto& screen) { screen.SetupRaceAgainstCrewMember(sCrew, sMember); });
}

void PreCrewProgressionScreen::OnCrewMemberDefeated() {
  Preview([](auto& screen) { screen.SetupCrewMemberDefeated(sCrew, sMember); });
}

void PreCrewProgressionScreen::OnRaceAgainstLeader() {
  // A leader has the races 0 to 2, but M4 sets 3. That becomes 2 here and stays so, and the label
  // then shows 3.
  sMember = Clamp(sMember, 0, 2);
  Preview([](auto& screen) { screen.SetupRaceAgainstLeader(sCrew, sMember); });
}

void PreCrewProgressionScreen::OnLeaderDefeated() {
  CrewProgressionSetup::TellOfBossRaceWon(sCrew, sMember);
}

void PreCrewProgressionScreen::OnHighStakesStart() {
  Handover::Story.TierForChallenge = static_cast<eCarTier>(sCrew);
  VexaScreenManager::Instance()->PushScreen(ScreenID::HighStakesChallenge);
}

void PreCrewProgressionScreen::HighStakesFinish(bool winner) {
  // Both values have to be there before the push, as the finished screen reads them when it is
  // activated.
  Handover::Story.TierForChallenge = static_cast<eCarTier>(sCrew);
  Handover::Story.HasWonChallenge = winner;
  VexaScreenManager::Instance()->PushScreen(ScreenID::HighStakesFinished);
}
