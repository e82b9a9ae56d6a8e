// Hands out what the player has won in finished seasons, one prize at a time, and says first where he finished.
#pragma once

#include "profile/records/season_prize_identifier.h"
#include "ui/cameras/own_camera_shake.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen.h"

// Only Refs and references to these types appear here, so their names are enough; a file that uses
// their members includes their headers itself.
class DummyTextButton;
class ParticleSystem;
class Sprite;
class TextSprite;
struct SeasonPrizeMetadata;

class SeasonPrizeScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::SeasonPrize; }
  bool IsShow() const override { return true; }
  bool HasBackButton() const override;
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;

  void OnContinue();
  void OnClaimPrize();

  // So that the workshop doesn't lead here again before the next season's end.
  static void UpdateSeasonLastPrizeCheckLeaderboardIDToCurrent();

 private:
  void OnFrame() override;
  void GetNextPrizeToAward();
  // Returns a reference, which cannot say "none", while mPrize can be empty; so a prize has to be
  // there before this is asked for.
  const SeasonPrizeMetadata& Prize() const;
  void StartShowingPrize();
  void OnCarPictured(Asset<Texture> picture);
  void StartAnimationSequence();
  void ShowResults();
  void RevealPrize();
  Ref<SceneObject> NamePrize();
  void HideButtons();

  Ref<SceneObject> Stage, BackgroundCard, SeasonResultsGroup, FinishingPositionGroup, PrizeGold, PrizeCash,
      PrizePlate, loadingNode;
  Ref<Sprite> BackgroundStarburst, SeasonPrizeCarSnapshot;
  Ref<TextSprite> CongratulationsText, YouFinishedText, FinishingPositionText, SeasonText, YouHaveWonText,
      PrizeNameText;
  Ref<DummyTextButton> ContinueButton, CollectButton;
  Colour GoldFontColour, SilverFontColour;
  Ref<ParticleSystem> Confetti;
  Curve CameraShakeCurve;

  // Empty until a prize has been picked.
  std::optional<SeasonPrizeIdentifier> mPrize;
  // An ID and not a flag, so that the result of another leaderboard can be told apart from the one
  // already told.
  int mShownLeaderboardID = -1;  // whose result has been told
  OwnCameraShake mShake;

  // Repeats by name the scene objects, colours and curve declared above, so a renamed one has to
  // be changed here too. mPrize, mShownLeaderboardID and mShake are run-time state and stay out.
  FIELDS(VexaScreen, Stage, BackgroundCard, SeasonResultsGroup, FinishingPositionGroup, PrizeGold, PrizeCash,
         PrizePlate, loadingNode, BackgroundStarburst, SeasonPrizeCarSnapshot, CongratulationsText,
         YouFinishedText, FinishingPositionText, SeasonText, YouHaveWonText, PrizeNameText, ContinueButton,
         CollectButton, GoldFontColour, SilverFontColour, Confetti, CameraShakeCurve)
  METHODS(VexaScreen, OnContinue, OnClaimPrize)
};
