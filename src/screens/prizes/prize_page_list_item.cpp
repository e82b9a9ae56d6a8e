/*
 * Fills a gallery page with up to three tiles and passes their taps on as taps of the page. Each
 * tile sets its texts at once, while its photo arrives through SetupCar. Tiles without a car are
 * placed but never set up, so their key stays empty.
 */
#include "screens/prizes/prize_page_list_item.h"

#include "cars/car_database.h"
#include "engine/kit/button.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "screens/prizes/photos/blockeriser.h"
#include "texts/localisation_manager.h"
#include "widgets/panels/car_stats_elem.h"

COMPONENT(SinglePrizeListItem)
COMPONENT(PrizePageListItem)

void SinglePrizeListItem::Setup(const std::string& carKey) {
  mCarKey = carKey;
  Tile->SetActive(true);
  EmptyPlace->SetActive(false);
  CarName->Text = CarDatabase::Instance().GetCarNiceName(carKey);
  LocalisationManager::AdjustText(*CarName, ourBlockeriser->Width);
  PPElem->Set(CarDatabase::Instance().GetCar(carKey)->BaseCarTier, "?");
  // Must be set before the picture is requested, as SetupCar hands this count to the photo. Four
  // pieces show as 4/10 and a bar at 0.4.
  PiecesUncovered = static_cast<int>(Player().GetPiecesOfMultiplayerCarWon(carKey).size());
  PiecesText->Text = Format("{0}/{1}", PiecesUncovered, CarPiece::kCount);
  ProgressBar->OwnMaterial()->SetFloat("_Progress", static_cast<float>(PiecesUncovered) / CarPiece::kCount);
  Blockeriser::PictureOf(carKey).Send({this, &SinglePrizeListItem::SetupCar});
}

void SinglePrizeListItem::SetupCar(Asset<Texture> carTexture) {
  ourBlockeriser->PiecesEarned = PiecesUncovered;
  ourBlockeriser->SetUp(carTexture);
}

void SinglePrizeListItem::SetHighlighted(bool highlighted) {
  Highlight->SetShown(highlighted);
}

bool SinglePrizeListItem::IsUnderMouse() const {
  return HitBox->State() == ButtonState::Over;
}

// ---- The page

void PrizePageListItem::Create(std::span<const std::string> carNames, Vector2 pageSize) {
  constexpr float kPadding = 0.06f;
  _ignoreThePressLock = true;
  const float width = pageSize.x / NUM_PRIZES_ON_PAGE - 4 * kPadding;
  // On a page 6 wide a tile gets 1.76, the gap is 0.18, and the centres lie at -1.94, 0 and 1.94.
  const float gap = (pageSize.x - NUM_PRIZES_ON_PAGE * width) / (NUM_PRIZES_ON_PAGE + 1);
  for (size_t i = 0; i < NUM_PRIZES_ON_PAGE; ++i) {
    SinglePrizeListItem& prize = *GetPrizeItem(i);
    prize.Owner()->SetLocalPosition(RoundTo((static_cast<float>(i) - 1) * (width + gap), 2), 0, 0);
    prize.Owner()->SetLocalScale({Vector2(std::min(width / TileWidth, 1.15f)), 1});
    if (i >= carNames.size()) continue;
    prize.Setup(carNames[i]);
    prize.Tap.Add(this, &PrizePageListItem::OnChildTap);
  }
}

void PrizePageListItem::OnChildTap(SinglePrizeListItem* prize) {
  // Held only while the event runs. If it stayed set, a later key press would open this tile
  // instead of the highlighted one.
  mTapped = prize;
  InvokeTapEvent();
  mTapped = nullptr;
}
