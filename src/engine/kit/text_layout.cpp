/*
 * Turns a text with colour codes into placed letters, line widths and a total size. PlainText
 * first takes the codes out and notes where they stood; Typesetter then shapes each paragraph,
 * breaks it into lines or shortens it, and places its letters. Alignment comes last, as it needs
 * the widest line. Breaking and placing work in ems, and results are multiplied by the format's
 * size when they are stored.
 */
#include "engine/kit/text_layout.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "engine/base/text.h"
#include "engine/kit/font.h"
#include "engine/kit/font_face.h"

namespace {

constexpr std::string_view kColourCode = "RGBA(";
constexpr std::string_view kEllipsis = "…";
constexpr const char* kClingingSigns[] = {"!", "?", ":", ";", "%", "»"};

// The text without its colour codes, and where each of them stood.
struct PlainText {
  std::string Text;
  std::vector<std::pair<size_t, Colour>> Changes;

  PlainText(std::string_view text, bool oneLine) {
    Text.reserve(text.size());
    for (size_t i = 0; i < text.size();) {
      if (const std::optional<Colour> colour = ReadCode(text, i)) {
        // The change is noted at the byte the next letter will have: "RGBA(1,0,0,1)Hi" leaves "Hi"
        // with a change at 0.
        Changes.emplace_back(Text.size(), *colour);
        continue;
      }
      const char letter = text[i++];
      if (letter != '\r') Text += letter == '\t' || (letter == '\n' && oneLine) ? ' ' : letter;
    }
  }

 private:
  // Moves behind the code when there is one. Anything else that looks like it is text.
  static std::optional<Colour> ReadCode(std::string_view text, size_t& position) {
    // The position moves only on success, so after any failure the caller copies this R as an
    // ordinary letter.
    if (text[position] != 'R' || text.substr(position, kColourCode.size()) != kColourCode) return {};
    const size_t end = text.find(')', position);
    if (end == std::string_view::npos) return {};
    const size_t start = position + kColourCode.size();
    const std::vector<std::string> numbers = Split(text.substr(start, end - start), ",");
    if (numbers.size() != 4) return {};
    float values[4];
    for (size_t i = 0; i < 4; ++i) {
      const std::optional<float> value = ParseFloat(numbers[i]);
      if (!value) return {};
      values[i] = *value;
    }
    position = end + 1;
    return Colour(values[0], values[1], values[2], values[3]);
  }
};

struct Piece {
  const FontFace* Face;
  ShapedGlyph Glyph;  // its start counts from the start of the whole text
  bool IsSpace, MayBreakAfter;
};

// French sets a space before some signs, and German before %. No line begins with them.
bool MayBreakAfter(std::string_view text, size_t place) {
  const auto follows = [rest = text.substr(place + 1)](const char* sign) { return rest.starts_with(sign); };
  // In "10 %" the space is followed by a clinging sign, so the line can't break there.
  return (text[place] == ' ' || text[place] == '-') && std::ranges::none_of(kClingingSigns, follows);
}

class Typesetter {
 public:
  Typesetter(const PlainText& text, const TextFormat& format, TextLayout& layout)
      : mText(text),
        mFormat(format),
        mLayout(layout),
        mLimit(format.MaxWidth / std::max(format.Size, 1e-6f)) {}

  void Set() {
    const std::string_view text = mText.Text;
    // With `<=`, a line feed at the end still opens an empty last line: "a" and a line feed make
    // two lines. An empty text makes none.
    for (size_t start = 0; start <= text.size() && !text.empty();) {
      const size_t end = std::min(text.find('\n', start), text.size());
      const std::vector<Piece> pieces = Shape(text.substr(start, end - start), start);
      mFormat.OneLine ? AddOnly(pieces) : Break(pieces);
      start = end + 1;
    }
    Align();
  }

 private:
  std::vector<Piece> Shape(std::string_view text, size_t offset) const {
    std::vector<Piece> pieces;
    std::vector<ShapedGlyph> glyphs;
    for (const Font::Run& run : mFormat.Typeface->Split(text)) {
      // The runs are views into this same text, so the distance of their pointers is the run's
      // offset.
      const auto start = static_cast<size_t>(run.Text.data() - text.data());
      glyphs.clear();
      run.Face->Shape(run.Text, glyphs);
      for (ShapedGlyph glyph : glyphs) {
        // The place counts within this paragraph, to look at its characters. The glyph's start
        // gets the paragraph's offset too, as colour changes count from the start of the whole
        // text.
        const size_t place = start + glyph.Start;
        glyph.Start += static_cast<uint32_t>(start + offset);
        glyph.Advance *= mFormat.CharacterSpacing;
        pieces.push_back({run.Face, glyph, text[place] == ' ', MayBreakAfter(text, place)});
      }
    }
    return pieces;
  }

  // Of the pieces from `first` to before `end`, without the spaces at their end.
  static float WidthOf(const std::vector<Piece>& pieces, size_t first, size_t end, bool wrapped) {
    // Spaces before a break would otherwise push centred or right-aligned lines to the left.
    if (wrapped)
      while (end > first && pieces[end - 1].IsSpace) --end;
    float width = 0;
    for (size_t i = first; i < end; ++i) width += pieces[i].Glyph.Advance;
    return width;
  }

  // The first piece of each line but the first.
  static std::vector<size_t> FindBreaks(const std::vector<Piece>& pieces, float limit) {
    std::vector<size_t> breaks;
    size_t first = 0, lastBreak = 0;
    float width = 0;
    for (size_t i = 0; i < pieces.size(); ++i) {
      width += pieces[i].Glyph.Advance;
      // A text must fit into the width that was measured for it.
      const bool isTooWide = limit > 0 && !pieces[i].IsSpace && width > limit * 1.0001f;
      // A piece that is wider than the limit by itself still gets a line, so that each line holds
      // at least one.
      if (isTooWide && i > first) {
        // Breaks at the last chance within this line, or right here when it had none. With a limit
        // of 5 and letters 1 wide, "aaa bbb" overflows at the second b and breaks before the
        // first.
        first = breaks.emplace_back(lastBreak > first ? lastBreak : i);
        // Everything from the new start up to this piece has moved to the new line and is measured
        // again.
        width = WidthOf(pieces, first, i + 1, false);
      }
      if (pieces[i].MayBreakAfter) lastBreak = i + 1;
    }
    return breaks;
  }

  // As narrow as they get without one more of them, so that no word is left alone in the last.
  void EvenOut(const std::vector<Piece>& pieces, std::vector<size_t>& breaks) const {
    constexpr float kStep = 0.98f;
    // A break behind anything but a space counts as a cut, a hyphen included.
    const auto cutsWord = [&](size_t first) { return !pieces[first - 1].IsSpace; };
    // Tries limits 2% smaller each time, such as 10, 9.8 and 9.6, and keeps the narrowest that
    // needs no more lines. Results that cut words are passed over, while the first breaks stand
    // even if they do. The limit of 1 em ends the search.
    for (float limit = mLimit * kStep; !breaks.empty() && limit > 1; limit *= kStep) {
      std::vector<size_t> narrower = FindBreaks(pieces, limit);
      if (narrower.size() > breaks.size()) return;
      if (std::ranges::none_of(narrower, cutsWord)) breaks = std::move(narrower);
    }
  }

  void Break(const std::vector<Piece>& pieces) {
    std::vector<size_t> breaks = FindBreaks(pieces, mLimit);
    EvenOut(pieces, breaks);
    size_t first = 0;
    // The exchange hands over the old start and stores the next one in the same step.
    for (const size_t next : breaks) AddLine(pieces, std::exchange(first, next), next, true);
    // The last line ends with the paragraph and not with a break, so spaces at its end count in
    // its width.
    AddLine(pieces, first, pieces.size(), false);
  }

  void AddOnly(std::vector<Piece> pieces) {
    float width = WidthOf(pieces, 0, pieces.size(), false);
    if (mLimit > 0 && width > mLimit * 1.0001f) {
      std::vector<Piece> dots = Shape(kEllipsis, 0);
      const float room = mLimit - WidthOf(dots, 0, dots.size(), false);
      // Takes pieces off the end until the rest and the dots fit, and spaces too, so that the dots
      // follow a letter. When there is no room at all the dots stand alone.
      while (!pieces.empty() && (pieces.back().IsSpace || width > room)) {
        width -= pieces.back().Glyph.Advance;
        pieces.pop_back();
      }
      for (Piece& dot : dots) {
        // The dots borrow the start of the last piece kept, and with it its colour.
        dot.Glyph.Start = pieces.empty() ? 0 : pieces.back().Glyph.Start;
        pieces.push_back(dot);
      }
    }
    AddLine(pieces, 0, pieces.size(), false);
  }

  // Heights go down from 0 at the top of the text. With a line spacing of 1.2 and capitals of 0.7,
  // the first baseline is at -0.95 em, and capitals reach from there to -0.25, around the line's
  // middle at -0.6.
  void AddLine(const std::vector<Piece>& pieces, size_t first, size_t end, bool wrapped) {
    const int line = static_cast<int>(mLayout.LineWidths.size());
    // Capitals stand in the middle of their line, so that a text that is centred looks centred.
    const float base =
        -(static_cast<float>(line) + 0.5f) * mFormat.LineSpacing - mFormat.Typeface->CapHeight() / 2;
    float pen = 0;
    for (size_t i = first; i < end; ++i) {
      const ShapedGlyph& glyph = pieces[i].Glyph;
      // Spaces move the pen but leave no letter.
      if (!pieces[i].IsSpace) {
        const Vector2 place = Vector2(pen + glyph.X, base + glyph.Y) * mFormat.Size;
        mLayout.Letters.push_back({pieces[i].Face, glyph.Index, place, ColourAt(glyph.Start), line});
      }
      pen += glyph.Advance;
    }
    mLayout.LineWidths.push_back(WidthOf(pieces, first, end, wrapped) * mFormat.Size);
  }

  int ColourAt(size_t start) const {
    // -1 stands for text before the first code. Otherwise it is an index into the layout's
    // Colours, and of several codes at one place the last counts.
    int colour = -1;
    for (const auto& [position, value] : mText.Changes)
      if (position <= start) ++colour;
    return colour;
  }

  void Align() {
    for (const float width : mLayout.LineWidths) mLayout.Width = std::max(mLayout.Width, width);
    mLayout.Height = static_cast<float>(mLayout.LineWidths.size()) * mFormat.LineSpacing * mFormat.Size;
    if (mFormat.Alignment == TextAlignment::Left) return;
    const float share = mFormat.Alignment == TextAlignment::Centre ? 0.5f : 1.0f;
    for (TextLayout::Letter& letter : mLayout.Letters)
      letter.Place.x += (mLayout.Width - mLayout.LineWidths[static_cast<size_t>(letter.Line)]) * share;
  }

  const PlainText& mText;
  const TextFormat& mFormat;
  TextLayout& mLayout;
  float mLimit;  // in ems
};

}  // namespace

TextLayout TextLayout::Make(std::string_view text, const TextFormat& format) {
  TextLayout layout;
  const PlainText plain(text, format.OneLine);
  // Colours keep the order of the changes, since letters refer to them by index.
  for (const auto& [position, colour] : plain.Changes) layout.Colours.push_back(colour);
  Typesetter(plain, format, layout).Set();
  return layout;
}
