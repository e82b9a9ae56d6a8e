/*
 * Decides when offers about the race team, the reporter and fuel are due, and builds their popups.
 * Holds weighs the profile against configured limits; the popup's buttons then write down that the
 * offer was answered, which is what keeps it from returning at once. Since the buttons outlive the
 * condition, their actions use captured values, the profile or static state, and never the
 * condition itself. On the way to the shop, Handover::Shop is filled in before the screen is
 * pushed.
 */
#include "guidance/flow_conditions.h"

#include "data/ad_database.h"
#include "data/multiplayer_database.h"
#include "economy/iap_database.h"
#include "economy/unlimited_fuel_manager.h"
#include "engine/base/at_start.h"
#include "handover/online.h"
#include "handover/shop.h"
#include "offers/vexa_ad_manager.h"
#include "offers/video_for_rewards_manager.h"
#include "online/streak_manager.h"
#include "platform/base_platform.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

using Reward = VideoForRewardConfiguration::eRewardID;

const IAPConfiguration& Offers() {
  return IAPDatabase::Instance().Configuration;
}
bool IsTankOnOffer() {
  return Offers().UpgradedGasTankAvailable && !Player().HasUpgradedFuelTank;
}
bool IsUnlimitedFuelOnOffer() {
  return IAPDatabase::Instance().IsUnlimitedFuelAvailable() && !UnlimitedFuelManager::IsActive();
}
// A reward that isn't configured counts as having no video.
bool HasVideoFor(Reward reward) {
  const VideoForRewardConfiguration* video = AdDatabase::Instance().GetConfiguration(reward);
  return video && VexaAdManager::Instance()->HasAdvertToDisplay(video->AdSpace);
}

// Either answer counts as having seen it.
PopUp Offer(PopUp popUp, Callback<> accept, const Callback<>& noteAsSeen) {
  // Confirming runs the accept action and then the note; cancelling runs the note alone.
  popUp.ConfirmAction = accept += noteAsSeen;
  popUp.CancelAction = noteAsSeen;
  return popUp;
}
// The null owner ties the action to no object, and the product is captured by value, so it works
// after the condition is gone.
Callback<> Shows(FuelProduct product) {
  return {nullptr, [product] {
            Handover::Shop.FuelProductToShow = product;
            VexaScreenManager::Instance()->PushScreen(ScreenID::FuelUpgradeShop);
          }};
}

}  // namespace

// ---- The race team

bool RenewTeamIAPConditional::Holds() const {
  // Only in the multiplayer garage, with the team still hired and its time running out: with a
  // limit of 60 minutes it is due at 59 but not at 60. The note in the profile makes it a single
  // reminder.
  const PlayerProfile& player = Player();
  return Handover::GarageInMultiplayerMode && player.Seen().MultiplayerTutorial_VersusRaceTeamCompleted &&
         !player.HasSeenRenewWholeTeamIAPCondition && player.IsConsumableActive(eCarConsumables::WholeTeam) &&
         player.GetConsumableExpireTimeTotalMinutes(eCarConsumables::WholeTeam) <
             Offers().WholeTeamRenewalReminderMinutes;
}

std::optional<PopUp> RenewTeamIAPConditional::GetPopup() {
  const auto renew = +[] {
    Handover::Shop.InitialiseForPurchase(ShopItemType::RaceCrew, ShopPurchaseType::Renew,
                                         ShopSelectionType::Select);
    VexaScreenManager::Instance()->PushScreen(ScreenID::Shop);
  };
  return Offer(
      PopUp::Named("Prompts/RenewTeam"), renew, +[] { Player().HasSeenRenewWholeTeamIAPCondition = true; });
}

// For a player who has the team and has paid gold for fuel before, while unlimited fuel can be
// bought and isn't running. Having seen it once is enough to stop it.
bool JustBoughtRaceTeamCondition::Holds() const {
  return Player().IsConsumableActive(eCarConsumables::WholeTeam) &&
         IAPDatabase::Instance().ShouldShowWholeTeamConsumable() && IsUnlimitedFuelOnOffer() &&
         Player().FuelRefillsBoughtWithGold != 0 && Player().UnlimitedFuelRaceTeamPopupTimesSeen < 1;
}

std::optional<PopUp> JustBoughtRaceTeamCondition::GetPopup() {
  return Offer(
      PopUp::Named("Prompts/FuelForTheTeam"), Shows(FuelProduct::UnlimitedFuel),
      +[] { Player().DisplayedUnlimitedFuelRaceTeamPopup(); });
}

// Registered at the start, so the count is cleared even when no such condition exists at that
// moment.
AT_START {
  StreakManager::StreakCompletedEvent.Add(nullptr, [] { FreeBloggerPopupConditional::TimesDismissed = 0; });
}

// With a limit of 3, the third dismissal ends the offers. The difficulty is compared by its order
// in the enum, so Difficult and whatever stands after it qualify.
bool FreeBloggerPopupConditional::Holds() const {
  return TimesDismissed < MultiplayerDatabase::Instance().Configuration.FreeBloggerDismissAmount &&
         mDifficulty >= RaceEventDifficulty::Rating::Difficult &&
         !Player().IsConsumableActive(eCarConsumables::PRAgent) &&
         BasePlatform::ActivePlatform().IsOnline() && HasVideoFor(Reward::WatchForBloggerPrompted);
}

std::optional<PopUp> FreeBloggerPopupConditional::GetPopup() {
  std::optional<PopUp> popUp =
      VideoForRewardsManager::Instance().GetPreAdPromptPopup(Reward::WatchForBloggerPrompted);
  // Added to the action the manager has put there, not in place of it. Only cancelling counts as a
  // dismissal.
  if (popUp) popUp->CancelAction += +[] { ++TimesDismissed; };
  return popUp;
}

// ---- Fuel

bool GasTankIAPCondition::Holds() const {
  // The limits are inclusive for fuel and time: with a low mark of 3 and a pause of 60 minutes, it
  // is due at 3 units and after exactly 60 minutes. The number of times shown must still be below
  // its limit.
  const PlayerProfile& player = Player();
  return (IsTankOnOffer() || IsUnlimitedFuelOnOffer()) && player.FuelRefillsBoughtWithGold != 0 &&
         player.GetFuel() <= Offers().GasTankReminderLowFuelAmount &&
         player.GasTankMessageNumberOfTimesShown < Offers().GasTankReminderRepeatCount &&
         player.GasTankMessageDurationSinceLastShownInMinutes() >= Offers().GasTankReminderFrequencyInMinutes;
}

std::optional<PopUp> GasTankIAPCondition::GetPopup() {
  // If just one of the two is on offer, it is that one. If both are, the reminder shown last
  // decides: after number 1 it is unlimited fuel, otherwise the tank. The same goes for neither,
  // which can happen if the offers have changed since Holds was asked.
  const bool isUnlimited = IsTankOnOffer() == IsUnlimitedFuelOnOffer() ? Player().GasTankReminderIDShown == 1
                                                                       : IsUnlimitedFuelOnOffer();
  return Offer(
      PopUp::Named(isUnlimited ? "Prompts/UnlimitedFuel" : "Prompts/BiggerTank"),
      Shows(isUnlimited ? FuelProduct::UnlimitedFuel : FuelProduct::UpgradeTank),
      +[] { Player().DisplayedGasTankReminder(); });
}

// Goes by the order of the list, not by the closest threshold. With thresholds of 5 and 3 and 4
// units of fuel, it is prompt 0; once that is disabled there is none until the fuel falls below 3,
// and then it is prompt 1. Fuel equal to a threshold isn't below it.
std::optional<int> FreeGasPopupConditional::FuelPromptAvailable() {
  const std::vector<int>& thresholds = AdDatabase::Instance().Configuration.FuelAdPromptShowThreshold;
  for (int prompt = 0; prompt < std::ssize(thresholds); ++prompt)
    if (thresholds[static_cast<size_t>(prompt)] > Player().GetFuel() && Player().FuelAdPromptEnabled(prompt))
      return prompt;
  return std::nullopt;
}

bool FreeGasPopupConditional::VideoAdsAvailableAndEnabled() {
  return !VideoForRewardsManager::Instance().VideoAdCapHit(Reward::PressForFuel) &&
         HasVideoFor(Reward::PressForFuel);
}

// A reward of 0 switches these adverts off.
bool FreeGasPopupConditional::InterstitialAdsAvailableAndEnabled() {
  return AdDatabase::Instance().Configuration.FuelAdPromptInterstitialRewardAmount > 0 &&
         VexaAdManager::Instance()->HasAdvertToDisplay(AdSpace::Default);
}

std::optional<PopUp> FreeGasPopupConditional::GetPopup() {
  // Takes the index by value, as the condition may be gone when a button is pressed.
  const Callback<> noteAsSeen(nullptr, [prompt = PromptIndex] { Player().DisableFuelAdPrompt(prompt); });
  if (VideoAdsAvailableAndEnabled()) {
    // Whichever way this popup is left, the prompt is disabled. If the manager has none to give,
    // the empty result is returned, and the popup below isn't tried.
    std::optional<PopUp> video =
        VideoForRewardsManager::Instance().GetPreAdPromptPopup(Reward::WatchForFuelPrompted);
    if (video)
      for (Callback<>* action : {&video->ConfirmAction, &video->CloseAction, &video->CancelAction})
        *action += noteAsSeen;
    return video;
  }
  PopUp popUp = PopUp::Named("Prompts/FreeFuel");
  popUp.FillBody(AdDatabase::Instance().Configuration.FuelAdPromptInterstitialRewardAmount);
  popUp.CancelAction = noteAsSeen;
  return popUp;
}
