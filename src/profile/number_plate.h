// The number plate of a car: its text and its colours.
//
// STAND-IN: only the stored record; its inactive colours are the default ones.
#pragma once

#include <string>

#include "engine/base/reflect.h"

struct NumberPlate {
  std::string Text;
  Colour BackgroundColor{0.96f, 0.96f, 0.96f};
  Colour TextColor{0.1f, 0.1f, 0.1f}, BorderColor{0.1f, 0.1f, 0.1f};

  void SetToDefaultColours() {
    const NumberPlate plain;
    BackgroundColor = plain.BackgroundColor;
    TextColor = plain.TextColor;
    BorderColor = plain.BorderColor;
  }
  void SetToInactiveColours() { SetToDefaultColours(); }

  void VisitFields(FieldVisitor& fields) {
    fields("txt", Text)("bgc", BackgroundColor)("tc", TextColor)("bc", BorderColor);
  }
};
