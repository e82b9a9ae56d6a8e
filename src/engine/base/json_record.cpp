/*
 * Copies JSON values into C++ objects and back, guided by tables that tell each field's kind and
 * its place in memory. On reading, ReadFields matches the keys of an object with the table and
 * ReadValue picks the reader for the field's kind; records, lists and maps come back to these two,
 * so nesting is handled by recursion. Fields without a key in the JSON stay as they are, and a
 * value that doesn't fit is reported while reading goes on with the next field. The readers share
 * mPath, which follows the way down so that a report can tell where it belongs. WriteFields and
 * WriteField recurse in the same way but keep no state.
 */
#include "engine/base/json_record.h"

#include <charconv>
#include <cmath>
#include <limits>

#include "engine/base/curve.h"
#include "engine/base/field_limits.h"
#include "engine/base/text.h"

namespace {

// Types that are a few floats in a row, and what the object form calls them.
struct Floats {
  FieldKind Kind;
  // One letter for each float in the order they have in memory: a letter's place is the offset of
  // its float, and the length is the most a list may give.
  std::string_view Names;
  size_t Least;  // how many must be given
};
// Only a colour may leave out its last number, so it needs three of its four; the others need all
// of theirs.
constexpr Floats kFloats[] = {{FieldKind::Vector2, "xy", 2},
                              {FieldKind::Vector3, "xyz", 3},
                              {FieldKind::Vector4, "xyzw", 4},
                              {FieldKind::Colour, "rgba", 3},
                              {FieldKind::Rect, "xywh", 4}};

// Null for a kind that isn't in the table. ReadFloats and WriteField use the result unchecked, so
// a kind sent their way needs a row above.
const Floats* FloatsOf(FieldKind kind) {
  for (const Floats& floats : kFloats)
    if (floats.Kind == kind) return &floats;
  return nullptr;
}

// A float as the shortest number that reads back as the same float: 0.1, not 0.10000000149. JSON has no
// infinity.
JsonValue Exactly(float value) {
  // Infinity and NaN become null; ReadCurve relies on this and takes a null slope as infinite.
  if (!std::isfinite(value)) return {};
  char digits[32];
  // Without a precision, to_chars writes the fewest digits that still give this float. Reading
  // them as a double gives the double nearest to 0.1, where a plain cast would carry the float's
  // error along.
  const char* end = std::to_chars(digits, std::end(digits), value).ptr;
  auto exact = static_cast<double>(value);
  std::from_chars(digits, end, exact);
  return exact;
}

// The floats must lie next to each other in memory, as callers pass the address of a first member
// and a count.
JsonList FloatList(const float* floats, size_t count) {
  JsonList list;
  for (size_t i = 0; i < count; ++i) list.Add(Exactly(floats[i]));
  return list;
}

}  // namespace

// ---- Reading

void JsonRecordReader::Report(const JsonValue& value, const std::string& text, bool unknownField) {
  // Without a listener nothing is put together, and values that don't fit are passed over in
  // silence.
  if (!mProblems) return;
  std::string path;
  for (const Step& step : mPath) {
    // A step without a name is a place in a list. The steps "items", 2 and "name" give
    // items[2].name, with no dot before the bracket.
    if (step.Name.empty()) {
      path += Format("[{0}]", step.Index);
    } else {
      if (!path.empty()) path += '.';
      path += step.Name;
    }
  }
  mProblems({value.Line(), path, text, unknownField});
}

void JsonRecordReader::Expect(const JsonValue& value, const char* wanted) {
  Report(value, Format("this is {0}, not {1}", NameOf(value.Kind()), wanted));
}

void JsonRecordReader::ReadFields(const JsonDict& dict, const FieldTable& fields, void* owner) {
  for (const auto& [key, value] : dict.Keys()) {
    // Each push needs its pop at the end of the round, or later reports would name the wrong
    // place.
    mPath.push_back({key, 0});
    const FieldInfo* field = fields.Find(key);
    // Limits are looked up only when someone listens for problems; otherwise a number beyond its
    // limit is stored like any other.
    const FieldLimit* limit = field && mProblems ? FieldLimits::Of(*field) : nullptr;
    const JsonValue* beyond =
        limit ? FieldLimits::FindBeyond(*limit, value, field->Type->Kind == FieldKind::Curve) : nullptr;
    // A field with a number beyond its limit isn't read at all and keeps what it had. The report
    // carries the line of the number that was found, which may differ from that of the whole
    // value.
    if (beyond)
      Report(*beyond, Format("{0} isn't between {1} and {2}", static_cast<float>(beyond->Number()),
                             limit->Least, limit->Most));
    else if (field)
      ReadValue(value, *field->Type, field->In(owner));
    else
      Report(value, "there is no such field", true);
    mPath.pop_back();
  }
}

// The field must point to an object of exactly the type described, since each case casts it
// unchecked.
void JsonRecordReader::ReadValue(const JsonValue& value, const FieldType& type, void* field) {
  switch (type.Kind) {
    case FieldKind::Reference:
    case FieldKind::Asset:
      // What a reference or an asset means is left to the caller's function; without one the field
      // stays untouched and nothing is reported.
      if (mOther) mOther(value, type, field);
      return;
    case FieldKind::Bool:
      return ReadBool(value, *static_cast<bool*>(field));
    case FieldKind::Short:
    case FieldKind::Int:
    case FieldKind::Long:
    case FieldKind::Float:
    case FieldKind::Double:
      return ReadNumber(value, type.Kind, field);
    case FieldKind::Text:
      return ReadText(value, *static_cast<std::string*>(field));
    case FieldKind::Enum:
      // Enumerations are read and written through an int, so their fields must have the size of
      // one.
      return ReadEnum(value, type.Enum(), *static_cast<int*>(field));
    case FieldKind::Vector2:
    case FieldKind::Vector3:
    case FieldKind::Vector4:
    case FieldKind::Colour:
    case FieldKind::Rect:
      return ReadFloats(value, type.Kind, static_cast<float*>(field));
    case FieldKind::Quaternion:
      return ReadTurn(value, *static_cast<Quaternion*>(field));
    case FieldKind::Curve:
      return ReadCurve(value, *static_cast<Curve*>(field));
    case FieldKind::Date:
      return ReadDate(value, *static_cast<DateTime*>(field));
    case FieldKind::Record:
      return ReadObject(value, type.Record(), field);
    case FieldKind::List:
    case FieldKind::BoolList:
      return ReadList(value, type, field);
    case FieldKind::Map:
      return ReadMap(value, type, field);
  }
}

void JsonRecordReader::ReadBool(const JsonValue& value, bool& flag) {
  if (!value.As<bool>()) return Expect(value, "true or false");
  flag = *value.As<bool>();
}

void JsonRecordReader::ReadText(const JsonValue& value, std::string& text) {
  // Null empties the text, while any other wrong kind leaves it alone.
  if (value.IsNull()) return text.clear();
  if (!value.As<std::string>()) return Expect(value, "a text");
  text = *value.As<std::string>();
}

void JsonRecordReader::ReadTurn(const JsonValue& value, Quaternion& turn) {
  // Starts from the present angles, so that an object such as {"y": 90} turns one axis and keeps
  // the other two. ReadFloats writes through the address of x, which needs x, y and z in a row.
  Vector3 degrees = ToEuler(turn);
  ReadFloats(value, FieldKind::Vector3, &degrees.x);
  turn = FromEuler(degrees);
}

void JsonRecordReader::ReadDate(const JsonValue& value, DateTime& date) {
  const std::optional<DateTime> read = value.Date();
  if (!read) return Report(value, Format("this is no date; write it as {0}", DateTime::kStored));
  date = *read;
}

void JsonRecordReader::ReadObject(const JsonValue& value, const FieldTable& fields, void* owner) {
  if (const JsonDictPtr* dict = value.As<JsonDictPtr>()) return ReadFields(**dict, fields, owner);
  // Null leaves the record as it is and isn't reported, unlike in ReadList and ReadMap, where it
  // empties the field.
  if (!value.IsNull()) Expect(value, "an object");
}

void JsonRecordReader::ReadNumber(const JsonValue& value, FieldKind kind, void* field) {
  if (!value.IsNumber()) return Expect(value, "a number");
  const double number = value.Number();
  if (kind == FieldKind::Float) {
    *static_cast<float*>(field) = static_cast<float>(number);
    return;
  }
  if (kind == FieldKind::Double) {
    *static_cast<double*>(field) = number;
    return;
  }
  const int64_t* exact = value.As<int64_t>();
  // Powers of two, which a double holds exactly. The upper bound is excluded and the lower one
  // included: a Short takes -32768 to 32767 and refuses 32768.
  const double limit = kind == FieldKind::Short ? 0x1p15 : kind == FieldKind::Int ? 0x1p31 : 0x1p63;
  // A number with a fraction of zero passes: 3.0 is fine for an int, 3.5 is not. NaN fails here
  // too, as it differs from itself.
  if (!exact && number != std::trunc(number)) return Expect(value, "a whole number");
  // Must come before the cast below, because turning a double that is out of range into an integer
  // is undefined.
  if (number >= limit || number < -limit) return Report(value, "this number is too large");
  // A stored int64 is taken directly, since a double can't hold every whole number beyond 2^53.
  const int64_t whole = exact ? *exact : static_cast<int64_t>(number);
  if (kind == FieldKind::Short) *static_cast<int16_t*>(field) = static_cast<int16_t>(whole);
  if (kind == FieldKind::Int) *static_cast<int*>(field) = static_cast<int>(whole);
  if (kind == FieldKind::Long) *static_cast<int64_t*>(field) = whole;
}

void JsonRecordReader::ReadEnum(const JsonValue& value, const EnumInfo& info, int& number) {
  if (const std::string* name = value.As<std::string>()) {
    if (const std::optional<int> found = info.Find(*name)) {
      number = *found;
    } else {
      std::vector<std::string> names;
      for (const auto& [known, at] : info.Values()) names.push_back(known);
      Report(value, Format("{0} has no value \"{1}\", only {2}", info.Name(), *name, Join(names, ", ")));
    }
  } else if (const int* given = value.As<int>()) {
    // A number counts only when the enumeration has a name for it, so the field can't get an
    // unknown value from here.
    if (info.NameOf(*given)) {
      number = *given;
    } else {
      Report(value, Format("{0} has no value {1}", info.Name(), *given));
    }
  } else {
    Expect(value, "a name or a number");
  }
}

// From a list, or from an object that may leave some of them as they are.
void JsonRecordReader::ReadFloats(const JsonValue& value, FieldKind kind, float* floats) {
  const Floats& form = *FloatsOf(kind);
  if (const JsonDictPtr* dict = value.As<JsonDictPtr>()) {
    for (const auto& [name, part] : (*dict)->Keys()) {
      // The length is checked first because only the first letter is looked up; otherwise "xyz"
      // would pass for x.
      const size_t place = name.size() == 1 ? form.Names.find(name[0]) : std::string_view::npos;
      if (place == std::string_view::npos) {
        Report(part, Format("there is no part \"{0}\"", name), true);
      } else {
        ReadNumber(part, FieldKind::Float, floats + place);
      }
    }
    return;
  }
  const JsonListPtr* list = value.As<JsonListPtr>();
  // Anything that isn't a list counts as empty and fails the next check, so the loop below never
  // touches a null list.
  const size_t count = list ? (*list)->Values().size() : 0;
  if (count < form.Least || count > form.Names.size())
    return Report(value, Format("this needs {0} numbers", form.Least));
  // Set before the loop: three numbers give an opaque colour, and a fourth replaces the 1.
  if (kind == FieldKind::Colour) floats[3] = 1;
  for (size_t i = 0; i < count; ++i) ReadNumber((*list)->Values()[i], FieldKind::Float, floats + i);
}

void JsonRecordReader::ReadCurve(const JsonValue& value, Curve& curve) {
  if (value.IsNull()) {
    curve = {};
    return;
  }
  const JsonListPtr* list = value.As<JsonListPtr>();
  if (!list) return Expect(value, "a list of keys");
  // Keys are gathered here and reach the curve only at the end, so a return halfway leaves the old
  // curve whole.
  std::vector<CurveKey> keys;
  std::vector<bool> smooth;
  for (const JsonValue& item : (*list)->Values()) {
    const JsonListPtr* key = item.As<JsonListPtr>();
    const size_t count = key ? (*key)->Values().size() : 0;
    if (count < 2 || count > 4)
      return Report(item, "a key is [time, value], with one or two slopes if you like");
    float numbers[4] = {};
    for (size_t i = 0; i < count; ++i) {
      const JsonValue& number = (*key)->Values()[i];
      // The counterpart of what Exactly writes for an infinite slope. A null time or value goes to
      // ReadNumber, which reports it.
      if (number.IsNull() && i >= 2) {
        numbers[i] = std::numeric_limits<float>::infinity();
      } else {
        ReadNumber(number, FieldKind::Float, numbers + i);
      }
    }
    // A single slope serves both sides of the key: [1, 5, 2] has slope 2 before and after it. With
    // no slope both are 0 until the key is smoothed below.
    keys.push_back({numbers[0], numbers[1], numbers[2], count == 4 ? numbers[3] : numbers[2]});
    // Equal times are allowed, only a step back is refused.
    if (keys.size() > 1 && keys[keys.size() - 2].Time > numbers[0])
      return Report(item, "keys must be in order of time");
    smooth.push_back(count == 2);
  }
  // Waits until all keys are in place, as SmoothKey is given the whole list. Keys that came with
  // slopes keep them.
  for (size_t i = 0; i < keys.size(); ++i)
    if (smooth[i]) Curve::SmoothKey(keys, i);
  curve = Curve(std::move(keys));
}

void JsonRecordReader::ReadList(const JsonValue& value, const FieldType& type, void* list) {
  const JsonListPtr* values = value.As<JsonListPtr>();
  if (!values && !value.IsNull()) return Expect(value, "a list");
  const size_t count = values ? (*values)->Values().size() : 0;
  if (type.Kind == FieldKind::BoolList) {
    auto& flags = *static_cast<std::vector<bool>*>(list);
    // Null gives an empty list, and an element that isn't a truth value stays false.
    flags.assign(count, false);
    for (size_t i = 0; i < count; ++i) {
      // A vector<bool> packs its elements into bits that have no address, so each is read into a
      // real bool first.
      bool flag = false;
      ReadValue((*values)->Values()[i], FieldTypeOf<bool>(), &flag);
      flags[i] = flag;
    }
    return;
  }
  // Shrinking to nothing first makes the elements anew; otherwise fields missing in the JSON would
  // keep values from the old elements.
  type.Resize(list, 0);
  type.Resize(list, count);
  // Asked again because a type may hold fewer than requested. With 5 values and room for 3, the
  // problem is reported and the first 3 are still read.
  const size_t room = type.Size(list);
  if (count > room) Report(value, Format("there is room for {0} only", room));
  for (size_t i = 0; i < std::min(count, room); ++i) {
    mPath.push_back({{}, i});
    ReadValue((*values)->Values()[i], type.Item(), type.At(list, i));
    mPath.pop_back();
  }
}

void JsonRecordReader::ReadMap(const JsonValue& value, const FieldType& type, void* map) {
  const JsonDictPtr* dict = value.As<JsonDictPtr>();
  if (!dict && !value.IsNull()) return Expect(value, "an object");
  // The map is replaced, not merged: old keys go, even when the value is null.
  type.Resize(map, 0);
  if (!dict) return;
  for (const auto& [key, item] : (*dict)->Keys()) {
    mPath.push_back({key, 0});
    ReadValue(item, type.Item(), type.AtKey(map, key));
    mPath.pop_back();
  }
}

// ---- Writing

JsonDict WriteFields(const FieldTable& fields, const void* owner, const JsonWriteOther& other) {
  JsonDict dict;
  for (const FieldInfo& field : fields.Fields()) {
    // Without a function to write them, references and assets are left out of the object
    // altogether, so that reading it back doesn't touch those fields.
    const bool custom = field.Type->Kind == FieldKind::Reference || field.Type->Kind == FieldKind::Asset;
    if (!custom || other) dict.Set(field.Name, WriteField(*field.Type, field.In(owner), other));
  }
  return dict;
}

// The keys are the letters that ReadFloats looks up for a colour, so both must change together.
static JsonDict WriteColour(const Colour& colour) {
  JsonDict parts;
  parts.Set("r", Exactly(colour.R));
  parts.Set("g", Exactly(colour.G));
  parts.Set("b", Exactly(colour.B));
  parts.Set("a", Exactly(colour.A));
  return parts;
}

// Three angles in degrees, the list form that ReadTurn takes.
static JsonValue WriteTurn(const Quaternion& turn) {
  const Vector3 degrees = ToEuler(turn);
  return FloatList(&degrees.x, 3);
}

static JsonList WriteCurve(const Curve& curve) {
  JsonList keys;
  // Reads four floats from Time on, so CurveKey must start with time, value and the two slopes in
  // that order. As both slopes are always written, ReadCurve won't smooth these keys again.
  for (const CurveKey& key : curve.Keys()) keys.Add(FloatList(&key.Time, 4));
  return keys;
}

static JsonList WriteList(const FieldType& type, const void* field, const JsonWriteOther& other) {
  JsonList list;
  if (type.Kind == FieldKind::BoolList)
    for (const bool flag : *static_cast<const std::vector<bool>*>(field)) list.Add(flag);
  else
    for (size_t i = 0; i < type.Size(field); ++i)
      list.Add(WriteField(type.Item(), type.At(const_cast<void*>(field), i), other));
  return list;
}

static JsonDict WriteMap(const FieldType& type, const void* field, const JsonWriteOther& other) {
  JsonDict dict;
  for (const auto& [key, value] : type.Entries(field)) dict.Set(*key, WriteField(type.Item(), value, other));
  return dict;
}

JsonValue WriteField(const FieldType& type, const void* field, const JsonWriteOther& other) {
  switch (type.Kind) {
    case FieldKind::Reference:
    case FieldKind::Asset:
      // Inside a list or a map an element can't be left out as WriteFields does with a field, so
      // null holds its place.
      return other ? other(type, field) : JsonValue();
    case FieldKind::Bool:
      return *static_cast<const bool*>(field);
    case FieldKind::Short:
      return int{*static_cast<const int16_t*>(field)};
    case FieldKind::Int:
    case FieldKind::Enum:
      // Enumerations are written as numbers, which ReadEnum accepts as well as names.
      return *static_cast<const int*>(field);
    case FieldKind::Long:
      return *static_cast<const int64_t*>(field);
    case FieldKind::Float:
      return Exactly(*static_cast<const float*>(field));
    case FieldKind::Double:
      return *static_cast<const double*>(field);
    case FieldKind::Text:
      return *static_cast<const std::string*>(field);
    case FieldKind::Vector2:
    case FieldKind::Vector3:
    case FieldKind::Vector4:
    case FieldKind::Rect:
      // All floats of the kind are written, two for a Vector2 and four for a Rect, so the count
      // suits ReadFloats.
      return FloatList(static_cast<const float*>(field), FloatsOf(type.Kind)->Names.size());
    case FieldKind::Colour:
      return WriteColour(*static_cast<const Colour*>(field));
    case FieldKind::Quaternion:
      return WriteTurn(*static_cast<const Quaternion*>(field));
    case FieldKind::Curve:
      return WriteCurve(*static_cast<const Curve*>(field));
    case FieldKind::Date:
      return static_cast<const DateTime*>(field)->ToString();
    case FieldKind::Record:
      return WriteFields(type.Record(), field, other);
    case FieldKind::List:
    case FieldKind::BoolList:
      return WriteList(type, field, other);
    case FieldKind::Map:
      return WriteMap(type, field, other);
  }
  // Reached only by a kind that has no case above, which is written as null.
  return {};
}
