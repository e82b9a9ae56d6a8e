// The advice that may interrupt a restart, or the way back to the garage.
#include <algorithm>

#include "assets/asset_database_client.h"
#include "career/race_event_query.h"
#include "cars/car_info.h"
#include "cars/car_upgrade_data.h"
#include "core/metrics_log.h"
#include "engine/base/lists.h"
#include "engine/base/random.h"
#include "handover/guidance.h"
#include "handover/online.h"
#include "offers/product_manager.h"
#include "online/multiplayer_utils.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "race/game_data_database.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "race_scene/cameras/race_camera_finish_line.h"
#include "screens/results/adhoc_tutorials.h"
#include "screens/results/race_re_common.h"
#include "social/rate_the_app_nagger.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

constexpr int kLossesBeforeAdvice = 3;
constexpr int kEventBeforeCustomising = 534;
constexpr int kHardCrewEvents[] = {536, 537};

const RaceEventData* CurrentEvent() {
  return RaceEventInfo::Instance().CurrentEvent;
}
bool IsOnline() {
  return RaceEventInfo::Instance().IsOnlineEvent() || MultiplayerUtils::IsPlayingMultiplayer();
}
// Whether advice was given is read from the popup manager, not from a flag, so a popup from
// elsewhere counts as well.
bool IsAdvising() {
  return PopUpManager::Instance()->isShowingPopUp();
}
bool IsCareerEvent() {
  return CurrentEvent() && CurrentEvent()->Parent() && CurrentEvent()->Group && !IsOnline();
}
// Some races allow no parts, and a daily battle lends him a car.
bool HelpsToBuyParts(const RaceEventData& event) {
  using enum eRaceEventRestrictionType;
  return !event.IsDailyBattle() &&
         !FindBy(event.Restrictions, &RaceEventRestriction::RestrictionType, CAR_NO_UPGRADES_ALLOWED);
}
// She tunes the player's own car, and a daily battle's is lent to him.
bool CouldUseMechanic() {
  return !Player().GetMechanicServicesAvailable() && !RaceEventInfo::Instance().IsDailyBattleEvent() &&
         !IsOnline() && !Handover::GarageInMultiplayerMode;
}

// There are parts to buy, and the car isn't in the top tenth of its tier yet.
bool IsWorthUpgrading(const CarGarageInstance& car) {
  const auto isFull = [](const CarUpgradeStatus& part) {
    return part.levelOwned >= CarUpgradeData::NUM_UPGRADE_LEVELS;
  };
  if (std::ranges::all_of(car.UpgradeStatus, isFull)) return false;
  const auto tiers = GameDataDatabase::Instance().GameData().CarPPData.TierRanges();
  // The last tier whose lower bound lies under the car's index wins, so the tiers must come in
  // rising order. A car at or under the lowest bound stays in the first.
  auto band = tiers.front();
  for (const auto& tier : tiers)
    if (car.CurrentPPIndex > tier.Lower) band = tier;
  const auto lower = static_cast<float>(band.Lower), higher = static_cast<float>(band.Higher);
  // In a band from 200 to 300 the limit is 290: a car at 289 is still worth it, one at 290 isn't.
  return static_cast<float>(car.CurrentPPIndex) < higher - (higher - lower) / 10;
}

bool HasLiveryToBuy(const CarGarageInstance& car) {
  const auto liveries = AssetDatabaseClient::Instance().Data().GetAssetsOfTypeDict(VexaAssetTypes::livery);
  return std::ranges::any_of(liveries, [&](const auto& livery) {
    const std::string& code = livery.first;
    // The car's default livery doesn't count as one to buy, nor does a code with "tier" in it.
    return CarInfo::IsLiveryOf(car.CarDBKey, code) && code != car.CarInfo()->DefaultLiveryBundleName &&
           code.find("tier") == std::string::npos;
  });
}

// A plain car, once, and once more when he has put real money into it.
bool IsDueForCustomising(const CarGarageInstance& car) {
  constexpr int kStageOfLastAdvice = 3;
  if (!car.AppliedLiveryName.empty() || !car.NumberPlate.Text.empty()) return false;
  // CustomCarNags counts the advice given for this car. At 0 it is due, at 1 only with a part at
  // exactly level 3, and from 2 on no more.
  return car.CustomCarNags == 0 ||
         (car.CustomCarNags == 1 &&
          std::ranges::count(car.UpgradeStatus, kStageOfLastAdvice, &CarUpgradeStatus::levelOwned) > 0);
}

}  // namespace

void RaceReCommon::Advise(const std::string& name, Answer declined, Answer accepted) {
  PopUp popUp = PopUp::Named(name);
  popUp.CancelAction = {this, declined};
  popUp.ConfirmAction = {this, accepted};
  if (declined == accepted) popUp.CancelText.clear();  // he is on his way there already
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

// ---- After a win

void RaceReCommon::ResetEventLoseTracking() {
  RepeatedEventId = -1;
  RepeatedEventLoseCount = RepeatedEventMultiplayerLoseCount = 0;
}

void RaceReCommon::ResetNags() {
  // ContiguousProgressionLossesTriggered isn't cleared, so a win doesn't bring back advice that
  // has been given its two times.
  if (RaceResultsTracker::HasWon()) Player().ContiguousProgressionLosses = Player().ContiguousLosses = 0;
}

void RaceReCommon::FirstCrewNag() {
  int events = 0;
  if (RaceResultsTracker::HasWon() && !IsAdvising() && CurrentEvent() &&
      CurrentEvent()->IsProgressionRace(events) == 0)
    RateTheAppNagger::TryShowPrompt(RateTheAppTrigger::BEATCREWMEMBER);
}

// ---- Before a restart

bool RaceReCommon::FailureNag() {
  if (IsAdvising()) return false;
  // Each step asks whether a popup is showing, so once one has advised, the rest don't count this
  // loss. If its popup didn't come up, the next step has its turn.
  CheckHasLostThreeSameEvents();
  if (!IsAdvising()) DoCrewLoseUpsell(&RaceReCommon::OnRestartCallback_Complete);
  if (!IsAdvising()) DoProgressionNag();
  if (!IsAdvising()) DoUpgradeNag();
  if (!IsAdvising()) DoMechanicNag();
  return IsAdvising();
}

void RaceReCommon::CheckHasLostThreeSameEvents() {
  if (!CurrentEvent()) return;
  // The first restart of an event only notes its id. The next three count 1, 2, 3, so advice comes
  // at the fourth, and the count starts again from 0.
  if (CurrentEvent()->EventID != RepeatedEventId) {
    ResetEventLoseTracking();
    RepeatedEventId = CurrentEvent()->EventID;
  } else if (IsOnline()) {
    // Online the count gives no advice; TakeRestartMoneyCost logs it.
    ++RepeatedEventMultiplayerLoseCount;
  } else if (HelpsToBuyParts(*CurrentEvent()) && ++RepeatedEventLoseCount >= kLossesBeforeAdvice) {
    RepeatedEventLoseCount = 0;
    Advise("Results/RepeatedLoss", &RaceReCommon::OnRestartCallback_Complete, &RaceReCommon::GoToGarage);
  }
}

bool RaceReCommon::DoCrewLoseUpsell(Answer onIgnore) {
  // mUpsellsLeft belongs to this component, so the two times are counted afresh when it is built
  // again.
  if (RaceResultsTracker::HasWon() || !IsCareerEvent() || mUpsellsLeft <= 0) return false;
  if (!IsAmong(CurrentEvent()->EventID, kHardCrewEvents)) return false;
  --mUpsellsLeft;
  // Where no gold is sold the shop is no help, and he is sent to the garage. Coming from Next,
  // both answers then lead there, and Advise leaves out the cancel text.
  if (ProductManager::SellsGold())
    Advise("Results/CrewLoseUpsell", onIgnore, &RaceReCommon::GoToShop);
  else
    Advise("Results/CrewLoseAdvice", onIgnore, &RaceReCommon::GoToGarage);
  return true;
}

void RaceReCommon::DoProgressionNag() {
  constexpr int kMostTimes = 2;
  PlayerProfile& player = Player();
  if (player.ContiguousProgressionLossesTriggered >= kMostTimes || !IsCareerEvent()) return;
  if (!CurrentEvent()->IsLadderEvent() && !CurrentEvent()->IsCrewBattle()) return;
  // Only ladder events and crew battles get as far as this count. The third restart without a win
  // between advises and clears it; after two such times the check above stops it.
  if (++player.ContiguousProgressionLosses < kLossesBeforeAdvice) return;
  player.ContiguousProgressionLosses = 0;
  ++player.ContiguousProgressionLossesTriggered;
  Advise("Results/GarageAdvice", &RaceReCommon::OnRestartCallback_Complete, &RaceReCommon::GoToGarage);
}

void RaceReCommon::DoUpgradeNag() {
  constexpr int kLeastCash = 1000;
  PlayerProfile& player = Player();
  // Counted before the conditions below, and cleared only with the advice or a win. Someone with
  // 900 in cash at his third restart is advised at the first later one where he has 1000, if the
  // rest holds.
  if (IsOnline() || ++player.ContiguousLosses < kLossesBeforeAdvice) return;
  if (!CurrentEvent() || !CurrentEvent()->Parent() || !HelpsToBuyParts(*CurrentEvent())) return;
  if (RaceEventQuery::HighestUnlockedClass() != eCarTier::TIER_1 || player.GetCurrentCash() < kLeastCash)
    return;
  if (!IsWorthUpgrading(*player.GetCurrentCar())) return;
  player.ContiguousLosses = 0;
  Advise("Results/UpgradeAdvice", &RaceReCommon::OnRestartCallback_Complete, &RaceReCommon::GoToUpgrade);
}

void RaceReCommon::DoMechanicNag() {
  // The number is drawn last and anew at each restart, so the advice comes now and then. It waits
  // for the flag that TryMechanicForce raises when it first presents her.
  if (CouldUseMechanic() && Player().Seen().HaveShownFirstMechanicPopUp && GameRandom().Range(1, 5) <= 2)
    Advise("Results/MechanicAdvice", &RaceReCommon::OnRestartCallback_Complete, &RaceReCommon::GoToMechanic);
}

// ---- Before the way back

bool RaceReCommon::TryMechanicForce() {
  constexpr int kLeastWins = 14;
  if (RaceResultsTracker::HasWon() || RaceEventInfo::Instance().IsCrewRaceEvent() ||
      Player().RacesWon < kLeastWins)
    return false;
  // The flag is raised by the test itself, so it has to come last: tried earlier, it would be used
  // up on a race where she can't help.
  if (!CouldUseMechanic() || std::exchange(Player().Seen().HaveShownFirstMechanicPopUp, true)) return false;
  Log::AnEvent(Events::MechanicTune);
  AdhocTutorials::FettleEngine({this, &RaceReCommon::GoToGarage});
  return true;
}

bool RaceReCommon::TryCustomiseCarNag() {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  if (race.IsDailyBattleEvent() || race.IsCrewRaceEvent() || IsOnline()) return false;
  if (VexaScreenManager::Instance()->CurrentScreen() != ScreenID::RaceRewards) return false;
  if (!IsAmong(kEventBeforeCustomising, Player().EventsCompleted)) return false;
  const CarGaragePtr car = Player().GetCurrentCar();
  if (!IsDueForCustomising(*car) || !HasLiveryToBuy(*car)) return false;
  // Counted when asked, whichever way he answers.
  ++car->CustomCarNags;
  Advise("Results/Customise", &RaceReCommon::GoToGarage, &RaceReCommon::GoCustomise);
  return true;
}

bool RaceReCommon::TryMechanicIntro() {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  if (!RaceCameraFinishLine::closeRace || RaceResultsTracker::HasWon() || race.IsHighStakesEvent())
    return false;
  // Objectives are compared by their order in the enum, so DailyBattleRaces and those after it
  // pass.
  if (Ask::CurrentObjective() < ObjectiveEnum::DailyBattleRaces || !CouldUseMechanic()) return false;
  if (std::exchange(Player().Seen().HasHadMechanicSlowMotionIntroduction, true)) return false;
  Advise("Results/MechanicIntro", &RaceReCommon::GoToGarage, &RaceReCommon::OnMechanicButton);
  return true;
}
