/*
 * Fills one line of a list, keeps its figures for others to read, and shows its texts by stage.
 */
#include "widgets/spare/list_stamper_item.h"

COMPONENT(StatsElement)
COMPONENT(RewardElement)
COMPONENT(ListStamperItem)

void ListStamperItem::SetData(const std::string& title, bool tick, const std::string& value, int cash,
                              int gold, int xp) {
  Title->Text = title;
  Value->Text = value;
  isTick = tick;
  cashValue = cash;
  goldValue = gold;
  xpValue = xp;
}

void ListStamperItem::Hide(bool hide) {
  // A piece that isn't assigned is skipped, so a line may do without some of them.
  for (UiPiece* piece : std::initializer_list<UiPiece*>{Title.Get(), Value.Get(), tickCross.Get()})
    if (piece) piece->SetShown(!hide);
}

void ListStamperItem::SetAnimState(int stage) {
  Title->SetShown(stage != 2);
  Value->SetShown(stage != 0 && stage != 2);
}
