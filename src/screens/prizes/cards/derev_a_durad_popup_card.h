// The large card of the popup that announces a prize: it slams in from four times its size while it turns to
// its face. Template: "Multiplayer/Derevadurad/DerevaduradPopupCard".
#pragma once

#include "engine/draw/pictures/texture.h"
#include "profile/records/derevadurad_prize.h"
#include "screens/prizes/cards/projected_card.h"
#include "ui/cameras/own_camera_shake.h"

class TextSprite;

class DerevADuradPopupCard : public ProjectedCard {
 public:
  // ---- To be set before its first frame
  DerevaduradPrizePtr CardReward;
  std::string CarDBKey;
  Asset<Texture> CarPartTexture;
  int League = 0;
  void SetCardType(int league);

  bool IsCardDone() const { return mIsDone; }

 private:
  enum MaterialIndex { BackCard, FrontCard, CarSprite };

  void OnCreate() override;
  void OnStart() override;
  void ShowPrize();
  Routine Slam();
  void Land();

  Ref<TextSprite> PiecesText;
  Curve CameraShakeCardSlam;
  float CameraShakeCardSlamDuration = 0.4f, SPINNING_DURATION = 0.6f;

  bool mIsDone = false;
  OwnCameraShake mShake;

  FIELDS(ProjectedCard, PiecesText, CameraShakeCardSlam, CameraShakeCardSlamDuration, SPINNING_DURATION)
};
