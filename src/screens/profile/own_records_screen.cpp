// The player's best times in each tier, and what he has earned.
#include "cars/car_info.h"
#include "engine/kit/text_sprite.h"
#include "screens/profile/card_page_screen.h"
#include "screens/profile/stat_box.h"
#include "social/desktop_games.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"
#include "ui/stack/screens/home_screens.h"
#include "widgets/panels/ui_colours.h"
#include "widgets/texts/time_texts.h"

// Every board gets its card, with or without a score, so the page has the same layout for
// everyone. Scores come from what DesktopGames keeps, by the board's entry name.
class OwnRecordsScreen : public CardPageScreen {
 public:
  ScreenKey ID() const override { return ScreenID::OwnRecords; }

 private:
  void AddCards() override;
  Ref<SceneObject> AddRecord(Leaderboard board, const char* name, const char* sign, const Colour& colour);

  Asset<Template> Card;

  FIELDS(CardPageScreen, Card)
};
COMPONENT(OwnRecordsScreen)

void OwnRecordsScreen::AddCards() {
  using enum Leaderboards::Entries;
  // The two cards that belong to no tier borrow the third tier's colour.
  const Colour blue = UIColours::GetProfileTierColour(eCarTier::TIER_3);
  AddRecord(OverallEarnings, "TEXT_STATS_SCREEN_TOTAL_CASH", "CashIcon", blue);
  AddRecord(OverallTime, "TEXT_RECORDS_OVERALL_TIME", "TotalTimeIcon", blue);
  // Cards fall two to a row. The two above fill the first, so each tier has a row of its own, with
  // the quarter mile on the left and the half mile on the right. A single card added before this
  // loop would split the pairs.
  for (int i = 0; i < static_cast<int>(eCarTier::MAX_CAR_TIERS); ++i)
    for (const bool isHalfMile : {false, true}) {
      const auto tier = static_cast<eCarTier>(i);
      const Ref sign = AddRecord(Leaderboards::GetLeaderboardForRace(tier, isHalfMile),
                                 isHalfMile ? "TEXT_HALF_MILE_BEST" : "TEXT_QUARTER_MILE_BEST", "TierIcon",
                                 UIColours::GetProfileTierColour(tier));
      // AddRecord returns the sign that it built, and the tier's sign needs its label written in
      // afterwards.
      sign->Get<TextSprite>()->Text = CarInfo::TierStringShort(tier, true);
    }
}

// Boards where more is better hold plain amounts. The others hold times in thousandths of a
// second, so 12345 is shown as 12.345 seconds.
static std::string ScoreText(Leaderboard board, int score) {
  return board.HigherIsBetter() ? NumberFormat::Thousands(score)
                                : SecondsText(static_cast<float>(score) / 1000);
}

// What he has never driven stays in the dark.
Ref<SceneObject> OwnRecordsScreen::AddRecord(Leaderboard board, const char* name, const char* sign,
                                             const Colour& colour) {
  constexpr float kDark = 0.4f;
  const auto& scores = DesktopGames::Kept().Scores;
  const auto kept = scores.find(board.EntryName());
  const std::string score = kept == scores.end()
                                ? LocalisationManager::Translate("TEXT_NOT_APPLICABLE_ABBREVIATION")
                                : ScoreText(board, kept->second);
  SceneObject* card = AddCard(Card);
  // Show builds the sign, so it has to run before the dimming below, which would otherwise miss
  // it.
  const Ref built = card->Get<StatBox>()->Show(LocalisationManager::Translate(name), score, sign, colour);
  // Multiplying keeps the pieces' relation to each other: alpha 1 becomes 0.4 and 0.5 becomes 0.2.
  // The card's own piece is passed over and stays as bright as the rest of the page.
  if (kept == scores.end())
    for (UiPiece* piece : card->GetAllBelow<UiPiece>())
      if (piece->Owner() != card) piece->Tint.A *= kDark;
  return built;
}
