// Watches how the player drives, and explains a beginner's mistake when it sees one: race_hint.h lists them. The
// race's scene has one; what has been said how often stands in the profile.
#pragma once

#include "engine/object/component.h"
#include "race_scene/hints/gear_change_watchers.h"

struct RaceHint;

class IntelligentTutorialManager : public Component {
 public:
  // Made when there is none yet. The reference holds until the next one is made.
  static IntelligentTutorialUsage& GetIntelligentTutorialUsage(const std::string& profileName);
  static bool HasCrewMember2BeenDefeated();  // of the first crew: he knows how to drive

 private:
  void OnStart() override;
  Routine StartWatching();

  // ---- What all hints share
  static bool IsUsedUp(const RaceHint& hint);
  static bool AppliesToThisRace(const RaceHint& hint);
  static void CountShowing(const RaceHint& hint);
  Routine ShowPopUp(const RaceHint* hint, bool* wasConfirmed = nullptr);

  // ---- On the start line: intelligent_tutorial_manager_start_line.cpp
  Routine WatchOverRevving();
  Routine WatchThrottle();
  Routine WatchLaunch();
  Routine WatchNitrous();
  Routine PointAtNitrous();

  // ---- Under way
  Routine WatchGears(const RaceHint* hint, GearChangeWatcher* watcher);

  IntelligentTutorialGearTwiceTooQuickly mTwiceTooQuickly;
  IntelligentTutorialGearTooEarly mTooEarly;
  IntelligentTutorialGearChangeDown mChangeDown;
  IntelligentTutorialGearTooLate mTooLate{mChangeDown};
};
