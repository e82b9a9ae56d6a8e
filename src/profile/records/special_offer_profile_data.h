// What the profile remembers of one special offer.
#pragma once

#include <string>

#include "engine/base/reflect.h"

struct SpecialOfferProfileData {
  std::string Name;
  int MessageSeenCount = 0;
  bool Expired = false;  // never current again

  void VisitFields(FieldVisitor& fields) { fields("sona", Name)("somc", MessageSeenCount)("soex", Expired); }
};
