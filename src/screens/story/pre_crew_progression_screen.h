// For developers: plays any part of the crews' story without racing. The game itself only uses OnRaceTeamIntro.
#pragma once

#include "ui/stack/screens/career_screens.h"
#include "ui/stack/vexa_screen.h"

class TextSprite;

class PreCrewProgressionScreen : public VexaScreen {
 public:
  static void OnRaceTeamIntro();  // over the live screen, to which it returns

  ScreenKey ID() const override { return ScreenID::PreCrewProgression; }
  bool IsShow() const override { return true; }

  void C1() { sCrew = 0; }
  void C2() { sCrew = 1; }
  void C3() { sCrew = 2; }
  void C4() { sCrew = 3; }
  void C5() { sCrew = 4; }
  void M1() { sMember = 0; }
  void M2() { sMember = 1; }
  void M3() { sMember = 2; }
  void M4() { sMember = 3; }

  void OnIntroduction();
  void OnRaceAgainstCrewMember();
  void OnCrewMemberDefeated();
  void OnRaceAgainstLeader();
  void OnLeaderDefeated();
  void OnHighStakesStart();
  void OnHighStakesWin() { HighStakesFinish(true); }
  void OnHighStakesLose() { HighStakesFinish(false); }
  void OnRaceTeamIntroBtn() { OnRaceTeamIntro(); }

 private:
  void OnFrame() override;
  static void HighStakesFinish(bool winner);

  static inline int sCrew = 0, sMember = 0;  // or the boss's race; they stay for the whole run

  Ref<TextSprite> CrewText, MemberText;

  FIELDS(VexaScreen, CrewText, MemberText)
  METHODS(VexaScreen, C1, C2, C3, C4, C5, M1, M2, M3, M4, OnIntroduction, OnRaceAgainstCrewMember,
          OnCrewMemberDefeated, OnRaceAgainstLeader, OnLeaderDefeated, OnHighStakesStart, OnHighStakesWin,
          OnHighStakesLose, OnRaceTeamIntroBtn)
};
