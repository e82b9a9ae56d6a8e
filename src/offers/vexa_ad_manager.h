// Decides when the player may be shown an advert.
#pragma once

#include "offers/ad_manager.h"

class VexaAdManager : public AdManager {
 public:
  static VexaAdManager* Instance() {
    static VexaAdManager manager;
    return &manager;
  }
  void Initialise() {}
  static void TriggerMOTDIfPossible() {}
};
