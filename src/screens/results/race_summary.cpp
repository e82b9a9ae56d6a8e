/*
 * Keeps one summary of the last race, filled from the results tracker. OfLastRace starts a new one
 * when the tracker's result for the player changes and otherwise hands out the same shared object,
 * so a mark set on it by one screen is still there for the next. The player's half is filled once,
 * the rival's half again on each call for which his time is known. Sample makes up a race for when
 * there is none.
 */
#include "screens/results/race_summary.h"

#include "career/boost_nitrous.h"
#include "profile/player_profile.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "race_scene/states/crew_chatter.h"
#include "social/kettleby_game_center_controller.h"
#include "social/social_game_platform_selector.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"
#include "widgets/texts/time_texts.h"

namespace {

// Needs a current event. VexaPostRaceScreen sees to that by taking Sample when there is none.
const RaceEventData& LastEvent() {
  return *RaceEventInfo::Instance().CurrentEvent;
}

std::string NameOfRival(const RaceEventData& event) {
  if (event.Parent() && event.IsBossRace())
    return CrewChatter::GetLeaderName(static_cast<int>(event.Tier) + 1);
  return RaceEventInfo::Instance().GetRivalName();
}

// In milliseconds. A boss's car is won with help, so that time doesn't count.
bool BeatsBest(const RaceEventData& event, const RaceResultsData& result) {
  if (result.RaceTime <= 0 || (result.IsWinner && BoostNitrous::IsBoostNitrousEvent(event.EventID)))
    return false;
  // A tie counts as a new best too.
  return SocialGamePlatformSelector::ConvertTimeForGamePlatform(result.RaceTime) <=
         RoundToInt(Kettleby_GameCenterController::GetBestScoreForEvent(&event) * 100);
}

}  // namespace

std::shared_ptr<RaceSummary> RaceSummary::OfLastRace() {
  static RaceResultsTracker::Result summarised;
  static std::shared_ptr<RaceSummary> summary;
  if (std::exchange(summarised, RaceResultsTracker::You()) != RaceResultsTracker::You()) {
    summary = std::make_shared<RaceSummary>();
    summary->You = *summarised;
    summary->PlayerName = ToUpper(Player().GetPlayerRaceName());
    if (RaceResultsTracker::LastBest) summary->LastBest = *RaceResultsTracker::LastBest;
    // Worked out once for each result and then kept, so the answer stays the same even if the
    // stored best changes later.
    summary->IsNewBest = BeatsBest(LastEvent(), summary->You);
  }
  // At the first time, the rival may still be on his way.
  if (const auto them = RaceResultsTracker::Them; them && them->RaceTime > 0) {
    summary->Them = *them;
    summary->RivalName = ToUpper(NameOfRival(LastEvent()));
  }
  return summary;
}

std::shared_ptr<RaceSummary> RaceSummary::Sample() {
  auto sample = std::make_shared<RaceSummary>();
  const auto result = [](eCarTier tier, int index, float time, float speed, float to60, float to100) {
    RaceResultsData data;
    data.CarTierEnum = tier;
    data.PerformancePotential = index;
    data.RaceTime = time;
    data.SpeedWhenCrossingFinishLine = speed;
    data.Nought60Time = to60;
    data.Nought100Time = to100;
    return data;
  };
  sample->You = result(eCarTier::TIER_2, 221, 11.772f, 189.12f, 7.321f, -1);
  sample->Them = result(eCarTier::TIER_5, 691, 11.875f, 173.1f, 9.321f, 12.334f);
  sample->You.IsWinner = sample->You.GreatLaunch = sample->IsNewBest = true;
  sample->You.Launch = GearChangeRating::PerfectLaunch;
  sample->You.NumberOfGoodChanges = 4;
  sample->PlayerName = ToUpper(LocalisationManager::Translate("TEXT_REWARDS_YOU"));
  sample->RivalName = ToUpper(LocalisationManager::Translate("TEXT_REWARDS_RIVAL"));

  RaceEventData event;
  event.RaceReward.CashPrize = 5400;
  event.RaceReward.GoldPrize = 7;
  if (PlayerProfile::Active()) sample->Reward = RaceReward::Of(event, sample->You);
  // With all marks set, code that books by them finds its step done: OnNextButton, for one, reads
  // IsInStreak as true and leaves the streak alone.
  sample->IsBooked = sample->IsAnnounced = sample->IsShown = sample->IsInSeason = sample->IsInStreak = true;
  return sample;
}

// Zero and anything below count as no time, so the -1 that Sample gives for Nought100Time comes
// out as a dash.
std::string RaceSummary::TimeText(float seconds) {
  return seconds > 0 ? SecondsText(seconds) : "-";
}
