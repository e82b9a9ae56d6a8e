/*
 * Leads one purchase from the price to the log. Begin checks the purse and asks, and a yes runs
 * Complete on a copy, so the seller's own Purchase may be gone by then. Complete checks again,
 * charges, gives, logs and reports, in that order. Whenever the money is short, OpenMiniStore
 * takes over.
 */
#include "offers/purchase.h"

#include "audio/audio_manager.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/vexa_screen_manager.h"

Purchase::Payment Purchase::Due() const {
  // Starts from zero in both. A price of 50,000 cash or 100 gold, paid with gold, gives 0 cash and
  // 100 gold.
  Payment due;
  due.PaidWith = PayWith;
  if (PayWith == CostType::CASH || PayWith == CostType::CASHANDGOLD) due.CashCost = Cost.CashCost;
  if (PayWith == CostType::GOLD || PayWith == CostType::CASHANDGOLD) due.GoldCost = Cost.GoldCost;
  return due;
}

bool Purchase::CanPay() const {
  const PlayerProfile* player = PlayerProfile::Active();
  return player && player->CanBuyUpgrade(Cost.CashCost, Cost.GoldCost, PayWith);
}

void Purchase::Begin() const {
  // He has gone back in the same moment: the question would stand on another screen, and outlive the seller.
  const Ref screens = VexaScreenManager::IfThere();
  if (screens && screens->CurrentState() == ScreenManager::State::SCREEN_WILL_CHANGE) return OnGivenUp();
  if (!CanPay()) return OpenMiniStore();
  // However often the answer is given, he pays once.
  const Callback<> buy(nullptr, [purchase = *this, isAnswered = std::make_shared<bool>(false)] {
    if (!std::exchange(*isAnswered, true)) purchase.Complete();
  });
  // Ask goes before Question. It gets only the yes, so a no is its own business.
  if (Ask) return Ask(Due(), buy);
  if (!Question) return buy();
  PopUp popUp = Question(Due());
  popUp.ConfirmAction = buy;
  popUp.SpendsGold = Due().GoldCost > 0;
  // Added, where ConfirmAction is replaced: what Question put on cancelling still happens.
  popUp.CancelAction += OnGivenUp;
  popUp.KillAction += OnGivenUp;
  if (!PopUpManager::Instance()->TryShowPopUp(popUp)) OnGivenUp();
}

bool Purchase::Complete() const {
  if (Charge.HasEnded() || Give.HasEnded())
    return false;  // the question has outlived the seller: he keeps his money
  if (IsStillOfUse && !IsStillOfUse()) return OnGivenUp(), false;
  // Asked again, because he may have spent the money while the question stood open.
  if (!CanPay()) return OpenMiniStore(), false;
  PlayerProfile& player = *PlayerProfile::Active();
  const Payment due = Due();
  if (Charge) {
    Charge(due);
  } else {
    if (due.CashCost > 0) player.SpendCash(due.CashCost);
    if (due.GoldCost > 0) player.SpendGold(due.GoldCost);
  }
  Give(due);

  // Spending is logged as negative: 100 gold becomes "-100".
  Record record{.Values = {{Parameters::DCsh, std::to_string(-due.CashCost)},
                           {Parameters::DGld, std::to_string(-due.GoldCost)},
                           {Parameters::ItmClss, Item.Clss}}};
  if (!Item.Itm.empty()) record.Values[Parameters::Itm] = Item.Itm;
  // Before the logging, so that the buyer can still change the event and its values or hold it
  // back.
  AmendRecord(record);
  if (!record.IsLoggedLater) Log::AnEvent(record.Event, record.Values);

  if (!Sound.empty()) AudioManager::PlaySound(Sound);
  OnBought(due);
  return true;
}

void Purchase::OpenMiniStore() const {
  const PlayerProfile* player = PlayerProfile::Active();
  if (!player) return OnGivenUp();
  MiniStoreController& store = MiniStoreController::Instance();
  // His cash is enough, so it is gold that he lacks. Paying with gold alone makes the cash due 0
  // and leads here too.
  if (player->GetCurrentCash() >= Due().CashCost)
    return store.ShowMiniStoreNotEnoughGold(Item, {.GoldCost = Cost.GoldCost}, NotEnoughGoldText, OnGivenUp,
                                            OnGivenUp);
  ItemCost choice = Cost;
  if (PayWith != CostType::CASH) choice.GoldCost = 0;  // he would have to pay both
  Callback<> useGold;
  if (choice.GoldCost > 0) {
    // A copy that pays with gold and begins anew, with its own check and question.
    Purchase withGold = *this;
    withGold.PayWith = CostType::GOLD;
    useGold = {nullptr, [withGold] { withGold.Begin(); }};
  }
  store.ShowMiniStoreNotEnoughCash(Item, choice, NotEnoughCashText, useGold, OnGivenUp, OnGivenUp);
}
