// The paint shop: a row of the car's colours, which cost nothing. Flip paints need the best body.
#pragma once

#include "screens/customise/repaint_screen.h"
#include "ui/stack/screens/garage_screens.h"

class PaintCustomiseScreen : public RepaintScreen {
 public:
  ScreenKey ID() const override { return ScreenID::PaintCustomise; }
  void OnDeactivate() override;

 private:
  void OnFrame() override;
  void OnSettled() override;
  void OnBackup() override;
  void AddCarColourSwatches(const CarVisuals& visuals);
  static void ExplainFlipPaint(const CarVisuals& visuals);

  int mInitialCarColorIndex = -1;  // until the car is there

  FIELDS(RepaintScreen)
};
