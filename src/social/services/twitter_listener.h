// Waits until the platform has dealt with a tweet, says how it went, and destroys its object.
#pragma once

#include "engine/object/component.h"

class TwitterListener : public Component {
 public:
  Callback<bool> TwitterFinished;

 protected:
  void OnFrame() override;

 private:
  virtual bool Result(int resolution) const { return resolution > 0; }
};

// The same for a question: it passes on the answer.
class TwitterListenerWithResult : public TwitterListener {
  bool Result(int resolution) const override;
};
