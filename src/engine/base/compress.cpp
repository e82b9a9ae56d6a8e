/*
 * Packs bytes into a zlib stream in one call, and unpacks such a stream piece by piece, since its
 * unpacked length isn't known beforehand.
 */
#include "engine/base/compress.h"

#include <zlib.h>

#include <stdexcept>

std::string Compress(std::string_view bytes) {
  // The bound covers the worst case, so the buffer can't be too small; length then becomes the
  // true size.
  uLongf length = compressBound(bytes.size());
  std::string packed(length, '\0');
  if (compress(reinterpret_cast<Bytef*>(packed.data()), &length, reinterpret_cast<const Bytef*>(bytes.data()),
               bytes.size()) != Z_OK)
    throw std::runtime_error("Out of memory while compressing");
  packed.resize(length);
  return packed;
}

std::optional<std::string> Decompress(std::string_view bytes, size_t limit) {
  z_stream stream{};
  if (inflateInit(&stream) != Z_OK) return std::nullopt;
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
  stream.avail_in = static_cast<uInt>(bytes.size());
  std::string text;
  int result = Z_OK;
  // The limit is looked at after each part, so text outgrows it by 64 KB at most. Input that is
  // cut short ends the loop as well: without progress, inflate returns an error.
  while (result == Z_OK && text.size() <= limit) {
    char part[65536];
    stream.next_out = reinterpret_cast<Bytef*>(part);
    stream.avail_out = sizeof part;
    result = inflate(&stream, Z_NO_FLUSH);
    text.append(part, sizeof part - stream.avail_out);
  }
  inflateEnd(&stream);
  if (result != Z_STREAM_END || text.size() > limit) return std::nullopt;
  return text;
}
