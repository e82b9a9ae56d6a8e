/*
 * Keeps one table from the address of a field's description to its limits, filled by the
 * constructor of FieldLimits and read through Of, and searches JSON values for a number outside
 * such limits.
 */
#include "engine/base/field_limits.h"

#include "engine/base/text.h"

namespace {

std::map<const FieldInfo*, FieldLimit>& All() {
  // Made at its first use, since LIMITS objects in other source files may be constructed before
  // any global here.
  static std::map<const FieldInfo*, FieldLimit> limits;
  return limits;
}

}  // namespace

FieldLimits::FieldLimits(const FieldTable& record, std::initializer_list<FieldLimit> limits) {
  for (const FieldLimit& limit : limits)
    for (const std::string& name : Split(limit.Fields, " ")) {
      const FieldInfo* field = record.Find(name);
      if (!field) throw std::logic_error("there are limits for " + name + ", which is no field");
      // A field that is named twice keeps its first limits.
      All().emplace(field, limit);
    }
}

const FieldLimit* FieldLimits::Of(const FieldInfo& field) {
  const auto found = All().find(&field);
  return found == All().end() ? nullptr : &found->second;
}

const JsonValue* FieldLimits::FindBeyond(const FieldLimit& limit, const JsonValue& value, bool isCurve) {
  // Narrowed to the type of the limits, so that 0.1 held as a double doesn't count as less than a
  // Least of 0.1f.
  const auto number = static_cast<float>(value.Number());
  if (value.IsNumber()) return number < limit.Least || number > limit.Most ? &value : nullptr;
  const JsonValue* beyond = nullptr;
  if (const JsonDictPtr* dict = value.As<JsonDictPtr>())
    for (const auto& [key, each] : (*dict)->Keys())
      if (!beyond) beyond = FindBeyond(limit, each, isCurve);
  if (const JsonListPtr* list = value.As<JsonListPtr>())
    for (size_t i = 0; i < (*list)->Values().size() && !beyond; ++i)
      if (const JsonValue& each = (*list)->Values()[i]; !(isCurve && each.IsNumber() && i >= 2))
        beyond = FindBeyond(limit, each, isCurve);
  return beyond;
}
