// A player in his workshop, with pieces of prize cars, from where a test opens the prize screens.
#pragma once

#include "engine/object/world.h"
#include "profile/player_profile.h"
#include "support/played_garage.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/vexa_screen_manager.h"

class PlayedPrizes : public testing::Test {
 protected:
  static constexpr const char *kStratos = "LanciaStratos", *kGT = "FordGT", *kImpala = "ChevroletImpala";

  void Start(const std::function<void(PlayerProfile&)>& change = {}) {
    PlayedGarage::StorePlayer(computer, change);
    game.emplace(computer);
    ASSERT_TRUE(PlayedGarage(*game).Enter());
  }
  // Those that he has seen, and those that the cards have just given him.
  static void GivePieces(const std::string& car, int seen, int fresh = 0) {
    for (int piece = 0; piece < seen; ++piece) Player().AwardSpecificDerevaduradCarPart(piece, car);
    while (fresh-- > 0) Player().AwardDerevaduradCarPart(car, false);
  }
  void Open(ScreenKey screen) {
    VexaScreenManager::Instance()->PushScreen(screen);
    ASSERT_TRUE(game->Reach(screen));
  }
  void TapBelow(std::string_view parent, std::string_view name) {
    game->Tap(World::Find(parent)->FindBelow(name)->Path());
  }

  Computer computer;
  std::optional<PlayedGame> game;
};
