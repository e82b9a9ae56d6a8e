// The number plate of a car: its text, its colours, and the picture that was last made of them.
//
//   car.NumberPlate.RenderDeferred({this, &Garage::OnPlate});
//   void Garage::OnPlate(NumberPlate& plate) { mVisuals->ApplyNumberPlate(plate.Texture()); }
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/reflect.h"
#include "engine/object/asset.h"
#include "engine/object/callback.h"

class NumberPlate;
class Texture;

using NumberPlateRendered = Callback<NumberPlate&>;

// What is seen of a plate.
struct NumberPlateLook {
  std::string Text;
  Colour BackgroundColor{0.96f, 0.96f, 0.96f};
  Colour TextColor{0.1f, 0.1f, 0.1f}, BorderColor{0.1f, 0.1f, 0.1f};

  bool operator==(const NumberPlateLook&) const = default;
};

class NumberPlate : public NumberPlateLook {
 public:
  NumberPlate() = default;
  // A copy shares the picture. A render that is waiting stays with the original.
  NumberPlate(const NumberPlate& other) { *this = other; }
  NumberPlate& operator=(const NumberPlate& other);
  ~NumberPlate();

  // Capitals, digits, blanks and hyphens; seven at most.
  static std::string SafeString(std::string_view value);
  void SetToDefaultColours() { static_cast<NumberPlateLook&>(*this) = {.Text = Text}; }
  void SetToInactiveColours() { SetToDefaultColours(); }

  Asset<::Texture> Texture() const;  // an error in the log while it is stale
  bool StaleTexture() const { return !mTexture || mRendered != *this; }
  void RenderImmediate();
  // Calls back at once when the picture is up to date. Otherwise it is rendered once after this frame's
  // drawing, and then all who asked are called: with a copy, for this plate may be gone by then.
  void RenderDeferred(NumberPlateRendered callback = {});
  void Destroy() { mTexture = nullptr; }  // lets go of the picture

  void VisitFields(FieldVisitor& fields) {
    fields("txt", Text)("bgc", BackgroundColor)("tc", TextColor)("bc", BorderColor);
  }

 private:
  struct Request;

  Asset<::Texture> mTexture;
  NumberPlateLook mRendered;
  std::shared_ptr<Request> mRequest;
};
