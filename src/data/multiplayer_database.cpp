#include "data/multiplayer_database.h"

#include "cars/car_info.h"

void MultiplayerDatabase::ProcessEventAssetDataString(const std::string& assetDataString) {
  ConfigurationDatabase::ProcessEventAssetDataString(assetDataString);
  CarInfo::DisallowedDerevaduradCars = Configuration.OnlineData.DerevaDurad.DisallowedDerevaduradCars;
}
