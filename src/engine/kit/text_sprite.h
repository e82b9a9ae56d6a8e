// A text on the screen, sharp at whatever size the window has.
//
//   text->Text = "WON ⓈRGBA(1.000, 0.800, 0.000, 1.000)500";   // the code colours what follows
//   text->CharacterSize = 0.2f;
//   pane->SetWidth(text->Width() + 0.1f);                      // right at once
#pragma once

#include "engine/kit/font.h"
#include "engine/kit/text_layout.h"
#include "engine/kit/ui_piece.h"

struct GlyphStyle;

// Drawn below the letters; not at all while its tint is clear. Measures are in ems.
struct TextShadow {
  Colour Tint = Colours::Clear;
  Vector2 Offset{0.02f, -0.06f};
  float Softness = 0.1f;

  RECORD(Tint, Offset, Softness)
  bool operator==(const TextShadow&) const = default;
};
struct TextOutline {
  Colour Tint = Colours::Clear;
  float Width = 0.06f;

  RECORD(Tint, Width)
  bool operator==(const TextOutline&) const = default;
};

class TextSprite : public UiPiece {
 public:
  std::string Text;                               // reads back exactly as it was set
  Asset<Font> Typeface;                           // content/fonts; "Text" when there is none
  float CharacterSize = 0.14f;                    // of an em, in UI units
  float MaxWidth = 0;                             // lines are broken there; 0 for none
  bool OneLine = false;                           // in place of breaking, what is too long ends in "…"
  TextAlignment Alignment = TextAlignment::Left;  // of its lines to each other
  float CharacterSpacing = 1;                     // times the usual distance
  float LineSpacing = 1.2f;                       // from line to line, in ems
  TextShadow Shadow;
  TextOutline Outline;
  bool Zooms = false;  // scaling stretches the letters that it has, and makes no new ones

  Vector2 GetSize() const override;
  int LineCount() const;  // as displayed
  float LineHeight() const { return CharacterSize * LineSpacing; }
  float WidthOf(std::string_view text) const;  // if it were this one's text, on one line
  bool CanDraw(char32_t character) const;

 private:
  // How the text is seen: where its upper left corner lies, in pixels of the target, and how large a unit is.
  struct View {
    Vector2 Origin{0};
    float Scale = 0;
    bool Upright = false;  // neither turned nor in perspective
  };
  struct State {
    uint64_t Layout = 0, Look = 0;
    Colour Tint;
    AnchorPoint Anchor{};
    TextShadow Shadow;
    TextOutline Outline;
    float Pixels = 0;
    bool Snapped = false;
    Vector2 Origin{0};

    bool operator==(const State&) const = default;
  };
  TextFormat Format() const;
  const TextLayout& Layout() const;
  View FindView() const;
  void Update() override;
  void AddLetters(const GlyphStyle& style, Vector2 offset, const Colour* tint);

  mutable TextLayout mLayout;
  mutable TextFormat mFormat;  // of the layout
  mutable std::string mText;
  mutable uint64_t mLayoutVersion = 0;
  View mView;
  State mState;

  FIELDS(UiPiece, Text, Typeface, CharacterSize, MaxWidth, OneLine, Alignment, CharacterSpacing, LineSpacing,
         Shadow, Outline, Zooms)
};
