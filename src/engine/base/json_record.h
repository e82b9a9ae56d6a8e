// Reads JSON objects into any type that names its fields, and writes them back.
//
//   FuelPrice price;                       // struct with RECORD(Gold, Pack)
//   ReadRecord(dict, price);               // fields that the object lacks stay as they are
//   JsonDict written = WriteRecord(price);
//
// In the text: enumerations are names or numbers, vectors [1, 2, 3], colours [r, g, b, a] or { "r": 1, ... },
// rectangles [x, y, width, height], turns [pitch, yaw, roll] in degrees, dates as JsonDict stores them. A
// curve is a list of keys: [time, value] for a smooth one, [time, value, slope], or [time, value, slope
// before, slope after], where null stands for a step.
#pragma once

#include <functional>

#include "engine/base/json.h"
#include "engine/base/reflect.h"

struct JsonProblem {
  int Line;
  std::string Field;  // as Prices[2].Gold; empty for the object itself
  std::string Text;
  bool UnknownField;  // nobody reads it: a mistake to whoever wrote the file, harmless to the game
};
using JsonProblems = std::function<void(const JsonProblem&)>;

class JsonRecordReader {
 public:
  // Reads a field that only others know how to fill: a reference or an asset.
  using Other = std::function<void(const JsonValue& value, const FieldType& type, void* field)>;

  explicit JsonRecordReader(JsonProblems problems = {}, Other other = {})
      : mProblems(std::move(problems)), mOther(std::move(other)) {}

  void ReadFields(const JsonDict& dict, const FieldTable& fields, void* owner);
  // A value of the wrong kind is reported, and the field stays as it is. A list replaces the whole list.
  void ReadValue(const JsonValue& value, const FieldType& type, void* field);

 private:
  struct Step {
    std::string_view Name;
    size_t Index;
  };

  void Report(const JsonValue& value, const std::string& text, bool unknownField = false);
  void Expect(const JsonValue& value, const char* wanted);
  void ReadBool(const JsonValue& value, bool& flag);
  void ReadText(const JsonValue& value, std::string& text);
  void ReadTurn(const JsonValue& value, Quaternion& turn);
  void ReadDate(const JsonValue& value, DateTime& date);
  void ReadObject(const JsonValue& value, const FieldTable& fields, void* owner);
  void ReadNumber(const JsonValue& value, FieldKind kind, void* field);
  void ReadEnum(const JsonValue& value, const EnumInfo& info, int& number);
  void ReadFloats(const JsonValue& value, FieldKind kind, float* floats);
  void ReadCurve(const JsonValue& value, Curve& curve);
  void ReadList(const JsonValue& value, const FieldType& type, void* list);
  void ReadMap(const JsonValue& value, const FieldType& type, void* map);

  JsonProblems mProblems;
  Other mOther;
  std::vector<Step> mPath;
};

// References and assets are written by the function; without one they are left out.
using JsonWriteOther = std::function<JsonValue(const FieldType& type, const void* field)>;
JsonDict WriteFields(const FieldTable& fields, const void* owner, const JsonWriteOther& other = {});
JsonValue WriteField(const FieldType& type, const void* field, const JsonWriteOther& other = {});

template <class T>
void ReadRecord(const JsonDict& dict, T& record, JsonProblems problems = {}) {
  JsonRecordReader(std::move(problems)).ReadFields(dict, RecordFields<T>(), &record);
}

template <class T>
JsonDict WriteRecord(const T& record) {
  return WriteFields(RecordFields<T>(), &record);
}

// For what isn't an object: a list of records, a map...
template <class T>
void ReadAs(const JsonValue& json, T& value, JsonProblems problems = {}) {
  JsonRecordReader(std::move(problems)).ReadValue(json, FieldTypeOf<T>(), &value);
}
