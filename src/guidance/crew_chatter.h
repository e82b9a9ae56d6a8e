// What the crews of the career are called, and what they say.
//
// STAND-IN: only the leaders' names.
#pragma once

#include "core/text/localisation_manager.h"

class CrewChatter {
 public:
  static std::string GetLeaderName(int tier) {  // 1 to 5
    return LocalisationManager::Translate(Format("TEXT_NAME_CREWLEADER_TIER{0}", tier));
  }
};
