// What the player has done so far, in figures.
#include "economy/currency_utils.h"
#include "profile/player_profile.h"
#include "screens/profile/stat_box.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen.h"
#include "widgets/texts/time_texts.h"
#include "widgets/tiles/grid.h"
#include "widgets/tiles/grid_cells.h"

// Fills a grid of two columns from the active profile, names on the left and values on the right.
// The helpers turn raw figures into text, and AddStat puts each pair into the next row, so the
// order of the calls is the order on the screen. Without a profile no row is written.
class StatsScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::Stats; }
  void OnActivate(bool alreadyOnStack) override;

 private:
  void AddStat(const std::string& name, const std::string& value);

  Ref<Grid> NiceGrid;

  // The row that AddStat fills next.
  int mRows = 0;

  FIELDS(VexaScreen, NiceGrid)
};
COMPONENT(StatsScreen)

static std::string None() {
  return LocalisationManager::Translate("TEXT_NOT_APPLICABLE_ABBREVIATION");
}
static std::string BestTime(float seconds) {
  // A time of exactly 0 means that there is none yet.
  return seconds == 0 ? None() : SecondsText(seconds);
}
static std::string Duration(int minutes) {
  // Whole minutes are split by division and remainder: 135 become 2 hours and 15 minutes.
  return LocalisationManager::Format("TEXT_UNITS_TIME_HOURS_AND_MINUTES", minutes / 60, minutes % 60);
}
static std::string Distance(float metres) {
  // Zero and negative distances get the abbreviation instead of a figure.
  return metres > 0 ? LocalisationManager::Format("TEXT_STATS_SCREEN_MILES",
                                                  NumberFormat::TwoDP(metres / StatBox::kMetresInMile))
                    : None();
}

void StatsScreen::OnActivate(bool) {
  const PlayerProfile* player = PlayerProfile::Active();
  if (!player) return;
  AddStat("TEXT_STATS_SCREEN_BEST_HALF_MILE_TIME:", BestTime(player->BestOverallHalfMileTime));
  AddStat("TEXT_STATS_SCREEN_BEST_QUARTER_MILE_TIME:", BestTime(player->BestOverallQuarterMileTime));
  AddStat("TEXT_STATS_SCREEN_TOTAL_CASH:", CurrencyUtils::GetColouredCashString(player->CashEarned));
  // Until the first car has been bought the figure is 0, whatever the list of cars holds.
  AddStat("TEXT_STATS_SCREEN_CARS_OWNED:",
          std::to_string(player->HasBoughtFirstCar ? player->CarsOwned.size() : 0));
  AddStat("TEXT_STATS_SCREEN_RACES_WON_VS_ATTEMPTED:",
          Format("{0} / {1}", player->RacesWon, player->RacesEntered));
  AddStat("TEXT_STATS_SCREEN_TIME_SPENT_PLAYING:", Duration(player->TotalPlayTime));
  AddStat("TEXT_STATS_SCREEN_TIME_SPENT_IN_GARAGE:", Duration(player->TotalGarageTime));
  AddStat("TEXT_STATS_SCREEN_TIME_DISTANCE_TRAVELLED:",
          Distance(static_cast<float>(player->TotalDistanceTravelled)));
}

void StatsScreen::AddStat(const std::string& name, const std::string& value) {
  const Ref left = NiceGrid->GetCell(0, mRows), right = NiceGrid->GetCell(1, mRows);
  // If either cell is missing, the pair is dropped and the row isn't used up.
  if (!left || !right) return;
  // The name is a key and is translated here; the value must arrive ready to be shown.
  left->SetText(LocalisationManager::Translate(name));
  left->AlignTextLeft();
  right->SetText(value);
  ++mRows;
}
