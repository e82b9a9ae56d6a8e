// A picture as its file has it, which may leave memory between two uses.
#pragma once

#include "engine/draw/pictures/texture.h"

class StoredPicture : public Texture {
 public:
  explicit StoredPicture(Image image);  // or only its size: the pixels are read once somebody wants them

  void LetGo();  // until it is wanted again, and its file with it

  Image Read() const override;

 private:
  void Upload() const override;

  mutable bool mIsAway = false;
};
