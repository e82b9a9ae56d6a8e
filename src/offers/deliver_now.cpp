#include "offers/deliver_now.h"

#include "core/metrics_log.h"
#include "data/ad_database.h"
#include "economy/arrival_manager.h"
#include "economy/currency_utils.h"
#include "economy/fuel_manager.h"
#include "offers/mini_store_controller.h"
#include "offers/vexa_ad_manager.h"
#include "offers/video_for_rewards_manager.h"
#include "platform/base_platform.h"
#include "profile/player_profile.h"
#include "ui/popups/pop_up_manager.h"

using RewardID = VideoForRewardConfiguration::eRewardID;

static bool IsCar(const Arrival& arrival) {
  return arrival.arrivalType == ArrivalType::Car;
}
std::string DeliverNow::GetItmClss(const Arrival& arrival) {
  return IsCar(arrival) ? "car" : "upg";
}
std::string DeliverNow::GetItm(const Arrival& arrival) {
  return IsCar(arrival) ? arrival.carId : EnumName(arrival.upgradeType);
}

// ---- The question

static constexpr float kButtonWidth = 1.14f;

static void AddVideoButton(PopUp& popUp, const Arrival& arrival, const PopUpButtonAction& watch) {
  const VideoForRewardConfiguration* video =
      AdDatabase::Instance().GetConfiguration(RewardID::WatchToSkipDeliveryTime);
  if (!video || !video->Enabled || !VexaAdManager::Instance()->AnyEnabled(video->AdSpace)) return;
  const int seconds = VideoForRewardsManager::Instance().GetRewardAmount(*video);
  const int minutes = seconds / 60;
  ButtonDetails button{.Label = LocalisationManager::Translate("TEXT_VIDEO_FOR_FUEL_PRE_OK_BUTTON"),
                       .Type = VexaButtonType::Black,
                       .Action = watch,
                       .BubbleOffset = {0.3f, -0.05f},
                       .BubbleNipplePos = 0.8f,
                       .Width = kButtonWidth};
  if (arrival.GetRemainingSeconds() < seconds)
    button.BubbleMessage = LocalisationManager::Translate("TEXT_BUTTON_DELIVERNOW");
  else if (minutes == 1)
    button.BubbleMessage = LocalisationManager::Format("TEXT_VIDEO_FOR_DELIVERY_REDUCE_BY_SINGLUAR", minutes);
  else
    button.BubbleMessage = LocalisationManager::Format("TEXT_VIDEO_FOR_DELIVERY_REDUCE_BY_PLURAL", minutes);
  popUp.Buttons.push_back(std::move(button));
}

PopUp DeliverNow::GetPopup(const Arrival& arrival, const PopUpButtonAction& onDelivered) {
  const int cost = arrival.GetGoldCostForSkip();
  const std::string price = CurrencyUtils::GetCostStringBrief(0, cost);
  PopUp popUp = PopUp::Named(IsCar(arrival) ? "Deliveries/CarNow" : "Deliveries/UpgradeNow");
  popUp.FillBody(arrival.GetRemainingMinutes(), price, CurrencyUtils::GetColouredCurrentGoldString());
  popUp.SpendsGold = cost > 0;
  popUp.BodyTextSizeOverride = {{ISO6391::IT, 0.13f}, {ISO6391::ES, 0.13f}};

  // Actions of nobody in particular: the deliveries' manager stays as long as the game.
  const Ref<ArrivalManager> owner = &ArrivalManager::Instance();
  PopUpButtonAction pay = {owner, [arrival] { doDeliver(arrival); }};
  pay += onDelivered;
  popUp.Buttons.push_back({.Label = CurrencyUtils::GetGoldString(cost, false),
                           .Type = VexaButtonType::Green,
                           .Action = pay,
                           .Width = kButtonWidth});
  popUp.Buttons.push_back({.Label = LocalisationManager::Translate("TEXT_BUTTON_ILLWAIT"),
                           .Type = VexaButtonType::Black,
                           .Action = +[] { PopUpManager::Instance()->KillPopUp(); },
                           .SaysNo = true,
                           .Width = kButtonWidth});
  if (cost > 0) AddVideoButton(popUp, arrival, {owner, [arrival] { doWatchToSkip(arrival); }});
  return popUp;
}

void DeliverNow::doWatchToSkip(const Arrival& arrival) {
  PopUpManager::Instance()->KillPopUp();
  if (!BasePlatform::ActivePlatform().IsOnline()) {
    PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Deliveries/NoNetwork"));
    return;
  }
  ArrivalManager::Instance().RequestPriorityDelivery(arrival);
  VideoForRewardsManager::Instance().StartFlow(RewardID::WatchToSkipDeliveryTime);
}

// ---- Paying

static void OfferGold(const Arrival& arrival) {
  MiniStoreController::Instance().ShowMiniStoreNotEnoughGold(ItemTypeId("dlvr"),
                                                             {.GoldCost = arrival.GetGoldCostForSkip()},
                                                             "TEXT_POPUPS_INSUFFICIENT_GOLD_BODY_DELIVERY");
}
static void LogPurchase(const Arrival& arrival, const std::string& item, int goldBefore) {
  const int spent = PlayerProfile::Active()->GetCurrentGold() - goldBefore;
  Log::AnEvent(Events::PurchaseItem, {{Parameters::DGld, std::to_string(spent)},
                                      {Parameters::ItmClss, DeliverNow::GetItmClss(arrival)},
                                      {Parameters::Itm, item},
                                      {Parameters::Shortcut, "1"}});
}

void DeliverNow::doDeliver(const Arrival& arrival) {
  PopUpManager::Instance()->KillPopUp();
  IsCar(arrival) ? doDeliverCar(arrival) : doDeliverUpgrade(arrival);
}

void DeliverNow::doDeliverCar(Arrival arrival) {
  PlayerProfile& player = *PlayerProfile::Active();
  const int goldBefore = player.GetCurrentGold();
  if (!player.DeliverCarNow(arrival.carId)) return OfferGold(arrival);
  ArrivalManager::Instance().RemoveCar(arrival.carId);  // first: who hears of the new car may count them all
  player.GiveCar(arrival.carId, arrival.ColourIndex, 0, false, arrival.Loved);
  LogPurchase(arrival, GetItm(arrival), goldBefore);
  // He may have thought about it until the car was due.
  if (player.GetCurrentGold() < goldBefore) FuelManager::Instance().FillTank(FuelAnimationLockAction::OBEY);
}

void DeliverNow::doDeliverUpgrade(Arrival arrival) {
  PlayerProfile& player = *PlayerProfile::Active();
  const int goldBefore = player.GetCurrentGold();
  if (!player.DeliverUpgradeNow(arrival.carId, arrival.upgradeType)) return OfferGold(arrival);
  const int level = player.GetUpgradeLevelOwned(arrival.upgradeType) + 1;
  LogPurchase(arrival, GetItm(arrival) + std::to_string(level), goldBefore);
  ArrivalManager::Instance().RemoveUpgrade(arrival.carId, arrival.upgradeType);
  player.GiveUpgrade(arrival.carId, arrival.upgradeType);
}
