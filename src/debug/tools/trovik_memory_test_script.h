// Writes to the log what is in memory: materials, renderers, large textures and objects. Once by itself, soon
// after it starts.
#pragma once

#include "engine/object/component.h"

class TrovikMemoryTestScript : public Component {
 public:
  static inline Ref<TrovikMemoryTestScript> Instance;  // the one that was made last

  static void Log();
  void LogNow() { Log(); }
  Routine LogASync();  // once what nobody holds has gone
  Routine LogASyncWait(float zDelay);

 private:
  void OnCreate() override { Instance = this; }
  void OnStart() override;

  METHODS(Component, LogNow)
};
