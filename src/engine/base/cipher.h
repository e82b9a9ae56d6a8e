// Secrets at rest: encrypted with a key of 32 bytes, and refused when a single bit of them was changed.
#pragma once

#include <optional>
#include <string>
#include <string_view>

constexpr size_t kCipherKeySize = 32;

std::string RandomBytes(size_t count);  // that nobody can guess

std::string Encrypt(std::string_view key, std::string_view text);  // AES-256-GCM; differs each time
std::optional<std::string> Decrypt(std::string_view key, std::string_view bytes);
