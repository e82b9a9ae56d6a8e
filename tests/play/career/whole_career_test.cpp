// The career as a player has it: from an empty data folder to the ending, by taps and keys, with every race driven.
// Its tiers are played side by side; ./check --long plays them one after the other, too. VEXA_TRACE=1 tells each step.
#include <gtest/gtest.h>
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <fstream>

#include "career/race_event_query.h"
#include "economy/arrival_manager.h"
#include "engine/base/clock.h"
#include "engine/base/file.h"
#include "handover/game_systems.h"
#include "profile/player_profile.h"
#include "race/race_event_info.h"
#include "support/belongings.h"
#include "support/played_career.h"
#include "support/played_objectives.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/system_screens.h"

namespace {

using enum eCarTier;

// ---- Where he closes the game

bool IsOn(ScreenKey screen) {
  return PlayedGame::CurrentScreen() == screen;
}
bool IsDriving(bool (RaceEventData::*isOfKind)() const) {
  return PlayedRace::State() == RaceStateEnum::race && (RaceEventInfo::Instance().CurrentEvent->*isOfKind)();
}
bool IsAtNewTier() {
  return IsOn(ScreenID::TierUnlocked);
}

// IsReached is a plain function pointer, so a place can capture nothing and has to judge by the
// game's global state alone. Name completes the sentence in Play's trace.
struct Place {
  const char* Name;
  bool (*IsReached)();
};
// By tier. The last one of each is where the next tier has just been opened to him.
const std::vector<Place> kPlaces[] = {
    {{"in the workshop, with his first car",
      [] { return IsOn(ScreenID::Workshop) && Player().HasBoughtFirstCar; }},
     {"in a crew's story", [] { return IsOn(ScreenID::CrewProgression); }},
     {"at a new level", [] { return IsOn(ScreenID::LevelUp); }},
     {"in a race against a boss", [] { return IsDriving(&RaceEventData::IsBossRace); }},
     {"at the second tier", IsAtNewTier}},
    {{"with a car on its way", [] { return ArrivalManager::Instance().HowManyCarsAreOnOrder() > 0; }},
     {"on the reward screen of a boss's last race",
      [] { return IsOn(ScreenID::RaceRewards) && RaceEventQuery::IsTierUnlocked(TIER_3); }}},
    {{"at the upgrades", [] { return IsOn(ScreenID::Tuning); }},
     {"with a part on its way", [] { return !Player().ArrivalQueue.empty() && IsOn(ScreenID::Tuning); }},
     {"at the fourth tier", IsAtNewTier}},
    {{"at a boss's challenge", [] { return IsOn(ScreenID::HighStakesChallenge); }},
     {"in that challenge's race", [] { return IsDriving(&RaceEventData::IsHighStakesEvent); }},
     {"at the last tier", IsAtNewTier}},
    {{"on the map", [] { return IsOn(ScreenID::CareerModeMap); }},
     {"when he is told that he has won it all", [] { return PlayedCareer::IsSaid("Objectives/CareerWon"); }},
     {"on the map, with nobody left to beat",
      [] { return Ask::CurrentObjective() == ObjectiveEnum::Finished && IsOn(ScreenID::CareerModeMap); }}}};

// ---- What the runs of the game tell each other

// What changes while he gets on.
std::string Progress() {
  // Orders and owned levels are added up to one number: two orders and a car with levels 1 and 3
  // make 6.
  int parts = static_cast<int>(Player().ArrivalQueue.size());
  for (const CarGaragePtr& car : Player().CarsOwned)
    for (const CarUpgradeStatus& part : car->UpgradeStatus) parts += part.levelOwned;
  return Format("{0} cash, {1} gold, {2} cars, {3} parts and orders, {4} events", Player().GetCurrentCash(),
                Player().GetCurrentGold(), static_cast<int>(Player().CarsOwned.size()), parts,
                static_cast<int>(Player().EventsCompleted.size()));
}

// The runs write into the same Diary through shared memory. A field has to hold its value in
// itself: what it pointed to on one process's heap would not exist for the others.
struct Diary {
  struct Tier {
    int Races = 0, Wins = 0;
    double Played = 0, Raced = 0;  // seconds; the first holds all others
    PlayedCareer::Waited Waits;
  };
  std::array<Tier, 5> Tiers;
  // FirstEmptyTank is the value of Played when he first had to wait for fuel; 0 means that he has
  // not yet.
  double Played = 0, FirstEmptyTank = 0;
};

class WholeCareer : public testing::Test {
 protected:
  ~WholeCareer() override { munmap(&mDiary, sizeof(Diary)); }

  void StoreAtBeginningOf(eCarTier tier);
  void Play(eCarTier tier);
  void PlayTo(const Place& place, PlayedGame& game);
  void TakeStep(PlayedCareer& somebody);
  void CloseDiary() const;

  Computer mComputer{Guidance::Followed};

  // Each run is a process of its own.
  Diary& mDiary =
      *new (mmap(nullptr, sizeof(Diary), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Diary;
};

// By the game's own rules and prices, and without a screen: he has just beaten the boss of the tier before.
void WholeCareer::StoreAtBeginningOf(eCarTier tier) {
  using enum ObjectiveEnum;
  constexpr ObjectiveEnum kFirstObjectives[] = {NewPlayer, EnterTier2, EnterTier3, EnterTier4, EnterTier5};
  constexpr double kSecondsOfATier = 13 * 60;
  if (tier == TIER_1) return;
  mComputer.StoreCareerUntil([=, this](PlayerProfile& player) {
    if (!RaceEventQuery::IsTierUnlocked(tier)) return false;
    // The boss just beaten is left as he is: for TIER_3, whose number is 2, only beaten = 0
    // passes, so TIER_1's boss is finished and TIER_2's is not touched. For TIER_2 the loop does
    // nothing.
    for (int beaten = 0; beaten + 1 < static_cast<int>(tier); ++beaten)
      player.SetBossChallengeState(static_cast<eCarTier>(beaten), BossChallengeStateEnum::FINISHED);
    PlayedObjectives::StartAt(player, kFirstObjectives[static_cast<size_t>(tier)]);
    // Counts the tiers he skipped as 13 minutes each, so that CloseDiary can judge the first empty
    // tank by the whole career: TIER_5 begins at 4 * 780 = 3120 seconds, or 52 minutes.
    mDiary.Played = static_cast<int>(tier) * kSecondsOfATier;
    return true;
  });
}

void WholeCareer::Play(eCarTier tier) {
  for (const Place& place : kPlaces[static_cast<size_t>(tier)]) {
    // Each place is reached from the state in which the last run ended, so after a failure the
    // others would prove nothing.
    if (HasFailure()) return;
    SCOPED_TRACE(Format("before he closes the game {0}", place.Name));
    mComputer.Run([&](PlayedGame& game) { PlayTo(place, game); });
  }
}

void WholeCareer::PlayTo(const Place& place, PlayedGame& game) {
  constexpr int kMostIdleSteps = 100, kMostRacesOfATier = 70;
  if (FileExists(DataFolder() + "/belongings")) ExpectAllAsHeLeftIt(game);
  ASSERT_TRUE(game.StepUntil([] { return GameSystems::SystemsReady; }, 1500));

  PlayedCareer somebody(game);
  // The driver gets the condition too, because places such as a boss race hold only while a race
  // is under way and would be missed if it were driven to its end.
  somebody.StopsDrivingWhen = place.IsReached;
  somebody.PlayUntil([] { return true; });
  std::string progress;
  for (int idle = 0; !somebody.StopsDrivingWhen() && !HasFailure(); ++idle) {
    TakeStep(somebody);
    const std::string now = Progress();
    // exchange stores the new text and returns the old. The first step always differs from the
    // empty text; after a change idle starts again, and the hundredth step in a row without one
    // fails.
    if (std::exchange(progress, now) != now) idle = 0;
    const auto tier = static_cast<size_t>(RaceEventQuery::HighestUnlockedClass());
    // The races are counted in the diary, over all runs of the tier, while idle begins anew with
    // each run.
    if (idle < kMostIdleSteps && mDiary.Tiers[tier].Races < kMostRacesOfATier) continue;
    game.Picture("Stuck");
    FAIL() << "he gets no further: " << PlayedCareer::Where() << ", with " << now;
  }
}

void WholeCareer::TakeStep(PlayedCareer& somebody) {
  // Taken before the step: a race that opens the next tier still belongs, with all its time, to
  // the one in which it was started.
  Diary::Tier& tier = mDiary.Tiers[static_cast<size_t>(RaceEventQuery::HighestUnlockedClass())];
  const DateTime began = DeviceClock::UtcNow();
  const int races = Player().RacesEntered, wins = Player().RacesWon;
  const bool isRacing = IsOn(ScreenID::Dummy);
  // Somebody lives for one run only, so the waits so far are lent to him and taken back with what
  // the step added.
  somebody.Waits = tier.Waits;
  somebody.TakeStep();
  tier.Waits = somebody.Waits;

  const double seconds = (DeviceClock::UtcNow() - began).TotalSeconds();
  tier.Races += Player().RacesEntered - races;
  tier.Wins += Player().RacesWon - wins;
  tier.Raced += isRacing ? seconds : 0;
  tier.Played += seconds;
  mDiary.Played += seconds;
  if (tier.Waits.ForFuel > 0 && mDiary.FirstEmptyTank == 0) mDiary.FirstEmptyTank = mDiary.Played;
}

void WholeCareer::CloseDiary() const {
  std::puts("tier  races  won  minutes played  raced  waited for fuel  for deliveries  longest wait");
  for (size_t i = 0; i < mDiary.Tiers.size(); i++) {
    const Diary::Tier& tier = mDiary.Tiers[i];
    std::printf("%4zu %6d %4d %15.1f %6.1f %16.1f %15.1f %13.1f\n", i + 1, tier.Races, tier.Wins,
                tier.Played / 60, tier.Raced / 60, tier.Waits.ForFuel / 60.0, tier.Waits.ForDeliveries / 60.0,
                tier.Waits.Longest / 60.0);
    // Longest is in seconds, as the division above shows: no single wait may last more than two
    // minutes and five seconds.
    EXPECT_LE(tier.Waits.Longest, 125);
  }
  if (mDiary.FirstEmptyTank > 0)
    EXPECT_GT(mDiary.FirstEmptyTank, 60 * 60) << "the tank stops him in his first hour";
}

class TierOfTheCareer : public WholeCareer, public testing::WithParamInterface<eCarTier> {};

TEST_P(TierOfTheCareer, IsPlayedFromItsBeginningToTheNext) {
  StoreAtBeginningOf(GetParam());
  Play(GetParam());
  CloseDiary();
}

INSTANTIATE_TEST_SUITE_P(All, TierOfTheCareer, testing::Values(TIER_1, TIER_2, TIER_3, TIER_4, TIER_5),
                         [](const auto& tier) { return EnumName(tier.param); });

TEST_F(WholeCareer, IsPlayedFromTheFirstLessonToTheEnding) {
  if (!std::getenv("VEXA_LONG")) GTEST_SKIP() << "./check --long plays it";
  // Nothing is stored in between: each tier begins with what the one before left, and Played is
  // time really played.
  for (const eCarTier tier : {TIER_1, TIER_2, TIER_3, TIER_4, TIER_5}) Play(tier);
  CloseDiary();
}

double MegabytesInUse() {
  // Gives freed heap memory back to the system first; otherwise it could still be counted as
  // resident.
  malloc_trim(0);
  double pages = 0, residentPages = 0;
  // The first number, the whole address space, is read only to get to the second. 50000 resident
  // pages of 4096 bytes are 204.8 MB.
  std::ifstream("/proc/self/statm") >> pages >> residentPages;
  return residentPages * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1e6;
}

// In one sitting, and drawn after each step, so that the driver has all that he has seen.
TEST_F(WholeCareer, TakesHardlyMoreMemoryAtItsEndThanAfterTheFirstTier) {
  if (!std::getenv("VEXA_LONG")) GTEST_SKIP() << "./check --long plays it";
  // Plays in the test's own process and not by mComputer, since MegabytesInUse reads the memory of
  // the process that calls it.
  PlayedGame game({.Headless = true, .OnlyScreenshots = true, .Width = 640, .Height = 360},
                  Guidance::Followed);
  PlayedCareer somebody(game);
  const auto memoryOnMapWhen = [&](const std::function<bool()>& isFarEnough) {
    EXPECT_TRUE(somebody.PlayUntil(
        [&] {
          App::SaveScreenshot(DataFolder() + "/seen.png");
          return isFarEnough() && IsOn(ScreenID::CareerModeMap);
        },
        5000));
    std::printf("%.0f MB after %d races\n", MegabytesInUse(), Player().RacesEntered);
    std::fflush(stdout);
    return MegabytesInUse();
  };
  // Kept in a variable to fix the order: this has to be measured before the career is played on to
  // its end. 200 MB here allow less than 220 there.
  const double afterFirstTier =
      memoryOnMapWhen([] { return RaceEventQuery::HighestUnlockedClass() > TIER_1; });
  EXPECT_LT(memoryOnMapWhen([] { return Ask::CurrentObjective() == ObjectiveEnum::Finished; }),
            1.1 * afterFirstTier);
}

}  // namespace
