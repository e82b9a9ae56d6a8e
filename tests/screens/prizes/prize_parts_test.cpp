/*
 * Checks four small parts around the prizes against tables of expected values: the torn edges of
 * photo pieces, the price of a pack, the dates in a profile and the cards in a prize row. The
 * first three are plain calculations and need no game; the row is built from its template in a
 * TestGame.
 */
#include "engine/kit/sprite.h"
#include "engine/object/template.h"
#include "screens/prizes/photos/car_piece.h"
#include "screens/prizes/sports_pack_screen.h"
#include "screens/spare/prize_cards.h"
#include "support/test_game.h"
#include "widgets/popups/pop_up_restore.h"

namespace {

TEST(CarPieces, AreTornWhereTheyMeetAnEmptyCell) {
  using enum CarPiece::Tear;
  // Pieces fill the grid column by column, two in each: with 4 shown, 2 and 3 are torn on the
  // right, where the third column is empty. Arriving pieces, numbered on from the shown ones, are
  // also torn towards those, so 2 has Left when it arrives.
  const struct {
    int Shown, Arriving;
    std::map<int, unsigned> Tears;
  } cases[] = {
      {0, 0, {}},
      {10, 0, {}},
      {1, 0, {{0, Right | Bottom | BottomRight}}},
      {4, 0, {{2, Right}, {3, Right}}},
      {5, 0, {{3, InnerCornerUpperRight}, {4, Right | BottomRight}}},
      {9, 0, {{7, InnerCornerUpperRight}}},
      {0, 1, {{0, Right | Bottom | BottomRight}}},
      {2, 1, {{0, Right}, {1, Right}, {2, Left | Right | Bottom | BottomLeft | BottomRight}}},
      {3,
       1,
       {{1, InnerCornerUpperRight}, {2, Right | BottomRight}, {3, Left | Right | Top | TopLeft | TopRight}}},
      {7,
       3,
       {{5, InnerCornerUpperRight},
        {6, Right | BottomRight},
        {7, Left | TopLeft},
        {8, InnerCornerLowerLeft}}},
  };
  // A copy of the case, as tears[piece] adds a 0 for a piece that isn't in the map.
  for (auto [shown, arriving, tears] : cases)
    for (int piece = 0; piece < CarPiece::kCount; ++piece)
      EXPECT_EQ(CarPiece::TearsOf(piece, shown, arriving), tears[piece])
          << piece << " of " << shown << " and " << arriving;
}

TEST(SportsPack, CostsNineTenthsOfTheDifferenceAndNeverPaysOut) {
  // 300 against 200 costs 90, nine tenths of 100, and saves 300 - 90. For 301 it would be 90.9,
  // which becomes 91; below the normal price the cost stops at 0.
  for (const auto [loved, normal, cost, saving] :
       {std::array{300, 200, 90, 210}, std::array{301, 200, 91, 210}, std::array{150, 200, 0, 150}}) {
    EXPECT_EQ(SportsPackScreen::OfferFor(loved, normal).Cost, cost);
    EXPECT_EQ(SportsPackScreen::OfferFor(loved, normal).Saving, saving);
  }
}

TEST(ProfileDescriptions, WriteDatesAsTheLocaleDoes) {
  // The 25th can't be a month, so a wrong order shows.
  const DateTime date(2026, 3, 25);
  EXPECT_EQ(ProfileDescription::ShortDate(date, "de_DE"), "25.03.2026");
  EXPECT_EQ(ProfileDescription::ShortDate(date, "en_GB"), "25/03/2026");
  EXPECT_EQ(ProfileDescription::ShortDate(date, "en_US"), "03/25/2026");
  EXPECT_EQ(ProfileDescription::ShortDate(date, "xx"), "03/25/2026");
}

TEST(PrizeRows, ShowTheCardsThatAreStillToBeHad) {
  using enum PrizeEntry::eState;
  TestGame game;
  const Ref row = BuildTemplate("Prizes/PrizeEntry")->Get<PrizeEntry>();
  for (const auto [state, cards, isLit] : {std::tuple{WonAlready, 0, true}, std::tuple{Winning, 2, true},
                                           std::tuple{ToWin, 2, false}, std::tuple{Inactive, 0, false}}) {
    row->Setup(state, 900, 2);
    row->Anim_Initialize();
    // Puts the row at the end of its animation, as a card is counted below only at full alpha.
    row->Anim_Finish();
    int seen = 0;
    for (const Sprite* card : row->Owner()->FindBelow("Cards")->GetAllBelow<Sprite>())
      seen += card->IsShown() && card->Tint.A == 1;
    EXPECT_EQ(seen, cards) << EnumName(state);
    EXPECT_EQ(row->Owner()->FindBelow("MidSpriteOn")->Get<Sprite>()->Tint.A, isLit ? 1 : 0)
        << EnumName(state);
  }
}

}  // namespace
