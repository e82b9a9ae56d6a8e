// The JSON that the whole game reads and writes: an object, an array, and values that keep the kind they had.
//
//   JsonDict dict;
//   dict.Set("cash", 250);
//   std::string text = dict.ToString();      // {"cash":250}
//   int cash = dict.GetInt("cash");          // strict: 0 unless an int is stored under the key
//   for (const auto& [key, value] : dict.Keys()) ...
//
// Stored files and signatures depend on the writer's exact text: no white space, three decimals for floats,
// characters beyond ASCII as \uXXXX in texts and as they are in keys.
#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/colour.h"
#include "engine/base/date_time.h"
#include "engine/base/reflect.h"

class JsonDict;
class JsonList;
using JsonDictPtr = std::shared_ptr<JsonDict>;  // shared: stored under two keys, it is one object
using JsonListPtr = std::shared_ptr<JsonList>;

// Text that isn't JSON, or a value that is there but of the wrong kind.
class JsonError : public std::runtime_error {
 public:
  explicit JsonError(const std::string& what, int line = 0) : std::runtime_error(what), mLine(line) {}
  int Line() const { return mLine; }  // 0 when unknown

 private:
  int mLine;
};

enum class JsonKind { Null, Bool, Int, Long, Float, Double, Text, Object, Array };

class JsonValue {
 public:
  JsonValue() = default;
  template <std::same_as<bool> T>  // no pointer may pass for a truth value
  JsonValue(T value) : mValue(value) {}
  JsonValue(int value) : mValue(value) {}
  JsonValue(int64_t value) : mValue(value) {}
  JsonValue(float value) : mValue(value) {}
  JsonValue(double value) : mValue(value) {}
  JsonValue(std::string value) : mValue(std::move(value)) {}
  JsonValue(std::string_view value) : mValue(std::string(value)) {}
  JsonValue(const char* value) : mValue(std::string(value)) {}
  JsonValue(JsonDict value);
  JsonValue(JsonList value);
  JsonValue(JsonDictPtr value);  // null when there is none
  JsonValue(JsonListPtr value);

  JsonKind Kind() const { return static_cast<JsonKind>(mValue.index()); }
  bool IsNull() const { return Kind() == JsonKind::Null; }
  bool IsNumber() const { return Kind() >= JsonKind::Int && Kind() <= JsonKind::Double; }
  int Line() const { return mLine; }  // where it was read; 0 when it was set by code
  void SetLine(int line) { mLine = line; }

  // The value when it is of exactly this type, else null: As<int>(), As<std::string>(), As<JsonDictPtr>()...
  template <class T>
  const T* As() const {
    return std::get_if<T>(&mValue);
  }
  double Number() const;                 // any kind of number; 0 for everything else
  std::optional<DateTime> Date() const;  // of a text in one of the two forms of a stored date
  std::string ToString() const;
  void WriteTo(std::string& text) const;

 private:
  std::variant<std::monostate, bool, int, int64_t, float, double, std::string, JsonDictPtr, JsonListPtr>
      mValue;
  int mLine = 0;
};

const char* NameOf(JsonKind kind);  // for messages: "a whole number", "an object"

// Reads one value. Throws JsonError for malformed text. With comments, // and /* */ are skipped, and nothing
// may follow the value: what people write is checked more strictly than what programs store.
JsonValue ReadJson(std::string_view text, bool comments = false);

// Keeps its keys in the order in which they were first set.
class JsonDict {
 public:
  struct Entry {
    std::string Key;
    JsonValue Value;
  };

  // True when the text holds an object, which then replaces the content. Throws JsonError for malformed text.
  bool Read(std::string_view text);
  static std::optional<JsonDict> TryRead(std::string_view text);  // nothing for all that isn't an object
  std::string ToString() const;

  bool ContainsKey(std::string_view key) const { return Find(key) != nullptr; }
  bool Exists(std::string_view key) const { return ContainsKey(key); }
  const std::vector<Entry>& Keys() const { return mEntries; }
  size_t Count() const { return mEntries.size(); }
  const JsonValue* Find(std::string_view key) const;

  // Each says whether the key holds a value of that very kind, and sets the kind's empty value when it
  // doesn't. A stored null is an empty text here; floats accept every number.
  bool TryGetValue(std::string_view key, std::string& value) const;
  bool TryGetValue(std::string_view key, int& value, int otherwise = 0) const;
  bool TryGetValue(std::string_view key, float& value) const;
  bool TryGetValue(std::string_view key, bool& value) const;
  bool TryGetValue(std::string_view key, DateTime& value, DateTime otherwise = DateTime()) const;
  bool TryGetValue(std::string_view key, Colour& value) const;
  // These throw JsonError when the key holds something else.
  bool TryGetValue(std::string_view key, std::vector<int>& value) const;
  bool TryGetValue(std::string_view key, std::vector<std::string>& value) const;
  bool TryGetValue(std::string_view key, std::vector<bool>& value) const;

  std::string GetString(std::string_view key) const { return Get<std::string>(key); }
  int GetInt(std::string_view key) const { return Get<int>(key); }
  float GetFloat(std::string_view key) const { return Get<float>(key); }
  bool GetBool(std::string_view key) const { return Get<bool>(key); }
  DateTime GetDateTime(std::string_view key) const { return Get<DateTime>(key); }
  Colour GetColor(std::string_view key) const { return Get<Colour>(key); }
  // Null for a missing key or a stored null; throws JsonError for any other kind.
  JsonDictPtr GetJsonDict(std::string_view key) const;
  JsonListPtr GetJsonList(std::string_view key) const;
  // For what others have written: null or empty for any other kind, too.
  JsonDictPtr FindDict(std::string_view key) const;
  JsonListPtr FindList(std::string_view key) const;
  std::vector<JsonDictPtr> FindObjects(std::string_view key) const;  // of a list, without the rest

  void Set(std::string_view key, JsonValue value);
  void Set(std::string_view key, DateTime value);
  void Set(std::string_view key, const Colour& value);
  void Set(std::string_view key, const std::vector<int>& value);
  void Set(std::string_view key, const std::vector<std::string>& value);
  void Set(std::string_view key, const std::vector<bool>& value);

  // Enumerations are stored by name.
  template <class E>
  bool TryGetEnum(std::string_view key, E& value) const;
  template <class E>
  E GetEnum(std::string_view key) const;
  template <class E>
  void SetEnum(std::string_view key, E value) {
    Set(key, EnumName(value));
  }

  // Records that are filled and written by a function: fill(const JsonDict&, T&) and write(const T&,
  // JsonDict&).
  template <class T, class Fill>
  bool TryGetObject(std::string_view key, T& value, Fill fill) const;
  // Skips elements that are not objects.
  template <class T, class Fill>
  bool TryGetObjectList(std::string_view key, std::vector<T>& value, Fill fill) const;
  // One entry for each element; one that isn't an object is filled from an empty one.
  template <class T, class Fill>
  bool TryGetObjectArray(std::string_view key, std::vector<T>& value, Fill fill) const;
  // What those set: a new record or an empty list where there is nothing.
  template <class T, class Fill>
  T GetObject(std::string_view key, Fill fill) const;
  template <class T, class Fill>
  std::vector<T> GetObjectList(std::string_view key, Fill fill) const;
  template <class T, class Fill>
  std::vector<T> GetObjectArray(std::string_view key, Fill fill) const;
  template <class T, class Write>
  void SetObject(std::string_view key, const T& value, Write write);
  template <class List, class Write>
  void SetObjectList(std::string_view key, const List& values, Write write);

 private:
  template <class T>
  T Get(std::string_view key) const {
    T value{};
    TryGetValue(key, value);
    return value;
  }
  size_t Slot(std::string_view key) const;
  void Index();

  std::vector<Entry> mEntries;
  std::vector<uint32_t> mIndex;  // places of entries (from 1) by hash, once there are many
};

class JsonList {
 public:
  bool Read(std::string_view text);  // as JsonDict::Read
  std::string ToString() const;

  int Count() const { return static_cast<int>(mValues.size()); }
  void Clear() { mValues.clear(); }
  void Add(JsonValue value) { mValues.push_back(std::move(value)); }
  const std::vector<JsonValue>& Values() const { return mValues; }

  // False, and the kind's empty value, for another kind: here a float must be stored as a float. A row that
  // isn't there throws std::out_of_range.
  bool TryGetValue(int row, int& value) const;
  bool TryGetValue(int row, float& value) const;
  bool TryGetValue(int row, JsonDictPtr& value) const;
  int GetInt(int row) const;
  JsonDictPtr GetJsonDict(int row) const;

 private:
  template <class T>
  bool TryGet(int row, T& value) const;

  std::vector<JsonValue> mValues;
};

// ---- Templates

template <class E>
bool JsonDict::TryGetEnum(std::string_view key, E& value) const {
  const JsonValue* stored = Find(key);
  const std::string* name = stored ? stored->As<std::string>() : nullptr;
  const std::optional<E> found = name ? EnumFromName<E>(*name) : std::nullopt;
  value = found.value_or(static_cast<E>(0));
  return found.has_value();
}

template <class E>
E JsonDict::GetEnum(std::string_view key) const {
  E value;
  TryGetEnum(key, value);
  return value;
}

template <class T, class Fill>
bool JsonDict::TryGetObject(std::string_view key, T& value, Fill fill) const {
  value = T{};
  const JsonDictPtr object = GetJsonDict(key);
  if (object) fill(*object, value);
  return object != nullptr;
}

template <class T, class Fill>
bool JsonDict::TryGetObjectList(std::string_view key, std::vector<T>& value, Fill fill) const {
  value.clear();
  const JsonListPtr list = GetJsonList(key);
  if (!list) return false;
  for (const JsonValue& element : list->Values())
    if (const JsonDictPtr* object = element.As<JsonDictPtr>()) fill(**object, value.emplace_back());
  return true;
}

template <class T, class Fill>
bool JsonDict::TryGetObjectArray(std::string_view key, std::vector<T>& value, Fill fill) const {
  value.clear();
  const JsonListPtr list = GetJsonList(key);
  if (!list) return false;
  const JsonDict none;
  for (const JsonValue& element : list->Values()) {
    const JsonDictPtr* object = element.As<JsonDictPtr>();
    fill(object ? **object : none, value.emplace_back());
  }
  return true;
}

template <class T, class Fill>
T JsonDict::GetObject(std::string_view key, Fill fill) const {
  T value;
  TryGetObject(key, value, fill);
  return value;
}

template <class T, class Fill>
std::vector<T> JsonDict::GetObjectList(std::string_view key, Fill fill) const {
  std::vector<T> values;
  TryGetObjectList(key, values, fill);
  return values;
}

template <class T, class Fill>
std::vector<T> JsonDict::GetObjectArray(std::string_view key, Fill fill) const {
  std::vector<T> values;
  TryGetObjectArray(key, values, fill);
  return values;
}

template <class T, class Write>
void JsonDict::SetObject(std::string_view key, const T& value, Write write) {
  JsonDict object;
  write(value, object);
  Set(key, std::move(object));
}

template <class List, class Write>
void JsonDict::SetObjectList(std::string_view key, const List& values, Write write) {
  JsonList list;
  for (const auto& value : values) {
    JsonDict object;
    write(value, object);
    list.Add(std::move(object));
  }
  Set(key, std::move(list));
}

const JsonDict& ObjectOf(const JsonValue& json);  // throws JsonError when it is something else
