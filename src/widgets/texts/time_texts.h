// Times that more than one screen shows, in the player's language.
#pragma once

#include "texts/localisation_manager.h"
#include "texts/number_format.h"

inline std::string SecondsText(float seconds) {  // "11.772 s"
  return LocalisationManager::Format("TEXT_SECONDS_SUFFIX", NumberFormat::ThreeDP(seconds));
}

inline std::string ArrivesInText(int minutes, int seconds) {
  return LocalisationManager::Translate("TEXT_COST_BOX_HEADING_ARRIVES_IN:") + " " +
         LocalisationManager::Format("TEXT_UNITS_TIME_MINUTES_AND_SECONDS", minutes, seconds);
}
