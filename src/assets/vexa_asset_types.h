// The sorts of assets that the asset database lists.
#pragma once

#include "engine/base/reflect.h"

ENUM(VexaAssetTypes, invalid, vehicle, vehicle_audio, engine_audio, upgrade, livery, xml_configuration_file,
     car_metadata, car_icon, manufacturer_logo, manufacturer_icon, livery_icon, career_metadata,
     manufacturer_badge, localisation_file, products, manufacturer_metadata, car_prizetex, car_playerlist_tex,
     data_driven_screens, prizes, seasons, font, configuration_file)
