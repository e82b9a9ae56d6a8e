// The player's best times in each tier, and what he has earned.
#include "cars/car_info.h"
#include "engine/kit/text_sprite.h"
#include "screens/profile/card_page_screen.h"
#include "screens/profile/stat_box.h"
#include "social/game_platform/desktop_games.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/ui_colours.h"
#include "widgets/texts/time_texts.h"

class OwnRecordsScreen : public CardPageScreen {
 public:
  ScreenKey ID() const override { return ScreenID::OwnRecords; }

 private:
  void AddCards() override;

  Asset<Template> Card;

  FIELDS(CardPageScreen, Card)
};
COMPONENT(OwnRecordsScreen)

static std::string Best(Leaderboard board) {
  const auto& scores = DesktopGames::Kept().Scores;
  const auto found = scores.find(board.EntryName());
  if (found == scores.end()) return LocalisationManager::Translate("TEXT_NOT_APPLICABLE_ABBREVIATION");
  return board.HigherIsBetter() ? NumberFormat::Thousands(found->second)
                                : SecondsText(static_cast<float>(found->second) / 1000);
}

void OwnRecordsScreen::AddCards() {
  using enum Leaderboards::Entries;
  const Colour blue = UIColours::GetProfileTierColour(eCarTier::TIER_3);
  const auto add = [this](Leaderboard board, const char* name, const char* icon, const Colour& colour) {
    return AddCard(Card)->Get<StatBox>()->Show(LocalisationManager::Translate(name), Best(board), icon,
                                               colour);
  };
  add(OverallEarnings, "TEXT_STATS_SCREEN_TOTAL_CASH", "CashIcon", blue);
  add(OverallTime, "TEXT_RECORDS_ALL_TIERS", "TotalTimeIcon", blue);
  for (int i = 0; i < static_cast<int>(eCarTier::MAX_CAR_TIERS); ++i)
    for (const bool isHalfMile : {false, true}) {
      const auto tier = static_cast<eCarTier>(i);
      const Ref sign = add(Leaderboards::GetLeaderboardForRace(tier, isHalfMile),
                           isHalfMile ? "TEXT_HALF_MILE_BEST" : "TEXT_QUARTER_MILE_BEST", "TierIcon",
                           UIColours::GetProfileTierColour(tier));
      sign->Get<TextSprite>()->Text = CarInfo::TierStringShort(tier, true);
    }
}
