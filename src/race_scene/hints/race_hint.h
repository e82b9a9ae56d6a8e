// The beginners' mistakes that the game points out, and when it stops doing so.
#pragma once

#include "race/game_data.h"

struct RaceHint {
  enum InLessons { InSecond, InSecondWithoutLimit, InNone };  // the first lesson race has no hints

  const char* Name;  // of its record in the profile
  bool IntelligentTutorialConfig::* IsOn;
  int MostShowings;  // outside the lessons
  InLessons Lessons;
  const char* PopUp;  // null for a bubble
};

namespace RaceHints {

using Config = IntelligentTutorialConfig;

// clang-format off
inline constexpr RaceHint
  RevvingTooMuch     {"TutorialRevvingTooMuch",         &Config::TutorialRevvingTooMuch,         2, RaceHint::InSecond,             "Hints/RevvingTooMuch"},
  NotPressingThrottle{"TutorialNotPressingTheThrottle", &Config::TutorialNotPressingTheThrottle, 3, RaceHint::InSecond,             nullptr},
  LowRevsAtStart     {"TutorialLowRevsAtStart",         &Config::TutorialLowRevsAtStart,         4, RaceHint::InSecondWithoutLimit, "Hints/LowRevsAtStart"},
  GearTwiceTooQuickly{"TutorialGearTwiceTooQuickly",    &Config::TutorialGearTwiceTooQuickly,    2, RaceHint::InSecond,             "Hints/GearTwiceTooQuickly"},
  GearTooEarly       {"TutorialGearTooEarly",           &Config::TutorialGearTooEarly,           2, RaceHint::InSecond,             "Hints/GearTooEarly"},
  GearTooLate        {"TutorialGearTooLate",            &Config::TutorialGearTooLate,            2, RaceHint::InSecond,             "Hints/GearTooLate"},
  GearDown           {"TutorialGearDown",               &Config::TutorialGearDown,               2, RaceHint::InNone,               "Hints/GearDown"},
  NotUsingNitrous    {"TutorialNotUsingNitrous",        &Config::TutorialNotUsingNitrous,        2, RaceHint::InNone,               nullptr};
// clang-format on

inline constexpr const RaceHint* All[] = {
    &RevvingTooMuch, &NotPressingThrottle, &LowRevsAtStart, &GearTwiceTooQuickly,
    &GearTooEarly,   &GearTooLate,         &GearDown,       &NotUsingNitrous};

}  // namespace RaceHints
