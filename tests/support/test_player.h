// The running game with somebody who plays it: on the temporary account, with a new profile and the catalogue
// of cars. For tests of everything that asks the profile.
//
//   TestPlayer game;
//   game.Player().AddCash(500);
//   game.Step();                     // what was asked to be saved is written
#pragma once

#include "data/car_database.h"
#include "online/user_manager.h"
#include "profile/player_profile_manager.h"
#include "support/test_game.h"

class TestPlayer : public TestGame {
 public:
  // What should be stored before he comes is the function's to write.
  explicit TestPlayer(const std::function<void()>& before = [] {}) {
    before();
    mSystems->Add<CarDatabase>()->OnAssetDatabaseLoaded();
    mSystems->Add<PlayerProfileManager>();
    mSystems->Add<UserManager>();
  }

  PlayerProfile& Player() { return *PlayerProfile::Active(); }
  Account& PlayersAccount() { return *UserManager::CurrentAccount(); }
  PlayerProfileManager& Profiles() { return *PlayerProfileManager::Instance(); }
  SceneObject& Systems() { return *mSystems; }

  // Somebody else plays; or, with a name that has played before, he comes back.
  void ChangePlayer(const std::string& username) {
    auto account = std::make_shared<Account>();
    account->Username = username;
    UserManager::Instance().ChangeUser(account);
  }

 private:
  SceneObject* mSystems = new SceneObject("Systems");
};
