/*
 * Lays out short texts with TextLayout::Make and checks the widths, heights, line breaks,
 * alignment and colour indices that come back. FormatOf supplies the format, and most expected
 * widths are measured with further layouts, so the checks don't depend on the exact measures of a
 * typeface. The tests at the end turn to the font itself: which characters it can draw, and what
 * happens when its face isn't found.
 */
#include "engine/kit/text_layout.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/kit/font.h"
#include "engine/kit/font_face.h"

namespace {

// With the default size of 1, widths and heights are multiples of the letter size.
TextFormat FormatOf(const char* font, float size = 1) {
  TextFormat format;
  format.Typeface = Font::Load(font);
  format.Size = size;
  return format;
}

TEST(TextLayout, KernsAndScales) {
  const TextFormat format = FormatOf("Label");
  const auto width = [&](const char* text) { return TextLayout::Make(text, format).Width; };
  // Kerning pulls the pair together, so it is narrower than the two letters measured apart.
  EXPECT_LT(width("AV"), width("A") + width("V"));
  EXPECT_FLOAT_EQ(TextLayout::Make("Race", FormatOf("Label", 0.14f)).Width, width("Race") * 0.14f);
  EXPECT_FLOAT_EQ(width("1"), width("8"));  // so that counting numbers don't shake
}

TEST(TextLayout, BreaksLines) {
  TextFormat format = FormatOf("Text");
  // The format is captured by reference, so the changes to it further down apply to later calls,
  // too.
  const auto lines = [&](const char* text) { return TextLayout::Make(text, format).LineWidths.size(); };
  EXPECT_EQ(lines(""), 0u);
  EXPECT_EQ(lines("one two three"), 1u);
  // The \r\n is one break, and the empty line counts: "one", "two", "", "four".
  EXPECT_EQ(lines("one\ntwo\r\n\nfour"), 4u);

  format.MaxWidth = TextLayout::Make("one two", format).Width;
  const TextLayout layout = TextLayout::Make("one two three", format);
  ASSERT_EQ(layout.LineWidths.size(), 2u);
  EXPECT_FLOAT_EQ(layout.Width, format.MaxWidth);  // without the space at which the line ends
  EXPECT_FLOAT_EQ(layout.Height, 2 * 1.2f);
  // No-break spaces give no place to break, so the whole is a single word wider than the limit.
  EXPECT_EQ(lines("one\u00A0two\u00A0three"), 2u) << "a word that is too long is broken anywhere";

  // Now neither the limit nor the \n starts a second line; the text is cut and ends in an
  // ellipsis.
  format.OneLine = true;
  const TextLayout cut = TextLayout::Make("one two three\nfour", format);
  EXPECT_EQ(cut.LineWidths.size(), 1u);
  EXPECT_LE(cut.Width, format.MaxWidth * 1.0001f);
  EXPECT_EQ(cut.Letters.back().Glyph, TextLayout::Make("…", format).Letters.back().Glyph);
}

TEST(TextLayout, AlignsLines) {
  TextFormat format = FormatOf("Text");
  format.Alignment = TextAlignment::Right;
  const TextLayout right = TextLayout::Make("wide line\nx", format);
  // The x is alone on its line, so its place is where the line begins: after all the spare width
  // here, after half of it when centred.
  EXPECT_FLOAT_EQ(right.Letters.back().Place.x, right.Width - right.LineWidths[1]);
  format.Alignment = TextAlignment::Centre;
  const TextLayout centre = TextLayout::Make("wide line\nx", format);
  EXPECT_FLOAT_EQ(centre.Letters.back().Place.x, (centre.Width - centre.LineWidths[1]) / 2);
}

TEST(TextLayout, EvensOutLines) {
  TextFormat format = FormatOf("Text");
  const auto width = [](const char* text) { return TextLayout::Make(text, FormatOf("Text")).Width; };
  // Three words would fit on the first line, leaving one for the second; two and two is expected
  // instead.
  format.MaxWidth = width("one one one");
  EXPECT_EQ(TextLayout::Make("one one one one", format).LineWidths, std::vector(2, width("one one")));
  EXPECT_EQ(TextLayout::Make("oneoneone one", format).LineWidths[1], width("one")) << "no word is cut for it";
  EXPECT_EQ(TextLayout::Make("oneoneone a ?", format).LineWidths[1], width("a ?"));
}

TEST(TextLayout, ReadsColourCodes) {
  const TextFormat format = FormatOf("Text");
  const TextLayout coloured =
      TextLayout::Make("aRGBA(0.706, 0.859, 0.980, 1.000)ⓈbRGBA(1.000, 1.000, 1.000, 0.500)c", format);
  // The codes take no room, which leaves four letters: a, Ⓢ, b and c. A letter's Colour is an
  // index into Colours, or -1 before the first code.
  EXPECT_FLOAT_EQ(coloured.Width, TextLayout::Make("aⓈbc", format).Width);
  ASSERT_EQ(coloured.Letters.size(), 4u);
  EXPECT_EQ(coloured.Letters[0].Colour, -1);
  EXPECT_EQ(coloured.Letters[1].Colour, 0);
  EXPECT_EQ(coloured.Letters[3].Colour, 1);
  EXPECT_EQ(coloured.Colours[0], Colour(0.706f, 0.859f, 0.980f));
  // Too few numbers, a word for a number, no closing bracket, a mere beginning: none of them is
  // read as a code.
  for (const char* plain : {"RGBA(1, 2, 3)", "RGBA(1, 2, 3, x)", "RGBA(1, 2", "RGB"})
    EXPECT_TRUE(TextLayout::Make(plain, format).Colours.empty()) << plain;
}

TEST(Font, KnowsWhatItCanDraw) {
  const Asset<Font> font = Font::Load("Heading");
  ASSERT_TRUE(font);
  // Every letter of the languages that the game speaks, the currency signs, and what only the fallback has.
  for (const char32_t character : U"AzÀàßœÑñ¿¡«»„“’–…€ŁłЖя№ⓈⓇ✪▲▼★ \u00A0")
    if (character) EXPECT_TRUE(font->CanDraw(character)) << static_cast<uint32_t>(character);
  EXPECT_FALSE(font->CanDraw(U'漢'));
  EXPECT_FALSE(TextLayout::Make("漢", FormatOf("Heading")).Letters.empty()) << "a box stands for it";
}

TEST(Font, StandsInWithoutFiles) {
  // The capture has to exist before the font is made, since the missing face is reported during
  // construction.
  LogCapture log;
  const Asset<Font> font = std::make_shared<Font>(std::vector<std::string>{"NoSuchFace"});
  EXPECT_TRUE(log.Contains("NoSuchFace"));
  TextFormat format;
  format.Typeface = font;
  EXPECT_GT(TextLayout::Make("abc", format).Width, 0);
  EXPECT_TRUE(font->CanDraw(U'Ⓢ'));
}

}  // namespace
