// Keeps the text on its object and its shadows, the texts on the object's children, the same.
// Would be used by a template whose text has to stand out.
#pragma once

#include "engine/kit/text_sprite.h"

class SpriteTextShadow : public Component {
 public:
  Ref<TextSprite> Main() const { return Get<TextSprite>(); }
  void Apply(const std::function<void(TextSprite&)>& action) const;  // to the text, then to each shadow

  const std::string& Text() const { return Main()->Text; }
  void SetText(const std::string& text) const;
  AnchorPoint Anchor() const { return Main()->Anchor; }
  void SetAnchor(AnchorPoint anchor) const;
  Colour MainColour() const { return Main()->Tint; }
  void SetMainColour(Colour colour) const { Main()->Tint = colour; }

  // These concern only the first shadow, which must be there.
  Colour ShadowColour() const { return FirstShadow()->Tint; }
  void SetShadowColour(Colour colour) const { FirstShadow()->Tint = colour; }
  float CharacterSize() const { return FirstShadow()->CharacterSize; }
  void SetCharacterSize(float size) const { Main()->CharacterSize = FirstShadow()->CharacterSize = size; }

 private:
  Ref<TextSprite> FirstShadow() const;
};
