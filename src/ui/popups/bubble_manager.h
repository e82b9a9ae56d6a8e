// Makes the speech bubbles that point at things on the screen, and acts on all of them at once.
//
//   mHint = BubbleManager::Instance()->ShowMessage("TEXT_TAP_TO_RACE", false, {button, {0, 0.2f, 0}});
//   DismissHint(mHint);
#pragma once

#include "ui/popups/bubble_message.h"

class BubbleManager : public Component {
 public:
  static constexpr float DefaultFontSize = 0.16f;

  static void Create();
  static Ref<BubbleManager> Instance();  // made when there is none yet

  // `nipplePos`: where the pointer sits on the edge, from 0 at the left to 1. `maxTextWidth`: 0 for none.
  Ref<BubbleMessage> ShowMessage(const std::string& text, bool alreadyLocalised, const BubblePlace& place,
                                 float fontSize = DefaultFontSize);
  Ref<BubbleMessage> ShowMessage(const std::string& text, bool alreadyLocalised, const BubblePlace& place,
                                 bool nipplePointingDown, float nipplePos, float fontSize = DefaultFontSize,
                                 float maxTextWidth = 0, float extraRightHandSpace = 0);
  // For the caller to start: no bubble comes when he has gone by then.
  Routine ShowMessageDelayed(float delay, std::string text, bool alreadyLocalised, BubblePlace place,
                             bool nipplePointingDown, float nipplePos, float fontSize, float maxTextWidth,
                             float extraRightHandSpace, Callback<BubbleMessage*> onShown);
  Ref<BubbleMessage> ShowMessageWithoutNipple(const std::string& text, bool alreadyLocalised,
                                              const BubblePlace& place, float maxTextWidth = 0,
                                              float extraRightHandSpace = 0);
  Ref<BubbleMessage> ShowEmptyBubble(Vector3 position, float width, float height, bool nipplePointingDown,
                                     float nipplePos, bool movableNipple);

  const std::vector<Ref<BubbleMessage>>& Messages() const { return mMessages; }
  bool IsInTheWay(const BubbleMessage& bubble) const;  // of another one that is seen

  void GarageIsZoomingIn();
  void GarageIsZoomingOut();
  void FadeAllOut();
  void FadeAllIn();
  void DismissMessages();
  void KillAllMessages();

 private:
  void OnCreate() override;
  Ref<BubbleMessage> MakeBubble();
  void Forget(BubbleMessage* bubble);

  std::vector<Ref<BubbleMessage>> mMessages;

  METHODS(Component, KillAllMessages)
};
