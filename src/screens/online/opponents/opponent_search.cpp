/*
 * Prepares the question to the server for a new list of opponents, reads its answer and picks the
 * mystery racer. Request sends the replay times wanted and the cars that opponents may drive,
 * which GetEligibleMultiplayerCars draws at random around the player's own car. ReadOpponents
 * turns the reply into a list and leaves out entries it can't read. UpdateMysteryRacer works on
 * StreakManager::Opponents, so that list has to be filled before it is called.
 */
#include "screens/online/opponents/opponent_search.h"

#include "career/feature_car_controller.h"
#include "cars/car_database.h"
#include "cars/car_rules.h"
#include "cars/trials/car_performance_index_calculator.h"
#include "core/vexa_platform.h"
#include "data/multiplayer_database.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "net/race_server.h"
#include "online/difficulty_manager.h"
#include "online/replays/player_replay.h"
#include "online/replays/strangers_replay.h"
#include "online/seasons/season_utilities.h"
#include "online/streak_manager.h"
#include "platform/application_version.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "screens/online/opponents/opponent_card_manager.h"

namespace {

constexpr int kOpponentsWanted = 11;  // six to be seen, and one for each of five wins
constexpr size_t kMostCars = 20;
constexpr float kChanceOfBossCar = 0.1f;

// In which third of its tier a car lies, from 0.
int BandOf(const CarGarageInstance& car) {
  int lower = 0, upper = 0;
  CarPerformanceIndexCalculator::GetPPRangeForCarTier(CarRules::Current().CarPPData, car.CurrentTier, lower,
                                                      upper);
  // A tier without any width would mean a division by zero, so its cars count as the top third.
  if (lower == upper) return 2;
  const float share =
      Clamp01(static_cast<float>(car.CurrentPPIndex - lower) / static_cast<float>(upper - lower));
  // In a tier from 100 to 400, a car at 250 has a share of 0.5 and lies in band 1. At 400 the
  // share is 1 and would give 3, hence the limit of 2.
  return std::min(TruncateToInt(share * 3), 2);
}

// A car without a feature entry has no starting date to wait for, but the season must still allow
// it.
bool IsOnTheStreets(const CarInfo& car) {
  FeatureCarConfig* feature = FeatureCarController::GetFeatureCarConfig(car.Key);
  return (!feature || feature->StartDateElapsed()) && SeasonUtilities::CanCarBeUnlockedBySeason(car);
}

std::shared_ptr<OpponentInfo> ReadOpponent(const JsonDict& entry) {
  const auto replay = StrangersReplay::Read(entry.GetString("replay_data"));
  // One bad replay costs one opponent, not the whole list, which may therefore be shorter than was
  // asked for.
  if (!replay) return nullptr;
  replay->playerInfo->MatchId = entry.GetString("match_id");
  const auto opponent = std::make_shared<OpponentInfo>();
  opponent->PlayerReplay = replay;
  return opponent;
}

}  // namespace

JsonDict OpponentSearch::Request() {
  const CarGaragePtr car = Player().GetCurrentCar();
  const JsonDict credentials = RaceServer::Credentials();
  JsonDict request;
  request.Set("uid", credentials.GetString("uid"));
  // Building a request has an effect: it tells DifficultyManager that a streak has begun, before
  // the times are asked of it.
  DifficultyManager::OnStreakStarted();
  const std::vector<float> times = DifficultyManager::GetMatches(kOpponentsWanted);
  for (size_t i = 0; i < times.size(); ++i)
    request.Set("replay_time_" + std::to_string(i), Format("{0}", times[i]));
  // The count is that of the times really sent, so that it agrees with the numbered keys above.
  request.Set("num_replays", std::to_string(times.size()));
  request.Set("mpt", credentials.GetString("mpt"));
  // Windows asks under the name of iOS; other platforms give their own.
  request.Set("platform", EnumName(VexaPlatform::Target == VexaPlatforms::WINDOWS ? VexaPlatforms::iOS
                                                                                  : VexaPlatform::Target));
  request.Set("app_ver", ApplicationVersion::Current());
  request.Set("replay_version", MultiplayerDatabase::Instance().Configuration.NetworkReplayVersion);
  request.Set("current_car_id", car->CarDBKey);
  const std::vector<const CarInfo*> cars = GetEligibleMultiplayerCars(*car);
  request.Set("num_car_ids", std::to_string(cars.size()));
  for (size_t i = 0; i < cars.size(); ++i) request.Set("car_id_" + std::to_string(i), cars[i]->Key);
  return request;
}

std::vector<const CarInfo*> OpponentSearch::GetEligibleMultiplayerCars(const CarGarageInstance& currentCar) {
  // The lowest third of a tier looks to the tier below, the middle one to none, the highest to the
  // one above. Tier 2 in band 2 gives 2, 3, 2. A neighbour outside the range is dropped, and then
  // the player's tier is listed once.
  const int tier = static_cast<int>(currentCar.CurrentTier), neighbour = tier + BandOf(currentCar) - 1;
  std::vector<int> tiers{tier};
  if (neighbour != tier && neighbour >= 0 && neighbour <= static_cast<int>(eCarTier::TIER_5))
    tiers.insert(tiers.end(), {neighbour, tier});  // his own counts twice

  std::vector<const CarInfo*> cars;
  // A tier that is listed twice puts its cars in twice, and its boss cars get two draws at one in
  // ten.
  for (const int each : tiers)
    for (const CarInfo* car : CarDatabase::Instance().GetCarsOfTier(static_cast<eCarTier>(each)))
      if (IsOnTheStreets(*car) &&
          (!CarDatabase::IsBossCar(car->Key) || GameRandom().Value() < kChanceOfBossCar))
        cars.push_back(car);
  // Shuffled before the cut, or the first tier could fill all twenty places. The minimum keeps
  // resize from adding null pointers to a short list.
  GameRandom().Shuffle(cars);
  cars.resize(std::min(cars.size(), kMostCars));
  return cars;
}

std::vector<std::shared_ptr<OpponentInfo>> OpponentSearch::ReadOpponents(const JsonDict& reply) {
  std::vector<std::shared_ptr<OpponentInfo>> opponents;
  for (const JsonDictPtr& entry : reply.FindObjects("player_list"))
    if (auto opponent = ReadOpponent(*entry)) opponents.push_back(std::move(opponent));
  return opponents;
}

// He is one of those who fall in later. When the list has none of these, he comes with the next one.
void OpponentSearch::UpdateMysteryRacer() {
  constexpr int kFirstHidden = OpponentCardManager::VisibleCardCount;
  int& streaksToGo = Player().Online().StreaksUntilMysteryRacer;
  const int count = static_cast<int>(StreakManager::Opponents.size());
  // The countdown runs with each list that has no mystery racer, whatever the reason, but stops at
  // zero. With 2 to go, two lists pass without him and the third may have him. If that one is too
  // short he stays due.
  if (streaksToGo > 0 || Player().Online().BestEverMultiplayerWinStreak < StreakManager::RacesPerLeague ||
      count <= kFirstHidden) {
    StreakManager::MysteryRacer = nullptr;
    streaksToGo = std::max(0, streaksToGo - 1);
    return;
  }
  const OnlineData& rules = MultiplayerDatabase::Instance().Configuration.OnlineData;
  // The upper end of Range is left out: with 11 opponents the choice is among 6 to 10, those with
  // no place on the first screen. For the same reason the gap below adds one, so that the maximum
  // can be drawn too.
  StreakManager::MysteryRacer =
      StreakManager::Opponents[static_cast<size_t>(GameRandom().Range(kFirstHidden, count))];
  streaksToGo =
      GameRandom().Range(rules.MysteryRacerMinimumStreakGap, rules.MysteryRacerMaximumStreakGap + 1);
}
