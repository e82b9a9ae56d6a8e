// The running game with somebody who plays it: on the temporary account, with a new profile and the catalogue
// of cars. For tests of everything that asks the profile.
//
//   TestPlayer game;
//   game.Player().AddCash(500);
//   game.Step();                     // what was asked to be saved is written
#pragma once

#include "cars/car_database.h"
#include "debug/signed_answer.h"
#include "economy/arrival_manager.h"
#include "economy/fuel_manager.h"
#include "handover/game_systems.h"
#include "net/server_synchronised_time.h"
#include "net/user_manager.h"
#include "net/web_request_queue_ziz.h"
#include "objectives/arrival_pop_ups.h"
#include "platform/ios_events.h"
#include "profile/player_profile_manager.h"
#include "support/servers/server_time.h"
#include "support/test_game.h"

class TestPlayer : public TestGame {
 public:
  // What should be stored before he comes is the function's to write.
  explicit TestPlayer(const std::function<void()>& before = [] {}) {
    before();
    MakeSystems();
  }
  explicit TestPlayer(AppOptions options) : TestGame(std::move(options)) { MakeSystems(); }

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

  // The race server says what time it is. From then on its clock runs, in real time.
  void TellServerTime(DateTime utc) {
    if (!WebRequestQueueZIZ::IfThere()) mSystems->Add<WebRequestQueueZIZ>();
    if (!mServerIsThere) ServerSynchronisedTime::Create();
    mServerIsThere = true;
    HearServerTime(*this, utc);
  }

 private:
  void MakeSystems() {
    GameSystems::SystemsReady = true;
    mSystems->Add<CarDatabase>()->OnAssetDatabaseLoaded();
    mSystems->Add<PlayerProfileManager>();
    mSystems->Add<UserManager>();
    // These do nothing by themselves until a test switches them on.
    mSystems->Add<ArrivalManager>()->SetEnabled(false);
    mSystems->Add<ArrivalPopUps>();
    mSystems->Add<FuelManager>()->SetEnabled(false);
  }

  SceneObject* mSystems = new SceneObject("Systems");
  bool mServerIsThere = false;
};
