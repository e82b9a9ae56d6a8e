/*
 * Lays out a car's photo as a grid of pieces and keeps count of which are earned and which still
 * wait to be revealed. SetUpPrizePhoto asks for the picture, and its arrival fills the counts and
 * the price and builds the pieces. The clips then call the Anim_ methods: new pieces fly in, the
 * profile's count of waiting pieces is cleared, and a complete car gets its own clip.
 */
#include "screens/prizes/photos/blockeriser.h"

#include "core/scene/animation_utils.h"
#include "economy/prize_car_price.h"
#include "engine/base/lists.h"
#include "engine/draw/clips/animation.h"
#include "engine/draw/shading/shader.h"
#include "engine/object/template.h"
#include "platform/detail_allowed.h"
#include "ui/timelines/tween.h"

COMPONENT(Blockeriser)

// ---- Building it

CarImageRequest Blockeriser::PictureOf(const std::string& carID) {
  return CarImageRequest::OfModel(
      carID, true, {CarSnapshotType::PrizeCar, IsDetailAllowed(EnvShaderLOD::High) ? 1024 : 512});
}

void Blockeriser::SetUpPrizePhoto(const std::string& carID) {
  PrizeCarID = carID;
  PictureOf(carID).Send({this, &Blockeriser::SetUpBlockeriser});
}

MultiplayerCarPrize* Blockeriser::CarPrize() const {
  std::vector<MultiplayerCarPrize>& prizes = Player().CarsWonInMultiplayer;
  return FindBy(prizes, &MultiplayerCarPrize::CarDBKey, PrizeCarID);
}

void Blockeriser::SetUpBlockeriser(Asset<Texture> carTexture) {
  const MultiplayerCarPrize* prize = CarPrize();
  PiecesEarned = prize ? std::min(prize->NumPiecesWon(), CarPiece::kCount) : 0;
  // Capped by PiecesEarned, so the number of pieces shown at first can't fall below zero.
  EarnedPiecesToReveal = prize ? std::min(prize->PiecesAwarded, PiecesEarned) : 0;
  const int gold = PrizeCarPrice::GoldCostToCompleteCar(PrizeCarID, PiecesEarned);
  // A gold price above zero takes precedence; otherwise the car is finished with cash.
  CostType = gold > 0 ? CostType::GOLD : CostType::CASH;
  CostToComplete = gold > 0 ? gold : PrizeCarPrice::CashCostToCompleteCar(PrizeCarID, PiecesEarned);
  SetUp(carTexture);
  IsLoaded = true;
}

void Blockeriser::SetUp(const Asset<Texture>& carTexture) {
  ClearAll();
  // With 6 earned and 2 of them to reveal, pieces 0 to 3 are shown and 4 to 9 start hidden.
  const int shown = PiecesEarned - EarnedPiecesToReveal;
  for (int id = 0; id < CarPiece::kCount; ++id) {
    CarPiece* piece =
        mPieces.emplace_back(BuildTemplate("Misc/CarPiece", carPartsContainer)->Get<CarPiece>());
    piece->Setup(id, carTexture);
    piece->HidePiece(id >= shown);
    piece->Landed.Add(this, &Blockeriser::OnPieceLanded);
  }
  CalculateTears(shown, EarnedPiecesToReveal);
  PositionParts();
}

void Blockeriser::ClearAll() {
  // The list is emptied before the first object is destroyed, so mPieces never holds a piece that
  // is going.
  for (const Ref<CarPiece>& piece : std::exchange(mPieces, {}))
    if (piece) DestroyNow(piece->Owner());
}

void Blockeriser::CalculateTears(int previouslyEarnedPieces, int piecesJustEarned) {
  int id = 0;
  for (CarPiece* piece : mPieces)
    piece->ShowTears(CarPiece::TearsOf(id++, previouslyEarnedPieces, piecesJustEarned));
}

void Blockeriser::OnFrame() {
  if (Width != mLaidOutWidth) PositionParts();
}

void Blockeriser::PositionParts() {
  constexpr float kWidthAsDrawn = 3.3f;  // of what lies behind it
  mLaidOutWidth = Width;
  LightBackground->SetLocalScale({Vector2(Width / kWidthAsDrawn), 1});
  const Vector2 grid(CarPiece::kColumns, CarPiece::kRows), cell = Vector2(Width, Width / 2) / grid;
  for (int id = 0; id < std::ssize(mPieces); ++id) {
    // Numbers run down each column first: with two rows, id 5 is column 2, row 1. Rows count
    // downwards, hence the minus for y below.
    const Vector2 fromMiddle = Vector2(id / CarPiece::kRows, id % CarPiece::kRows) - (grid - 1.0f) / 2.0f;
    GetPart(id)->Owner()->SetLocalPosition(fromMiddle.x * cell.x, -fromMiddle.y * cell.y, 0);
    GetPart(id)->SetSize(cell);
  }
}

// ---- Revealing new pieces

void Blockeriser::Reveal() {
  AnimationUtils::PlayAnim(Get<Animation>(), "PrizeCarPhoto_RevealPhoto");
}

void Blockeriser::StopAnimation() {
  Get<Animation>()->Stop();
}

void Blockeriser::CarPurchased() {
  // Must come before PiecesEarned is raised, as the remainder would then be 0. With 7 earned, 3
  // are left to reveal.
  CalculateTears(PiecesEarned, PiecesRemainingForUnlock());
  EarnedPiecesToReveal = PiecesRemainingForUnlock();
  PiecesEarned = CarPiece::kCount;
}

void Blockeriser::Anim_ShowUnlockedCarParts() {
  if (EarnedPiecesToReveal < 1) HasAnimationCompleted = true;
  // With 8 earned and 2 to reveal, pieces 6 and 7 fly in. The exchange sets the count to 0, so a
  // second call moves none.
  for (int id = PiecesEarned - std::exchange(EarnedPiecesToReveal, 0); id < PiecesEarned; ++id)
    GetPart(id)->AnimateUnlockedPiece();
}

void Blockeriser::OnPieceLanded() {
  // Pieces may land close together; a shake that is still running isn't started again.
  if (!mShake.IsRunning()) mShake.Start(screenShakeCurve, 1.2f, 0.75f);
  CalculateTears(PiecesEarned, 0);
}

void Blockeriser::Anim_AnimationCompleted() {
  // The profile's count is cleared only here, so a reveal that is broken off can be played again
  // after the next setup.
  if (MultiplayerCarPrize* prize = CarPrize()) prize->PiecesAwarded = 0;
  if (PiecesRemainingForUnlock() == 0)
    AnimationUtils::PlayAnim(Get<Animation>(), "PrizeCarPhoto_GetCar");
  else
    HasAnimationCompleted = true;
}

void Blockeriser::Anim_CarUnlocked() {
  const Quaternion askew = Owner()->LocalRotation();
  StartRoutine(Tween::Play({.Length = 0.15f, .Apply = [this, askew](float share) {
                              Owner()->SetLocalRotation(glm::slerp(askew, FromEuler(Vector3(0)), share));
                            }}));
  for (CarPiece* piece : mPieces) piece->Polish();
}
