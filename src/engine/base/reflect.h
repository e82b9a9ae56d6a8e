// What a type tells about itself: the fields that files may set, and the names of an enumeration's values.
//
//   struct FuelPrice {
//     int Gold = 0;
//     std::string Pack;
//     RECORD(Gold, Pack)              // a plain record that JSON can be read into by field name
//   };
//   ENUM(GaugeLook, Pips, Bar, Unlimited = 100)
//
// Components name their fields with FIELDS and their methods with METHODS (engine/object/component.h).
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/colour.h"
#include "engine/base/maths.h"

class Curve;
class DateTime;

// Identifies a type, also one that is only declared so far.
using TypeKey = const void*;
template <class T>
struct TypeTag {
  static inline char Tag = 0;
};
template <class T>
constexpr TypeKey KeyOf() {
  return &TypeTag<T>::Tag;
}

// Whether a T begins with its Base, so that both have one address. What keeps the one and hands out the other, also
// where T is only declared, relies on it. The address is any: nobody reads there.
template <class T, class Base>
inline constexpr bool kBeginsWith =
    __builtin_constant_p(1) ? reinterpret_cast<uintptr_t>(static_cast<const Base*>(
                                  reinterpret_cast<const T*>(uintptr_t{4096}))) == 4096
                            : false;

// ---- Enumerations

class EnumInfo {
 public:
  struct Value {
    std::string Name;
    int Number;
  };

  EnumInfo(const char* name, const char* enumerators);  // as written in the source: "A, B = 4, C"

  const char* Name() const { return mName; }
  const std::vector<Value>& Values() const { return mValues; }  // in the order in which they were declared
  const std::string* NameOf(int number) const;                  // null when no value has this number
  std::optional<int> Find(std::string_view name) const;         // by exact name

 private:
  const char* mName;
  std::vector<Value> mValues;
};

#define ENUM_BODY(Type, ...)                         \
  const EnumInfo& InfoOf(Type) {                     \
    static const EnumInfo info(#Type, #__VA_ARGS__); \
    return info;                                     \
  }
// An enumeration with its names. Numbers may be given as plain integers.
#define ENUM(Type, ...)                  \
  enum class Type : int { __VA_ARGS__ }; \
  inline ENUM_BODY(Type, __VA_ARGS__)
// The same inside a class.
#define CLASS_ENUM(Type, ...)            \
  enum class Type : int { __VA_ARGS__ }; \
  friend ENUM_BODY(Type, __VA_ARGS__)

template <class E>
const std::vector<EnumInfo::Value>& EnumValues() {
  return InfoOf(E{}).Values();
}
template <class E>
std::string EnumName(E value) {  // the number as text when no name belongs to it
  const std::string* name = InfoOf(value).NameOf(static_cast<int>(value));
  return name ? *name : std::to_string(static_cast<int>(value));
}
template <class E>
std::optional<E> EnumFromName(std::string_view name) {
  const std::optional<int> number = InfoOf(E{}).Find(name);
  return number ? std::optional<E>(static_cast<E>(*number)) : std::nullopt;
}

// ---- Texts that name something, so that the content builder can check them

#define NAMING_TEXT(Type)                                    \
  struct Type : std::string {                                \
    using std::string::string;                               \
    Type() = default;                                        \
    Type(std::string text) : std::string(std::move(text)) {} \
  };
NAMING_TEXT(TextId)
NAMING_TEXT(TemplatePath)
NAMING_TEXT(MethodName)
NAMING_TEXT(SoundName)
NAMING_TEXT(ObjectName)

// ---- Fields

enum class FieldKind {
  Bool,
  Short,
  Int,
  Long,
  Float,
  Double,
  Text,
  Enum,
  Vector2,
  Vector3,
  Vector4,
  Quaternion,
  Colour,
  Curve,
  Date,
  Rect,
  Record,
  List,
  BoolList,  // BoolList: a vector<bool>, whose items have no address
  Map,       // from texts to values
  Reference,
  Asset  // to an object or component; to something loaded by path
};

class FieldTable;

// How a field of some type is handled without knowing the type. Only what the kind needs is filled in.
struct FieldType {
  FieldKind Kind;
  const char* Names = "";  // what a text names: "TextId", "TemplatePath"...; empty for a plain text
  void (*Assign)(void* to, const void* from) = nullptr;
  const EnumInfo& (*Enum)() = nullptr;
  const FieldTable& (*Record)() = nullptr;
  TypeKey Target = nullptr;  // of a reference or an asset
  bool IsOptional = false;   // a reference that may stay empty
  // Lists
  const FieldType& (*Item)() = nullptr;
  size_t (*Size)(const void* list) = nullptr;
  void (*Resize)(void* list, size_t size) = nullptr;  // does nothing to an array of fixed size
  void* (*At)(void* list, size_t index) = nullptr;
  bool FixedSize = false;
  // Maps: their values are of the type Item, and Resize(0) empties them
  void* (*AtKey)(void* map, const std::string& key) = nullptr;  // made when missing
  std::vector<std::pair<const std::string*, const void*>> (*Entries)(const void* map) = nullptr;
};

template <class T>
const FieldType& FieldTypeOf();

class FieldVisitor {
 public:
  virtual ~FieldVisitor() = default;

  // The names of the fields that follow, as written in the source. Each field is then added by a comma: that
  // compiles faster than a template over all of them.
  FieldVisitor& Names(const char* names) {
    mNames = names;
    return *this;
  }
  void Add(const FieldType& type, void* field);

  // A field under another name than its own.
  template <class T>
  FieldVisitor& operator()(const char* name, T& field) {
    Names(name).Add(FieldTypeOf<T>(), &field);
    return *this;
  }

 protected:
  virtual void Visit(std::string_view name, const FieldType& type, void* field) = 0;

 private:
  std::string_view mNames;
};

template <class T>
FieldVisitor& operator,(FieldVisitor& visitor, T& field) {
  visitor.Add(FieldTypeOf<T>(), &field);
  return visitor;
}

struct FieldInfo {
  std::string Name;
  const FieldType* Type;
  size_t Offset;  // from the start of the record or component

  void* In(void* owner) const { return static_cast<char*>(owner) + Offset; }
  const void* In(const void* owner) const { return static_cast<const char*>(owner) + Offset; }
};

// The fields of a type, with those of its bases first. Made once from any one instance.
class FieldTable {
 public:
  template <class T>
  static FieldTable Of(T& instance, void* start) {
    FieldTable table;
    Collector collector(table, start);
    instance.VisitFields(collector);
    return table;
  }

  const std::vector<FieldInfo>& Fields() const { return mFields; }
  const FieldInfo* Find(std::string_view name) const;

 private:
  class Collector : public FieldVisitor {
   public:
    Collector(FieldTable& table, void* start) : mTable(table), mStart(static_cast<char*>(start)) {}
    void Visit(std::string_view name, const FieldType& type, void* field) override;

   private:
    FieldTable& mTable;
    char* mStart;
  };

  std::vector<FieldInfo> mFields;
};

// A template, so that only who reads or writes such records compiles what that takes. Hence no local class has one.
#define RECORD(...)                             \
  template <class Visitor>                      \
  void VisitFields(Visitor& visitor) {          \
    (visitor.Names(#__VA_ARGS__), __VA_ARGS__); \
  }
// A record that has the fields of another one, too.
#define RECORD_FROM(Base, ...)                              \
  template <class Visitor>                                  \
  void VisitFields(Visitor& visitor) {                      \
    Base::VisitFields(visitor);                             \
    __VA_OPT__((visitor.Names(#__VA_ARGS__), __VA_ARGS__);) \
  }

// ---- From a C++ type to its FieldType

template <class T>
void AssignField(void* to, const void* from) {
  *static_cast<T*>(to) = *static_cast<const T*>(from);
}

template <class T>
struct ListTraits : std::false_type {};
template <class T>
struct ListTraits<std::vector<T>> : std::true_type {
  using Item = T;
  static void Resize(void* list, size_t size) { static_cast<std::vector<T>*>(list)->resize(size); }
  static constexpr bool kFixed = false;
};
template <class T, size_t N>
struct ListTraits<std::array<T, N>> : std::true_type {
  using Item = T;
  static void Resize(void*, size_t) {}
  static constexpr bool kFixed = true;
};

template <class T>
struct MapTraits : std::false_type {};
template <class T>
struct MapTraits<std::map<std::string, T>> : std::true_type {
  using Map = std::map<std::string, T>;
  static constexpr void Fill(FieldType& type) {
    type.Item = &FieldTypeOf<T>;
    type.Resize = [](void* map, size_t) { static_cast<Map*>(map)->clear(); };
    type.AtKey = [](void* map, const std::string& key) -> void* { return &(*static_cast<Map*>(map))[key]; };
    type.Entries = [](const void* map) {
      std::vector<std::pair<const std::string*, const void*>> entries;
      for (const auto& [key, value] : *static_cast<const Map*>(map)) entries.emplace_back(&key, &value);
      return entries;
    };
  }
};

// Kinds that other headers add (references, assets) specialise this.
template <class T>
struct CustomField : std::false_type {};

// Records that are held one by one: a list of them reads like any other.
template <class T>
struct CustomField<std::vector<std::shared_ptr<T>>> : std::true_type {
  using List = std::vector<std::shared_ptr<T>>;
  static constexpr void Fill(FieldType& type) {
    type.Kind = FieldKind::List;
    type.Item = &FieldTypeOf<T>;
    type.Size = [](const void* list) { return static_cast<const List*>(list)->size(); };
    type.Resize = [](void* list, size_t size) {
      List& records = *static_cast<List*>(list);
      const size_t before = records.size();
      records.resize(size);
      for (size_t i = before; i < size; ++i) records[i] = std::make_shared<T>();
    };
    type.At = [](void* list, size_t index) -> void* { return (*static_cast<List*>(list))[index].get(); };
  }
};

template <class T>
const FieldTable& RecordFields() {
  static const FieldTable table = [] {
    T instance{};
    return FieldTable::Of(instance, &instance);
  }();
  return table;
}

// Of the types about which there is no more to say.
template <class T>
constexpr std::optional<FieldKind> PlainKindOf() {
  if (std::is_same_v<T, bool>) return FieldKind::Bool;
  if (std::is_same_v<T, int16_t>) return FieldKind::Short;
  if (std::is_same_v<T, int>) return FieldKind::Int;
  if (std::is_same_v<T, int64_t>) return FieldKind::Long;
  if (std::is_same_v<T, float>) return FieldKind::Float;
  if (std::is_same_v<T, double>) return FieldKind::Double;
  if (std::is_same_v<T, Vector2>) return FieldKind::Vector2;
  if (std::is_same_v<T, Vector3>) return FieldKind::Vector3;
  if (std::is_same_v<T, Vector4>) return FieldKind::Vector4;
  if (std::is_same_v<T, Quaternion>) return FieldKind::Quaternion;
  if (std::is_same_v<T, Colour>) return FieldKind::Colour;
  if (std::is_same_v<T, Rect>) return FieldKind::Rect;
  if (std::is_same_v<T, Curve>) return FieldKind::Curve;
  if (std::is_same_v<T, DateTime>) return FieldKind::Date;
  if (std::is_same_v<T, std::vector<bool>>) return FieldKind::BoolList;
  return std::nullopt;
}

template <class T>
constexpr FieldType MakeFieldType() {
  FieldType type{};
  type.Assign = &AssignField<T>;
  if constexpr (CustomField<T>::value) {
    CustomField<T>::Fill(type);
  } else if constexpr (PlainKindOf<T>().has_value()) {
    type.Kind = *PlainKindOf<T>();
  } else if constexpr (std::is_enum_v<T>) {
    type.Kind = FieldKind::Enum;
    type.Enum = []() -> const EnumInfo& { return InfoOf(T{}); };
  } else if constexpr (std::is_base_of_v<std::string, T>) {
    type.Kind = FieldKind::Text;
    if constexpr (std::is_same_v<T, TextId>) type.Names = "TextId";
    if constexpr (std::is_same_v<T, TemplatePath>) type.Names = "TemplatePath";
    if constexpr (std::is_same_v<T, MethodName>) type.Names = "MethodName";
    if constexpr (std::is_same_v<T, SoundName>) type.Names = "SoundName";
    if constexpr (std::is_same_v<T, ObjectName>) type.Names = "ObjectName";
  } else if constexpr (ListTraits<T>::value) {
    type.Kind = FieldKind::List;
    type.Item = &FieldTypeOf<typename ListTraits<T>::Item>;
    type.Size = [](const void* list) { return static_cast<const T*>(list)->size(); };
    type.Resize = &ListTraits<T>::Resize;
    type.At = [](void* list, size_t index) -> void* { return &(*static_cast<T*>(list))[index]; };
    type.FixedSize = ListTraits<T>::kFixed;
  } else if constexpr (MapTraits<T>::value) {
    type.Kind = FieldKind::Map;
    MapTraits<T>::Fill(type);
  } else {
    type.Kind = FieldKind::Record;
    type.Record = &RecordFields<T>;
  }
  return type;
}

template <class T>
const FieldType& FieldTypeOf() {
  static constinit const FieldType type = MakeFieldType<T>();
  return type;
}
