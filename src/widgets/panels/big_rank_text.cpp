/*
 * Writes a points figure with its sign and, where Room is above 0, scales the text's object down,
 * never up, to fit that width.
 */
#include "widgets/panels/big_rank_text.h"

#include "economy/currency_utils.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"

COMPONENT(BigRankText)

void BigRankText::SetPoints(int points) {
  if (!PointsText) return;
  PointsText->Text = CurrencyUtils::GetRankPointsString(points, true);
  if (Room > 0) PointsText->Owner()->SetLocalScale(Vector3(std::min(1.0f, Room / PointsText->Width())));
}

Vector3 BigRankText::GetPointsTextCentre() const {
  return PointsText->WorldBounds().Centre();
}
