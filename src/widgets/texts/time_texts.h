// Times that more than one screen shows, in the player's language.
#pragma once

#include "engine/base/date_time.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"

// Builds texts for seconds, dates and arrival times from translated patterns, with the numbers put
// in here.
inline std::string SecondsText(float seconds) {  // "11.772 s"
  return LocalisationManager::Format("TEXT_SECONDS_SUFFIX", NumberFormat::ThreeDP(seconds));
}

inline std::string DateText(DateTime local) {  // "24 Dec 2026"
  // The translation holds all months in one text, parted by single spaces, so no month's name may
  // contain a space.
  const std::vector<std::string> months = Split(LocalisationManager::Translate("TEXT_DATE_MONTHS"), " ");
  // Months count from 1 and the list from 0: December, 12, takes entry 11. With too few names at()
  // throws.
  return LocalisationManager::Format("TEXT_DATE", local.Day(),
                                     months.at(static_cast<size_t>(local.Month() - 1)), local.Year());
}

inline std::string ArrivesInText(int minutes, int seconds) {
  return LocalisationManager::Translate("TEXT_COST_BOX_HEADING_ARRIVES_IN:") + " " +
         LocalisationManager::Format("TEXT_UNITS_TIME_MINUTES_AND_SECONDS", minutes, seconds);
}
