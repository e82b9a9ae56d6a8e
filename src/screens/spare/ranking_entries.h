// Rows for rankings of any width: one with columns of text, the gap between two parts, and the player's own.
// Templates: "Ranking/Entry", "Ranking/EntrySeparator" and "Ranking/EntryYou".
// Would be used by another ranking.
#pragma once

#include "engine/kit/text_layout.h"
#include "engine/object/template.h"
#include "ui/lists/list_item.h"

class AvatarPicture;
class TextSprite;
class WindowPaneBatched;

class RankingEntry : public ListItem {
 public:
  // Adds a column, so many per cent of the width from the left.
  void SetText(const Template& look, const std::string& text, float percentOffset, TextAlignment alignment,
               float maxWidth);
  void SetFontSize(float size);
  void UpdateSize();  // after a change of Width

  float Width = 1;

 private:
  Ref<WindowPaneBatched> BackgroundPane;
  Ref<SceneObject> TextParent;
  Ref<TextSprite> TextName;
  float FontSize = 0.12f;

  std::vector<Ref<TextSprite>> mTextEntries;

  FIELDS(ListItem, BackgroundPane, TextParent, TextName, Width, FontSize)
};

class RankingEntrySeparator : public ListItem {
 public:
  void SetWidth(float width);

 private:
  Ref<SceneObject> separatorParent;

  FIELDS(ListItem, separatorParent)
};

// Its object is a pane, too.
class RankingEntryYou : public ListItem {
 public:
  void ShowFeatures(bool show);
  void SetWidth(float width);

 private:
  Ref<AvatarPicture> Avatar;
  Ref<SceneObject> AvatarBackground, RespectPointTransform;
  Ref<TextSprite> RankText, RespectPointText, UserName;
  float RespectPointsOffset = 95, UsernameOffset = 30;  // per cent of the width

  FIELDS(ListItem, Avatar, AvatarBackground, RankText, RespectPointText, UserName, RespectPointTransform,
         RespectPointsOffset, UsernameOffset)
};
