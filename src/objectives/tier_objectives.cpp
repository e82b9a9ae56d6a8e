/*
 * Leads the player from tier to tier by reacting to screen changes: when a screen opens, an
 * objective checks how far he has come, then shows a pop-up, moves him to another screen or
 * completes itself. Entering a tier runs in stages, from a pop-up through a routine that selects
 * the tier on the map to, for the second tier, advice on buying a car. Completion may hang on a
 * pop-up's callback, and the objective stays open until that is called.
 */
#include "objectives/tier_objectives.h"

#include <algorithm>

#include "career/boost_nitrous.h"
#include "career/race_event_query.h"
#include "handover/dealer.h"
#include "handover/online.h"
#include "objectives/objective_map.h"
#include "offers/pop_up_database.h"
#include "profile/player_profile.h"
#include "social/rate_the_app_nagger.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(ObjectiveEnterTier)
COMPONENT(ObjectiveBuyTier2Car)
COMPONENT(ObjectiveNewKindOfEvent)
COMPONENT(ObjectiveBeatTier5)

bool ObjectiveEnterTier::IsOpen() const {
  // For TIER_3 this is TIER_2: its boss challenge must be finished even if the third tier already
  // counts as unlocked.
  const auto before = static_cast<eCarTier>(static_cast<int>(mTier) - 1);
  return RaceEventQuery::HighestUnlockedClass() >= mTier &&
         Player().GetBossChallengeState(before) == BossChallengeStateEnum::FINISHED;
}

void ObjectiveEnterTier::ScreenHasChanged(ScreenKey newScreen) {
  if (newScreen != ScreenID::CareerModeMap || !IsOpen() || Handover::GarageInMultiplayerMode) return;
  const Callback<> leadThere(this, [this] { StartRoutine(LeadThere(), "LeadThere"); });
  if (mTier == eCarTier::TIER_2)
    Show(PopUp::Named("Objectives/SecondTier"), leadThere);
  else
    PopUpDatabase::Common.ShowTierUnlocked(leadThere);
}

Routine ObjectiveEnterTier::LeadThere() {
  // Leaving here completes nothing, so the next visit to the map announces the tier again.
  if (!ObjectiveMap::SelectTier(mTier)) co_return;
  co_await Seconds(0.5f);
  if (mTier == eCarTier::TIER_2) {
    AdviseOnCars();
    co_return;
  }
  RateTheAppNagger::TryShowPrompt(RateTheAppTrigger::TIERPROGRESS);
  ObjectiveCompleted();
}

void ObjectiveEnterTier::AdviseOnCars() {
  if (std::ranges::count(Player().CarsOwned, mTier, &CarGarageInstance::CurrentTier))
    return Show(PopUp::Named("Objectives/HaveTier2Car"), Completes());
  Callback<> toTheDealer = +[] {
    Handover::Dealer.WantedTier = eCarTier::TIER_2;
    VexaScreenManager::Instance()->PushScreen(ScreenID::Manufacturer);
  };
  // Both answers complete the objective; the first also opens the dealer, with the wanted tier set
  // beforehand.
  Show(PopUp::Named("Objectives/NeedTier2Car"), toTheDealer += Completes(), Completes());
}

void ObjectiveBuyTier2Car::ScreenHasChanged(ScreenKey newScreen) {
  if ((newScreen == ScreenID::Workshop || newScreen == ScreenID::CareerModeMap) && ProfileShowsItDone())
    ObjectiveCompleted();
}

void ObjectiveNewKindOfEvent::ScreenHasChanged(ScreenKey newScreen) {
  if (ProfileShowsItDone()) return ObjectiveCompleted();
  // The pop-up on the map sets mShownPopup, so later visits to the workshop don't send him there
  // again.
  if (newScreen == ScreenID::Workshop && !mShownPopup)
    VexaScreenManager::Instance()->PushScreen(ScreenID::CareerModeMap);
  if (newScreen != ScreenID::CareerModeMap) return;
  if (IsFirstTime(mShownPopup)) Show(PopUp::Named(mPopUp));
  SelectPin();
}

// The profile doesn't count as telling that this is over: who closes the game during the last story would never hear
// that he has won it all. The keys are his only when he has won the last stake, too.
void ObjectiveBeatTier5::ScreenHasChanged(ScreenKey newScreen) {
  constexpr eCarTier kLast = eCarTier::TIER_5;
  if (newScreen == ScreenID::Workshop && BoostNitrous::TierBossChallengeFinished(kLast))
    Show(PopUp::Named(BoostNitrous::HasWonChallenge(kLast) ? "Objectives/CareerWon" : "Objectives/KeysLost"),
         Completes());
}
