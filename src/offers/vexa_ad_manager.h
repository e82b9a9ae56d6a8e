// Decides when the player may be shown an advert: one after so many races unless he has paid for something, and
// one a day at home or in the workshop. Nothing of it is stored.
#pragma once

#include <functional>
#include <map>

#include "engine/base/date_time.h"
#include "offers/ad_manager.h"

class VexaAdManager : public AdManager {
 public:
  static Ref<VexaAdManager> Instance();

  // By a service's name: is it switched off? One that isn't named here is.
  static inline std::map<std::string, std::function<bool()>> KillSwitches;

  void Initialise() override;

  // ---- Between races
  void PrepareAdForDefaultInterstitialFlow(bool dueInWorkshop);  // one more race counts towards one
  bool ShouldTriggerAdInWorkshop() const { return mTriggerAdInWorkshop; }
  bool TriggerAdvert(AdSpace space, const OnAdFinished& onEnd = {});

  // ---- Once a day
  static void TriggerMOTDIfPossible();

 private:
  bool IsProviderEnabled(const std::string& name) const override;
  void OnAdvertTriggered(const std::string& provider, AdSpace space) override;
  void OnTriggerAdvertFailed(const std::vector<std::string>& providers, const char* failure,
                             AdSpace space) override;
  void LogAdvert(const std::string& provider, const char* result, AdSpace space, int adsOfSession) const;

  bool IsInterstitialDue();
  bool ShouldShowMOTDAdSpace() const;

  DateTime mSessionStartTime;  // a session lasts a day
  DateTime mShownMOTDWhen;     // a local date
  int mRacesSinceLastAd = 0, mAdsShownThisSession = 0;
  bool mTriggerAdInWorkshop = false, mCountsSessions = false;
};
