// The addresses and ids under which networks and the game platform know the game: settings/social.json.
#pragma once

#include <string>
#include <string_view>

namespace SocialSettings {

std::string Get(std::string_view name);        // empty when there is none
std::string ServiceID(std::string_view name);  // of an achievement or a leaderboard

}  // namespace SocialSettings
