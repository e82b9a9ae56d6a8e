// A picture of a car that somebody waits for.
#pragma once

#include <string>

#include "engine/draw/texture.h"
#include "engine/object/callback.h"

// Keeps what describes the wanted picture together with the callback that receives the texture and
// car key.
struct CarImageRequest {
  using ImageReady = Callback<Asset<Texture>, std::string /*carDBKey*/>;

  // The parameters hide the fields of the same name, so code added to the body would read strings
  // already moved from.
  CarImageRequest(ImageReady callback, std::string carDBKey, int decalIndex, std::string livery,
                  int resolution, bool loved)
      : carDBKey(std::move(carDBKey)),
        decalIndex(decalIndex),
        livery(std::move(livery)),
        resolution(resolution),
        loved(loved),
        callback(std::move(callback)) {}

  std::string carDBKey;
  int decalIndex;
  std::string livery;
  int resolution;  // in pixels
  bool loved;
  ImageReady callback;
};
