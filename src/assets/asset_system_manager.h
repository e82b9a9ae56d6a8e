// Starts the game's systems anew while it runs: after a change of language, of user or of data.
#pragma once

#include "engine/base/reflect.h"
#include "engine/object/event.h"

class AssetSystemManager {
 public:
  CLASS_ENUM(Reason, StartingUpClient, AssetDBChanged, OnUserChanged, OnAskOverwriteProfile,
             OnClientOutOfDate, ChangedServerStack, ChangedBranch, OnGameCenterChanged, OnLocaleChanged,
             OnLoadProgression)

  static inline Event<Reason> JustKicked;  // the game has gone back to a safe place

  static AssetSystemManager* Instance() {
    static AssetSystemManager manager;
    return &manager;
  }
  static bool SafeToKickback() { return false; }  // whether the player may be interrupted now
  void KickBackToSafePlaceAndReload(Reason reason) {}
  static void InvokeJustKickedCallback(Reason reason) { JustKicked(reason); }
};
