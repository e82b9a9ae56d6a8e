/*
 * Builds the rows of a titled list and sizes the background to them. SetEntryCount comes first:
 * SetEntryText needs its rows, and CentreVertically measures the height it has set.
 */
#include "screens/profile/stat_list.h"

#include "core/scene/scene_object_helper.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"

COMPONENT(StatListItemListText)
COMPONENT(StatList)

void StatList::SetTitle(const std::string& title, const Colour& colour) {
  TitleText->Text = title;
  for (Sprite* header : HeaderSprites) header->Tint = colour;
}

void StatList::SetEntryCount(int count) {
  for (StatListItemListText* entry : std::exchange(mEntries, {})) Destroy(entry->Owner());
  MidSprite->SetHeight(static_cast<float>(count) * EntryHeight);
  for (int i = 0; i < count; ++i) {
    SceneObject* row = ListEntryTextTemplate->Build(MidSprite->Owner()->Parent());
    row->SetLocalPosition(0, -static_cast<float>(i) * EntryHeight, 0);
    mEntries.emplace_back(row->Get<StatListItemListText>())->Stripe->SetActive(i % 2 == 1);
  }
}

void StatList::SetEntryText(int entry, const std::string& left, const std::string& right) {
  // Rows count from 0, and a number without a row throws.
  StatListItemListText& row = *mEntries.at(static_cast<size_t>(entry));
  row.LeftText->Text = left;
  row.RightText->Text = right;
}

float StatList::CentreVertically() {
  // A parent lying lower adds to the height: a background of 2 under a parent at -0.3 gives 2.3,
  // and the list moves up to 1.15.
  const float height = MidSprite->Height() - MidSprite->Owner()->Parent()->LocalPosition().y;
  SceneObjectHelper::SetLocalY(Owner(), height / 2);
  return height;
}
