// A value that knows the line on which it stands, for mistakes that show only later:
//
//   struct Driver { Written<std::string> Name; RECORD(Name) };
//   ReadWritten(item.Json(), driver, item.Problems());
#pragma once

#include <algorithm>
#include <iterator>
#include <map>

#include "engine/base/json_record.h"

struct WrittenLine {
  int Line = 0;
};

template <class T>
struct Written : WrittenLine {
  T Value{};
  operator const T&() const { return Value; }
};

template <class T>
struct CustomField<Written<T>> : std::true_type {
  static constexpr void Fill(FieldType& type) {
    static_assert(kBeginsWith<Written<T>, WrittenLine>);
    type.Kind = FieldKind::Asset;  // which is left to whoever reads
    type.Item = &FieldTypeOf<T>;
    type.At = [](void* field, size_t) -> void* { return &static_cast<Written<T>*>(field)->Value; };
  }
};

// As ReadAs, for what has such values in it.
template <class T>
void ReadWritten(const JsonValue& json, T& value, const JsonProblems& problems) {
  const auto readOne = [&](const JsonValue& one, const FieldType& type, void* field) {
    static_cast<WrittenLine*>(field)->Line = one.Line();
    JsonRecordReader(problems).ReadValue(one, type.Item(), type.At(field, 0));
  };
  JsonRecordReader(problems, readOne).ReadValue(json, FieldTypeOf<T>(), &value);
}

// The same for the game's own records, whose values know nothing of lines:
//
//   ReadAs(json, offers);
//   const WrittenLines lines(json, offers);
//   item.Mistake(lines.Of(offers.Offers[0].EndDate), "...");
class WrittenLines {
 public:
  template <class T>
  WrittenLines(const JsonValue& json, T& record) {
    Add(json, FieldTypeOf<T>(), &record);
  }
  // Of a value that was left out, that of its record or of another value there.
  template <class T>
  int Of(const T& value) const {
    return std::prev(mLines.upper_bound(&value))->second;
  }

 private:
  void Add(const JsonValue& json, const FieldType& type, void* value) {
    mLines[value] = json.Line();
    if (const auto* list = json.As<JsonListPtr>(); list && type.Kind == FieldKind::List) {
      const std::vector<JsonValue>& items = (*list)->Values();
      for (size_t i = 0; i < std::min(items.size(), type.Size(value)); ++i)
        Add(items[i], type.Item(), type.At(value, i));
    } else if (const auto* dict = json.As<JsonDictPtr>(); dict && type.Kind == FieldKind::Record) {
      for (const auto& [name, each] : (*dict)->Keys())
        if (const FieldInfo* field = type.Record().Find(name)) Add(each, *field->Type, field->In(value));
    }
  }

  std::map<const void*, int> mLines;
};
