// Texts and bytes packed with zlib.
#pragma once

#include <optional>
#include <string>
#include <string_view>

std::string Compress(std::string_view bytes);
// Nothing when the bytes are damaged or cut short, or would grow beyond the limit: nothing that the game packs comes
// near it.
std::optional<std::string> Decompress(std::string_view bytes, size_t limit = 16 << 20);
