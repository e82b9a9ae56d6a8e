// A picture, or a plain rectangle when it has none.
//
//   sprite->Picture = Texture::Load("Icons/Cash");   // at its own size: 200 of its pixels are a unit
//   sprite->SetSize(0.5f, 0.25f);                    // from now on this large, whatever it shows
//   sprite->Tint = Colours::Grey;
#pragma once

#include "engine/kit/ui_piece.h"

// A row of pictures of which a sprite shows one at a time.
struct SpriteAnimation {
  std::string Name;
  std::vector<Asset<Texture>> Frames;

  RECORD(Name, Frames)
};

class Sprite : public UiPiece {
 public:
  Asset<Texture> Picture;  // the material's, when there is none here
  // The part of the picture that it shows, in pixels; all of it when empty. X and Y are the lower left
  // corner, and rows count from the top: {0, 64, 64, 64} is the upper left of a large picture. Beyond its
  // edges the picture repeats. A negative width or height shows it mirrored. A window as high as the picture
  // may begin at its height, at its height less 1 or at 0: it shows all rows.
  Rect Window;
  std::vector<SpriteAnimation> Animations;

  void SetSize(float width, float height) { Size = {width, height}; }
  void SetWidth(float width) { Size.x = width; }
  void SetHeight(float height) { Size.y = height; }
  Vector2 GetSize() const override;

  const Texture* Shown() const;  // null for a plain rectangle
  // All of this picture, at its own size times `scale`.
  void Show(Asset<Texture> picture, float scale = 1);

  // Shows a frame of one of its animations. False when there is no such frame.
  bool ShowFrame(int frame, int animation = 0);
  bool ShowFrame(int frame, std::string_view animation);

 private:
  static constexpr float kOwn = std::numeric_limits<float>::infinity();  // as large as the picture

  struct State {
    const Texture* Picture;
    Rect Area, Window;
    Vector2 Size;
    Colour Tint;
    uint64_t Look;
    uint32_t Pixels;  // which ones the picture had

    bool operator==(const State&) const = default;
  };
  void Update() override;
  Rect PictureArea() const;

  Vector2 Size{kOwn, kOwn};
  State mState{};

  FIELDS(UiPiece, Picture, Window, Animations, Size)
};
