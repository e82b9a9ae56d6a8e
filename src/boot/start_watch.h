// Sees to it that a start which can't finish ends with a sentence, not with a dark window. It goes when the
// player has got past the title.
#pragma once

#include <mutex>

#include "engine/base/log.h"
#include "engine/object/component.h"

class StartWatch : public Component {
 public:
  static void Begin();

 private:
  void OnFrame() override;
  std::string Trouble();

  std::string mScene;
  float mSecondsInScene = 0;
  std::mutex mLock;
  std::string mFirstError;  // it names the file
  std::optional<ErrorListener> mErrors;
};
