// The cells of a Grid.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"

class Sprite;
class TemplatePlaceholder;
class TextSprite;

class GridCellBase : public Component {
 public:
  float Height = 0.3f;

  float Width() const { return mWidth; }
  virtual void SetWidth(float width);
  const std::string& Text() const;
  virtual void SetText(const std::string& text);
  void AlignTextLeft();

 protected:
  Ref<TextSprite> TextField;
  Ref<Sprite> Bg;  // as large as the cell, if there is one
  Colour BgColour = Colours::Clear;

 private:
  float mWidth = 0.5f;

  FIELDS(Component, Height, TextField, Bg, BgColour)
};

// "TICK_Done" and "YELLOWARROW_Next" show that sign before the word.
class GridCellSimple : public GridCellBase {
 public:
  void SetText(const std::string& text) override;

 private:
  Ref<Sprite> arrowAnim;

  FIELDS(GridCellBase, arrowAnim)
};
