/*
 * Fits ranking rows to a given width. Panes get their new Width and are then set up again by Init,
 * while texts are only moved, to a percentage of the width.
 */
#include "screens/spare/ranking_entries.h"

#include "core/scene/scene_object_helper.h"
#include "engine/kit/text_sprite.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "widgets/pictures/avatar_picture.h"

COMPONENT(RankingEntry)
COMPONENT(RankingEntrySeparator)
COMPONENT(RankingEntryYou)

using SceneObjectHelper::SetLocalX;

void RankingEntry::SetText(const Template& look, const std::string& text, float percentOffset,
                           TextAlignment alignment, float maxWidth) {
  TextSprite& column = *mTextEntries.emplace_back(look.Build(TextParent)->Get<TextSprite>());
  // Worked out once from the present Width, 25 per cent of 4 being 1, so Width must be set before
  // columns are added; UpdateSize does not move them.
  SetLocalX(column.Owner(), percentOffset / 100 * Width);
  column.Text = text;
  column.CharacterSize = FontSize;
  column.MaxWidth = maxWidth;
  column.OneLine = true;
  column.Alignment = alignment;
  // The anchor follows the alignment, so a left-aligned column begins at its offset and a
  // right-aligned one ends there.
  column.Anchor = alignment == TextAlignment::Left    ? AnchorPoint::MiddleLeft
                  : alignment == TextAlignment::Right ? AnchorPoint::MiddleRight
                                                      : AnchorPoint::MiddleCentre;
}

void RankingEntry::SetFontSize(float size) {
  FontSize = size;
  for (TextSprite* column : mTextEntries) column->CharacterSize = size;
}

void RankingEntry::UpdateSize() {
  // The exchange stores the new width and hands back the old one, so Init runs only when the two
  // differ.
  if (std::exchange(BackgroundPane->Width, Width) != Width) BackgroundPane->Init();
}

void RankingEntrySeparator::SetWidth(float width) {
  SetLocalX(separatorParent, width / 2);
}

void RankingEntryYou::ShowFeatures(bool show) {
  for (SceneObject* part :
       std::initializer_list<SceneObject*>{Avatar->Owner(), AvatarBackground, RankText->Owner(),
                                           RespectPointText->Owner(), UserName->Owner()})
    part->SetActive(show);
}

void RankingEntryYou::SetWidth(float width) {
  const Ref pane = Get<WindowPaneBatched>();
  pane->Width = width;
  SetLocalX(UserName->Owner(), UsernameOffset / 100 * width);
  SetLocalX(RespectPointTransform, RespectPointsOffset / 100 * width);
  pane->Init();
}
