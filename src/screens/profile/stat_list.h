// A list with a title on a racer's card: a text on the left and one on the right of each row.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"
#include "engine/object/template.h"

class Sprite;
class TextSprite;

class StatListItemListText : public Component {
 public:
  Ref<TextSprite> LeftText, RightText;
  Ref<SceneObject> Stripe;  // behind every second row

  FIELDS(Component, LeftText, RightText, Stripe)
};

class StatList : public Component {
 public:
  void SetTitle(const std::string& title, const Colour& colour);
  void SetEntryCount(int count);  // new, empty rows
  void SetEntryText(int entry, const std::string& left, const std::string& right = "");
  float CentreVertically();  // around its parent; answers its height

 private:
  std::vector<Ref<Sprite>> HeaderSprites;
  Ref<Sprite> MidSprite;  // behind the rows, which hang from its parent
  Ref<TextSprite> TitleText;
  float EntryHeight = 0.2f;
  Asset<Template> ListEntryTextTemplate;

  std::vector<Ref<StatListItemListText>> mEntries;

  FIELDS(Component, HeaderSprites, MidSprite, TitleText, EntryHeight, ListEntryTextTemplate)
};
