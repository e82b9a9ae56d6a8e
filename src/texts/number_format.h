// Numbers as the player's language writes them.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/text.h"
#include "texts/language.h"

class NumberFormat {
 public:
  static void SetLanguage(ISO6391 language);  // NONE changes nothing
  static const NumberStyle& Current();

  // Patterns are those of FormatValue::ToString: "0.00", "#,0", "n1"...
  static std::string Float(std::string_view pattern, float number);
  static std::string Int(std::string_view pattern, int number);
  static std::string OneDP(float number) { return Float("0.0", number); }
  static std::string TwoDP(float number) { return Float("0.00", number); }
  static std::string ThreeDP(float number) { return Float("0.000", number); }
  static std::string Thousands(int number) { return Int("#,0", number); }
};
