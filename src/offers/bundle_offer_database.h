// Chooses the one offer that runs at a time, shows it, and keeps its record in the profile: open from when it is
// first chosen, in its last chance once its time is up, and closed at the start after that, or when it is bought.
#pragma once

#include "assets/configuration_asset_loader.h"
#include "engine/object/event.h"
#include "offers/event_offers.h"

struct BundleOfferProfileData;

class BundleOfferDatabase : public ConfigurationDatabase<BundleOfferConfiguration> {
 public:
  BundleOfferDatabase() : ConfigurationDatabase("BundleOfferConfiguration") {}
  static BundleOfferDatabase& Instance() {
    static BundleOfferDatabase database;
    return database;
  }

  static inline Event<const BundleOfferProfileData&> OfferShown;
  static inline Event<> OfferDismissed;                 // there is none to point at
  static inline Event<const std::string&> CarExpected;  // its key: an offer is likely to show it

  void ProcessEventAssetDataString(const std::string& assetDataString) override;
  bool ShowPopupIfValid();
  const EventOffer* GetOffer(int offerID) const;  // null for an unknown one
  void UpdateOngoingOffers();

 private:
  void OnShutdown() override;
  void CheckOffersExpired() const;
  const EventOffer* OngoingOffer() const;
  const EventOffer* GetNextValidOffer() const;
  static void OnPopupBuy(int offerID, const std::string& productCode);
  void OnBought(int offerID, const std::string& productCode) const;
};
