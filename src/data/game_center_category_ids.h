// The names under which a game platform knows achievements and leaderboards.
#pragma once

#include <string>
#include <string_view>

namespace GameCenterCategoryIDs {

std::string CategoryIDName(std::string_view id);  // behind the application's own identifier
std::string_view StripPotentialPrefix(std::string_view category, std::string_view prefix);
bool Matches(std::string_view firstCategory, std::string_view matchCategory);  // whatever their prefixes

}  // namespace GameCenterCategoryIDs
