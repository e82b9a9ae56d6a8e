// How far the player has come with one feature car, as the profile keeps it.
#pragma once

#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/reflect.h"

struct FeatureCarProfileData {
  std::string Car;
  bool SeenTutorial = false;
  bool SeenFutureFeatureIntro = false;
  bool ClickedPin = false;
  bool SeenEligiblePopup = false;
  int ShowroomExplanationCount = 0, ShowroomManufacturerExplanationCount = 0;
  bool SeenWorkshopTweetNag = false;
  int RaceResultsTweetDeclinedCount = 0;  // in a row
  bool VisibleInShowroom = false;         // once true, these three stay true
  bool StartDateElapsed = false;
  bool FeatureExpired = false;
  DateTime EndDate;
  std::vector<int> EventsCompleted;

  static constexpr int MaxFeatureCarEventTweetDeclined = 3;

  void VisitFields(FieldVisitor& fields) {
    fields("fcca", Car)("fcst", SeenTutorial)("fcsf", SeenFutureFeatureIntro)("fccp", ClickedPin);
    fields("fcep", SeenEligiblePopup)("fcsc", ShowroomExplanationCount);
    fields("fcmc", ShowroomManufacturerExplanationCount)("fcwt", SeenWorkshopTweetNag);
    fields("fctd", RaceResultsTweetDeclinedCount)("fcvs", VisibleInShowroom)("fcse", StartDateElapsed);
    fields("fcfe", FeatureExpired)("fced", EndDate)("fcec", EventsCompleted);
  }
};
