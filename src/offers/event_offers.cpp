#include "offers/event_offers.h"

#include "career/race_event_query.h"
#include "core/wait_clock.h"
#include "economy/arrival_manager.h"
#include "engine/base/lists.h"
#include "offers/bundle_offer_database.h"
#include "offers/product_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/player_offers.h"
#include "race/race_event_database.h"
#include "ui/popups/pop_up.h"

namespace {

bool HasWon(int eventID) {
  return IsAmong(eventID, Player().EventsCompleted);
}

int TierOfEvent(int eventID) {
  const RaceEventData* event = RaceEventDatabase::Instance().GetEventByEventIndex(eventID);
  return static_cast<int>(event ? event->Tier : eCarTier::TIER_1);
}

BundleOfferSectionDetail SectionFor(const BundleOfferItem& item) {
  const VexaProduct* product = ProductManager::Instance().GetProductWithID(item.IAPCode());
  return {item.CashDiscountIAPCode, item.GoldDiscountIAPCode, item.IAPCode(),
          product ? product->TotalCash() : 0, product ? product->TotalGold() : 0};
}

template <class Offer>
std::vector<const EventOffer*> Addresses(const std::vector<Offer>& offers) {
  std::vector<const EventOffer*> list;
  for (const Offer& offer : offers) list.push_back(&offer);
  return list;
}

}  // namespace

std::vector<std::vector<const EventOffer*>> BundleOfferConfiguration::Lists() const {
  return {Addresses(EventCompletedStarterPacks), Addresses(TimedRepeatStarterPacks),
          Addresses(EventCompletedBundleOffers)};
}

// ---- Packs

PopUp StarterPackOfferBase::CreatePopup(const OfferBuyAction& onBuy) const {
  PopUp popUp = PopUp::Named("Offers/StarterPack");
  popUp.Title = TitleText;
  popUp.StarterPackOfferDetails = std::make_shared<StarterPackOfferDetails>(
      StarterPackOfferDetails{OfferID, IAPCode, StarterPackItem1, StarterPackItem2, onBuy});
  popUp.ConfirmAction = {nullptr, [onBuy, id = OfferID, code = IAPCode] { onBuy(id, code); }};
  return popUp;
}

bool EventCompletedStarterPack::IsEligible() const {
  if (!HasWon(UnlockEventID)) return false;
  PlayerProfile& player = Player();
  if (OfferID != BundleOfferDatabase::Instance().Configuration.OldStarterPackOfferID ||
      !player.Offers().StarterPackPopupBoughtOrExpired)
    return true;
  if (!player.GetBundleOfferWithID(OfferID)) {
    player.SetBundleOfferProfileData({.OfferID = OfferID, .ExpireTime = WaitClock::Now()});
  }
  return false;
}

int EventCompletedStarterPack::Rank() const {
  return TierOfEvent(UnlockEventID);
}

bool TimedRepeatStarterPack::IsEligible() const {
  const BundleOfferProfileData* before = Player().GetBundleOfferWithID(StarterPackOfferID);
  return before && before->HasBeenBoughtOrExpired &&
         WaitClock::Now() > before->ExpireTime.AddHours(WaitDuration);
}

// ---- Cars

const std::string& BundleOfferItem::IAPCode() const {
  return !NSIAPCode.empty() && !Player().HasPaidForSomething() ? NSIAPCode : SIAPCode;
}

BundleOfferItem EventCompletedBundleOffer::Item(bool loved) const {
  const auto found = BundleOfferItems.find(loved ? "loved" : "unloved");
  return found == BundleOfferItems.end() ? BundleOfferItem() : found->second;
}

// The last tier is never left behind.
bool EventCompletedBundleOffer::IsEligible() const {
  return HasWon(UnlockEventID) && !Player().IsCarOwned(OfferCarDBKey) &&
         !ArrivalManager::Instance().isCarOnOrder(OfferCarDBKey) &&
         Rank() >= static_cast<int>(RaceEventQuery::HighestUnlockedClass()) - 1;
}

int EventCompletedBundleOffer::Rank() const {
  return TierOfEvent(UnlockEventID);
}

std::vector<std::string> EventCompletedBundleOffer::Products() const {
  std::vector<std::string> codes;
  for (const BundleOfferItem& item : {Item(false), Item(true)})
    codes.insert(codes.end(), {item.GoldDiscountIAPCode, item.CashDiscountIAPCode, item.IAPCode()});
  return codes;
}

PopUp EventCompletedBundleOffer::CreatePopup(const OfferBuyAction& onBuy) const {
  PopUp popUp = PopUp::Named("Offers/Bundle");
  popUp.BundleOfferDetails = std::make_shared<BundleOfferDetails>(BundleOfferDetails{
      OfferID, OfferCarDBKey, CarSnapshotScale, SectionFor(Item(false)), SectionFor(Item(true)), onBuy});
  return popUp;
}

void EventCompletedBundleOffer::AfterPurchase() const {
  if (!Player().IsCarOwned(OfferCarDBKey)) return;
  Player().SetCurrentlySelectedCarDBKey(OfferCarDBKey);
  Player().UpdateCurrentPhysicsSetup();
}
