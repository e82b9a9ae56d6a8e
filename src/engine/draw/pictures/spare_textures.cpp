/*
 * Keeps the OpenGL names of large textures that were given up, for later ones of the same size and
 * format. Give puts them at the end of a queue, Take searches it from the front, and KeepAtMost
 * deletes the oldest once all together have too many pixels.
 */
#include "engine/draw/pictures/spare_textures.h"

#include <epoxy/gl.h>

#include <deque>

#include "engine/draw/graphics_card.h"

namespace {

constexpr int kFewestPixels = 512 * 1024, kMostPixels = 2048 * 2048;  // of one, and of all together

struct Room {
  explicit Room(const Texture& texture)
      : Width(texture.PixelWidth()), Height(texture.PixelHeight()), Format(texture.Format()) {}
  bool operator==(const Room&) const = default;

  int Width, Height;
  PixelFormat Format;
};

// The oldest first. Never torn down: textures may go at any time.
std::deque<std::pair<Room, unsigned>>& Spares() {
  static auto* spares = new std::deque<std::pair<Room, unsigned>>;
  return *spares;
}

bool IsWorthKeeping(const Texture& texture) {
  const int pixels = texture.PixelWidth() * texture.PixelHeight();
  const bool isPlain = texture.Filter() != TextureFilter::Mipmaps;  // which no cubemap is
  // From 1024 x 512 up to 2048 x 1024, so at least two always fit.
  return isPlain && pixels >= kFewestPixels && pixels <= kMostPixels / 2;
}

void KeepAtMost(int pixels) {
  // What remains is the room left over. If it is negative, the oldest go until it isn't; a limit
  // of 0 empties the queue.
  for (const auto& [room, handle] : Spares()) pixels -= room.Width * room.Height;
  for (; pixels < 0; Spares().pop_front()) {
    const auto& [room, handle] = Spares().front();
    pixels += room.Width * room.Height;
    GraphicsCard::DeleteTexture(handle);
  }
}

}  // namespace

unsigned SpareTextures::Take(const Texture& texture) {
  unsigned handle = 0;
  const auto found = std::ranges::find(Spares(), Room(texture), &std::pair<Room, unsigned>::first);
  // Room says nothing of the filter, so a texture with mipmaps is turned away here even if its
  // size fits.
  if (found == Spares().end() || !IsWorthKeeping(texture)) {
    glGenTextures(1, &handle);
    return handle;
  }
  handle = found->second;
  Spares().erase(found);
  return handle;
}

void SpareTextures::Give(const Texture& texture, unsigned handle) {
  if (!GraphicsCard::IsRunning() || !IsWorthKeeping(texture)) return GraphicsCard::DeleteTexture(handle);
  Spares().emplace_back(Room(texture), handle);
  KeepAtMost(kMostPixels);
}

void SpareTextures::DeleteAll() {
  KeepAtMost(0);
}
