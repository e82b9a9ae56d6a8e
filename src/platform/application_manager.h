// Tells the game that it goes on after a pause.
#pragma once

#include "engine/object/component.h"

class ApplicationManager : public Component {
 public:
  static inline Event<> DidBecomeActiveEvent;

 protected:
  virtual void ApplicationPaused(bool paused) = 0;

 private:
  void OnAppPause(bool paused) override {
    if (!paused) DidBecomeActiveEvent();
    ApplicationPaused(paused);
  }
};
