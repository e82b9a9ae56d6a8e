// The offers that come with the player's progress, for real money and for a short time: packs of cash and gold,
// and cars with both. The asset "BundleOfferConfiguration".
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/base/reflect.h"
#include "engine/object/callback.h"

struct PopUp;

using OfferBuyAction = Callback<int, const std::string&>;  // the offer's id, and a product's code

// ---- What their popups are told. Products are named by their codes.

struct StarterPackOfferDetails {
  int OfferID = 0;
  std::string IAPCode, OriginalProduct1, OriginalProduct2;
  OfferBuyAction OnBuy;
};

struct BundleOfferSectionDetail {
  std::string CashOrigProductName, GoldOrigProductName, NewProductName;
  int CashAmount = 0, GoldAmount = 0;
};

struct BundleOfferDetails {
  int OfferID = 0;
  std::string CarDBKey;
  float CarSnapshotScale = 1;
  BundleOfferSectionDetail Left, Right;  // the car as found, and restored
  OfferBuyAction OnBuy;
};

// ---- The offers

struct EventOffer {
  int OfferID = 0;        // no two share one, of whichever kind
  int OfferDuration = 0;  // hours

  virtual ~EventOffer() = default;
  virtual bool IsEligible() const = 0;
  virtual int Rank() const { return 0; }  // among its kind, the highest comes first
  virtual std::vector<std::string> Products() const = 0;
  virtual PopUp CreatePopup(const OfferBuyAction& onBuy) const = 0;
  virtual void AfterPurchase() const {}
  virtual std::string MetricsName() const = 0;
};

struct StarterPackOfferBase : EventOffer {
  std::string IAPCode;
  std::string StarterPackItem1, StarterPackItem2;  // the products that it stands for
  TextId TitleText;

  std::vector<std::string> Products() const override { return {IAPCode, StarterPackItem1, StarterPackItem2}; }
  PopUp CreatePopup(const OfferBuyAction& onBuy) const override;
};

struct EventCompletedStarterPack : StarterPackOfferBase {
  int UnlockEventID = 0;
  RECORD(OfferID, OfferDuration, IAPCode, StarterPackItem1, StarterPackItem2, TitleText, UnlockEventID)

  bool IsEligible() const override;
  int Rank() const override;
  std::string MetricsName() const override { return "StarterPack:" + IAPCode; }
};

struct TimedRepeatStarterPack : StarterPackOfferBase {
  int StarterPackOfferID = 0;  // the offer that it follows...
  int WaitDuration = 0;        // ...so many hours after that one's time was up
  RECORD(OfferID, OfferDuration, IAPCode, StarterPackItem1, StarterPackItem2, TitleText, StarterPackOfferID,
         WaitDuration)

  bool IsEligible() const override;
  std::string MetricsName() const override { return "RepeatStarterPack:" + IAPCode; }
};

struct BundleOfferItem {
  std::string SIAPCode, NSIAPCode;                       // for players who have paid before, and who haven't
  std::string GoldDiscountIAPCode, CashDiscountIAPCode;  // what its price is compared with
  RECORD(SIAPCode, NSIAPCode, GoldDiscountIAPCode, CashDiscountIAPCode)

  const std::string& IAPCode() const;
};

struct EventCompletedBundleOffer : EventOffer {
  int UnlockEventID = 0;
  std::string OfferCarDBKey;
  float CarSnapshotScale = 1;
  std::map<std::string, BundleOfferItem> BundleOfferItems;  // "unloved" and "loved"
  RECORD(OfferID, OfferDuration, UnlockEventID, OfferCarDBKey, CarSnapshotScale, BundleOfferItems)

  bool IsEligible() const override;
  int Rank() const override;
  std::vector<std::string> Products() const override;
  PopUp CreatePopup(const OfferBuyAction& onBuy) const override;
  void AfterPurchase() const override;
  std::string MetricsName() const override { return "BundleOffer:" + OfferCarDBKey; }
  BundleOfferItem Item(bool loved) const;  // one without products when it is missing
};

struct BundleOfferConfiguration {
  bool Enabled = false;           // carried along
  int OldStarterPackOfferID = 0;  // older profiles have only a flag for this one
  std::vector<EventCompletedStarterPack> EventCompletedStarterPacks;
  std::vector<TimedRepeatStarterPack> TimedRepeatStarterPacks;
  std::vector<EventCompletedBundleOffer> EventCompletedBundleOffers;
  RECORD(Enabled, OldStarterPackOfferID, EventCompletedStarterPacks, TimedRepeatStarterPacks,
         EventCompletedBundleOffers)

  std::vector<std::vector<const EventOffer*>> Lists() const;  // in the order in which they are tried
};
