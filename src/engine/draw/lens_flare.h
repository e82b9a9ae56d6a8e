// A bright light's reflections inside the lens: pictures along the line from the light to the middle of the
// view.
#pragma once

#include "engine/draw/collider.h"
#include "engine/draw/quad_renderer.h"

struct FlareSpot {
  float Place = 0;    // 0 at the light, 1 at the middle of the view, 2 as far beyond
  float Size = 0.1f;  // in heights of the view
  Colour Tint = Colours::White;
  Rect Picture{0, 0, 1, 1};  // its part of the material's texture, from 0 to 1
  bool Turns = false;        // its top points away from the middle of the view

  RECORD(Place, Size, Tint, Picture, Turns)
};

// From content/flares/Sun.json: { "Spots": [ { "Place": 0.5, "Size": 0.2 } ] }
class Flare : public Resource {
 public:
  static Asset<Flare> Load(std::string_view path) { return Assets::Load<Flare>(path); }

  std::vector<FlareSpot> Spots;
  RECORD(Spots)
};

class LensFlare final : public QuadRenderer {
 public:
  Asset<Flare> Look;
  float Brightness = 1;
  Colour Tint = Colours::White;
  bool Directional = false;             // a light that is endlessly far, and shines along +z
  std::vector<Ref<Collider>> Blockers;  // what can cover it
  float FadeTime = 0.2f;                // seconds from full to nothing when it is covered, and back

 private:
  Bounds LocalBounds() const override;
  void Submit(DrawList& list) override;
  bool IsCovered(Vector3 light, Vector3 camera) const;

  std::vector<QuadVertex> mCorners;
  float mStrength = 0;
  double mFadedAt = -1;

  FIELDS(QuadRenderer, Look, Brightness, Tint, Directional, Blockers, FadeTime)
};
