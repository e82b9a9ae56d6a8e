/*
 * Builds the fixed table of leaderboards and finds entries in it by number, platform name or race.
 */
#include "data/leaderboards.h"

#include "data/game_center_category_ids.h"
#include "engine/base/lists.h"

const std::vector<Leaderboard>& Leaderboards::All() {
  // Filled in the order of Entries, so that a board's place equals its Idx(); GetByIdx relies on
  // this.
  static const std::vector<Leaderboard> all = [] {
    std::vector<Leaderboard> table;
    for (int idx = 0; idx < Count; ++idx) table.emplace_back(static_cast<Entries>(idx));
    return table;
  }();
  return all;
}

const Leaderboard* Leaderboards::GetByIdx(int idx) {
  return ItemAt(All(), idx);
}

const Leaderboard* Leaderboards::GetByIDName(std::string_view name) {
  for (const Leaderboard& board : All())
    if (board.Matches(name)) return &board;
  return nullptr;
}

Leaderboard Leaderboards::GetLeaderboardForRace(eCarTier tier, bool isHalfMile) {
  // Each tier has a quarter and a half mile, side by side. Tier value 2 over the half mile gives 3
  // + 4 + 1 = 8, Tier3Half.
  return static_cast<Entries>(static_cast<int>(Entries::Tier1Quarter) + 2 * static_cast<int>(tier) +
                              isHalfMile);
}

std::string Leaderboard::CategoryIDName() const {
  return GameCenterCategoryIDs::CategoryIDName(EntryName());
}

bool Leaderboard::Matches(std::string_view categoryID) const {
  return GameCenterCategoryIDs::Matches(CategoryIDName(), categoryID);
}
