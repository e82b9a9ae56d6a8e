// ./play --show Screens/HomeScreen: a screen in the running game, as somebody meets it who has played for a while.
#pragma once

#include <optional>

#include "debug/scripted_server.h"
#include "engine/object/component.h"
#include "ui/stack/screen_key.h"

class ScreenShow : public Component {
 public:
  static bool Begin(const std::string& path);  // a screen, or a part of one; false for others

 private:
  void OnFrame() override;
  Routine Open();
  void Leave();

  ScreenKey mShown;
  std::optional<ScriptedServer> mServer;  // for those of online races, which have no other
  bool mHasInput = false;                 // he has pressed something: what comes now is his doing
};
