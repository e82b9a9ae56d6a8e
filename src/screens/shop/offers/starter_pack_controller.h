// Counts down the offer that is running, of whichever kind, and points at the shop's button at home and in the
// workshop. It is made at the start and outlives scenes.
#pragma once

#include "core/singleton.h"
#include "engine/base/date_time.h"

class BubbleMessage;
class TextSprite;
struct BundleOfferProfileData;

class StarterPackController : public Singleton<StarterPackController> {
 public:
  TimeSpan AvailabilityTimer() const;
  bool TimerHasExpired() const { return AvailabilityTimer() <= TimeSpan(); }
  std::string GetTimeRemainingMessage() const { return CountdownText(AvailabilityTimer(), false); }
  std::string GetCancelText() const;  // its id

  static std::string CountdownText(TimeSpan left, bool isShort);

 private:
  void OnCreate() override;
  void OnFrame() override;
  void OnOfferShown(const BundleOfferProfileData& record);
  void OnOfferDismissed();
  void ShowOfferIcon(bool show);
  void UpdateBubbleMessage();
  void DismissBubbleMessage();

  int mOfferID = -1;
  DateTime mExpireTime;
  bool mOfferActive = false;
  Ref<BubbleMessage> mMessage;
  std::string mLastMessage;
};

// Shows that countdown on the offer's door in the shop.
class StarterPackShopButtonController : public Component {
 private:
  void OnFrame() override;

  Ref<TextSprite> AvailabilityTimer;

  FIELDS(Component, AvailabilityTimer)
};
