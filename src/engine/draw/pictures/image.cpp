/*
 * Turns PNG and JPEG files into RGBA pixels and back, by way of SDL surfaces. SDL's rows run from
 * the top and Image's from the bottom, so Decode and Encode each turn the picture over. Decode
 * asks SideOf for the size before SDL makes room for any pixels. Encode lets SDL write into a
 * MemoryFile, whose bytes become the result.
 */
#include "engine/draw/pictures/image.h"

#include <SDL_image.h>

#include <climits>

#include "engine/base/log.h"
#include "engine/object/content.h"

namespace {

// Rounds to the nearest: 0.5 gives 127.5 + 0.5, so 128.
uint8_t ToByte(float value) {
  return static_cast<uint8_t>(Clamp01(value) * 255.0f + 0.5f);
}

// The longer side, as the file tells it: a few bytes can stand for gigabytes of pixels. 0 when it tells none.
int SideOf(std::string_view file) {
  // Two bytes, the higher first. Places beyond the end count as 0, so a file that is cut short can
  // be asked for any place.
  const auto word = [&](size_t place) {
    const auto byte = [&](size_t at) { return at < file.size() ? static_cast<uint8_t>(file[at]) : 0; };
    return byte(place) << 8 | byte(place + 1);
  };
  if (file.starts_with("\x89PNG")) {
    // Width and height are four bytes each, at 16 and 20. If an upper half isn't 0, that side has
    // at least 65536 pixels.
    const bool isHuge = word(16) != 0 || word(20) != 0;
    return isHuge ? INT_MAX : std::max(word(18), word(22));
  }
  // A JPEG is a row of parts with their lengths. Those that begin a picture are numbered C0 to CF, but for three.
  for (size_t part = 2; part < file.size();) {
    const int mark = word(part);
    // Any number of FF bytes may stand before a mark, so this goes on by a single byte.
    if (mark == 0xFFFF) {  // filled up
      ++part;
    } else if ((mark & 0xFFF0) == 0xFFC0 && mark != 0xFFC4 && mark != 0xFFC8 && mark != 0xFFCC) {
      // After the mark come two bytes of length and one of precision, then the height and the
      // width.
      return std::max(word(part + 5), word(part + 7));
    } else {
      // The length counts its own two bytes but not the mark's: a length of 16 leads 18 bytes on.
      // Even a length of 0 moves on by 2, so the loop ends.
      part += 2 + static_cast<size_t>(word(part + 2));
    }
  }
  return 0;
}

// A stream that SDL writes files to; encoders may go back to fill in a length.
class MemoryFile {
 public:
  MemoryFile() {
    mStream = SDL_AllocRW();
    mStream->type = SDL_RWOPS_UNKNOWN;
    // The callbacks find their way back through this pointer, so the object must stay where it is
    // and can't be copied.
    mStream->hidden.unknown.data1 = this;
    mStream->size = [](SDL_RWops* stream) { return static_cast<Sint64>(Of(stream).Bytes.size()); };
    mStream->seek = [](SDL_RWops* stream, Sint64 offset, int from) {
      MemoryFile& file = Of(stream);
      const Sint64 base = from == RW_SEEK_SET   ? 0
                          : from == RW_SEEK_CUR ? static_cast<Sint64>(file.mPlace)
                                                : static_cast<Sint64>(file.Bytes.size());
      // The place stays as it was when the target lies before the beginning. Beyond the end is
      // allowed; the next write fills the gap with zeros.
      if (base + offset < 0) return Sint64{-1};
      file.mPlace = static_cast<size_t>(base + offset);
      return base + offset;
    };
    mStream->read = [](SDL_RWops*, void*, size_t, size_t) { return size_t{0}; };
    mStream->write = [](SDL_RWops* stream, const void* data, size_t size, size_t count) {
      MemoryFile& file = Of(stream);
      // Grows only when the data reach past the end. With 10 bytes and the place at 4, writing 4
      // replaces bytes 4 to 7 and the size remains 10.
      if (file.mPlace + size * count > file.Bytes.size()) file.Bytes.resize(file.mPlace + size * count);
      std::memcpy(file.Bytes.data() + file.mPlace, data, size * count);
      file.mPlace += size * count;
      return count;
    };
    // Frees nothing, since the destructor does that.
    mStream->close = [](SDL_RWops*) { return 0; };
  }
  ~MemoryFile() { SDL_FreeRW(mStream); }
  MemoryFile(const MemoryFile&) = delete;
  MemoryFile& operator=(const MemoryFile&) = delete;

  SDL_RWops* Stream() const { return mStream; }
  std::string Bytes;

 private:
  static MemoryFile& Of(SDL_RWops* stream) { return *static_cast<MemoryFile*>(stream->hidden.unknown.data1); }

  SDL_RWops* mStream;
  size_t mPlace = 0;
};

// Save returns 0 when it has succeeded, as SDL_image's functions do. Any failure gives an empty
// string.
template <class Save>
std::string Encode(const Image& image, int format, Save save) {
  if (image.Empty()) return {};
  Image flipped = image.UpsideDown();
  // The surface borrows these pixels rather than copying them, so the flipped image must outlive
  // it.
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(flipped.Pixels.data(), image.Width, image.Height,
                                                            32, image.Width * 4, static_cast<Uint32>(format));
  MemoryFile file;
  if (!surface || save(surface, file.Stream()) != 0) {
    LogError("a picture could not be encoded: {0}", SDL_GetError());
    // The encoder may have written a part before it failed.
    file.Bytes.clear();
  }
  SDL_FreeSurface(surface);
  return std::move(file.Bytes);
}

}  // namespace

Image::Image(int width, int height, Colour fill) : Width(width), Height(height) {
  Pixels.resize(static_cast<size_t>(width) * height * 4);
  const uint8_t pixel[4] = {ToByte(fill.R), ToByte(fill.G), ToByte(fill.B), ToByte(fill.A)};
  for (size_t i = 0; i < Pixels.size(); i += 4) std::memcpy(&Pixels[i], pixel, 4);
}

Colour Image::At(int x, int y) const {
  // An empty image has no nearest pixel to clamp to.
  if (Empty()) return Colours::Clear;
  const uint8_t* pixel = Pixel(Clamp(x, 0, Width - 1), Clamp(y, 0, Height - 1));
  return Colour::FromBytes(pixel[0], pixel[1], pixel[2], pixel[3]);
}

void Image::Set(int x, int y, Colour colour) {
  if (x < 0 || y < 0 || x >= Width || y >= Height) return;
  uint8_t* pixel = Pixel(x, y);
  pixel[0] = ToByte(colour.R);
  pixel[1] = ToByte(colour.G);
  pixel[2] = ToByte(colour.B);
  pixel[3] = ToByte(colour.A);
}

std::optional<Image> Image::Load(const std::string& path) {
  for (const char* ending : {".pixels", ".png", ".jpg"}) {
    const std::string file = "textures/" + path + ending;
    const std::optional<std::string> bytes = Content::Read(file);
    if (!bytes) continue;
    std::optional<Image> image = file.ends_with(".pixels") ? Unpack(*bytes) : Decode(*bytes);
    if (!image) LogError("{0}: this is not a picture, or it is damaged", file);
    return image ? std::move(image) : Image();
  }
  return std::nullopt;
}

std::optional<Image> Image::Decode(std::string_view file, int longestSide) {
  // A side of 0 means that SideOf recognised neither format, or found no size.
  if (const int side = SideOf(file); side == 0 || side > longestSide) return std::nullopt;
  SDL_RWops* stream = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
  if (!stream) return std::nullopt;
  SDL_Surface* loaded = nullptr;
  // Both tests put the stream back to where it was, so the loader starts at the beginning.
  if (IMG_isPNG(stream))
    loaded = IMG_LoadPNG_RW(stream);
  else if (IMG_isJPG(stream))
    loaded = IMG_LoadJPG_RW(stream);
  SDL_RWclose(stream);
  SDL_Surface* surface = loaded ? SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
  SDL_FreeSurface(loaded);
  if (!surface) return std::nullopt;
  Image image(surface->w, surface->h);
  // Row by row, because a surface's rows may be padded: its pitch can exceed four bytes per pixel.
  // The top row goes to the highest y.
  for (int y = 0; y < surface->h; ++y)
    std::memcpy(image.Pixel(0, surface->h - 1 - y),
                static_cast<uint8_t*>(surface->pixels) + y * surface->pitch,
                static_cast<size_t>(surface->w) * 4);
  SDL_FreeSurface(surface);
  return image;
}

std::string Image::ToPng() const {
  // The 0 leaves the stream open, as it belongs to the MemoryFile.
  return Encode(*this, SDL_PIXELFORMAT_RGBA32,
                [](SDL_Surface* surface, SDL_RWops* stream) { return IMG_SavePNG_RW(surface, stream, 0); });
}

std::string Image::ToJpeg(int quality) const {
  return Encode(*this, SDL_PIXELFORMAT_RGBA32, [quality](SDL_Surface* surface, SDL_RWops* stream) {
    return IMG_SaveJPG_RW(surface, stream, 0, quality);
  });
}

Image Image::UpsideDown() const {
  Image flipped(Width, Height);
  for (int y = 0; y < Height; ++y)
    std::memcpy(flipped.Pixel(0, y), Pixel(0, Height - 1 - y), static_cast<size_t>(Width) * 4);
  return flipped;
}
