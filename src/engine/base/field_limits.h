// What numbers may be where people write them. Limits stand beside the record whose fields they belong to:
//
//   LIMITS(SoundRecipe, {"Length", 0.005, 60}, {"Room RoomBright", 0, 2})
//
// Where somebody hears of problems, the reader of JSON reports each number beyond them, and leaves the field as it is. They
// hold for all numbers of a list.
#pragma once

#include <initializer_list>

#include "engine/base/json.h"

struct FieldLimit {
  std::string_view Fields;  // with spaces between them
  float Least, Most;
};

class FieldLimits {
 public:
  FieldLimits(const FieldTable& record, std::initializer_list<FieldLimit> limits);

  static const FieldLimit* Of(const FieldInfo& field);  // null when it may be anything
  // The first number beyond them; null when there is none. Of a curve, slopes may be any.
  static const JsonValue* FindBeyond(const FieldLimit& limit, const JsonValue& value, bool isCurve);
};

#define LIMITS(Record, ...) inline const FieldLimits k##Record##Limits(RecordFields<Record>(), {__VA_ARGS__});
