// For tests of the kit: a hidden window of 320 by 180 pixels, 50 of them to a UI unit, with the screen's
// middle at the origin.
#pragma once

#include "engine/draw/drawing.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"

class Ui : public Drawing {
 protected:
  Ui() { Eye->Size = 1.8f; }

  template <class T>
  static T* Add(Vector3 place = Vector3(0), SceneObject* parent = nullptr) {
    auto* object = new SceneObject("Piece", parent);
    object->SetLocalPosition(place);
    return object->Add<T>();
  }

  // Red, green, blue and white quarters, from the upper left to the lower right.
  static Asset<Texture> Quarters(int size = 40) {
    Image image(size, size);
    for (int y = 0; y < size; ++y)
      for (int x = 0; x < size; ++x) {
        const bool isRight = x >= size / 2, isLow = y < size / 2;
        image.Set(x, y,
                  isLow     ? (isRight ? Colours::White : Colours::Blue)
                  : isRight ? Colours::Green
                            : Colours::Red);
      }
    return std::make_shared<Texture>(image);
  }
};
