// The photo of a prize car, torn into ten pieces, of which it shows those that the player has. New ones fly in
// when its reveal is played, and the last one makes it as good as new. Template: "Misc/CarPrizeScreen/Photo".
#pragma once

#include "engine/draw/pictures/texture.h"
#include "profile/player_profile.h"
#include "screens/prizes/photos/car_piece.h"
#include "ui/cameras/own_camera_shake.h"
#include "ui/lists/list_item.h"
#include "widgets/pictures/car_image_request.h"

class Blockeriser : public ListItem {
 public:
  static CarImageRequest PictureOf(const std::string& carID);  // with every upgrade

  void SetUpPrizePhoto(const std::string& carID);  // with the player's pieces, once the picture is there
  void SetUp(const Asset<Texture>& carTexture);    // with PiecesEarned and EarnedPiecesToReveal as they are
  void ClearAll();
  CarPiece* GetPart(int index) const { return mPieces.at(static_cast<size_t>(index)); }
  int PiecesRemainingForUnlock() const { return CarPiece::kCount - PiecesEarned; }

  void Reveal();
  void StopAnimation();
  void CarPurchased();  // the pieces that were missing wait to be revealed

  // ---- For its clips
  void Anim_ShowUnlockedCarParts();
  void Anim_AnimationCompleted();
  void Anim_CarUnlocked();

  float Width = 3.3f;  // it is half as high
  std::string PrizeCarID;
  bool IsLoaded = false;
  bool HasAnimationCompleted = false;  // a reveal has ended without completing it; whoever reads it clears it
  int PiecesEarned = 0, EarnedPiecesToReveal = 0;
  int CostToComplete = 0;
  ::CostType CostType = ::CostType::CASH;

 private:
  void OnFrame() override;
  void SetUpBlockeriser(Asset<Texture> carTexture);
  MultiplayerCarPrize* CarPrize() const;
  void CalculateTears(int previouslyEarnedPieces, int piecesJustEarned);
  void PositionParts();
  void OnPieceLanded();

  Ref<SceneObject> carPartsContainer, LightBackground;
  Curve screenShakeCurve;

  std::vector<Ref<CarPiece>> mPieces;
  float mLaidOutWidth = 0;
  OwnCameraShake mShake;

  FIELDS(ListItem, Width, carPartsContainer, LightBackground, screenShakeCurve)
  METHODS(ListItem, Anim_ShowUnlockedCarParts, Anim_AnimationCompleted, Anim_CarUnlocked)
};
