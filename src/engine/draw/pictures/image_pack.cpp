// Packed images: "VxPx", width, height, then stretches of pixels. Each begins with a number: as many pixels
// follow as they are, or, with the highest bit set, one that is repeated. Numbers are 32 bits wide, the
// lowest byte first.
#include "engine/draw/pictures/image_pack.h"

#include <algorithm>
#include <cstring>

namespace {

constexpr std::string_view kMark = "VxPx";
constexpr uint32_t kRepeated = 1u << 31;
// Up to this side a picture has at most 2^28 pixels, so a count never reaches the bit of
// kRepeated.
constexpr uint32_t kLongestPackedSide = 16384;

void Append(std::string& file, uint32_t number) {
  file.append(reinterpret_cast<const char*>(&number), sizeof number);
}
// Gives 0 and takes nothing when fewer than four bytes are left. Its callers refuse 0 as a size or
// a count, so a file that ends early is noticed there.
uint32_t Take(std::string_view& file) {
  uint32_t number = 0;
  if (file.size() < sizeof number) return number;
  std::memcpy(&number, file.data(), sizeof number);
  file.remove_prefix(sizeof number);
  return number;
}

}  // namespace

std::string Image::Pack() const {
  std::vector<uint32_t> pixels(Pixels.size() / 4);
  std::memcpy(pixels.data(), Pixels.data(), pixels.size() * 4);
  std::string file(kMark);
  Append(file, static_cast<uint32_t>(Width));
  Append(file, static_cast<uint32_t>(Height));
  const auto sameFrom = [&](size_t start) {
    size_t end = start;
    while (end < pixels.size() && pixels[end] == pixels[start]) ++end;
    return end - start;
  };
  // Three equal pixels take 12 bytes as they are and 8 as a repetition. Two would take 8 either
  // way, and could break up a stretch that then needs another number.
  constexpr size_t kWorthwhile = 3;
  for (size_t start = 0; start < pixels.size();) {
    if (const size_t same = sameFrom(start); same >= kWorthwhile) {
      Append(file, static_cast<uint32_t>(same) | kRepeated);
      Append(file, pixels[start]);
      start += same;
      continue;
    }
    // Goes on until a worthwhile repetition begins. For A A B B B it stops at 2: first come the
    // number 2, A and A, then 3 with the highest bit set, and B.
    size_t end = start;
    while (end < pixels.size() && sameFrom(end) < kWorthwhile) ++end;
    Append(file, static_cast<uint32_t>(end - start));
    file.append(reinterpret_cast<const char*>(&pixels[start]), (end - start) * 4);
    start = end;
  }
  return file;
}

std::optional<Image> ReadImageHead(std::string_view head) {
  if (!head.starts_with(kMark)) return std::nullopt;
  head.remove_prefix(kMark.size());
  const uint32_t width = Take(head), height = Take(head);
  if (width == 0 || height == 0 || width > kLongestPackedSide || height > kLongestPackedSide)
    return std::nullopt;
  // Width and Height are set while Pixels stays empty, so Empty() is true although the size is
  // known.
  Image image;
  image.Width = static_cast<int>(width);
  image.Height = static_cast<int>(height);
  return image;
}

std::optional<Image> Image::Unpack(std::string_view file) {
  std::optional<Image> image = ReadImageHead(file);
  if (!image) return std::nullopt;
  // The head was read in full, or a size would have been 0, so these 12 bytes are there: four of
  // the mark and four for each side.
  file.remove_prefix(kImageHeadSize);
  size_t left = static_cast<size_t>(image->Width) * static_cast<size_t>(image->Height);
  image->Pixels.resize(left * 4);
  uint8_t* to = image->Pixels.data();
  while (left > 0) {
    const uint32_t head = Take(file), count = head & ~kRepeated;
    // More than what is left would write past the end of the pixels.
    if (count == 0 || count > left) return std::nullopt;
    // A repetition stores one pixel, however high its count.
    const size_t length = head & kRepeated ? 4 : size_t{count} * 4;
    if (file.size() < length) return std::nullopt;
    if (head & kRepeated)
      for (uint32_t i = 0; i < count; ++i) std::memcpy(to + size_t{i} * 4, file.data(), 4);
    else
      std::memcpy(to, file.data(), length);
    file.remove_prefix(length);
    to += size_t{count} * 4;
    left -= count;
  }
  return image;
}
