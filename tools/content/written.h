// A value that knows the line on which it stands, for mistakes that show only later:
//
//   struct Driver { Written<std::string> Name; RECORD(Name) };
//   ReadWritten(item.Json(), driver, item.Problems());
#pragma once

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
