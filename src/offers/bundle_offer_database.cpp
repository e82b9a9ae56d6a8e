#include "offers/bundle_offer_database.h"

#include <algorithm>

#include "core/metrics_log.h"
#include "core/wait_clock.h"
#include "engine/base/at_start.h"
#include "handover/shop.h"
#include "offers/product_manager.h"
#include "platform/base_platform.h"
#include "profile/player_profile.h"
#include "race/race_event_database.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

// Its time runs from the first call.
BundleOfferProfileData& GetProfileData(const EventOffer& offer) {
  PlayerProfile& player = Player();
  if (!player.GetBundleOfferWithID(offer.OfferID)) {
    player.SetBundleOfferProfileData({.OfferID = offer.OfferID,
                                      .ExpireTime = WaitClock::Now().AddHours(offer.OfferDuration),
                                      .HasBeenBoughtOrExpired = false});
  }
  return *player.GetBundleOfferWithID(offer.OfferID);
}

TimeSpan TimeLeft(const EventOffer& offer) {
  return GetProfileData(offer).ExpireTime - WaitClock::Now();
}

bool AreProductsAvailable(const EventOffer& offer) {
  return std::ranges::all_of(offer.Products(), [](const std::string& code) {
    return ProductManager::ProductOnSale(code).has_value();
  });
}

}  // namespace

AT_START {
  PlayerProfile::PlayerGivenCar.Add(+[](const PlayerGivenCarEventArgs&) {
    if (BundleOfferDatabase::Instance().IsInitialised())
      BundleOfferDatabase::Instance().UpdateOngoingOffers();
  });
}

// ---- At the start

void BundleOfferDatabase::ProcessEventAssetDataString(const std::string& assetDataString) {
  ConfigurationDatabase::ProcessEventAssetDataString(assetDataString);
  if (!PlayerProfile::Active()) return;
  CheckOffersExpired();
  if (!Store::Active || !RaceEventDatabase::Instance().Ready()) return;
  for (const EventCompletedBundleOffer& offer : Configuration.EventCompletedBundleOffers)
    if (offer.IsEligible()) CarExpected(offer.OfferCarDBKey);
}

void BundleOfferDatabase::OnShutdown() {
  Configuration = {};
  OfferDismissed();
}

void BundleOfferDatabase::CheckOffersExpired() const {
  for (BundleOfferProfileData& record : Player().BundleOfferProfileData) {
    if (record.HasBeenBoughtOrExpired || !GetOffer(record.OfferID)) continue;
    if (!record.IsInLastChance && WaitClock::Now() <= record.ExpireTime) continue;
    record.HasBeenBoughtOrExpired = std::exchange(record.IsInLastChance, true);
  }
}

// ---- Choosing

const EventOffer* BundleOfferDatabase::GetOffer(int offerID) const {
  for (const auto& list : Configuration.Lists())
    for (const EventOffer* offer : list)
      if (offer->OfferID == offerID) return offer;
  return nullptr;
}

// One that he may no longer have, or that is gone from the configuration, is closed.
const EventOffer* BundleOfferDatabase::OngoingOffer() const {
  const BundleOfferProfileData* open = Player().GetOngoingBundleOffer();
  if (!open) return nullptr;
  const int id = open->OfferID;
  if (const EventOffer* offer = GetOffer(id); offer && offer->IsEligible()) return offer;
  Player().GetBundleOfferWithID(id)->HasBeenBoughtOrExpired = true;
  return nullptr;
}

// Each list has one try: when its first is closed, the others of it never come.
const EventOffer* BundleOfferDatabase::GetNextValidOffer() const {
  for (std::vector<const EventOffer*> list : Configuration.Lists()) {
    std::erase_if(list, [](const EventOffer* offer) { return !offer->IsEligible(); });
    const auto first = std::ranges::max_element(list, {}, &EventOffer::Rank);
    if (first != list.end() && !GetProfileData(**first).HasBeenBoughtOrExpired) return *first;
  }
  return nullptr;
}

void BundleOfferDatabase::UpdateOngoingOffers() {
  if (PlayerProfile::Active() && !OngoingOffer()) OfferDismissed();
}

bool BundleOfferDatabase::ShowPopupIfValid() {
  const EventOffer* offer = nullptr;
  if (BasePlatform::ActivePlatform().IsOnline()) {
    offer = OngoingOffer();
    if (!offer) offer = GetNextValidOffer();
  }
  if (!offer || !AreProductsAvailable(*offer)) {
    OfferDismissed();
    return false;
  }
  OfferShown(GetProfileData(*offer));
  PopUp popUp = offer->CreatePopup(&OnPopupBuy);
  popUp.CancelAction = popUp.CloseAction = +[] {};  // with one, the back key says no
  PopUpManager::Instance()->TryShowPopUp(popUp);
  const TimeSpan left = TimeLeft(*offer);
  Log::AnEvent(left > TimeSpan() ? Events::StarterPackOffered : Events::LastChanceOffered,
               {{Parameters::SPTitle, offer->MetricsName()}, {Parameters::SPTime, left.ToString()}});
  return true;
}

// ---- Buying

void BundleOfferDatabase::OnPopupBuy(int offerID, const std::string& productCode) {
  const auto afterPurchase = [offerID] {
    if (const EventOffer* offer = Instance().GetOffer(offerID)) offer->AfterPurchase();
  };
  Handover::Shop.InitialiseForDirectPurchase(
      productCode, {nullptr, afterPurchase}, {},
      {nullptr, [offerID, productCode] { Instance().OnBought(offerID, productCode); }});
  PopUpManager::Instance()->KillPopUp();
  VexaScreenManager::Instance()->PushScreen(ScreenID::Shop);
}

void BundleOfferDatabase::OnBought(int offerID, const std::string& productCode) const {
  const EventOffer* offer = GetOffer(offerID);
  if (!offer) return;
  GetProfileData(*offer).HasBeenBoughtOrExpired = true;
  OfferDismissed();
  // Who hasn't waited for the store may be looking at the offer again.
  const Ref popUps = PopUpManager::Instance();
  if (const PopUp* shown = popUps->GetCurrentPopUp();
      shown && (shown->StarterPackOfferDetails || shown->BundleOfferDetails))
    popUps->KillPopUp();
  Log::AnEvent(Events::StartPackBought, {{Parameters::SPTitle, offer->MetricsName()},
                                         {Parameters::SPIAPCode, productCode},
                                         {Parameters::SPTime, TimeLeft(*offer).ToString()}});
}
