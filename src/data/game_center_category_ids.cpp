/*
 * Puts the application's bundle identifier in front of achievement and leaderboard names, and
 * compares names without regard to such prefixes.
 */
#include "data/game_center_category_ids.h"

#include "platform/base_platform.h"

static const std::string& RootPrefix() {
  static const std::string prefix = BasePlatform::ActivePlatform().GetBundleIdentifier() + ".";
  return prefix;
}

std::string GameCenterCategoryIDs::CategoryIDName(std::string_view id) {
  return RootPrefix() + std::string(id);
}

std::string_view GameCenterCategoryIDs::StripPotentialPrefix(std::string_view category,
                                                             std::string_view prefix) {
  return category.starts_with(prefix) ? category.substr(prefix.size()) : category;
}

bool GameCenterCategoryIDs::Matches(std::string_view firstCategory, std::string_view matchCategory) {
  const auto bare = [](std::string_view category) {
    // The identifier goes first, as "grp." may stand behind it: with the identifier "a.b",
    // "a.b.grp.Cash", "grp.Cash" and "Cash" all become "Cash".
    return StripPotentialPrefix(StripPotentialPrefix(category, RootPrefix()), "grp.");
  };
  return bare(firstCategory) == bare(matchCategory);
}
