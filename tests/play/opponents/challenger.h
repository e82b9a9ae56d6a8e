// A player in the online workshop, whose next step is the list of opponents.
#pragma once

#include <gmock/gmock.h>

#include "engine/kit/text_sprite.h"
#include "online/replays/player_replay.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "screens/loading/loading_screen_manager.h"
#include "support/played_online.h"
#include "support/played_opponents.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

struct Challenger : OnlinePlayer {
  explicit Challenger(const std::function<void(PlayerProfile&)>& change = {}) : OnlinePlayer(change) {
    EXPECT_TRUE(online.EnterWorkshop());
  }

  bool OpenList() {
    opponents.Open();
    return opponents.ReachCards();
  }

  // Chooses him, and is back at the list as after a win, without the race.
  void Beat(int slot) {
    ASSERT_TRUE(opponents.Choose(slot));
    StreakManager::UpdateStreak(true);
    LoadingScreenManager::Instance()->SnapCloseVSScreen();
    CommonUI::Instance()->ShowAll();
    VexaScreenManager::Instance()->SwapScreen(ScreenID::PlayerList);
    game.Step();
  }

  PlayedOpponents opponents{game};
};
