// What the player is told in the workshop without having asked: news of feature cars, the agent's advice, and
// offers. One at a time, and each is tried once in a visit.
#pragma once

class FeatureCarConfig;

class WorkshopPrompts {
 public:
  explicit WorkshopPrompts(bool cameBack = false) : mCameBack(cameBack) {}  // or was sent here

  void DisallowAgent() { mTriedNags = mTriedFacebook = mTriedDeal = true; }

  // ---- In every frame in which the workshop has nothing else to do
  void TellOfFeatureCars();
  void OfferNext();

  static bool HasJustLeftDealer();        // so that nobody sends him there
  static void ShowTutorialTweetPopups();  // asks for a picture of what was just bought for the car

 private:
  bool HandleAgentNags();
  void PromoteSequel();
  void IntroduceFeatureCar();
  static void TellOfFinishedFeature(FeatureCarConfig& finished);

  // For as long as the game runs.
  static inline bool JustNagged = false, HaveShownBundleOffer = false, HaveShownSequel = false;

  bool mCameBack = false, mHaveSeenFeatureCarPopup = false;
  bool mTriedNags = false, mTriedFacebook = false, mTriedDeal = false, mTriedBundle = false,
       mTriedSequel = false;
};
