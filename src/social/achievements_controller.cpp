/*
 * Shows queued messages one at a time on a banner built from a template. ShowNext moves the front
 * message into mShown and starts the incoming clip; from there OnFrame carries the state from
 * Incoming over Waiting and Outgoing back to Idle, by asking whether a clip still plays or the
 * time is up. WouldDisturb both holds the queue back and takes down a banner that is already
 * showing.
 */
#include "social/achievements_controller.h"

#include "audio/audio_manager.h"
#include "engine/base/log.h"
#include "engine/draw/clips/animation.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/template.h"
#include "engine/object/time.h"
#include "social/screenshot_capture.h"
#include "texts/localisation_manager.h"
#include "ui/attention.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(AchievementsController)

static constexpr const char *kEaseIn = "ACHPosTM EaseIn", *kEaseOut = "ACHPosTM EaseOut";

// Not over what has the player's attention, and not in a photograph. It belongs to the results of a race, and stays
// while the screen changes.
static bool WouldDisturb() {
  using enum Attention::Holder;
  const Attention::Holder holder = Attention::Now();
  const bool isWithResults =
      holder == Show && VexaScreenManager::Instance()->CurrentScreen() == ScreenID::RaceRewards;
  return ScreenshotCapture::IsCapturing() || (holder != Nobody && holder != ChangeOfScreen && !isWithResults);
}

void AchievementsController::OnCreate() {
  mBanner = BuildTemplate("Misc/AchievementDialogue", Owner());
  mAnimation = mBanner->FindBelow("AchievementPosNode")->Get<Animation>();
  mHeader = mBanner->FindBelow("AchievementHeaderText")->Get<TextSprite>();
  mText = mBanner->FindBelow("AchievementText")->Get<TextSprite>();
  mDeed = mBanner->FindBelow("AchievementDeedText")->Get<TextSprite>();
  mIcon = mBanner->FindBelow("AchievementIcon")->Get<Sprite>();
  // ShowNext starts each text from this size, so that a fitting done for one message doesn't carry
  // over to the next.
  mTextSize = mText->CharacterSize;
  mBanner->SetActive(false);
}

void AchievementsController::Announce(Achievement achievement, const std::string& name) {
  if (IfThere()) Instance().IntroduceAchievement({name, achievement.Description(), achievement.IconPath()});
}

void AchievementsController::IntroduceAchievement(Message message) {
  mMessages.push_back(std::move(message));
  if (!IsDisplaying()) ShowNext();
}

void AchievementsController::DismissAchievement() {
  // Zero also marks the message as read: if the outgoing clip is cut short, OnFrame doesn't queue
  // it again.
  mWaitCounter = 0;
  if (mState == State::Incoming || mState == State::Waiting) Play(State::Outgoing, kEaseOut);
}

void AchievementsController::OnFrame() {
  if (mState == State::Waiting && (mWaitCounter -= Time::Delta()) <= 0) DismissAchievement();
  if (IsDisplaying() && WouldDisturb()) {
    // Of 2.5 seconds at rest, more than 1.25 must be left for the message to count as unread.
    const bool isUnread = mState == State::Incoming || mWaitCounter > TIME_ACH_ON_SCREEN / 2;
    // At the front, so that it keeps its turn before those that came later.
    if (isUnread) mMessages.push_front(mShown);
    Hide();
  } else if (mState == State::Incoming && !mAnimation->IsPlaying(kEaseIn)) {
    mState = State::Waiting;
    mWaitCounter = TIME_ACH_ON_SCREEN;
  } else if (mState == State::Outgoing && !mAnimation->IsPlaying(kEaseOut)) {
    Hide();
  }
  // Asked in each idle frame, since nothing else wakes messages that had to wait.
  if (!IsDisplaying()) ShowNext();
}

void AchievementsController::Hide() {
  mState = State::Idle;
  mBanner->SetActive(false);
}

void AchievementsController::ShowNext() {
  constexpr float kTextWidth = 1.26f;
  // Tested before the queue is touched, so a message held back stays in it.
  if (mMessages.empty() || WouldDisturb()) return;
  mBanner->SetActive(true);
  mShown = std::move(mMessages.front());
  mMessages.pop_front();
  mHeader->Text = LocalisationManager::Translate("TEXT_ACHIEVEMENT_UNLOCKED_ANDROID");
  mText->Text = mShown.Text;
  mText->CharacterSize = mTextSize;
  LocalisationManager::AdjustText(*mText, kTextWidth);
  mDeed->Text = mShown.Deed;
  mIcon->Picture = Texture::Load(mShown.Icon);
  AudioManager::PlaySound(AudioEvent::Frontend_Achievement);
  Play(State::Incoming, kEaseIn);
}

void AchievementsController::Play(State state, const char* clip) {
  mState = state;
  mAnimation->Stop();
  mAnimation->Play(clip);
}
