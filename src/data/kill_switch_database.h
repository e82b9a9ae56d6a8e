// Whole systems that are switched off in this edition: "Facebook", "Twitter", "Multiplayer".
#pragma once

#include <set>
#include <string_view>

#include "assets/configuration_asset_loader.h"
#include "engine/object/event.h"

// Tells which online systems are switched off. The answer rests on the three names and the test
// set alone: the asset's text isn't read, and its arrival only raises the event.
class KillSwitchDatabase : public ConfigurationAssetLoader {
 public:
  static constexpr const char* KS_FACEBOOK = "Facebook";
  static constexpr const char* KS_TWITTER = "Twitter";
  static constexpr const char* KS_MULTIPLAYER = "Multiplayer";

  KillSwitchDatabase() : ConfigurationAssetLoader("KillSwitchConfiguration") {}
  static KillSwitchDatabase& Instance() {
    static KillSwitchDatabase database;
    return database;
  }

  static inline Event<> OnRuntimeKillswitchesLoaded;
  // Holds views, so a string put in here must outlive the set, as the KS_ constants do.
  static inline std::set<std::string_view> SwitchedOnForTests;  // nothing in the game writes it

  // A name other than these three, such as "Chat", counts as switched on.
  bool IsSwitchedOffAtBootTime(std::string_view system) const {
    return (system == KS_FACEBOOK || system == KS_TWITTER || system == KS_MULTIPLAYER) &&
           !SwitchedOnForTests.contains(system);
  }
  bool IsSwitchedOffAtRuntime(std::string_view system) const { return IsSwitchedOffAtBootTime(system); }

  void ProcessEventAssetDataString(const std::string&) override { OnRuntimeKillswitchesLoaded(); }
};
