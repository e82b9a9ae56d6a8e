// What the profile remembers of one bundle of goods that was offered.
#pragma once

#include "engine/base/date_time.h"
#include "engine/base/reflect.h"

struct BundleOfferProfileData {
  int OfferID = -1;
  DateTime ExpireTime = DateTime::Max();  // by the WaitClock
  bool HasBeenBoughtOrExpired = true;
  bool IsInLastChance = false;  // its time has run out, and it is shown once more

  void VisitFields(FieldVisitor& fields) {
    fields("boid", OfferID)("boep", ExpireTime)("bobe", HasBeenBoughtOrExpired)("bolc", IsInLastChance);
  }
};
