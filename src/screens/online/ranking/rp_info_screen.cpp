/*
 * Shows the total bonus, read again each frame, and a list with a row for each bonus that counts,
 * built when the carousel asks for its items. PopulateItemLists sizes the pane to fit the rows,
 * and OnLateFrame keeps it in place around them as they scroll.
 */
#include "screens/online/ranking/rp_info_screen.h"

#include "core/scene/scene_object_helper.h"
#include "engine/base/text.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/input/touch_manager.h"
#include "ui/lists/vertical_list.h"
#include "widgets/panels/rp_boost_list_item.h"

COMPONENT(RPInfoScreen)

static constexpr float kMargin = 0.1f;  // of the pane around its rows

void RPInfoScreen::OnActivate(bool alreadyOnStack) {
  VexaCarouselScreen::OnActivate(alreadyOnStack);
  TouchManager::Instance()->SetGesturesEnabled(true);
  BackgroundHeader->Tint = ScreenAccentColour;
  ShowTotal();
}

void RPInfoScreen::OnFrame() {
  ShowTotal();
}

void RPInfoScreen::ShowTotal() {
  RPBoostPercentageText->Text = Format("+{0}%", RoundToInt(RPBonusManager::NavBarValue()));
}

VerticalList& RPInfoScreen::RPBreakdownList() const {
  // Throws std::bad_cast if the carousel isn't a VerticalList, since the cast is to a reference.
  return dynamic_cast<VerticalList&>(*CarouselList());
}

void RPInfoScreen::PopulateItemLists() {
  VexaCarouselScreen::PopulateItemLists();
  VerticalList& list = RPBreakdownList();
  AddListItem(0, ListHeader);
  RPBonusManager::GetOverallMultiplier();  // cards that wait begin to run
  for (const RPBonus& bonus : RPBonusManager::Bonuses)
    if (bonus.AwardThisBonus()) AddRPBoostItemToList(bonus);
  // One item is the header alone, so no bonus counts and NoBonusRow takes the empty place.
  NoBonusRow->Owner()->SetActive(list.NumItems() == 1);
  if (list.NumItems() == 1) AddListItem(0, NoBonusRow);
  // Only right once all rows are in: rows of 5 units give a pane of 5.2.
  Background->Height = list.TotalHeightOfAllItems() + 2 * kMargin;
  const float edge = Background->Width / 2 + 0.12f;
  list.SetXLimits(-edge, edge);
  MarkAllItemsAddedToCarousels();
}

void RPInfoScreen::AddRPBoostItemToList(const RPBonus& bonus) {
  const Ref row = ListItemTemplate()->Build(RPBreakdownList().Owner())->Get<RPBoostListItem>();
  row->BonusType = bonus.Type;
  row->Multiplier = bonus.GetMultiplier();
  if (bonus.Type == RP_BONUS_TYPE::CARD_BONUS) row->bonusWindow = bonus.Window;
  row->SetColour(ScreenAccentColour);
  AddListItem(0, row);
}

// The pane moves with its rows.
void RPInfoScreen::OnLateFrame() {
  // The pane hangs from its top edge: a header centred at 2 and 0.6 high has its top at 2.3, which
  // puts the pane at 2.4.
  const float top = ListHeader->Owner()->LocalPosition().y + ListHeader->ListItemHeight / 2;
  SceneObjectHelper::SetLocalY(Background->Owner(), top + kMargin);
}
