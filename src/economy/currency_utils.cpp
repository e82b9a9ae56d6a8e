/*
 * Builds the texts for cash, gold and rank points out of a symbol, a formatted number and, where
 * wanted, colour codes. The plain methods put the currency's symbol in front of FormatNumber's
 * result; the coloured ones wrap that in ColourCode and switch back to white. GetCostStringBrief
 * joins them into one price.
 */
#include "economy/currency_utils.h"

#include <cstdlib>

#include "profile/player_profile.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"

std::string CurrencyUtils::FormatNumber(int amount, bool canAbbreviate) {
  constexpr int kMillion = 1000000;
  // Negative amounts are below the limit too, so they are written out in full whatever their size.
  if (amount < kMillion || !canAbbreviate) return NumberFormat::Thousands(amount);
  return NumberFormat::ThreeDP(static_cast<float>(amount) / kMillion) +
         LocalisationManager::Translate("TEXT_CASH_MILLIONS_SUFFIX");
}

std::string CurrencyUtils::GetCashString(int cash, bool canAbbreviate) {
  return Vexa_CashSymbol + FormatNumber(cash, canAbbreviate);
}
std::string CurrencyUtils::GetCashStringWithSpace(int cash, bool canAbbreviate) {
  // The brackets are needed: two C strings can't be added, so the space has to join the
  // std::string first.
  return Vexa_CashSymbol + (" " + FormatNumber(cash, canAbbreviate));
}
std::string CurrencyUtils::GetGoldString(int gold, bool canAbbreviate) {
  return Vexa_GoldSymbol + FormatNumber(gold, canAbbreviate);
}
std::string CurrencyUtils::GetGoldStringWithSpace(int gold, bool canAbbreviate) {
  return Vexa_GoldSymbol + (" " + FormatNumber(gold, canAbbreviate));
}

std::string CurrencyUtils::ColourCode(const Colour& colour) {
  return Format("RGBA({0:0.000}, {1:0.000}, {2:0.000}, {3:0.000})", colour.R, colour.G, colour.B, colour.A);
}

std::string CurrencyUtils::GetColouredCashString(int cash) {
  return ColourCode(CashColour) + GetCashString(cash, false) + ColourCode(Colours::White);
}
std::string CurrencyUtils::GetColouredGoldString(int gold) {
  return GetColouredGoldString(GetGoldString(gold, false));
}
std::string CurrencyUtils::GetColouredGoldString(const std::string& text) {
  return ColourCode(GoldColour) + text + ColourCode(Colours::White);
}
std::string CurrencyUtils::GetColouredCurrentGoldString() {
  // Call it only while a profile is active.
  return GetColouredGoldString(PlayerProfile::Active()->GetCurrentGold());
}

std::string CurrencyUtils::GetCostStringBrief(int cashCost, int goldCost) {
  // Prices below 1 count as nothing, so 500 and 0 show the cash alone, without the "and".
  if (cashCost < 1 && goldCost < 1) return LocalisationManager::Translate("TEXT_COST_NOTHING");
  if (cashCost < 1) return GetColouredGoldString(goldCost);
  if (goldCost < 1) return GetColouredCashString(cashCost);
  return GetColouredCashString(cashCost) + " " + LocalisationManager::Translate("TEXT_AND") + " " +
         GetColouredGoldString(goldCost);
}

std::string CurrencyUtils::GetRankPointsString(int rp, bool showSymbol) {
  return NumberFormat::Thousands(rp) + (showSymbol ? std::string(" ") + Vexa_RPSymbol : "");
}
