// Records as the player's files hold them: enumerations by name, floats with three decimals, colours as four
// numbers. A value that can't be read costs only itself: it is left out of its list, or its field stays as it
// was.
#pragma once

#include "engine/base/json_record.h"

class StoredRecord {
 public:
  template <class T>
  static JsonDict Write(const T& record) {
    JsonDict dict;
    WriteInto(dict, record);
    return dict;
  }
  template <class T>
  static void WriteInto(JsonDict& dict, const T& record) {
    WriteFields(dict, RecordFields<T>(), &record);
  }
  // Another one whenever another text would be written.
  template <class T>
  static uint64_t Fingerprint(const T& record) {
    return FingerprintOf(RecordFields<T>(), &record);
  }
  template <class T>
  static void Read(const JsonDict& dict, T& record) {
    ReadFields(dict, RecordFields<T>(), &record);
  }

 private:
  static void WriteFields(JsonDict& dict, const FieldTable& fields, const void* record);
  static JsonValue WriteValue(const FieldType& type, const void* field);
  static uint64_t FingerprintOf(const FieldTable& fields, const void* record);
  static uint64_t FingerprintOf(const FieldType& type, const void* field);
  static void ReadFields(const JsonDict& dict, const FieldTable& fields, void* record);
  static bool ReadValue(const JsonValue& value, const FieldType& type, void* field);  // whether it could
  static void ReadList(const JsonList& stored, const FieldType& type, void* list);
};
