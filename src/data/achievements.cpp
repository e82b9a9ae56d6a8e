/*
 * Builds the table of achievements out of the enum at the first question and finds entries in it
 * by place or by category name. Names are compared through GameCenterCategoryIDs, while the
 * player's texts are translated anew at each call.
 */
#include "data/achievements.h"

#include "data/game_center_category_ids.h"
#include "engine/base/lists.h"
#include "texts/localisation_manager.h"

const std::vector<Achievement>& Achievements::All() {
  static const std::vector<Achievement> all = [] {
    std::vector<Achievement> table;
    // Counting from 0 makes an entry's place equal its enum value, which lookups by index rely on.
    for (int idx = 0; idx < Count; ++idx) table.emplace_back(static_cast<Entries>(idx));
    return table;
  }();
  return all;
}

const Achievement* Achievements::GetByIdx(int idx) {
  return ItemAt(All(), idx);
}

const Achievement* Achievements::GetByCategoryIDName(std::string_view name) {
  for (const Achievement& achievement : All())
    if (achievement.Matches(name)) return &achievement;
  return nullptr;
}

std::string Achievement::CategoryIDName() const {
  return GameCenterCategoryIDs::CategoryIDName(EntryName());
}

bool Achievement::Matches(std::string_view categoryID) const {
  return GameCenterCategoryIDs::Matches(CategoryIDName(), categoryID);
}

std::string Achievement::Name() const {
  // The key holds the number: HalfTier1, the entry 1, asks for TEXT_ACHIEVEMENT_NAME_1.
  return LocalisationManager::Translate(Format("TEXT_ACHIEVEMENT_NAME_{0}", Idx()));
}

std::string Achievement::Description() const {
  return LocalisationManager::Translate(Format("TEXT_ACHIEVEMENT_DEED_{0}", Idx()));
}
