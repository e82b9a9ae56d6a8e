// A player in the online workshop, whose next step is the list of opponents.
#pragma once

#include <gmock/gmock.h>

#include "engine/kit/text_sprite.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "race/player_replay.h"
#include "support/played_online.h"
#include "support/played_opponents.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/loading_screen_manager.h"

struct StoredOnlinePlayer : Computer {
  explicit StoredOnlinePlayer(const std::function<void(PlayerProfile&)>& change) {
    PlayedOnline::StorePlayer(*this, change);
  }
};

struct OnlinePlayer {
  explicit OnlinePlayer(const std::function<void(PlayerProfile&)>& change = {}) : Stored(change) {
    EXPECT_TRUE(Online.EnterWorkshop());
  }

  bool OpenList() {
    Opponents.Open();
    return Opponents.ReachCards();
  }

  // Chooses him, and is back at the list as after a win, without the race.
  void Beat(int slot) {
    ASSERT_TRUE(Opponents.Choose(slot));
    StreakManager::UpdateStreak(true);
    LoadingScreenManager::Instance()->SnapCloseVSScreen();
    CommonUI::Instance()->ShowAll();
    VexaScreenManager::Instance()->SwapScreen(ScreenID::PlayerList);
    Game.Step();
  }

  StoredOnlinePlayer Stored;
  PlayedGame Game{Stored};
  PlayedOnline Online{Game};
  PlayedOpponents Opponents{Game};
};

inline std::string PopUpTitle() {
  const PopUp* popUp = PopUpManager::Instance()->GetCurrentPopUp();
  return popUp ? std::string(popUp->Title) : "";
}
