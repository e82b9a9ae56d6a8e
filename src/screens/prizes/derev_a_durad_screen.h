// Verazaz's table: she deals the cards that the player has earned online, and he turns them one by one. What
// they hold is decided before the first one falls. Those that he hasn't taken when the game is closed lie there again
// when he comes back.
#pragma once

#include "economy/derev_a_durad_rewards_manager.h"
#include "engine/draw/pictures/texture.h"
#include "ui/cameras/own_camera_shake.h"
#include "ui/stack/screens/prizes_screens.h"
#include "ui/stack/vexa_screen.h"

class DerevADuradCards;
class FullScreenFlash;
class TextSprite;

class DerevADuradScreen : public VexaScreen {
 public:
  CLASS_ENUM(ScreenState, WaitingForDeal, Dealing, WaitingForTap, ShowingRewards, ShowingPopUp, Finished)

  static inline bool AwardingMysteryRacerCard = false;  // set by who opens it, and cleared when it goes
  static inline bool HaveAwardedCarPartSinceStreakStart = false;  // the league's screen clears it
  static inline Event<> StreakGoesOn;                             // he has taken the mystery racer's card

  ScreenKey ID() const override { return ScreenID::DerevADurad; }
  bool HasBackButton() const override { return false; }
  bool IsShow() const override { return true; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;

  ScreenState State() const { return mState; }

 private:
  void OnFrame() override;
  void OnDestroy() override;

  void SetUpBoard();
  void ExplainCards(int count);
  void SetUpCards(int count, int league);
  void PlaceCard(DerevADuradCards& card, int place, int count) const;

  Routine PlayRound();
  Routine PrecacheCarPrizeSnapshots();
  Routine Deal();
  Routine TurnCard(size_t place);
  Routine AnnouncePrize(size_t place);
  void OnComplete();
  void BackOutOfScreen();

  void FollowMouseAndKeys();
  void OnCardPressed(DerevADuradCards* card);

  Ref<SceneObject> CardsHolder, TopOfScreen, BottomOfScreen, BackgroundBoardNormal, BackgroundBoardMystery;
  Ref<TextSprite> TextPrizes, PrizesText, MysteryText;
  Ref<FullScreenFlash> Flash;
  Curve CameraShakeCardSlam;
  float CameraShakeCardSlamDuration = 0.4f, MysteryCardHeight = 0.57f;
  float CARDS_FAN_FACTOR = 1.3f, CARDS_ARC_Y_OFFSET = 0.2f;  // half their spread, and how far the ends sink
  Vector3 CARDS_FAN_ROTATION{0};                             // of the leftmost one

  ScreenState mState = ScreenState::WaitingForDeal;
  std::vector<Ref<DerevADuradCards>> mCards;
  std::array<Asset<Texture>, DerevADuradRewardsManager::kMostCards> mCarPartTextures;
  Ref<DerevADuradCards> mChosen, mUnderMouse;  // the first glows, and Enter turns it
  bool mHasFadedMusic = false;
  OwnCameraShake mShake;

  FIELDS(VexaScreen, CardsHolder, TopOfScreen, BottomOfScreen, BackgroundBoardNormal, BackgroundBoardMystery,
         TextPrizes, PrizesText, MysteryText, Flash, CameraShakeCardSlam, CameraShakeCardSlamDuration,
         MysteryCardHeight, CARDS_FAN_FACTOR, CARDS_ARC_Y_OFFSET, CARDS_FAN_ROTATION)
};
