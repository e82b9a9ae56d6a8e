// Turns the picture the right way round on tablets that report their two landscapes the wrong way round.
#pragma once

#include "engine/object/component.h"

class OrientationManager : public Component {
 private:
  void OnStart() override;
  void OnFrame() override;

  bool isNewAmazonDevice = false;
};
