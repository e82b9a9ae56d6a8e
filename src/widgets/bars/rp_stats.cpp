/*
 * Polls the profile each frame and feeds the points to a counter, whose running value becomes the
 * text. While updates are locked, the counter gets the override or keeps the target it has. The
 * offset object slides with the bar, and the respect bubble hangs on it.
 */
#include "widgets/bars/rp_stats.h"

#include "core/scene/scene_object_helper.h"
#include "engine/app/screen.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "profile/player_profile.h"
#include "texts/localisation_manager.h"
#include "ui/popups/bubble_manager.h"
#include "widgets/bars/bar_places.h"
#include "widgets/bars/nav_bar_animation_manager.h"
#include "widgets/panels/big_rank_text.h"

COMPONENT(RPStats)

void RPStats::OnCreate() {
  constexpr float kBelowSeason = -0.05f;
  Screen::Resized.Add(this, &RPStats::Place);
  Place();
  NavBarAnimationManager::Instance()->Subscribe(Offset);
  // Read before the first shift, as SetRankTextYOffset measures from this height and its offsets
  // therefore don't add up.
  mRankTextY = RankText->Owner()->LocalPosition().y;
  SetRankTextYOffset(kBelowSeason);
}

void RPStats::Place() {
  BarPlaces::PlaceAcross(Offset, -0.25f);
}

void RPStats::Show(bool show) {
  Owner()->SetActive(show);
  if (!show) return KillRespectBubble();
  SeasonText->Text = ToUpper(LocalisationManager::Translate("TEXT_THIS_SEASON"));
}

void RPStats::OnFrame() {
  const PlayerProfile* player = PlayerProfile::Active();
  if (!player) return;
  // If locked with an override of 0 and a target of 1200, the target stays 1200, whatever the
  // profile says.
  Reset(mCanUpdateRP ? player->GetPlayerRP() : mOverrideRP != 0 ? mOverrideRP : mCount.Target());
  if (mCount.Advance(Time::Delta())) SetRP(mCount.Shown());
}

void RPStats::SetRP(int rp) {
  RankText->SetPoints(rp);
}

Vector3 RPStats::GetPointsTextCentre() const {
  return RankText->GetPointsTextCentre();
}

void RPStats::SetRankTextYOffset(float offset) {
  SceneObjectHelper::SetLocalY(RankText->Owner(), mRankTextY + offset);
}

bool RPStats::DisplayRespectBubble() {
  // The caller learns from false that no new bubble was made.
  if (!Owner()->IsActive() || mBubble) return false;
  mBubble =
      BubbleManager::Instance()->ShowMessage("TEXT_TUTORIAL_MESSAGE_RESPECT", false, Vector3(0), false, 0.5f);
  mBubble->GetParentTransform()->SetParent(Offset);
  // Placed only after it has its parent, so the position counts from Offset.
  mBubble->GetParentTransform()->SetLocalPosition(0, -0.12f, -0.1f);
  return true;
}

void RPStats::KillRespectBubble() {
  KillHint(mBubble);
}
