#include "engine/base/json_record.h"

#include <charconv>
#include <cmath>
#include <limits>

#include "engine/base/curve.h"
#include "engine/base/text.h"

namespace {

// Types that are a few floats in a row, and what the object form calls them.
struct Floats {
  FieldKind Kind;
  std::string_view Names;
  size_t Least;  // how many must be given
};
constexpr Floats kFloats[] = {{FieldKind::Vector2, "xy", 2},
                              {FieldKind::Vector3, "xyz", 3},
                              {FieldKind::Vector4, "xyzw", 4},
                              {FieldKind::Colour, "rgba", 3},
                              {FieldKind::Rect, "xywh", 4}};

const Floats* FloatsOf(FieldKind kind) {
  for (const Floats& floats : kFloats)
    if (floats.Kind == kind) return &floats;
  return nullptr;
}

// A float as the shortest number that reads back as the same float: 0.1, not 0.10000000149. JSON has no
// infinity.
JsonValue Exactly(float value) {
  if (!std::isfinite(value)) return {};
  char digits[32];
  const char* end = std::to_chars(digits, std::end(digits), value).ptr;
  auto exact = static_cast<double>(value);
  std::from_chars(digits, end, exact);
  return exact;
}

JsonList FloatList(const float* floats, size_t count) {
  JsonList list;
  for (size_t i = 0; i < count; ++i) list.Add(Exactly(floats[i]));
  return list;
}

}  // namespace

// ---- Reading

void JsonRecordReader::Report(const JsonValue& value, const std::string& text, bool unknownField) {
  if (!mProblems) return;
  std::string path;
  for (const Step& step : mPath) {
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
    mPath.push_back({key, 0});
    if (const FieldInfo* field = fields.Find(key)) {
      ReadValue(value, *field->Type, field->In(owner));
    } else {
      Report(value, "there is no such field", true);
    }
    mPath.pop_back();
  }
}

void JsonRecordReader::ReadValue(const JsonValue& value, const FieldType& type, void* field) {
  switch (type.Kind) {
    case FieldKind::Reference:
    case FieldKind::Asset:
      if (mOther) mOther(value, type, field);
      return;
    case FieldKind::Bool:
      if (const bool* flag = value.As<bool>()) {
        *static_cast<bool*>(field) = *flag;
      } else {
        Expect(value, "true or false");
      }
      return;
    case FieldKind::Short:
    case FieldKind::Int:
    case FieldKind::Long:
    case FieldKind::Float:
    case FieldKind::Double:
      ReadNumber(value, type.Kind, field);
      return;
    case FieldKind::Text:
      if (const std::string* text = value.As<std::string>()) {
        *static_cast<std::string*>(field) = *text;
      } else if (value.IsNull()) {
        static_cast<std::string*>(field)->clear();
      } else {
        Expect(value, "a text");
      }
      return;
    case FieldKind::Enum:
      ReadEnum(value, type.Enum(), *static_cast<int*>(field));
      return;
    case FieldKind::Vector2:
    case FieldKind::Vector3:
    case FieldKind::Vector4:
    case FieldKind::Colour:
    case FieldKind::Rect:
      ReadFloats(value, type.Kind, static_cast<float*>(field));
      return;
    case FieldKind::Quaternion: {
      Vector3 degrees = ToEuler(*static_cast<Quaternion*>(field));
      ReadFloats(value, FieldKind::Vector3, &degrees.x);
      *static_cast<Quaternion*>(field) = FromEuler(degrees);
      return;
    }
    case FieldKind::Curve:
      ReadCurve(value, *static_cast<Curve*>(field));
      return;
    case FieldKind::Date:
      if (const std::optional<DateTime> date = value.Date()) {
        *static_cast<DateTime*>(field) = *date;
      } else {
        Report(value, Format("this is no date; write it as {0}", DateTime::kStored));
      }
      return;
    case FieldKind::Record:
      if (const JsonDictPtr* dict = value.As<JsonDictPtr>()) {
        ReadFields(**dict, type.Record(), field);
      } else if (!value.IsNull()) {
        Expect(value, "an object");
      }
      return;
    case FieldKind::List:
    case FieldKind::BoolList:
      ReadList(value, type, field);
      return;
    case FieldKind::Map:
      ReadMap(value, type, field);
      return;
  }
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
  const double limit = kind == FieldKind::Short ? 0x1p15 : kind == FieldKind::Int ? 0x1p31 : 0x1p63;
  if (!exact && number != std::trunc(number)) return Expect(value, "a whole number");
  if (number >= limit || number < -limit) return Report(value, "this number is too large");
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
      Report(value, Format("{0} has no value \"{1}\"", info.Name(), *name));
    }
  } else if (const int* given = value.As<int>()) {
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
  const size_t count = list ? (*list)->Values().size() : 0;
  if (count < form.Least || count > form.Names.size())
    return Report(value, Format("this needs {0} numbers", form.Least));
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
      if (number.IsNull() && i >= 2) {
        numbers[i] = std::numeric_limits<float>::infinity();
      } else {
        ReadNumber(number, FieldKind::Float, numbers + i);
      }
    }
    keys.push_back({numbers[0], numbers[1], numbers[2], count == 4 ? numbers[3] : numbers[2]});
    if (keys.size() > 1 && keys[keys.size() - 2].Time > numbers[0])
      return Report(item, "keys must be in order of time");
    smooth.push_back(count == 2);
  }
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
    flags.assign(count, false);
    for (size_t i = 0; i < count; ++i) {
      bool flag = false;
      ReadValue((*values)->Values()[i], FieldTypeOf<bool>(), &flag);
      flags[i] = flag;
    }
    return;
  }
  type.Resize(list, 0);
  type.Resize(list, count);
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
    const bool custom = field.Type->Kind == FieldKind::Reference || field.Type->Kind == FieldKind::Asset;
    if (!custom || other) dict.Set(field.Name, WriteField(*field.Type, field.In(owner), other));
  }
  return dict;
}

JsonValue WriteField(const FieldType& type, const void* field, const JsonWriteOther& other) {
  switch (type.Kind) {
    case FieldKind::Reference:
    case FieldKind::Asset:
      return other ? other(type, field) : JsonValue();
    case FieldKind::Bool:
      return *static_cast<const bool*>(field);
    case FieldKind::Short:
      return int{*static_cast<const int16_t*>(field)};
    case FieldKind::Int:
      return *static_cast<const int*>(field);
    case FieldKind::Long:
      return *static_cast<const int64_t*>(field);
    case FieldKind::Float:
      return Exactly(*static_cast<const float*>(field));
    case FieldKind::Double:
      return *static_cast<const double*>(field);
    case FieldKind::Text:
      return *static_cast<const std::string*>(field);
    case FieldKind::Enum:
      return *static_cast<const int*>(field);
    case FieldKind::Vector2:
    case FieldKind::Vector3:
    case FieldKind::Vector4:
    case FieldKind::Rect:
      return FloatList(static_cast<const float*>(field), FloatsOf(type.Kind)->Names.size());
    case FieldKind::Colour: {
      const auto& colour = *static_cast<const Colour*>(field);
      JsonDict parts;
      parts.Set("r", Exactly(colour.R));
      parts.Set("g", Exactly(colour.G));
      parts.Set("b", Exactly(colour.B));
      parts.Set("a", Exactly(colour.A));
      return parts;
    }
    case FieldKind::Quaternion: {
      const Vector3 degrees = ToEuler(*static_cast<const Quaternion*>(field));
      return FloatList(&degrees.x, 3);
    }
    case FieldKind::Curve: {
      JsonList keys;
      for (const CurveKey& key : static_cast<const Curve*>(field)->Keys()) keys.Add(FloatList(&key.Time, 4));
      return keys;
    }
    case FieldKind::Date:
      return static_cast<const DateTime*>(field)->ToString();
    case FieldKind::Record:
      return WriteFields(type.Record(), field, other);
    case FieldKind::BoolList: {
      JsonList list;
      for (const bool flag : *static_cast<const std::vector<bool>*>(field)) list.Add(flag);
      return list;
    }
    case FieldKind::List: {
      JsonList list;
      for (size_t i = 0; i < type.Size(field); ++i)
        list.Add(WriteField(type.Item(), type.At(const_cast<void*>(field), i), other));
      return list;
    }
    case FieldKind::Map: {
      JsonDict dict;
      for (const auto& [key, value] : type.Entries(field))
        dict.Set(*key, WriteField(type.Item(), value, other));
      return dict;
    }
  }
  return {};
}
