// Enumeration values from the texts of records and messages.
// Would be used by whoever reads names that may be written in any case, or flags.
#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/base/reflect.h"
#include "engine/base/text.h"

class EnumHelper {
 public:
  // From an exact name or a number; anything else throws std::invalid_argument.
  template <class E>
  static E FromString(std::string_view text) {
    if (const std::optional<E> value = EnumFromName<E>(text)) return *value;
    if (const std::optional<int> number = ParseInt(text)) return static_cast<E>(*number);
    throw std::invalid_argument(std::string(InfoOf(E{}).Name()) + " has no value \"" + std::string(text) +
                                "\"");
  }

  // Only from an exact name; otherwise false and the value 0.
  template <class E>
  static bool TryParse(std::string_view text, E& value) {
    const std::optional<E> found = EnumFromName<E>(text);
    value = found.value_or(static_cast<E>(0));
    return found.has_value();
  }

  // Also from a number, and from a name in any letter case if you like.
  template <class E>
  static bool TryParse(std::string_view text, bool ignoreCase, E& value) {
    std::optional<int> number = ParseInt(text);
    for (const EnumInfo::Value& known : EnumValues<E>())
      if (ignoreCase ? EqualsIgnoringCase(known.Name, text) : known.Name == text) number = known.Number;
    value = static_cast<E>(number.value_or(0));
    return number.has_value();
  }

  template <class E>
  static bool HasFlag(E flags, E value) {
    return (static_cast<int>(flags) & static_cast<int>(value)) == static_cast<int>(value);
  }
};
