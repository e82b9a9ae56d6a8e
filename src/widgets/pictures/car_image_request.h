// How the online screens ask for the picture of a car that isn't in the scene. It is there within the call when it was
// taken before, else frames later; there is none when the car can't be had.
#pragma once

#include "engine/draw/pictures/texture.h"
#include "engine/object/component.h"
#include "profile/car_garage_instance.h"
#include "visuals/snapshots/car_snapshot_config.h"

class PlayerInfo;

struct CarImageRequest {
  static CarImageRequest OfModel(const std::string& carDBKey, bool loved, CarSnapshotConfig config);
  static CarImageRequest OfOpponent(const PlayerInfo& racer, CarSnapshotConfig config);

  void Send(Callback<Asset<Texture>> whenTaken) const;
  Routine Await(Asset<Texture>& picture) const;

  CarGarageInstance Car;
  CarSnapshotConfig Config;  // a rival's car is loaded where his is, and leaves the player's alone
};
