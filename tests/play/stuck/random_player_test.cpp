// Whatever a player presses, nothing goes wrong and there is a way out. ./check --long plays 200,000 frames from each
// beginning, and VEXA_SEED=7 plays them another way.
#include "support/random_player.h"

#include <gtest/gtest.h>

#include "handover/game_systems.h"
#include "profile/player_profile.h"
#include "support/belongings.h"
#include "support/on_screen.h"
#include "support/played_garage.h"
#include "support/played_map.h"
#include "support/played_objectives.h"
#include "support/played_online.h"
#include "ui/stack/base_screen.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

// Name is also the end of the test's name, so it has to be unique and made of letters and digits.
// Its first letter goes into the seed.
struct Beginning {
  const char* Name;
  void (*Store)(Computer&);
  bool IsOnline = false;
};

// GoogleTest finds this by its name and prints the beginning's name instead of the raw bytes of
// the struct.
void PrintTo(const Beginning& beginning, std::ostream* out) {
  *out << beginning.Name;
}

void StoreWithFirstCar(Computer& computer) {
  PlayedGarage::StorePlayer(computer, [](PlayerProfile& player) {
    PlayedObjectives::StartAt(player, ObjectiveEnum::IntroduceGarage);
  });
}

void StoreRich(Computer& computer) {
  PlayedMap::StorePlayer(computer, eCarTier::TIER_3, [](PlayerProfile& player) {
    player.AddCash(5'000'000);
    player.AddGold(5'000);
  });
}

constexpr Beginning kBeginnings[] = {
    {"Nothing", [](Computer&) {}},
    {"FirstCar", StoreWithFirstCar},
    {"SecondTier", [](Computer& computer) { PlayedMap::StorePlayer(computer, eCarTier::TIER_2); }},
    {"Challenge", [](Computer& computer) { computer.StoreCareerUpTo(eCarTier::TIER_2); }},
    {"Riches", StoreRich},
    {"LastTier", [](Computer& computer) { PlayedMap::StorePlayer(computer, eCarTier::TIER_5); }},
    {"Online", [](Computer& computer) { PlayedOnline::StorePlayer(computer); }, true}};

// A variable that is set but isn't a number counts as 0, not as the default.
int Setting(const char* name, int otherwise) {
  const char* value = std::getenv(name);
  return value ? std::atoi(value) : otherwise;
}

using PressingAtRandom = testing::TestWithParam<Beginning>;

// Between his sittings he closes the window, or the game dies, and he finds everything as he left it.
TEST_P(PressingAtRandom, BreaksNothingAndLeavesAWayOut) {
  // A short run is two sittings of 2,500 frames, a long one is eighty.
  constexpr int kShortRun = 5'000, kLongRun = 200'000, kLongestSitting = 2'500;
  const int seed = Setting("VEXA_SEED", 1);
  Computer computer(Guidance::Followed);
  GetParam().Store(computer);
  // The letter is below 256, so no two pairs of seed and letter meet: seed 1 with Nothing gives
  // 256 + 78 = 334. The same seed therefore plays the beginnings differently, but repeats itself
  // from run to run.
  Random seeds(static_cast<uint64_t>(seed) * 256 + static_cast<uint64_t>(GetParam().Name[0]));
  int frames = std::getenv("VEXA_LONG") ? kLongRun : kShortRun;
  for (int sitting = 1; frames > 0 && !HasFailure(); ++sitting, frames -= kLongestSitting) {
    SCOPED_TRACE(Format("VEXA_SEED={0}, sitting {1}", seed, sitting));
    // The numbers for a sitting are drawn here, outside the game, so they go on from one sitting
    // to the next. Odd sittings end with the game dying, even ones with the window being closed.
    computer.Run(
        [&, hands = seeds.Bits()](PlayedGame& game) {
          if (sitting > 1) ExpectAllAsHeLeftIt(game);
          std::optional<PlayedOnline> online;
          if (GetParam().IsOnline) {  // later he begins wherever that leads him
            // Reaching the league is required in the first sitting alone, because later ones start
            // from whatever the random presses have left.
            const bool isInLeague = online.emplace(game).EnterMap() && online->PressRace();
            ASSERT_TRUE(isInLeague || sitting > 1);
          }
          RandomPlayer(game, hands).Play(std::min(frames, kLongestSitting));
        },
        sitting % 2 ? Ending::Dies : Ending::ClosesWindow);
  }
}

// As after a change of language or of user: whatever still runs must bear that the game's data goes and comes.
TEST_P(PressingAtRandom, GoesOnAfterTheSystemsHaveStartedAnew) {
  // Plays in short stretches and restarts the systems between them, within one and the same
  // running game.
  Computer computer(Guidance::Followed);
  GetParam().Store(computer);
  PlayedGame game(computer);
  std::optional<PlayedOnline> online;
  if (GetParam().IsOnline) ASSERT_TRUE(online.emplace(game).EnterMap());
  RandomPlayer somebody(game, static_cast<uint64_t>(Setting("VEXA_SEED", 1)));
  for (int round = 0; round < 10 && !HasFailure(); ++round) {
    somebody.Play(150);
    // The restart is tried just where the game itself allows it and no question is open. A skipped
    // round still counts, so there may be fewer than ten restarts.
    if (!GameSystems::SafeToKickback() || HasPopUp()) continue;
    SCOPED_TRACE(PlayedCareer::Where());
    GameSystems::KickBackToSafePlaceAndReload(KickbackReason::OnLocaleChanged);
    // The splash screen has to be there at once, without a frame in between; home comes later.
    ASSERT_EQ(PlayedGame::CurrentScreen(), ScreenID::Splash);
    ASSERT_TRUE(game.Reach(ScreenID::Home)) << PlayedCareer::Where();
    ASSERT_TRUE(GameSystems::SystemsReady);
  }
}

INSTANTIATE_TEST_SUITE_P(From, PressingAtRandom, testing::ValuesIn(kBeginnings),
                         [](const auto& each) { return each.param.Name; });

// ---- What he has found

TEST(GoingBackWhileBuying, LeavesNoQuestionOnAnotherScreen) {
  Computer computer;
  PlayedGarage::StorePlayer(computer, [](PlayerProfile& player) { player.AddGold(100); });
  // Buys once with a whole tap and once with press and release apart, and goes back right after
  // it, while the purchase is just beginning.
  for (const char* script : {"tap Buy\nkey Escape", "press Buy\n+2 release\nkey Escape"})
    computer.Run([=](PlayedGame& game) {
      ASSERT_TRUE(PlayedGarage(game).Enter());
      VexaScreenManager::Instance()->PushScreen(ScreenID::Mechanic);
      game.Wait(1);
      game.Play(script);
      // Two outcomes are right: the question is open and its screen still below it, or there is no
      // question and he is back in the workshop. A question over the workshop would fail.
      const bool isAsked = game.ReachPopUp() && !IsNagged();
      EXPECT_EQ(PlayedGame::CurrentScreen(), isAsked ? ScreenID::Mechanic : ScreenID::Workshop) << script;
    });
}

TEST(GoingBackWhileBuying, ALiveryWaitsForTheAnswer) {
  Computer computer;
  PlayedGarage::StorePlayer(computer, [](PlayerProfile& player) { player.AddCash(100'000); });
  PlayedGame game(computer);
  ASSERT_TRUE(PlayedGarage(game).Enter());
  const Ref screens = VexaScreenManager::Instance();
  screens->PushScreen(ScreenID::LiveryCustomise);
  game.Wait(1);
  game.Press("RightArrow");
  game.Wait(1);
  // Going back and buying follow each other without a frame between them, so the wish to leave is
  // still pending when the question comes up.
  screens->ActiveScreen()->RequestBackup();
  screens->ActiveScreen()->Call("OnBuyButton");
  ASSERT_TRUE(game.ReachPopUp());
  game.Wait(1);
  // The screen has to wait for the answer even after a second. Once he says no, the wish to leave
  // is carried out.
  ASSERT_EQ(PlayedGame::CurrentScreen(), ScreenID::LiveryCustomise);
  game.Cancel();
  EXPECT_TRUE(game.Reach(ScreenID::Workshop));
}

}  // namespace
