// The one way in which the player buys anything: can he pay, the mini store if not, the question, the charge,
// the thing and the log, all in one frame, so that they are stored together.
//
//   Purchase purchase{.Item = ItemTypeId("lic"), .Cost = PriceOfPlate(), .PayWith = CostType::GOLD};
//   purchase.NotEnoughGoldText = "TEXT_POPUPS_INSUFFICIENT_GOLD_BODY_NUMBERPLATE";
//   purchase.Question = [](const ItemCost& due) { return PopUp...; };
//   purchase.Give = {this, &NumberPlateScreen::StorePlate};
//   purchase.Begin();
//
// Take Cost from the function that fills the price box. It is what he is asked for and what he pays, even when
// an offer ends in between.
#pragma once

#include <functional>
#include <map>

#include "audio/audio_event.h"
#include "core/metrics_log.h"
#include "offers/mini_store_controller.h"
#include "profile/player_profile.h"

struct Purchase {
  // What is taken: Cost without the currency that isn't used, and with PayWith as it is by then.
  struct Payment : ItemCost {
    CostType PaidWith = CostType::FREE;
  };
  struct Record {
    Events Event = Events::PurchaseItem;
    std::map<Parameters, std::string> Values;
    bool IsLoggedLater = false;  // by the buyer, who waits for more to say
  };

  ItemTypeId Item{""};
  ItemCost Cost{};  // both prices, where there are two: who lacks the cash is offered the other
  CostType PayWith = CostType::CASH;
  TextId NotEnoughCashText{}, NotEnoughGoldText{};

  // ---- Before he pays. Without either of the two he isn't asked.
  std::function<PopUp(const Payment&)> Question{};  // its buttons get their actions here
  Callback<const Payment&, Callback<>> Ask{};  // for more than one popup: calls the second argument for a yes
  Callback<> OnGivenUp{};                      // he has said no, or the mini store has closed
  std::function<bool()> IsStillOfUse{};        // asked once he has said yes: what he has by then isn't sold

  // ---- Paying, in this order
  Callback<const Payment&> Charge{};  // for orders that the profile books itself; without it, plain spending
  Callback<const Payment&> Give{};    // puts the thing, or its order, into the profile
  Callback<Record&> AmendRecord{};    // which has the item and what was spent
  std::string Sound = AudioEvent::Frontend_Purchase;
  Callback<const Payment&> OnBought{};  // what the screen shows now

  Payment Due() const;
  bool CanPay() const;
  void Begin() const;     // goes on with a copy of this
  bool Complete() const;  // without a question. False, with the mini store, when he can't pay.

 private:
  void OpenMiniStore() const;
};
