/*
 * Keeps the shown bonus in step with RPBonusManager, which is asked at each change of screen, and
 * points the player to it with a bubble on the career map. SetRPMultiplier sets a target; OnFrame
 * closes the gap between mLastKnown and that target, and does nothing once they are equal.
 */
#include "widgets/bars/rp_bonus_stats.h"

#include "economy/rp_bonus_manager.h"
#include "engine/app/screen.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "texts/number_format.h"
#include "ui/popups/bubble_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/bar_places.h"
#include "widgets/bars/nav_bar_animation_manager.h"

COMPONENT(RPBonusStats)

void RPBonusStats::OnCreate() {
  Screen::Resized.Add(this, &RPBonusStats::Place);
  Place();
  NavBarAnimationManager::Instance()->Subscribe(Offset);
  SetRPMultiplierText(0);
}

void RPBonusStats::Place() {
  BarPlaces::PlaceAcross(Offset, 0.25f, 0.38f);
}

void RPBonusStats::Show(bool show) {
  Owner()->SetActive(show);
  show&& BarPlaces::CurrentScreen() == ScreenID::CareerModeMap ? DisplayBubble() : KillBubble();
}

void RPBonusStats::OnScreenChanged(ScreenKey newScreen) {
  if (PlayerProfile::Active()) SetRPMultiplier(RPBonusManager::NavBarValue(), false);
  newScreen == ScreenID::CareerModeMap ? DisplayBubble() : KillBubble();
}

void RPBonusStats::SetRPMultiplier(float perCent, bool animate) {
  // Asking for the same value again must not restart a rise under way.
  if (perCent == mTarget) return;
  mTarget = perCent;
  mTime = 0;
  // Setting mLastKnown along with the text leaves OnFrame nothing to do. A rise from 10 to 25 is
  // animated, but a fall from 25 to 10 is shown at once.
  if (!animate || perCent <= mLastKnown || !Owner()->IsActive()) SetRPMultiplierText(mLastKnown = perCent);
}

void RPBonusStats::SetRPMultiplierText(float perCent) {
  BonusText->Text = "+" + NumberFormat::Int("0", RoundToInt(perCent)) + "%";
}

void RPBonusStats::OnFrame() {
  constexpr float kRiseTime = 1;
  if (mTarget == mLastKnown) return;
  mTime += Time::Delta();
  // Halfway through a rise from 10 to 30 the badge reads +20%. mLastKnown stays at the start until
  // the end, so a new target midway counts from there again.
  SetRPMultiplierText(Lerp(mLastKnown, mTarget, mTime / kRiseTime));
  if (mTime >= kRiseTime) mLastKnown = mTarget;
}

void RPBonusStats::DisplayBubble() {
  const PlayerProfile* player = PlayerProfile::Active();
  // The hint is for players who have seen the respect screen but have not yet tapped this badge.
  if (!player || !player->Seen().MultiplayerTutorial_HasSeenRespectScreen ||
      player->Seen().MultiplayerTutorial_HasSeenRPBonusPopup)
    return;
  const Ref bubbles = BubbleManager::Instance();
  // It gives way to any other bubble on the screen.
  if (!ButtonEnabled || !Owner()->IsActive() || mBubble || !bubbles->Messages().empty()) return;
  mBubble = bubbles->ShowMessage("TEXT_TUTORIAL_MESSAGE_RESPECT_BONUS_NAVBAR", false,
                                 Offset->Position() + Vector3(0, -0.12f, -0.1f), false, 0.5f);
  // Hung on Offset, the bubble slides along with the bar.
  mBubble->GetParentTransform()->SetParent(Offset);
}

void RPBonusStats::KillBubble() {
  KillHint(mBubble);
}

void RPBonusStats::OnRPBonusTap() {
  if (!ButtonEnabled || BarPlaces::CurrentScreen() == ScreenID::RPInfo) return;
  // Set before leaving, so that DisplayBubble doesn't bring the hint back.
  Player().Seen().MultiplayerTutorial_HasSeenRPBonusPopup = true;
  KillBubble();
  VexaScreenManager::Instance()->PushScreen(ScreenID::RPInfo);
}
