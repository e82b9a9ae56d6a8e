// Smoke that drifts behind a screen.
#pragma once

#include "engine/object/component.h"

class SmokeBackground : public Component {
 public:
  void Show() { Owner()->SetActive(true); }
  void Hide() { Owner()->SetActive(false); }

 private:
  void OnCreate() override { Hide(); }
};
