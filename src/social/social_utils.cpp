/*
 * Offers fuel for following on Twitter, and hands it over when the player confirms the popup.
 * Showing the popup gives nothing yet: the confirm action adds the fuel, marks the profile and
 * logs the event.
 */
#include "social/social_utils.h"

#include "career/social_database.h"
#include "core/metrics_log.h"
#include "economy/fuel_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/player_sharing.h"
#include "race/game_data_database.h"
#include "social/social_metrics.h"
#include "ui/popups/pop_up_manager.h"

void SocialUtils::ShowTwitterFollowFuelAwardPopUp() {
  PopUp popUp = PopUp::Named("Social/FollowFuel");
  popUp.FillBody(getTwitterFollowFuelAmount());
  popUp.ConfirmAction = &GiveTwitterFollowFuelReward;
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

int SocialUtils::getTwitterFollowFuelAmount() {
  // Until the game data is ready, the amount is 1.
  return GameDataDatabase::Instance().Ready() ? SocialDatabase::SocialData().TwitterFollowFuelGain : 1;
}

void SocialUtils::GiveTwitterFollowFuelReward() {
  // The amount is asked for again here, not carried over from the popup. The mark is set but not
  // tested, so the caller must check it first.
  FuelManager::Instance().AddFuel(getTwitterFollowFuelAmount(), FuelReplenishTimeUpdateAction::KEEP,
                                  FuelAnimationLockAction::OBEY);
  Player().Sharing().HasFollowedUsOnTwitter = true;
  Log::AnEvent(Events::SocialInteraction,
               {{Parameters::Pltfrm, SocialMetrics::TwitterEventName},
                {Parameters::Intfrm, SocialMetrics::TwitterFollowSocialEventName}});
}
