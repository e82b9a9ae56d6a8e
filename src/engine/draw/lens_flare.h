// A bright light's reflections inside the lens: pictures along the line from the light to the middle of the
// view.
#pragma once

#include "engine/draw/quad_renderer.h"

// What a flare is made of, from content/flares/Sun.json. Its pictures are drawn with the flare's material.
struct FlareSpot {
  float Place = 0;    // 0 at the light, 1 at the middle of the view, and beyond
  float Size = 0.1f;  // in heights of the view
  Colour Tint = Colours::White;
  Rect Picture{0, 0, 1, 1};  // in texture coordinates
  bool Turns = false;        // points at the middle of the view

  RECORD(Place, Size, Tint, Picture, Turns)
};

class Collider;

class Flare : public Resource {
 public:
  static Asset<Flare> Load(std::string_view path) { return Assets::Load<Flare>(path); }
  std::vector<FlareSpot> Spots;
  Asset<Material> Look;
};

class LensFlare final : public QuadRenderer {
 public:
  Asset<Flare> Look;
  float Brightness = 1;
  Colour Tint = Colours::White;
  bool Directional = false;             // infinitely far away, where its object looks from
  float FadeSpeed = 3;                  // in a second, when it is covered or comes free
  std::vector<Ref<Collider>> Blockers;  // what can cover it

  FIELDS(QuadRenderer, Look, Brightness, Tint, Directional, FadeSpeed, Blockers)

 private:
  Bounds LocalBounds() const override;
  void Submit(DrawList& list) override;

  float mStrength = 0;
};
