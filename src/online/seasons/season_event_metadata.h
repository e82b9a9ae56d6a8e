// What the game's data says of a season.
#pragma once

#include <string>
#include <vector>

#include "engine/base/reflect.h"

ENUM(SeasonEventType, Event, Season, Overall)

struct SeasonEventMetadata {
  int ID = -1;
  std::string IntroductionScreenAssetID;
  TextId EventTitle;
  SeasonEventType EventType = SeasonEventType::Season;
  std::string SeasonInfoScreenAssetID;  // for a SeasonDatabase, as the other one
  int SeasonDisplayNumber = -1;

  std::string ToString() const;
  RECORD(ID, IntroductionScreenAssetID, EventTitle, EventType, SeasonInfoScreenAssetID, SeasonDisplayNumber)
};

struct SeasonEventsMetadata {
  std::string ActiveGameId;
  std::vector<SeasonEventMetadata> Events;
  RECORD(ActiveGameId, Events)
};
