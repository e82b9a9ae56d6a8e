// A text with its signature, as the game is given its data: a list of two texts, {"checkSum":"..."} and the
// signed one.
#pragma once

#include <optional>
#include <string>
#include <string_view>

class Signing;

struct SignedText {
  static std::string Write(const std::string& body, const Signing& signing);
  // The signed text. Nothing when this isn't such a pair, or the signature doesn't fit.
  static std::optional<std::string> Read(std::string_view text);
};
