/*
 * Checks that the object waiting to welcome a player back stays alive behind an open popup and
 * goes away once that is closed.
 */
#include "economy/inactivity_reward_waiter.h"

#include <gtest/gtest.h>

#include "engine/object/template.h"
#include "support/test_player.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"

namespace {

TEST(WelcomeBack, WaitsForAQuietMoment) {
  TestPlayer game;
  game.Systems().Add<SceneLoadManager>();
  BuildTemplate("UI");
  PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Home/QuitApp"));
  auto* object = new SceneObject("InactivityRewardWaiter");
  const Ref<InactivityRewardWaiter> waiter = object->Add<InactivityRewardWaiter>();
  game.Step(3);
  EXPECT_TRUE(waiter);
  PopUpManager::Instance()->KillPopUp();
  game.Step(3);
  // A Ref turns false when its object is destroyed, which shows that the waiter has finished.
  EXPECT_FALSE(waiter);
}

}  // namespace
