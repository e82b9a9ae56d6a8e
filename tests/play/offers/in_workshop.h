// Somebody with his first car, in the workshop of the real game.
#pragma once

#include <gtest/gtest.h>

#include "profile/player_profile.h"
#include "support/played_garage.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_screen_manager.h"

// Brings a stored player into the workshop before each test and lets a test return there from
// another screen.
class InWorkshop : public testing::Test {
 protected:
  void SetUp() override { ASSERT_TRUE(garage.Enter()); }

  void ComeBack() { ComeBackFrom(ScreenID::Customise); }
  void ComeBackFrom(ScreenKey screen) {
    VexaScreenManager::Instance()->PushScreen(screen);
    game.Wait(0.5f);
    game.Press("Escape");
    game.Wait(1);
  }

  Computer computer;
  // Order matters: the player is stored on the computer before the game is built, and garage needs
  // the game.
  PlayedGame game{PlayedGarage::StorePlayer(computer)};
  PlayedGarage garage{game};
};
