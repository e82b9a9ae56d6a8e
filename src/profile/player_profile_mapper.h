// The player's record as one JSON object, and back.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

struct PlayerProfileData;

class PlayerProfileMapper {
 public:
  static std::string ToJson(const PlayerProfileData& data);
  static uint64_t Fingerprint(const PlayerProfileData& data);  // of that text, without making it
  // Nothing when the text isn't a JSON object. Whatever in it can't be read counts as absent.
  static std::optional<PlayerProfileData> FromJson(std::string_view text);
};
