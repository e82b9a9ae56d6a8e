// Scenes: one is open at a time, and a new one takes its place at the start of a frame.
#pragma once

#include <string>

#include "engine/object/event.h"

class Scenes {
 public:
  static inline Event<const std::string&>
      Unreadable;  // the file of one that was asked for; the old one stays

  // Takes the place of the open one at the start of the next frame.
  static void Open(std::string name);
  // Reads the scene bit by bit over several frames first, while the present one goes on.
  static void OpenInBackground(std::string name);
  static bool IsLoading();

  static const std::string& Current();  // holds already when the new scene's first hook runs
  static bool Exists(const std::string& name);

 private:
  friend class Frame;
  static void ReplaceWhenReady();
};
