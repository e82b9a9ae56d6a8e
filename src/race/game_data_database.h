// Loads the career data, and hands its parts to those who work with them.
#pragma once

#include <list>

#include "engine/object/event.h"
#include "race/game_data.h"

class GameDataDatabase {
 public:
  static inline Event<const ::GameData&> Loaded;  // for rules that keep some of it

  static GameDataDatabase& Instance();

  void OnAssetDatabaseLoaded();
  void Reset() { OnAssetDatabaseLoaded(); }
  void ShutDown() { mReady = false; }  // the data stays
  // False as long as the data is missing or damaged, which the player is told.
  bool Ready() const { return mReady; }

  const ::GameData& GameData() const { return mLoads.back(); }
  RaceEventDatabaseData& CareerEvents() { return mLoads.back().careerModeRaceEvents; }  // to be put together

 private:
  bool LoadAsset(const std::string& text);
  void ShareOut();

  std::list<::GameData> mLoads{1};  // the last one counts; a race may still hold an event of another
  bool mReady = false;
};
