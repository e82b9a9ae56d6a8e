// Decides when the player may be shown an advert.
//
// STAND-IN: it never decides for one.
#pragma once

#include "offers/ad_manager.h"

class VexaAdManager : public AdManager {
 public:
  static Ref<VexaAdManager> Instance() {
    static VexaAdManager manager;
    return &manager;
  }
  void Initialise() {}
  static void TriggerMOTDIfPossible() {}
  bool ShouldTriggerAdInWorkshop() const { return false; }
  void PrepareAdForDefaultInterstitialFlow(bool /*dueInWorkshop*/) {}  // one more race counts towards one
  void TriggerAd(AdSpace /*space*/) {}
};
