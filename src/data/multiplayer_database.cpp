/*
 * Holds the configuration of online races and passes its list of disallowed cars on to CarInfo.
 */
#include "data/multiplayer_database.h"

#include "cars/car_info.h"

MultiplayerDatabase::MultiplayerDatabase() : ConfigurationDatabase("Multiplayer") {}

MultiplayerDatabase& MultiplayerDatabase::Instance() {
  static MultiplayerDatabase database;
  return database;
}

void MultiplayerDatabase::ProcessEventAssetDataString(const std::string& assetDataString) {
  // Must come first, as it fills the Configuration that is read below.
  ConfigurationDatabase::ProcessEventAssetDataString(assetDataString);
  CarInfo::DisallowedDerevaduradCars = Configuration.OnlineData.DerevaDurad.DisallowedDerevaduradCars;
}
