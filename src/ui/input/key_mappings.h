// Which key does what in a race. The player may change them; see RemapAction.
//
//   const Ref keys = KeyMappings::IfThere();
//   if (keys && keys->GetKeyDown(KeyMappings::Action::GEAR_UP)) ...
#pragma once

#include <array>

#include "core/singleton.h"
#include "engine/input/key.h"

class KeyMappings : public LastMade<KeyMappings> {
 public:
  CLASS_ENUM(Action, THROTTLE, NITRO, GEAR_UP, GEAR_DOWN, PAUSE, COUNT)

  // ---- As a driver, and the screens of a race, hear them: nothing that was pressed for a popup
  bool GetKeyDown(Action action) const;  // in this frame
  bool GetKey(Action action) const;      // held
  bool GetKeyUp(Action action) const;

  Key GetMapping(Action action) const { return mMappings[static_cast<size_t>(action)]; }
  void SetMapping(Action action, Key key) { mMappings[static_cast<size_t>(action)] = key; }
  std::string GetMappingString(Action action) const;  // as the player reads it

  // Takes the next key that the player presses. Keys are heard while this object is active, which it is only
  // for that: whoever starts the routine switches it on before, and off after.
  Routine RemapAction(Action action);
  void ReadMappings();
  void WriteMappings() const;  // until then new keys last as long as this run

 private:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

  std::array<Key, static_cast<size_t>(Action::COUNT)> mMappings{};
  Key mLastKeyDown = Key::None;
};
