// Shows adverts; in this edition nobody provides any.
#pragma once

class VexaAdManager {
 public:
  static VexaAdManager* Instance() {
    static VexaAdManager manager;
    return &manager;
  }
  bool AdIsDisplaying() const { return false; }
};
