/*
 * Hands the configured DisallowedDerevaduradCars to CarInfo, after the base class has processed
 * the asset data.
 */
#include "online/multiplayer_database.h"

#include "data/cars/car_info.h"

void MultiplayerDatabase::ProcessEventAssetDataString(const std::string& assetDataString) {
  ConfigurationDatabase::ProcessEventAssetDataString(assetDataString);
  CarInfo::DisallowedDerevaduradCars = Configuration.OnlineData.DerevaDurad.DisallowedDerevaduradCars;
}
