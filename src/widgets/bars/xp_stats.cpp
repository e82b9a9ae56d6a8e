/*
 * Shows the player's level and counts the XP bar up towards the profile's XP, with a glow while it
 * moves. OnFrame drives it: Count moves mShownXP, UpdateGlow plays the clip for mGlow, and
 * UpdateDisplay draws the fill and raises mLevel when the shown XP reaches a new level. mLevel is
 * the level on display and can run ahead of the collected one in XPDatabase; that difference is
 * what makes OnFrame try to open the level-up screen. Nothing is read or drawn by OnFrame until
 * GameDataDatabase is ready.
 */
#include "widgets/bars/xp_stats.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "core/scene/scene_object_helper.h"
#include "engine/app/screen.h"
#include "engine/draw/clips/animation.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/scenes.h"
#include "engine/object/time.h"
#include "handover/level_up.h"
#include "profile/xp_database.h"
#include "race/game_data_database.h"
#include "race/race_event_info.h"
#include "texts/localisation_manager.h"
#include "ui/attention.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/bar_places.h"
#include "widgets/bars/nav_bar_animation_manager.h"

COMPONENT(XPStats)

namespace {

constexpr float kCountTime = 0.5f;
// By GlowState.
constexpr const char* kGlowClips[] = {"", "Navbar_XP_Glow_Rise", "Navbar_XP_Glow_Fall",
                                      "Navbar_XP_Glow_Pulse"};

// Silent only when an online event is current outside the "Frontend" scene.
bool IsGainHeard() {
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  return Scenes::Current() == "Frontend" || !event || !event->IsOnlineEvent();
}

}  // namespace

void XPStats::OnCreate() {
  Screen::Resized.Add(this, &XPStats::Place);
  Place();
  NavBarAnimationManager::Instance()->Subscribe(Offset);
}

void XPStats::Place() {
  BarPlaces::PlaceAcross(Offset, -0.25f);
}

void XPStats::Show(bool show) {
  // The alpha is cleared here, and UpdateGlow sets it again from GlowValue on a frame when the
  // background is active.
  Glow->Tint.A = 0;
  Glow->Owner()->SetActive(show && mGlow == GlowState::PULSE);
  for (SceneObject* part :
       {uiTxtPlayerLevel->Owner(), uiTxtLevel->Owner(), ProgressBar->Owner(), Background.Get()})
    part->SetActive(show);
  if (show) uiTxtLevel->Text = ToUpper(LocalisationManager::Translate("TEXT_UI_XP_LEVEL"));
}

void XPStats::OnFrame() {
  if (!GameDataDatabase::Instance().Ready()) return;
  const XPDatabase& rules = XPDatabase::Instance();
  // -1 means that no level has been read yet. The bar starts at the beginning of the collected
  // level, for level 5 at the total that ends level 4, so that the first Count fills it from
  // there.
  if (mLevel < 0) {
    mLevel = std::max(1, rules.GetPlayerLevel());
    mShownXP = mTargetXP = rules.XPTotalAtEndOfLevel(mLevel - 1);
    SetLevelText(mLevel);
  }
  // A level that he has collected is his, whether or not the bar had counted up to it.
  if (mCanUpdateXP && mLevel < rules.GetPlayerLevel()) SetToCurrentKnown();
  if (mCanUpdateXP) Count(rules.GetPlayerXP());
  if (Background->IsActive()) UpdateGlow();
  if (mCanUpdateXP) UpdateDisplay();
  // The shown level has passed the collected one. This is tried again on later frames for as long
  // as the two differ.
  if (mLevel != rules.GetPlayerLevel()) DoLevelUpCheck();
}

void XPStats::Count(int xp) {
  if (mIsCounting) {
    mCountTime += Time::Delta();
    mIsCounting = mCountTime < kCountTime;
    // Halfway, at 0.25 of 0.5 seconds, a count from 100 to 200 shows 150. The last step takes xp
    // itself, so no rounding is left over.
    mShownXP = mIsCounting ? TruncateToInt(std::lerp(mStartXP, mTargetXP, mCountTime / kCountTime)) : xp;
  }
  if (xp == mTargetXP) return;
  // With a target below 1 there was nothing to gain on, so that count starts without the sound.
  if (xp > mTargetXP && mTargetXP >= 1 && IsGainHeard()) AudioManager::PlaySound(AudioEvent::Reward_XPGain);
  mIsCounting = true;
  mCountTime = 0;
  // A gain in the middle of a count goes on from the number on show, so the bar does not jump.
  mStartXP = mShownXP;
  mTargetXP = xp;
}

void XPStats::UpdateGlow() {
  Glow->Tint.A = GlowValue;
  if (mGlow == GlowState::FALL && GlowValue <= 0) {
    Glow->Owner()->SetActive(false);
    mGlow = GlowState::NONE;
  }
  // The clip is started only on a change of state, as a CrossFade on every frame would keep
  // restarting it.
  if (mGlow != mLastGlow && mGlow != GlowState::NONE)
    GlowAnimations->CrossFade(kGlowClips[static_cast<size_t>(mGlow)]);
  mLastGlow = mGlow;
}

void XPStats::UpdateDisplay() {
  // He may have closed the game on a new level before he collected it: then nothing has changed, and it is due.
  const int reached = XPDatabase::Instance().CurrentLevelForXP(mShownXP);
  // mDrawnXP starts at -1, so the first pass draws even at 0 XP. Once the number rests, a RISE
  // turns to FALL, but a PULSE stays until StopGlowPulse or SetToCurrentKnown ends it.
  if (mShownXP == mDrawnXP && reached <= mLevel) {
    if (mGlow == GlowState::RISE) mGlow = GlowState::FALL;
    return;
  }
  if (mGlow != GlowState::PULSE) mGlow = GlowState::RISE;
  if (reached > mLevel) {
    // mLevel must change before SetFill, which measures the progress within mLevel.
    SetLevelText(mLevel = reached);
    mGlow = GlowState::PULSE;
  }
  Glow->Owner()->SetActive(Background->IsActive());
  SetFill();
}

void XPStats::SetFill() {
  const float progress = XPDatabase::Instance().ProgressThroughLevelForXP(mShownXP, mLevel);
  ProgressBar->OwnMaterial()->SetFloat("_Progress", progress);
  mDrawnXP = mShownXP;
}

void XPStats::SetToCurrentKnown() {
  if (mGlow != GlowState::NONE) mGlow = GlowState::FALL;
  // Start and target become equal, so a count still under way only yields the same number until
  // its time is up.
  mStartXP = mTargetXP = mShownXP = XPDatabase::Instance().GetPlayerXP();
  mLevel = std::max(1, XPDatabase::Instance().GetPlayerLevel());
  SetFill();
  SetLevelText(mLevel);
}

void XPStats::SetLevelText(int level) {
  uiTxtPlayerLevel->Text = std::to_string(level);
  // The label moves back to 0 from level 100, where the number has a third digit.
  SceneObjectHelper::SetLocalX(uiTxtLevel->Owner(), level < 100 ? 0.05f : 0);
}

// ---- A new level

bool XPStats::DoLevelUpCheck() {
  // The checks run from left to right, so the screen is not opened while level-ups are locked or
  // attention is taken.
  return mCanLevelUp && Attention::IsFree() && DoForceUpdateAndCheck();
}

bool XPStats::DoForceUpdateAndCheck() {
  const XPDatabase& rules = XPDatabase::Instance();
  if (rules.GetLevelForPlayerXP() <= rules.GetPlayerLevel()) return false;
  // The levels are handed over before the screen is pushed. With level 4 collected and XP enough
  // for 6, it gets 4 and 6.
  Handover::LevelUp = {rules.GetPlayerLevel(), rules.GetLevelForPlayerXP()};
  VexaScreenManager::Instance()->PushSingletonScreen(ScreenID::LevelUp);
  return true;
}

Vector3 XPStats::getUITextXPCentre() const {
  return uiTxtPlayerLevel->Owner()->LocalPosition();
}

void XPStats::SetHeight(float height) {
  SceneObjectHelper::SetLocalY(Owner(), height);
}
