/*
 * Turns records into JSON and back by walking their field tables, and sums them up in a number for
 * comparing. Each of these jobs pairs a function for a whole table with one for a single value,
 * and the two call each other for nested records. Kinds without a case of their own go to
 * WriteField and JsonRecordReader. A key that is missing when reading leaves its field alone.
 */
#include "core/stored_record.h"

#include <bit>

#include "engine/base/date_time.h"

void StoredRecord::WriteFields(JsonDict& dict, const FieldTable& fields, const void* record) {
  for (const FieldInfo& field : fields.Fields())
    dict.Set(field.Name, WriteValue(*field.Type, field.In(record)));
}

JsonValue StoredRecord::WriteValue(const FieldType& type, const void* field) {
  switch (type.Kind) {
    case FieldKind::Float:
      return *static_cast<const float*>(field);
    case FieldKind::Enum: {
      const std::string* name = type.Enum().NameOf(*static_cast<const int*>(field));
      // A number without a name is written as an empty value, not as the number.
      return name ? JsonValue(*name) : JsonValue();
    }
    case FieldKind::Colour: {
      const auto& colour = *static_cast<const Colour*>(field);
      JsonList parts;
      for (const float part : {colour.R, colour.G, colour.B, colour.A}) parts.Add(part);
      return parts;
    }
    case FieldKind::Record: {
      JsonDict inner;
      WriteFields(inner, type.Record(), field);
      return inner;
    }
    case FieldKind::List: {
      JsonList items;
      // The cast is only there because At takes a pointer that isn't const; nothing is changed.
      for (size_t i = 0; i < type.Size(field); i++)
        items.Add(WriteValue(type.Item(), type.At(const_cast<void*>(field), i)));
      return items;
    }
    default:
      return WriteField(type, field);
  }
}

// ---- Comparing

static uint64_t Mix(uint64_t sum, uint64_t next) {
  // The sum goes in before the multiplication, so the order of the values counts. The shift binds
  // tighter than ^ and folds the high half into the low one.
  sum = (sum ^ next) * 0x9E3779B97F4A7C15;
  return sum ^ sum >> 32;
}

uint64_t StoredRecord::FingerprintOf(const FieldTable& fields, const void* record) {
  uint64_t sum = 0;
  for (const FieldInfo& field : fields.Fields()) sum = Mix(sum, FingerprintOf(*field.Type, field.In(record)));
  return sum;
}

uint64_t StoredRecord::FingerprintOf(const FieldType& type, const void* field) {
  switch (type.Kind) {
    case FieldKind::Bool:
      return *static_cast<const bool*>(field);
    case FieldKind::Int:
    case FieldKind::Enum:
      return static_cast<uint32_t>(*static_cast<const int*>(field));
    case FieldKind::Float:
      // Compares bits, so 0 and -0 differ although they are equal.
      return std::bit_cast<uint32_t>(*static_cast<const float*>(field));
    case FieldKind::Date:
      return static_cast<uint64_t>(static_cast<const DateTime*>(field)->Ticks());
    case FieldKind::Text:
      // std::hash need only agree with itself within one run, so fingerprints are not for storing.
      return std::hash<std::string>()(*static_cast<const std::string*>(field));
    case FieldKind::Record:
      return FingerprintOf(type.Record(), field);
    case FieldKind::List: {
      // Starts from the size because Mix(0, 0) is 0: otherwise an empty list and one holding a
      // single 0 would look the same.
      uint64_t sum = type.Size(field);
      for (size_t i = 0; i < type.Size(field); i++)
        sum = Mix(sum, FingerprintOf(type.Item(), type.At(const_cast<void*>(field), i)));
      return sum;
    }
    default:
      return std::hash<std::string>()(WriteValue(type, field).ToString());
  }
}

// ---- Reading

void StoredRecord::ReadFields(const JsonDict& dict, const FieldTable& fields, void* record) {
  for (const FieldInfo& field : fields.Fields())
    if (const JsonValue* value = dict.Find(field.Name)) ReadValue(*value, *field.Type, field.In(record));
}

bool StoredRecord::ReadValue(const JsonValue& value, const FieldType& type, void* field) {
  if (type.Kind == FieldKind::Record) {
    const JsonDictPtr* dict = value.As<JsonDictPtr>();
    if (dict) ReadFields(**dict, type.Record(), field);
    // True for any dictionary, even if some of its fields couldn't be read.
    return dict != nullptr;
  }
  if (const JsonListPtr* list = value.As<JsonListPtr>(); list && type.Kind == FieldKind::List) {
    ReadList(**list, type, field);
    return true;
  }
  bool fits = true;
  JsonRecordReader([&](const JsonProblem&) { fits = false; }).ReadValue(value, type, field);
  return fits;
}

// What can't be read leaves no gap, except in an array, where each value has its place.
void StoredRecord::ReadList(const JsonList& stored, const FieldType& type, void* list) {
  type.Resize(list, 0);
  size_t count = 0;
  for (const JsonValue& item : stored.Values()) {
    // An unreadable item doesn't raise the count, so the next one takes its slot: of three with a
    // bad second, a list keeps the first and third. In an array the third still goes to index 2.
    type.Resize(list, count + 1);
    if (count == type.Size(list)) return;  // an array is full
    if (ReadValue(item, type.Item(), type.At(list, count)) || type.FixedSize) count++;
  }
  // Cuts off the slot that an unreadable last item leaves behind.
  type.Resize(list, count);
}
