// The car that a racer's card describes, as the studio needs it for a picture.
#pragma once

#include "profile/car_garage_instance.h"

class PlayerInfo;

CarGarageInstance RacersCar(const PlayerInfo& racer);
