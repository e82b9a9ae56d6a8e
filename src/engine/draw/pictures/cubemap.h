// What surrounds a place, seen in all directions: for reflections and skies. "Sky/Night" is six pictures,
// textures/Sky/Night/{Right,Left,Up,Down,Front,Back}.png, each as it is seen from the inside.
#pragma once

#include <array>

#include "engine/draw/pictures/texture.h"

class Cubemap : public Texture {
 public:
  enum Side { Right, Left, Up, Down, Front, Back };  // +x, -x, +y, -y, +z, -z

  explicit Cubemap(std::array<Image, 6> sides, std::string name = {});
  explicit Cubemap(int size, std::string name = {});  // black
  static Asset<Cubemap> Load(std::string_view path) { return Assets::Load<Cubemap>(path); }
  static const Asset<Cubemap>& Black();

  bool IsPicture() const override { return false; }
  Image Read() const override { return {}; }

  unsigned Target() const override;

 private:
  void Upload() const override;

  mutable std::array<Image, 6> mSides;  // until they are uploaded
};
