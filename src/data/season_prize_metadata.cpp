/*
 * Reads a prize's text as a number, with INT_MIN meaning failure.
 */
#include "data/season_prize_metadata.h"

#include <climits>

#include "core/string_utils.h"

bool SeasonPrizeMetadata::GetPrizeDataAsInt(int& intVal) const {
  intVal = Data.empty() ? INT_MIN : StringConvert::ToInt(Data, INT_MIN);
  return intVal != INT_MIN;
}
