/*
 * Takes UTF-8 texts apart and puts them together, reads numbers, and writes them by a pattern. The
 * character helpers decode with NextCharacter and encode with AppendCharacter, so broken bytes are
 * handled in one place. For output, FormatWith walks a pattern and hands each placeholder to
 * FormatValue::ToString, which passes numbers on to WriteNumber; that picks a style by the
 * pattern's first letter or reads the pattern as a picture of digits. Rounding and grouping work
 * on decimal digits as text, in Decimal and Write. A bad pattern throws, while a text that is no
 * number gives an empty optional.
 */
#include "engine/base/text.h"

#include <clocale>
#include <cwctype>

#include <algorithm>
#include <charconv>
#include <cmath>

// ---- Characters

char32_t NextCharacter(std::string_view text, size_t& position) {
  constexpr char32_t kBroken = 0xFFFD;
  // The position must lie inside the text. It moves past this byte in any case, so loops over
  // broken text still come to an end.
  const auto first = static_cast<unsigned char>(text[position++]);
  if (first < 0x80) return first;
  const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
  if (first < 0xC2 || first > 0xF4) return kBroken;
  // The more bytes follow, the fewer bits the first one carries: 5, 4 or 3. For "ß", C3 9F, that
  // leaves 3, and 3 << 6 | 1F gives DF.
  char32_t character = first & (0x3F >> more);
  for (int i = 0; i < more; ++i) {
    // The byte that doesn't fit is not consumed: it may begin the next character.
    if (position >= text.size() || (text[position] & 0xC0) != 0x80) return kBroken;
    character = character << 6 | (text[position++] & 0x3F);
  }
  // Refuses characters written with more bytes than they need, surrogates, and what lies beyond
  // 10FFFF. E0 80 80 would be 0, less than 800, so the three bytes read as one U+FFFD.
  constexpr char32_t kLeast[] = {0, 0x80, 0x800, 0x10000};
  const bool valid = character >= kLeast[more] && character <= 0x10FFFF && (character & 0xFFFFF800) != 0xD800;
  return valid ? character : kBroken;
}

void AppendCharacter(std::string& text, char32_t character) {
  const auto add = [&text](char32_t byte) { text += static_cast<char>(byte); };
  if (character < 0x80) {
    add(character);
  } else if (character < 0x800) {
    add(0xC0 | character >> 6);
    add(0x80 | (character & 0x3F));
  } else if (character < 0x10000) {
    add(0xE0 | character >> 12);
    add(0x80 | (character >> 6 & 0x3F));
    add(0x80 | (character & 0x3F));
  } else {
    add(0xF0 | character >> 18);
    add(0x80 | (character >> 12 & 0x3F));
    add(0x80 | (character >> 6 & 0x3F));
    add(0x80 | (character & 0x3F));
  }
}

std::u32string ToCharacters(std::string_view text) {
  std::u32string characters;
  for (size_t position = 0; position < text.size();) characters += NextCharacter(text, position);
  return characters;
}

std::string FromCharacters(std::u32string_view characters) {
  std::string text;
  for (const char32_t character : characters) AppendCharacter(text, character);
  return text;
}

size_t CountCharacters(std::string_view text) {
  size_t count = 0;
  for (size_t position = 0; position < text.size(); ++count) NextCharacter(text, position);
  return count;
}

// Steps over whole characters, then copies the bytes as they were, so broken ones stay unchanged.
// A count beyond the end gives the whole text.
std::string FirstCharacters(std::string_view text, size_t count) {
  size_t position = 0;
  for (; count > 0 && position < text.size(); --count) NextCharacter(text, position);
  return std::string(text.substr(0, position));
}

namespace {

template <class Change>
std::string ChangeCharacters(std::string_view text, Change change) {
  // One locale for the whole run, never freed, so that the result doesn't depend on the locale the
  // program has set.
  static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  std::string changed;
  changed.reserve(text.size());
  for (size_t position = 0; position < text.size();)
    AppendCharacter(changed, change(NextCharacter(text, position), unicode));
  return changed;
}

}  // namespace

// Characters are changed one for one, which leaves "ß" as it is. Its two capitals are put in
// afterwards, so "Maß" becomes "MASS".
std::string ToUpper(std::string_view text) {
  return Replace(ChangeCharacters(text, towupper_l), "ß", "SS");
}
std::string ToLower(std::string_view text) {
  return ChangeCharacters(text, towlower_l);
}
bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
  return ToLower(a) == ToLower(b);
}

// ---- Pieces

std::vector<std::string> Split(std::string_view text, std::string_view separator, bool dropEmpty) {
  // The separator must not be empty, or the text would never get shorter. "a,,b" gives "a", "" and
  // "b"; an empty text gives one empty piece, or none with dropEmpty.
  std::vector<std::string> pieces;
  for (;;) {
    const size_t end = text.find(separator);
    const std::string_view piece = text.substr(0, end);
    if (!dropEmpty || !piece.empty()) pieces.emplace_back(piece);
    if (end == std::string_view::npos) return pieces;
    text.remove_prefix(end + separator.size());
  }
}

std::string Join(std::span<const std::string> pieces, std::string_view separator) {
  std::string text;
  for (const std::string& piece : pieces) {
    if (&piece != &pieces.front()) text += separator;
    text += piece;
  }
  return text;
}

// Goes on behind each match and never searches what it put in, so the new text may contain the old
// one. As in Split, the text looked for must not be empty.
std::string Replace(std::string_view text, std::string_view from, std::string_view to) {
  std::string changed;
  for (;;) {
    const size_t found = text.find(from);
    changed += text.substr(0, found);
    if (found == std::string_view::npos) return changed;
    changed += to;
    text.remove_prefix(found + from.size());
  }
}

std::string_view Trim(std::string_view text) {
  constexpr std::string_view kBlanks = " \t\n\r\f\v";
  const size_t start = text.find_first_not_of(kBlanks);
  return start == std::string_view::npos ? ""
                                         : text.substr(start, text.find_last_not_of(kBlanks) + 1 - start);
}

// ---- Numbers read

namespace {

template <class T>
std::optional<T> ParseNumber(std::string_view text) {
  text = Trim(text);
  // from_chars knows no plus sign, so one is taken off. "+-5" keeps it and fails, where it would
  // otherwise read as -5.
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  T value{};
  const auto result = std::from_chars(text.data(), text.data() + text.size(), value);
  // A number out of range sets ec, and "12a" stops before the "a". Both give nothing, as does an
  // empty text.
  if (result.ec != std::errc() || result.ptr != text.data() + text.size()) return std::nullopt;
  return value;
}

}  // namespace

std::optional<int> ParseInt(std::string_view text) {
  return ParseNumber<int>(text);
}
std::optional<float> ParseFloat(std::string_view text) {
  return ParseNumber<float>(text);
}
std::optional<double> ParseDouble(std::string_view text) {
  return ParseNumber<double>(text);
}

// ---- Numbers written

namespace {

// A number as its decimal digits, the shortest that read back as the same number.
struct Decimal {
  bool Negative = false;
  std::string Whole, Fraction;

  template <class T>
  explicit Decimal(T value) {
    char digits[512];
    char* end;
    if constexpr (std::is_integral_v<T>) {
      end = std::to_chars(digits, std::end(digits), value).ptr;
    } else {
      end = std::to_chars(digits, std::end(digits), value, std::chars_format::fixed).ptr;
    }
    std::string_view text(digits, static_cast<size_t>(end - digits));
    Negative = text.starts_with('-');
    if (Negative) text.remove_prefix(1);
    const size_t point = text.find('.');
    Whole = text.substr(0, point);
    if (point != std::string_view::npos) Fraction = text.substr(point + 1);
  }

  // Looks just at the first digit dropped, in the shortest decimal form: 2.675 with 2 decimals
  // gives 2.68, although the binary value lies a little below the half.
  void Round(size_t decimals) {
    const bool up = Fraction.size() > decimals && Fraction[decimals] >= '5';
    Fraction.resize(decimals, '0');
    // Each step runs only when the one before ran over. 9.96 with 1 decimal: the fraction "9"
    // turns to "0", then the whole "9" to "0", and the "1" in front makes 10.0. With no decimals
    // the empty Fraction runs over at once, so Whole goes up.
    if (up && !Increase(Fraction) && !Increase(Whole)) Whole.insert(0, "1");
    // -0.004 with 2 decimals becomes 0.00, not -0.00.
    if (Whole.find_first_not_of('0') == std::string::npos &&
        Fraction.find_first_not_of('0') == std::string::npos)
      Negative = false;
  }

 private:
  static bool Increase(std::string& digits) {  // false when it ran over
    for (size_t i = digits.size(); i-- > 0;) {
      if (digits[i] != '9') return ++digits[i], true;
      digits[i] = '0';
    }
    return false;
  }
};

struct Picture {
  size_t LeastDigits = 0, LeastDecimals = 0, MostDecimals = 0;
  bool Grouped = false;
  std::string_view Before, After;
};

// The picture reaches from the first to the last digit mark; the rest goes around the number.
// "$#,##0.0# net" gives LeastDigits 1, LeastDecimals 1, MostDecimals 2 and grouping, with "$"
// before and " net" after. Before and After point into the pattern, which must outlive them.
Picture ReadPicture(std::string_view pattern) {
  constexpr std::string_view kDigits = "0#,.";
  Picture picture;
  const size_t start = pattern.find_first_of(kDigits);
  if (start == std::string_view::npos) throw FormatError("'" + std::string(pattern) + "' shows no digit");
  const size_t end = pattern.find_last_of(kDigits) + 1;
  picture.Before = pattern.substr(0, start);
  picture.After = pattern.substr(end);
  bool decimals = false;
  for (const char c : pattern.substr(start, end - start)) {
    if (c == '.') decimals = true;
    if (c == ',') picture.Grouped = true;
    if (c != '0' && c != '#') continue;
    if (decimals) {
      ++picture.MostDecimals;
      if (c == '0') picture.LeastDecimals = picture.MostDecimals;
    } else if (c == '0' || picture.LeastDigits > 0) {
      // From the first 0 on, a # counts like a 0, so "0##" asks for three digits.
      ++picture.LeastDigits;
    }
  }
  return picture;
}

std::string Write(Decimal number, const Picture& picture, const NumberStyle& style) {
  number.Round(picture.MostDecimals);
  // Round has filled up to MostDecimals; the optional zeros go again. 1.5 with "0.0##" is 1.500
  // first and then 1.5.
  while (number.Fraction.size() > picture.LeastDecimals && number.Fraction.back() == '0')
    number.Fraction.pop_back();
  // A lone zero is shown only if the picture asks for it: 0.5 gives ".5" with "#.0" and "0.5" with
  // "0.0".
  if (number.Whole == "0") number.Whole.clear();
  if (number.Whole.size() < picture.LeastDigits)
    number.Whole.insert(0, picture.LeastDigits - number.Whole.size(), '0');
  std::string text(number.Negative ? "-" : "");
  text += picture.Before;
  for (size_t i = 0; i < number.Whole.size(); ++i) {
    // A separator goes where a multiple of three digits is still to come: 1234567 gets them at i =
    // 1 and 4. Filled-in zeros are grouped too: 5 with "0,000" is "0,005".
    if (picture.Grouped && i > 0 && (number.Whole.size() - i) % 3 == 0) text += style.Thousands;
    text += number.Whole[i];
  }
  if (!number.Fraction.empty()) text += style.Decimal + number.Fraction;
  text += picture.After;
  return text;
}

// As short as it can be while reading back well: a float has 7 good digits, a double 15.
template <class T>
std::string WriteGeneral(T value, const NumberStyle& style) {
  char digits[64];
  const int precision = std::is_same_v<T, float> ? 7 : 15;
  const char* end = std::to_chars(digits, std::end(digits), value, std::chars_format::general, precision).ptr;
  const std::string_view text(digits, static_cast<size_t>(end - digits));
  return text == "-0" ? "0" : Replace(text, ".", style.Decimal);
}

template <class T>
std::string WriteNumber(T value, std::string_view pattern, const NumberStyle& style) {
  if constexpr (std::is_floating_point_v<T>) {
    if (!std::isfinite(value)) return std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity";
  }
  if constexpr (std::is_integral_v<T>) {
    const bool isWords = pattern.find(',') != pattern.npos && pattern.find_first_of("0#") == pattern.npos;
    // The comma guarantees two pieces. Only 1 takes the first word, so 0 with "car,cars" gives "0
    // cars". This has to come before the letter test, which would take the "c" for a style.
    if (isWords) return std::to_string(value) + " " + Split(pattern, ",")[value == 1 ? 0 : 1];
  }
  const char letter = pattern.empty() ? 'G' : pattern[0];
  if (!std::isalpha(static_cast<unsigned char>(letter)))
    return Write(Decimal(value), ReadPicture(pattern), style);
  const std::string_view countText = pattern.empty() ? pattern : pattern.substr(1);
  const std::optional<int> count = ParseInt(countText);
  if ((!countText.empty() && !count) || count.value_or(0) < 0 || count.value_or(0) > 99)
    throw FormatError("'" + std::string(pattern) + "' is no number pattern");
  const auto digits = static_cast<size_t>(count.value_or(0));
  // N0 asks for no decimals and a bare N for two, hence the look at count instead of digits.
  const size_t decimals = count ? digits : 2;
  switch (letter) {
    case 'G':
    case 'g':
      if constexpr (std::is_floating_point_v<T>) {
        return WriteGeneral(value, style);
      } else {
        return std::to_string(value);
      }
    case 'N':
    case 'n':
      return Write(Decimal(value), {1, decimals, decimals, true, {}, {}}, style);
    case 'F':
    case 'f':
      return Write(Decimal(value), {1, decimals, decimals, false, {}, {}}, style);
    default:
      break;
  }
  if constexpr (std::is_integral_v<T>) {
    if (letter == 'D' || letter == 'd')
      return Write(Decimal(value), {std::max<size_t>(digits, 1), 0, 0, false, {}, {}}, style);
    if (letter == 'X' || letter == 'x') {
      char text[24];
      // A negative int shows its own 32 bits.
      const uint64_t bits =
          value < 0 && value >= INT32_MIN ? static_cast<uint32_t>(value) : static_cast<uint64_t>(value);
      std::snprintf(text, sizeof text, letter == 'X' ? "%0*lX" : "%0*lx",
                    static_cast<int>(std::min<size_t>(digits, 16)), static_cast<unsigned long>(bits));
      return text;
    }
  }
  throw FormatError("'" + std::string(pattern) + "' doesn't suit this value");
}

}  // namespace

std::string FormatValue::ToString(std::string_view pattern, const NumberStyle& style) const {
  if (const auto* text = std::get_if<std::string_view>(&mValue)) return std::string(*text);
  if (const auto* flag = std::get_if<bool>(&mValue)) return *flag ? "True" : "False";
  if (const auto* number = std::get_if<int64_t>(&mValue)) return WriteNumber(*number, pattern, style);
  // Kept apart from double, so that 0.1f is written with 7 digits as 0.1 and not as
  // 0.100000001490116.
  if (const auto* number = std::get_if<float>(&mValue)) return WriteNumber(*number, pattern, style);
  return WriteNumber(std::get<double>(mValue), pattern, style);
}

std::string FormatWith(const NumberStyle& style, std::string_view pattern,
                       std::span<const FormatValue> values) {
  const std::string_view whole = pattern;
  const auto fail = [whole](const char* what) -> FormatError {
    return FormatError(std::string(what) + " in \"" + std::string(whole) + "\"");
  };
  std::string text;
  while (!pattern.empty()) {
    const char c = pattern[0];
    if (c != '{' && c != '}') {
      const size_t end = std::min(pattern.find_first_of("{}"), pattern.size());
      text += pattern.substr(0, end);
      pattern.remove_prefix(end);
      continue;
    }
    // Tested before placeholders, so "{{0}}" gives "{0}" as plain text.
    if (pattern.size() > 1 && pattern[1] == c) {
      text += c;
      pattern.remove_prefix(2);
      continue;
    }
    const size_t end = pattern.find('}');
    if (c == '}' || end == std::string_view::npos) throw fail("Stray brace");
    const std::string_view place = pattern.substr(1, end - 1);
    pattern.remove_prefix(end + 1);
    // The colon is looked for first: the comma in "{0:#,0}" belongs to the number pattern and is
    // no width.
    const size_t colon = place.find(':');
    const std::string_view left = place.substr(0, colon);
    const size_t comma = left.find(',');
    const std::optional<int> index = ParseInt(left.substr(0, comma));
    if (!index || *index < 0) throw fail("Bad placeholder");
    if (static_cast<size_t>(*index) >= values.size()) throw fail("A value is missing");
    std::string value = values[static_cast<size_t>(*index)].ToString(
        colon == std::string_view::npos ? "" : place.substr(colon + 1), style);
    if (comma != std::string_view::npos) {
      const std::optional<int> width = ParseInt(left.substr(comma + 1));
      if (!width || std::abs(*width) > 1000) throw fail("Bad width");
      // The width is measured in characters, not bytes. 42 with "{0,5}" gets three blanks in
      // front, with "{0,-5}" behind; longer values are not cut.
      const size_t length = CountCharacters(value);
      const auto wanted = static_cast<size_t>(std::abs(*width));
      if (length < wanted) value.insert(*width > 0 ? 0 : value.size(), wanted - length, ' ');
    }
    text += value;
  }
  return text;
}
