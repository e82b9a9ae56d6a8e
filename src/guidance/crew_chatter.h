// What the crews of the career are called, and what they say.
#pragma once

#include "core/localisation_manager.h"

class CrewChatter {
 public:
  static std::string GetLeaderName(int tier) {  // 1 to 5
    return LocalisationManager::Translate(Format("TEXT_NAME_CREWLEADER_TIER{0}", tier));
  }
};
