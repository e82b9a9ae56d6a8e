/*
 * Turns lists of enumerators and fields, spelled as in the source, into tables that can be
 * searched. EnumInfo numbers its items by the language's own counting rule. A FieldVisitor pairs
 * each Add with the next name in its list, and the Collector stores that name with the field's
 * type and offset.
 */
#include "engine/base/reflect.h"

#include <charconv>

#include "engine/base/text.h"

namespace {

// Takes the next item off a list as it was written in the source, without the blanks around it.
std::string_view NextItem(std::string_view& list) {
  const size_t comma = list.find(',');
  const std::string_view item = Trim(list.substr(0, comma));
  list = comma == std::string_view::npos ? std::string_view() : list.substr(comma + 1);
  return item;
}

}  // namespace

EnumInfo::EnumInfo(const char* name, const char* enumerators) : mName(name) {
  std::string_view rest = enumerators;
  int next = 0;
  while (!rest.empty()) {
    std::string_view item = NextItem(rest);
    // Blanks after a last comma would otherwise become an enumerator without a name.
    if (item.empty()) continue;
    const size_t equals = item.find('=');
    if (equals != std::string_view::npos) {
      std::string_view number = Trim(item.substr(equals + 1));
      const bool hexadecimal = number.starts_with("0x");
      if (hexadecimal) number.remove_prefix(2);
      // Parses straight into next, so later items count on from it: "A, B = 5, C" gives 0, 5, 6.
      // Anything left over, as in "1 << 2", throws.
      const auto result =
          std::from_chars(number.data(), number.data() + number.size(), next, hexadecimal ? 16 : 10);
      if (result.ec != std::errc() || result.ptr != number.data() + number.size())
        throw std::logic_error(std::string(name) + ": give enumerators plain numbers, not '" +
                               std::string(number) + "'");
      item = Trim(item.substr(0, equals));
    }
    mValues.push_back({std::string(item), next});
    // One more than the largest int would overflow.
    if (next < std::numeric_limits<int>::max()) ++next;
  }
}

const std::string* EnumInfo::NameOf(int number) const {
  // Of several names for one number, the first listed wins.
  for (const Value& value : mValues)
    if (value.Number == number) return &value.Name;
  return nullptr;
}

std::optional<int> EnumInfo::Find(std::string_view name) const {
  for (const Value& value : mValues)
    if (value.Name == name) return value.Number;
  return std::nullopt;
}

void FieldVisitor::Add(const FieldType& type, void* field) {
  // Names are matched by position alone, so fields must be added in the order of the list.
  Visit(NextItem(mNames), type, field);
}

void FieldTable::Collector::Visit(std::string_view name, const FieldType& type, void* field) {
  // An offset from the object's start lets the table serve other objects of the type. The
  // FieldType is kept by address and must outlive the table.
  mTable.mFields.push_back(
      {std::string(name), &type, static_cast<size_t>(static_cast<char*>(field) - mStart)});
}

// From the end: a field of the derived type hides one of the same name in its base.
const FieldInfo* FieldTable::Find(std::string_view name) const {
  for (auto field = mFields.rbegin(); field != mFields.rend(); ++field)
    if (field->Name == name) return &*field;
  return nullptr;
}
