// Shows adverts through the services that bring them. This edition has none, so there is never one to show.
//
// STAND-IN: there is no way to an advert service, and no advert is ever enabled.
#pragma once

#include "engine/object/object.h"

class AdManager : public PlainObject {
 public:
  // The occasions on which there could be one.
  CLASS_ENUM(AdSpace, None, Default, MOTD, CrossMultiplayer, CrossTier2, CrossTier5, VideoFuel,
             VideoFuelPrompted, VideoRPBoost, VideoCash, VideoBlogger, VideoSkipDelivery)

  bool AnyEnabled(AdSpace /*space*/) const { return false; }
  bool HasAdToDisplay(AdSpace /*space*/) const { return false; }
  bool AdIsDisplaying() const { return false; }
  void Precache(AdSpace /*space*/) {}  // fetches one ahead of its time
};
