/*
 * Shows one text as a list row and takes the row's height from it.
 */
#include "widgets/spare/simple_text_list_item.h"

#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"
#include "ui/cameras/gui_camera.h"

COMPONENT(SimpleTextListItem)

void SimpleTextListItem::Create(int index, const std::string& text) {
  mItemIndex = index;
  SeasonInfoText->Text = text;
  UpdateSize();
}

void SimpleTextListItem::UpdateSize() {
  // An empty text takes no room.
  ListItemHeight = SeasonInfoText->Text.empty() ? 0 : SeasonInfoText->Height();
}

void SimpleTextListItem::ClipTo(float top, float bottom) {
  const float half = GUICamera::ScreenWorldHeight() / 2;
  // The shader gets shares of half the screen's height: on a screen 4 units high, 1 becomes 0.5.
  SeasonInfoText->OwnMaterial()->SetFloat("_ClipPosAbove", top / half);
  SeasonInfoText->OwnMaterial()->SetFloat("_ClipPosBelow", bottom / half);
}
