// Money, respect points and experience as texts, with their signs and colours.
//
//   Price->Text = CurrencyUtils::GetCostStringBrief(cash, gold);   // "Ⓢ500 and ✪5", coloured
#pragma once

#include <string>
#include <string_view>

#include "engine/base/colour.h"

class CurrencyUtils {
 public:
  static constexpr const char* Vexa_CashSymbol = "Ⓢ";
  static constexpr const char* Vexa_GoldSymbol = "✪";
  static constexpr const char* Vexa_RPSymbol = "Ⓡ";
  static constexpr const char* Vexa_IncrementSymbol = "▲";
  static constexpr const char* Vexa_DecrementSymbol = "▼";
  static constexpr float TimePerDigitOfValueAnimation = 0.3f;  // seconds, for a value that counts up
  static constexpr Colour CashColour{0.706f, 0.859f, 0.98f};
  static constexpr Colour GoldColour{1, 0.83f, 0.3f};

  // From a million on, and where that is allowed: "1.500M".
  static std::string FormatNumber(int amount, bool canAbbreviate);
  static std::string GetCashString(int cash, bool canAbbreviate);
  static std::string GetCashStringWithSpace(int cash, bool canAbbreviate);
  static std::string GetGoldString(int gold, bool canAbbreviate);
  static std::string GetGoldStringWithSpace(int gold, bool canAbbreviate);

  // In the currency's colour; what follows in the same text is white.
  static std::string GetColouredCashString(int cash);
  static std::string GetColouredGoldString(int gold);
  static std::string GetColouredGoldString(const std::string& text);
  static std::string GetColouredCurrentCashString();  // what the player has
  static std::string GetColouredCurrentGoldString();
  static std::string GetCostStringBrief(int cashCost, int goldCost);

  static std::string GetRankPointsString(int rp, bool showSymbol);
  static std::string GetRankPointDeltaString(int rp, bool showSymbol);  // with an arrow up or down
  static std::string GetXPString(int xp);

  static std::string ColourCode(const Colour& colour);  // colours the text behind it
};
