/*
 * Checks the texts that amounts of cash, gold, rank points and experience are turned into, and the
 * colours that stand for the tiers of cars.
 */
#include "economy/currency_utils.h"
#include "support/test_game.h"
#include "texts/localisation_manager.h"
#include "widgets/panels/ui_colours.h"

#include <gmock/gmock.h>

using C = CurrencyUtils;

TEST(Currencies, AreWrittenWithTheirSigns) {
  TestGame game;
  LocalisationManager::OnAssetSystemLoad();
  // For cash, true shortens amounts from a million on to three decimals, so 2345678 is rounded to
  // 2.346M, while 999999 is still written out.
  const std::pair<std::string, std::string> cases[] = {
      {C::GetCashString(999999, true), "Ⓢ999,999"},
      {C::GetCashString(1500000, true), "Ⓢ1.500M"},
      {C::GetCashString(1500000, false), "Ⓢ1,500,000"},
      {C::GetCashString(2345678, true), "Ⓢ2.346M"},
      {C::GetGoldStringWithSpace(5, true), "✪ 5"},
      {C::GetCostStringBrief(0, 0), "nothing"},
      {C::GetCostStringBrief(500, 0), C::GetColouredCashString(500)},
      {C::GetCostStringBrief(0, 5), C::GetColouredGoldString(5)},
      {C::GetCostStringBrief(500, 5), C::GetColouredCashString(500) + " and " + C::GetColouredGoldString(5)},
      {C::GetColouredCashString(500), "RGBA(0.706, 0.859, 0.980, 1.000)Ⓢ500RGBA(1.000, 1.000, 1.000, 1.000)"},
      {C::GetRankPointDeltaString(-25, true), "▼25 Ⓡ"},
      {C::GetRankPointDeltaString(0, false), " 0"},
      {C::GetXPString(1200), "XP\u00A01,200"},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST(Currencies, EachTierHasItsColour) {
  TestGame game;
  EXPECT_EQ(UIColours::GetMainTierColour(eCarTier::TIER_3), Colour(0, 0.6367f, 0.9062f));
  // Numbers that belong to no tier, above or below, get BadColour.
  EXPECT_EQ(UIColours::GetMainTierColour(5), UIColours::BadColour);
  EXPECT_EQ(UIColours::GetMainTierColour(-1), UIColours::BadColour);

  // The first table of a scene counts.
  for (const int forced : {2, 0}) {
    // The object stays inactive until the field is set, so the component has its forced tier by
    // the time it wakes. The second one, with 0, must not replace the 2 of the first.
    auto* object = new SceneObject("Colours");
    object->SetActive(false);
    *static_cast<int*>(object->Add<UIColours>()->Field("ForceProfileTierColour")) = forced;
    object->SetActive(true);
  }
  EXPECT_EQ(UIColours::GetProfileTierColour(0), UIColours::GetMainTierColour(2));
}
