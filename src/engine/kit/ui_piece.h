// What sprites and texts have in common: a rectangle around an anchor, a tint, and a material.
//
// Their fields may be set at any time, also before the first frame and on objects that were never active.
// Sizes are right at once, and what is drawn next is right, too.
//
// The usual material has the shader "UI". While none of its features is on (see content/shaders/UI.glsl),
// pieces go out in one call, also when each has a material of its own with another _Tint or _Opacity. A
// feature costs calls of its own.
#pragma once

#include "engine/draw/pictures/atlas.h"
#include "engine/draw/quad_renderer.h"
#include "engine/kit/anchor_point.h"

constexpr float kPixelsPerUnit = 200;  // of a screen that is 720 pixels high

class UiPiece : public Renderer {
 public:
  Colour Tint = Colours::White;
  AnchorPoint Anchor = AnchorPoint::MiddleCentre;

  // In UI units. Negative when the piece is mirrored about its anchor.
  virtual Vector2 GetSize() const = 0;
  float Width() const { return GetSize().x; }
  float Height() const { return GetSize().y; }
  Rect Area() const;  // what it covers, in its object's space
  Bounds LocalBounds() const override;

  static const Asset<Material>& PlainMaterial();

 protected:
  UiPiece();

  // ---- For the kinds of pieces
  // Hands over all quads anew when anything that shows has changed since the last time. Called before each
  // camera.
  virtual void Update() = 0;
  // Whether the material leaves the picture alone, so that it may come from an atlas.
  bool IsPlain() const { return mIsPlain; }
  void StartQuads();
  // `picture` is the part of what lies at the place, `across` the part of the piece that the quad covers,
  // both from 0 to 1. Rectangles with negative sizes are mirrored.
  void AddQuad(const AtlasPlace& place, const Rect& area, const Rect& picture, Colour colour,
               const Rect& across);
  void AddCorners(const Asset<Texture>& page, const std::vector<QuadVertex>& corners, Colour tint);
  const Material& Look() const;  // its material
  uint64_t LookVersion() const { return Look().Version(); }

 private:
  friend class CombinedPieces;
  struct Part {
    Asset<Texture> Page;
    std::vector<std::shared_ptr<int>> Users;  // of its places there
    Asset<Material> Drawn;
    std::vector<QuadVertex> Corners;
  };
  Part& PartOn(const Asset<Texture>& page);
  void Refresh() final;
  void Submit(DrawList& list) final;
  void ReadLook();
  Asset<Material> DrawnWith(const Asset<Texture>& page) const;

  std::vector<Part> mParts;  // one for each page, of which there is hardly ever a second
  uint64_t mVersion = 0, mLookVersion = 0;
  Colour mShade;
  float mGrey = 0, mGlare = 0;
  bool mIsPlain = true;

  FIELDS(Renderer, Tint, Anchor)
};
