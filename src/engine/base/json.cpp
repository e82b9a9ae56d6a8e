/*
 * Turns JSON text into JsonValue trees and back, and gives typed access to them. ReadJson runs the
 * nlohmann reader over a Source, whose line count the Builder reads as events arrive, so that
 * values and errors carry lines. Writing goes from WriteTo through WriteObject and WriteArray back
 * to WriteTo, all into one string. In JsonDict, mEntries holds the pairs, and mIndex, a hash table
 * over them, joins in once there are more than 16. Getters built on Require or ReadList throw on a
 * wrong kind; the others report a miss.
 */
#include "engine/base/json.h"

#include <charconv>
#include <cmath>

#include <nlohmann/json.hpp>

#include "engine/base/text.h"

namespace {

constexpr size_t kDeepest = 500;  // nested values; far more than anything real, and the stack can take it

// Hands the reader one character at a time and counts the lines.
struct Source {
  const char* Next;
  const char* End;
  int Line = 1;
};

// Holds only a pointer, so copies of it all advance the same Source, and its Line is up to date
// when the Builder asks.
struct SourceIterator {
  using iterator_category = std::input_iterator_tag;
  using value_type = char;
  using difference_type = std::ptrdiff_t;
  using pointer = const char*;
  using reference = const char&;

  Source* From;  // null at the end

  const char& operator*() const { return *From->Next; }
  SourceIterator& operator++() {
    if (*From->Next++ == '\n') ++From->Line;
    return *this;
  }
  SourceIterator operator++(int) { return ++*this; }
  bool operator==(const SourceIterator& other) const {
    // The end has no Source, so a comparison with it asks whether the text is used up. It must
    // stand on the right-hand side.
    return other.From ? this->From == other.From : From->Next == From->End;
  }
  bool operator!=(const SourceIterator& other) const { return !(*this == other); }
};

// Builds our values from the events of the reader.
class Builder : public nlohmann::json_sax<nlohmann::json> {
 public:
  Builder(Source& source, bool isStrict) : mSource(source), mIsStrict(isStrict) {}

  JsonValue Result;

  bool null() override { return Add(JsonValue()); }
  bool boolean(bool value) override { return Add(value); }
  bool number_integer(number_integer_t value) override { return AddWhole(value); }
  bool number_unsigned(number_unsigned_t value) override {
    // Whole numbers from 0 up arrive here, negative ones above. What doesn't fit int64_t, such as
    // 18446744073709551615, becomes 0, as number_float does with still longer ones.
    return value <= static_cast<uint64_t>(INT64_MAX) ? AddWhole(static_cast<int64_t>(value)) : Add(0);
  }
  bool number_float(number_float_t value, const string_t& digits) override {
    if (digits.find_first_of(".eE") == std::string::npos) return Add(0);  // a whole number beyond 64 bits
    float narrow = 0;
    // Read from the digits, since going through the double could round twice. Out of range, narrow
    // stays 0: 1e300 is then kept as a double, while 1e-60, too small for a float, becomes 0.
    const auto result = std::from_chars(digits.data(), digits.data() + digits.size(), narrow);
    if (result.ec == std::errc::result_out_of_range && std::fabs(value) > 1) return Add(value);
    return Add(narrow);
  }
  bool string(string_t& value) override { return Add(std::move(value)); }
  bool binary(binary_t&) override { return false; }
  bool key(string_t& key) override {
    if (mIsStrict && mOpen.back().Dict->ContainsKey(key))
      throw JsonError("\"" + key + "\" stands here twice", mSource.Line);
    // Kept until the value arrives, when Add stores it under this name. Where repeated keys are
    // let through, the later value replaces the earlier, as Set does.
    mOpen.back().Key = std::move(key);
    return true;
  }
  bool start_object(std::size_t) override { return Open(std::make_shared<JsonDict>()); }
  bool start_array(std::size_t) override { return Open(std::make_shared<JsonList>()); }
  bool end_object() override { return Close(); }
  bool end_array() override { return Close(); }
  bool parse_error(std::size_t, const std::string&, const nlohmann::json::exception& error) override {
    std::string_view what = error.what();
    if (const size_t start = what.find(": "); start != std::string_view::npos) what.remove_prefix(start + 2);
    throw InPlainWords(what);
  }

 private:
  // Either Dict or List is set, never both; Line is where the bracket opened, and Key the name
  // that waits for its value.
  struct Container {
    JsonDictPtr Dict;
    JsonListPtr List;
    int Line;
    std::string Key;
  };

  // The reader says what it would have liked to come next; a person wants to know what he forgot, and where.
  JsonError InPlainWords(std::string_view what) const {
    // The order of the cases matters, since a message can fit several: the one for {"a": 1] holds
    // "unexpected ']'", which further down would pass for a comma at the end.
    const auto says = [what](std::string_view part) { return what.find(part) != what.npos; };
    const bool wantsEnd = says("; expected '}'") || says("; expected ']'"),
               wantsName = says("; expected string literal");
    if (says("unexpected end of input") && !mOpen.empty())
      return JsonError(mOpen.back().Dict ? "this { is never closed" : "this [ is never closed",
                       mOpen.back().Line);
    if (wantsEnd && (says("unexpected ']'") || says("unexpected '}'")))
      return JsonError("a bracket of the other sort is needed here", mSource.Line);
    // For {"a": 0,5} the reader takes 0 as the value and then meets 5 where a name should be.
    if (wantsName && says("unexpected number literal"))
      return JsonError("a decimal is written with a point, such as 0.5", mLastLine);
    if ((wantsName && says("unexpected '}'")) || says("unexpected ']'"))
      return JsonError("nothing follows the last comma", mLastLine);
    // What follows the value may be lines further down, so the line is that of the value.
    if (wantsEnd) return JsonError("a comma is missing", mLastLine);
    if (wantsName) return JsonError("a name in quotation marks is needed here", mSource.Line);
    if (says("expected ':'")) return JsonError("a colon is missing after the name", mSource.Line);
    // Once a line break is read, Line already counts the next line, but the mistake is on the one
    // before.
    const bool isEndOfLine = mSource.Next[-1] == '\n';
    const int line = mSource.Line - (isEndOfLine ? 1 : 0);
    if (says("missing closing quote") || (says("control character") && isEndOfLine))
      return JsonError("a quotation mark is missing at the end", line);
    if (says("invalid literal"))
      return JsonError("this is neither a number nor a text in quotation marks", line);
    return JsonError(std::string(what), mSource.Line);
  }

  bool AddWhole(int64_t value) {
    // The cast there and back tells whether it fits: 5000000000 would turn into 705032704 and so
    // stays 64 bits wide.
    return value == static_cast<int>(value) ? Add(static_cast<int>(value)) : Add(value);
  }

  bool Add(JsonValue value) {
    // The reader looks one character past a number.
    const bool ahead = value.IsNumber() && mSource.Next[-1] == '\n';
    value.SetLine(mSource.Line - (ahead ? 1 : 0));
    mLastLine = value.Line();
    if (mOpen.empty()) {
      Result = std::move(value);
    } else if (Container& open = mOpen.back(); open.Dict) {
      open.Dict->Set(open.Key, std::move(value));
    } else {
      open.List->Add(std::move(value));
    }
    return true;
  }

  template <class T>
  bool Open(const std::shared_ptr<T>& container) {
    // The limit protects what recurses over the finished tree, such as WriteTo; in reading, each
    // level only adds to mOpen.
    if (mOpen.size() >= kDeepest) throw JsonError("values are nested too deeply", mSource.Line);
    // Before the push, while the back of mOpen is still the parent; afterwards the container would
    // be put into itself. The parent shares it, so what is added later shows there too.
    Add(container);
    if constexpr (std::is_same_v<T, JsonDict>) {
      mOpen.push_back({container, nullptr, mSource.Line, {}});
    } else {
      mOpen.push_back({nullptr, container, mSource.Line, {}});
    }
    return true;
  }

  bool Close() {
    mOpen.pop_back();
    // A comma missing after a closing bracket is thus reported at that bracket.
    mLastLine = mSource.Line;
    return true;
  }

  Source& mSource;
  bool mIsStrict;  // a key twice is a mistake
  std::vector<Container> mOpen;
  int mLastLine = 1;  // where the last value ended
};

enum class Beyond { Escaped, AsItIs };  // what isn't ASCII

void WriteText(std::string& out, std::string_view text, Beyond ascii) {
  constexpr char kHex[] = "0123456789ABCDEF";
  const auto unit = [&out](char32_t code) {
    out += "\\u";
    for (int shift = 12; shift >= 0; shift -= 4) out += kHex[code >> shift & 15];
  };
  out += '"';
  for (size_t position = 0; position < text.size();) {
    const char32_t c = NextCharacter(text, position);
    constexpr std::string_view kNamed = "\b\t\n\f\r\"\\", kLetters = "btnfr\"\\";
    // The same place counts in both strings: a line break is third in kNamed and gives n, third in
    // kLetters. The bound at 0x80 matters, since U+010A cut to a char would look like a line
    // break.
    if (const size_t named = c < 0x80 ? kNamed.find(static_cast<char>(c)) : kNamed.npos;
        named != kNamed.npos) {
      out += '\\';
      out += kLetters[named];
    } else if (c >= 0x20 && c <= 0x7E) {
      out += static_cast<char>(c);
    } else if (c > 0x7E && ascii == Beyond::AsItIs) {
      AppendCharacter(out, c);
    } else if (c < 0x10000) {
      unit(c);
    } else {
      // A pair of surrogates, with the 0x10000 already taken off in the constant: U+1F600 gives
      // 0xD7C0 + 0x7D = 0xD83D and 0xDC00 + 0x200 = 0xDE00.
      unit(0xD7C0 + (c >> 10));
      unit(0xDC00 + (c & 0x3FF));
    }
  }
  out += '"';
}

JsonError WrongKind(std::string_view key, const JsonValue& value, const char* wanted) {
  return JsonError("\"" + std::string(key) + "\" holds " + NameOf(value.Kind()) + ", not " + wanted,
                   value.Line());
}

template <class T>
JsonList ListOf(const std::vector<T>& values) {
  JsonList list;
  for (const T& value : values) list.Add(value);
  return list;
}

}  // namespace

const char* NameOf(JsonKind kind) {
  // The kind is the index, so these must stand in the order of JsonKind.
  constexpr const char* kNames[] = {"null",           "true or false", "a whole number",
                                    "a whole number", "a number",      "a number",
                                    "a text",         "an object",     "a list"};
  return kNames[static_cast<int>(kind)];
}

JsonValue ReadJson(std::string_view text, bool comments) {
  // These are the two byte order marks of UTF-16. Caught here, they give a message that tells the
  // person what to do.
  if (text.starts_with("\xFF\xFE") || text.starts_with("\xFE\xFF"))
    throw JsonError("this file is in UTF-16: save it as UTF-8", 1);
  Source source{text.data(), text.data() + text.size()};
  Builder builder(source, comments);
  // The flag does more than its name says: it also makes a repeated key an error and has the
  // reader refuse text after the value. Without it, what follows the value is ignored. The result
  // isn't looked at, since errors leave by exception.
  nlohmann::json::sax_parse(SourceIterator{&source}, SourceIterator{nullptr}, &builder,
                            nlohmann::json::input_format_t::json, comments, comments);
  return std::move(builder.Result);
}

// ---- JsonValue

JsonValue::JsonValue(JsonDict value) : mValue(std::make_shared<JsonDict>(std::move(value))) {}
JsonValue::JsonValue(JsonList value) : mValue(std::make_shared<JsonList>(std::move(value))) {}
JsonValue::JsonValue(JsonDictPtr value) {
  // A null pointer leaves the value null instead of making an object without content, which
  // WriteTo would dereference.
  if (value) mValue = std::move(value);
}
JsonValue::JsonValue(JsonListPtr value) {
  if (value) mValue = std::move(value);
}

double JsonValue::Number() const {
  return std::visit(
      [](const auto& value) -> double {
        using T = std::decay_t<decltype(value)>;
        if constexpr (std::is_arithmetic_v<T> && !std::is_same_v<T, bool>) return static_cast<double>(value);
        // Also for true and false; callers that must tell 0 from no number ask IsNumber first.
        return 0;
      },
      mValue);
}

std::optional<DateTime> JsonValue::Date() const {
  const std::string* text = As<std::string>();
  if (!text || text->size() < 3) return std::nullopt;
  // The third character tells the two forms apart: 12/ has a slash there, 1999- a digit. The
  // length check above makes the index valid.
  return DateTime::Parse(*text, (*text)[2] == '/' ? DateTime::kStored : DateTime::kUniversal);
}

std::string JsonValue::ToString() const {
  std::string text;
  WriteTo(text);
  return text;
}

static void WriteObject(std::string& text, const JsonDict& dict) {
  text += '{';
  for (bool first = true; const auto& [key, value] : dict.Keys()) {
    if (!std::exchange(first, false)) text += ',';
    WriteText(text, key, Beyond::AsItIs);
    text += ':';
    value.WriteTo(text);
  }
  text += '}';
}

static void WriteArray(std::string& text, const JsonList& list) {
  text += '[';
  for (bool first = true; const JsonValue& value : list.Values()) {
    if (!std::exchange(first, false)) text += ',';
    value.WriteTo(text);
  }
  text += ']';
}

void JsonValue::WriteTo(std::string& text) const {
  switch (Kind()) {
    case JsonKind::Null:
      text += "null";
      return;
    case JsonKind::Bool:
      text += *As<bool>() ? "true" : "false";
      return;
    case JsonKind::Int:
      text += std::to_string(*As<int>());
      return;
    case JsonKind::Long:
      text += std::to_string(*As<int64_t>());
      return;
    case JsonKind::Float:
      // "NaN" could not be read back, and with it the whole file.
      text += std::isfinite(*As<float>()) ? FormatValue(*As<float>()).ToString("0.000") : "0.000";
      return;
    case JsonKind::Double: {
      char digits[40];
      const double value = std::isfinite(*As<double>()) ? *As<double>() : 0;
      // The shortest digits that read back as the same double, at most 24 characters. A 3.0 is
      // written as 3 and so comes back as a whole number.
      text.append(digits, std::to_chars(digits, std::end(digits), value).ptr);
      return;
    }
    case JsonKind::Text:
      // Texts come out as pure ASCII, whereas keys keep their characters.
      return WriteText(text, *As<std::string>(), Beyond::Escaped);
    case JsonKind::Object:
      return WriteObject(text, **As<JsonDictPtr>());
    case JsonKind::Array:
      return WriteArray(text, **As<JsonListPtr>());
  }
}

// ---- JsonDict

namespace {

template <class T>
bool ReadInto(T& container, std::string_view text) {
  // Blank text and a root of the other sort give false and leave the container alone; malformed
  // text throws.
  if (Trim(text).empty()) return false;
  const JsonValue value = ReadJson(text);
  const std::shared_ptr<T>* read = value.As<std::shared_ptr<T>>();
  if (read) container = std::move(**read);
  return read != nullptr;
}

// The value under a key when it is of type T; null when there is no such key, or null is stored there.
template <class T>
const T* Require(const JsonDict& dict, std::string_view key, const char* wanted) {
  const JsonValue* value = dict.Find(key);
  if (!value || value->IsNull()) return nullptr;
  const T* found = value->As<T>();
  if (!found) throw WrongKind(key, *value, wanted);
  return found;
}

template <class T>
bool ReadList(const JsonDict& dict, std::string_view key, std::vector<T>& result, const char* wanted) {
  result.clear();
  if (!dict.ContainsKey(key)) return false;
  const JsonListPtr* list = Require<JsonListPtr>(dict, key, "a list");
  // The key exists, so nothing from Require means that null is stored, which is refused here.
  if (!list) throw WrongKind(key, *dict.Find(key), "a list");
  for (const JsonValue& value : (*list)->Values()) {
    const T* element = value.As<T>();
    // In a list of texts null counts as an empty text; in the other lists it is a wrong kind.
    const bool null = std::is_same_v<T, std::string> && value.IsNull();
    if (!element && !null) throw WrongKind(key, value, wanted);
    result.push_back(element ? *element : T());
  }
  return true;
}

}  // namespace

bool JsonDict::Read(std::string_view text) {
  return ReadInto(*this, text);
}
std::optional<JsonDict> JsonDict::TryRead(std::string_view text) {
  try {
    JsonDict dict;
    if (dict.Read(text)) return dict;
  } catch (const JsonError&) {
  }
  return std::nullopt;
}

std::string JsonDict::ToString() const {
  // The value only borrows this object.
  return JsonValue(JsonDictPtr(JsonDictPtr(), const_cast<JsonDict*>(this))).ToString();
}

// The slot in which the key's place stands, or the free one where it belongs.
size_t JsonDict::Slot(std::string_view key) const {
  // The mask works as a remainder because the size is a power of two. A slot taken by another key
  // sends the search to the next, round the end; it stops since at least half the slots are free.
  // mIndex must not be empty.
  size_t slot = std::hash<std::string_view>()(key) & (mIndex.size() - 1);
  while (mIndex[slot] != 0 && mEntries[mIndex[slot] - 1].Key != key) slot = (slot + 1) & (mIndex.size() - 1);
  return slot;
}

void JsonDict::Index() {
  // 64 first, then double: the 17th entry makes the first index and the 33rd, as 66 > 64, one of
  // 128. Slots hold the place plus one, so that 0 can mean free.
  mIndex.assign(std::max<size_t>(64, mIndex.size() * 2), 0);
  for (uint32_t place = 0; place < mEntries.size(); ++place) mIndex[Slot(mEntries[place].Key)] = place + 1;
}

const JsonValue* JsonDict::Find(std::string_view key) const {
  if (!mIndex.empty()) {
    const uint32_t place = mIndex[Slot(key)];
    return place ? &mEntries[place - 1].Value : nullptr;
  }
  for (const Entry& entry : mEntries)
    if (entry.Key == key) return &entry.Value;
  return nullptr;
}

void JsonDict::Set(std::string_view key, JsonValue value) {
  if (const JsonValue* stored = Find(key)) {
    // The entry keeps its place, so the index stays right.
    const_cast<JsonValue&>(*stored) = std::move(value);
    return;
  }
  mEntries.push_back({std::string(key), std::move(value)});
  constexpr size_t kFewEnoughToSearch = 16;
  if (mEntries.size() <= kFewEnoughToSearch) return;
  if (mEntries.size() * 2 > mIndex.size()) {
    // The new entry is in mEntries already and is indexed with the rest.
    Index();
  } else {
    mIndex[Slot(key)] = static_cast<uint32_t>(mEntries.size());
  }
}

void JsonDict::Set(std::string_view key, DateTime value) {
  Set(key, value.ToString());
}
void JsonDict::Set(std::string_view key, const Colour& value) {
  Set(key, ListOf(std::vector{value.R, value.G, value.B, value.A}));
}
void JsonDict::Set(std::string_view key, const std::vector<int>& value) {
  Set(key, ListOf(value));
}
void JsonDict::Set(std::string_view key, const std::vector<std::string>& value) {
  Set(key, ListOf(value));
}
void JsonDict::Set(std::string_view key, const std::vector<bool>& value) {
  JsonList list;
  for (const bool flag : value) list.Add(flag);
  Set(key, std::move(list));
}

bool JsonDict::TryGetValue(std::string_view key, std::string& value) const {
  const JsonValue* stored = Find(key);
  const std::string* text = stored ? stored->As<std::string>() : nullptr;
  value = text ? *text : std::string();
  // A stored null counts as found and gives an empty text; for an int it is a miss.
  return text || (stored && stored->IsNull());
}

bool JsonDict::TryGetValue(std::string_view key, int& value, int otherwise) const {
  const JsonValue* stored = Find(key);
  // Takes only what is stored as an int: a number with a point or beyond 32 bits gives otherwise.
  const int* number = stored ? stored->As<int>() : nullptr;
  value = number ? *number : otherwise;
  return number != nullptr;
}

bool JsonDict::TryGetValue(std::string_view key, float& value) const {
  const JsonValue* stored = Find(key);
  const bool found = stored && stored->IsNumber();
  value = found ? static_cast<float>(stored->Number()) : 0.0f;
  return found;
}

bool JsonDict::TryGetValue(std::string_view key, bool& value) const {
  const JsonValue* stored = Find(key);
  const bool* flag = stored ? stored->As<bool>() : nullptr;
  value = flag && *flag;
  return flag != nullptr;
}

bool JsonDict::TryGetValue(std::string_view key, DateTime& value, DateTime otherwise) const {
  const JsonValue* stored = Find(key);
  const std::optional<DateTime> date = stored ? stored->Date() : std::nullopt;
  value = date.value_or(otherwise);
  return date.has_value();
}

bool JsonDict::TryGetValue(std::string_view key, Colour& value) const {
  // Set first, so that a miss leaves zeros; a list counts only with exactly four parts.
  value = {0, 0, 0, 0};
  const JsonValue* stored = Find(key);
  const JsonListPtr* list = stored ? stored->As<JsonListPtr>() : nullptr;
  if (!list || (*list)->Count() != 4) return false;
  float* const parts[] = {&value.R, &value.G, &value.B, &value.A};
  for (int i = 0; i < 4; ++i) (*list)->TryGetValue(i, *parts[i]);
  return true;
}

bool JsonDict::TryGetValue(std::string_view key, std::vector<int>& value) const {
  return ReadList(*this, key, value, "a whole number");
}
bool JsonDict::TryGetValue(std::string_view key, std::vector<std::string>& value) const {
  return ReadList(*this, key, value, "a text");
}
bool JsonDict::TryGetValue(std::string_view key, std::vector<bool>& value) const {
  return ReadList(*this, key, value, "true or false");
}

JsonDictPtr JsonDict::GetJsonDict(std::string_view key) const {
  // Throws when the key holds something else, whereas FindDict gives null for that too. The caller
  // shares the object, so changes to it reach this tree.
  const JsonDictPtr* dict = Require<JsonDictPtr>(*this, key, "an object");
  return dict ? *dict : nullptr;
}

JsonListPtr JsonDict::GetJsonList(std::string_view key) const {
  const JsonListPtr* list = Require<JsonListPtr>(*this, key, "a list");
  return list ? *list : nullptr;
}

template <class Pointer>
static Pointer OrNull(const JsonValue* value) {
  const Pointer* pointer = value ? value->As<Pointer>() : nullptr;
  return pointer ? *pointer : nullptr;
}

JsonDictPtr JsonDict::FindDict(std::string_view key) const {
  return OrNull<JsonDictPtr>(Find(key));
}

JsonListPtr JsonDict::FindList(std::string_view key) const {
  return OrNull<JsonListPtr>(Find(key));
}

std::vector<JsonDictPtr> JsonDict::FindObjects(std::string_view key) const {
  std::vector<JsonDictPtr> objects;
  // Elements that are no objects are left out, so places here needn't match those in the list.
  if (const JsonListPtr list = FindList(key))
    for (const JsonValue& element : list->Values())
      if (const JsonDictPtr* object = element.As<JsonDictPtr>()) objects.push_back(*object);
  return objects;
}

// ---- JsonList

bool JsonList::Read(std::string_view text) {
  return ReadInto(*this, text);
}

std::string JsonList::ToString() const {
  return JsonValue(JsonListPtr(JsonListPtr(), const_cast<JsonList*>(this))).ToString();
}

template <class T>
bool JsonList::TryGet(int row, T& value) const {
  // at throws for a row outside the list, also for a negative one, which the cast turns into a
  // huge number.
  const T* element = mValues.at(static_cast<size_t>(row)).As<T>();
  value = element ? *element : T();
  return element != nullptr;
}

bool JsonList::TryGetValue(int row, int& value) const {
  return TryGet(row, value);
}
bool JsonList::TryGetValue(int row, float& value) const {
  return TryGet(row, value);
}
bool JsonList::TryGetValue(int row, JsonDictPtr& value) const {
  return TryGet(row, value);
}

int JsonList::GetInt(int row) const {
  // TryGet writes it in any case, with 0 for what is no int.
  int value;
  TryGetValue(row, value);
  return value;
}

JsonDictPtr JsonList::GetJsonDict(int row) const {
  JsonDictPtr value;
  TryGetValue(row, value);
  return value;
}

const JsonDict& ObjectOf(const JsonValue& json) {
  const JsonDictPtr* object = json.As<JsonDictPtr>();
  if (!object) throw JsonError("this must be an object", json.Line());
  // The reference is good only while somebody, such as json, still shares the object.
  return **object;
}
