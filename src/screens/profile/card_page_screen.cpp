/*
 * Lays cards out in pairs, each pair being one row of the carousel's list. A subclass calls
 * AddCard from AddCards, and mRow remembers the row whose right place is still free.
 */
#include "screens/profile/card_page_screen.h"

#include "engine/kit/sprite.h"
#include "ui/lists/list_item.h"
#include "ui/lists/vertical_list.h"

COMPONENT(CardPageScreen)

static constexpr float kMiddleOfCard = 1.09f;  // from that of the row

void CardPageScreen::PopulateItemLists() {
  constexpr float kEdge = 2.3f;  // the bar stands beside the cards
  VexaCarouselScreen::PopulateItemLists();
  // A row left half full by an earlier filling must not take the first new card.
  mRow = nullptr;
  AddCards();
  dynamic_cast<VerticalList&>(*CarouselList()).SetXLimits(-kEdge, kEdge);
  MarkAllItemsAddedToCarousels();
}

SceneObject* CardPageScreen::AddCard(const Asset<Template>& look) {
  const bool isLeft = !mRow;
  if (isLeft) mRow = ListItemTemplate()->Build(CarouselList()->Owner());
  SceneObject* card = look->Build(mRow);
  card->SetLocalPosition(isLeft ? -kMiddleOfCard : kMiddleOfCard, 0, 0);
  mRow->SetLayerOfAll(Owner()->Layer());
  // The row joins the list with its first card, so an odd last card still shows, alone on the
  // left. That card also sets the row's height.
  if (isLeft) {
    const Ref row = mRow->Get<ListItem>();
    row->ListItemHeight = card->Get<Sprite>()->Height();
    AddListItem(0, row);
  } else {
    mRow = nullptr;
  }
  return card;
}
