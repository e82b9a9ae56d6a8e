// More sums as texts.
// Would be used by screens that show such a sum.
#include "economy/currency_utils.h"

#include "profile/player_profile.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"

std::string CurrencyUtils::GetColouredCurrentCashString() {
  return GetColouredCashString(PlayerProfile::Active()->GetCurrentCash());
}

std::string CurrencyUtils::GetRankPointDeltaString(int rp, bool showSymbol) {
  const char* arrow = rp > 0 ? Vexa_IncrementSymbol : rp < 0 ? Vexa_DecrementSymbol : " ";
  return arrow + GetRankPointsString(std::abs(rp), showSymbol);
}

std::string CurrencyUtils::GetXPString(int xp) {
  return LocalisationManager::Translate("TEXT_HUD_XP_SYMBOL") + NumberFormat::Thousands(xp);
}
