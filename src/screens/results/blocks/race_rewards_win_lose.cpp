/*
 * Fills and animates the block that sets winner against loser. SetText decides which WinLoseSide
 * is the player's and keeps the outcome in mPlayerWon, which the confetti and the stamp read
 * later, so it has to run before the show. ShowDriver fills one side, SetLoserBar turns the two
 * times into a length, and OnLateFrame keeps the bars' right ends in place while their scale
 * changes. The Anim_ methods start one step apiece and leave the timing to the caller. The online
 * block fills the same things and adds a row of consumables to each side.
 */
#include "screens/results/blocks/race_rewards_win_lose.h"

#include "audio/audio_manager.h"
#include "cars/car_database.h"
#include "core/scene/animation_utils.h"
#include "core/scene/scene_object_helper.h"
#include "engine/base/log.h"
#include "engine/draw/clips/animation.h"
#include "engine/draw/particles.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "race/race_event_info.h"
#include "race_scene/race/competitor_manager.h"
#include "screens/results/race_summary.h"
#include "texts/localisation_manager.h"
#include "visuals/snapshots/car_snapshot_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/panels/consumable_icon_anim.h"

COMPONENT(RaceRewards_WinLose)
COMPONENT(RaceRewards_WinLoseMultiplayer)

using namespace AnimationUtils;

static constexpr const char* kSlide = "Rewards_WinLoseBlock_Slide";

// A daily battle is driven in a borrowed car.
static void NameBorrowedCar(const RaceResultsData& result) {
  // If the key finds no car, the bar keeps the text it had.
  if (const CarInfo* car = CarDatabase::Instance().GetCar(RaceEventInfo::Instance().LocalPlayerCarDBKey))
    CommonUI::Instance()->GetCarNameStats()->SetShortStatBarText(car->MediumName(), result.CarTierEnum,
                                                                 result.PerformancePotential);
}

void RaceRewards_WinLose::SetText(const RaceSummary& race) {
  const RaceEventInfo& info = RaceEventInfo::Instance();
  mPlayerWon = race.You.IsWinner;
  const WinLoseSide& player = mPlayerWon ? Winner : Loser;
  const WinLoseSide& rival = mPlayerWon ? Loser : Winner;
  // A rival's time of 0 stands for none: ShowDriver then hides his bar, and no ratio is taken
  // below.
  const float ownTime = race.You.RaceTime, rivalsTime = race.Them ? race.Them->RaceTime : 0;

  ShowDriver(player, race.PlayerName, ownTime, info.HumanCarGarageInstance.get(), {});
  ShowDriver(rival, race.RivalName, rivalsTime, race.Them ? info.AICarGarageInstance.get() : nullptr,
             {.IsRivals = true});
  player.Name->Tint = PlayerColour;
  player.BestTimeStar->Owner()->SetActive(race.IsNewBest);
  // Has to follow ShowDriver, which fits the name to the full width; this fits it again to a
  // smaller one.
  if (race.IsNewBest) StampBesideName(player);
  rival.BestTimeStar->Owner()->SetActive(false);
  rival.Arrow_Container->Owner()->SetActive(race.Them.has_value());
  Glory->SetActive(mPlayerWon);
  const bool hasBothTimes = ownTime > 0 && rivalsTime > 0;
  // The winner's time goes over the loser's, whichever of them is the player: 12 against 12.5
  // gives 0.96. If either time is 0 the ratio is taken as 1, which also avoids dividing by 0.
  SetLoserBar(!hasBothTimes ? 1 : mPlayerWon ? ownTime / rivalsTime : rivalsTime / ownTime);
  if (info.IsDailyBattleEvent()) NameBorrowedCar(race.You);
}

void RaceRewards_WinLose::ShowDriver(const WinLoseSide& side, const std::string& name, float time,
                                     const CarGarageInstance* car, CarSnapshotConfig picture) const {
  side.Name->Text = name;
  LocalisationManager::AdjustText(*side.Name, NameWidth);
  side.Time->Text = RaceSummary::TimeText(time);
  side.CarSprite->Picture =
      car ? CarSnapshotManager::Instance().LoadSnapshotFromCache(*car, picture) : nullptr;
  // The picture is tested and not the car, so the sprite is also switched off if the cache gives
  // back null.
  side.CarSprite->SetEnabled(side.CarSprite->Picture != nullptr);
  // Both pieces of the bar come and go together, or an end piece would be left standing alone.
  side.BarMiddle->Owner()->SetActive(time > 0);
  side.BarRight->SetActive(time > 0);
}

void RaceRewards_WinLose::StampBesideName(const WinLoseSide& side) const {
  constexpr float kStamp = 0.8f;  // with a gap before it
  LocalisationManager::AdjustText(*side.Name, NameWidth - kStamp);
  // The name's x is taken as its left edge, and the star's centre goes half a stamp beyond its
  // right one: a name at 0 and 2 wide puts the star at 2.4. The width is read after the name has
  // been fitted.
  SceneObjectHelper::SetLocalX(side.BestTimeStar->Owner(),
                               side.Name->Owner()->LocalPosition().x + side.Name->Width() + kStamp / 2);
}

// ---- The bars

float RaceRewards_WinLose::BarFraction(float curveValue) {
  // Cut to whole hundredths and then down to an even number: 0.477 gives 47, then 46, and so 0.46.
  const int percent = TruncateToInt(100 * curveValue);
  return static_cast<float>(percent - percent % 2) / 100;
}

// A shorter bar shows the right-hand part of its picture, so that it ends as brightly.
void RaceRewards_WinLose::SetLoserBar(float timeRatio) {
  const float fraction = BarFraction(RaceBarCurve.At(timeRatio));
  constexpr float kPixels = kFullBar * kPixelsPerUnit;
  Sprite& bar = *Loser.BarMiddle;
  bar.SetWidth(SceneObjectHelper::To2DP(fraction * kFullBar));
  // Start and width add up to the full bar, so the window's right edge stays put. At a fraction of
  // 0.5 the bar is 0.62 wide and shows the second half of the picture.
  bar.Window = {kPixels * (1 - fraction), 0, kPixels * fraction, static_cast<float>(bar.Picture->Height())};
}

void RaceRewards_WinLose::OnLateFrame() {
  for (const WinLoseSide* side : {&Winner, &Loser})
    SceneObjectHelper::SetLocalX(side->BarRight,
                                 side->BarMiddle->Width() * side->BarMiddle->Owner()->LocalScale().x);
}

// ---- The show

std::vector<Animation*> RaceRewards_WinLose::Parts() const {
  // WinLose_Container is left out, as its last frame has to come from a named clip. A part that is
  // added here gets both its first frame at warm-up and its last at cooldown.
  return {WinLose_RaceBars,      Winner.Car_Container, Loser.Car_Container, Winner.Arrow_Container,
          Loser.Arrow_Container, Winner.BestTimeStar,  Loser.BestTimeStar};
}

void RaceRewards_WinLose::WarmupAnimatedItems() {
  PlayFirstFrame(WinLose_Container);
  for (Animation* part : Parts()) PlayFirstFrame(part);
}

void RaceRewards_WinLose::CooldownAnimatedItems() {
  // The show ends with the block slid away from where it came in, so the slide's last frame is
  // wanted, not that of the default clip.
  PlayLastFrame(WinLose_Container, kSlide);
  for (Animation* part : Parts()) PlayLastFrame(part);
}

void RaceRewards_WinLose::Anim_WinLoseBlock_In() {
  AudioManager::PlaySound(RaceEventInfo::Instance().IsOnlineEvent()
                              ? AudioEvent::Multiplayer_ResultsWinLosePane
                              : AudioEvent::Reward_WinLosePane);
  PlayAnim(WinLose_Container);
}

void RaceRewards_WinLose::Anim_WinloseBlock_WinnerCarIn() {
  PlayAnim(Winner.Car_Container);
}
void RaceRewards_WinLose::Anim_WinloseBlock_LoserCarIn() {
  PlayAnim(Loser.Car_Container);
}
void RaceRewards_WinLose::Anim_WinloseBlock_BarFill() {
  PlayAnim(WinLose_RaceBars);
}
void RaceRewards_WinLose::Anim_WinloseBlock_LoserArrowIn() {
  PlayAnim(Loser.Arrow_Container);
}
void RaceRewards_WinLose::Anim_WinLoseBlock_Slide() {
  PlayAnim(WinLose_Container, kSlide);
}

void RaceRewards_WinLose::Anim_WinloseBlock_WinnerArrowIn() {
  PlayAnim(Winner.Arrow_Container);
  if (mPlayerWon) Confetti->Play();
}

void RaceRewards_WinLose::Anim_StampNewBest() {
  Animation* stamp = (mPlayerWon ? Winner : Loser).BestTimeStar;
  // SetText leaves the star's object inactive unless the player has a new best. This test then
  // skips sound and clip alike, so the step may be called after any race.
  if (!stamp->Owner()->IsActive()) return;
  AudioManager::PlaySound(AudioEvent::Reward_BestTime);
  PlayAnim(stamp);
}

// ---- Online

void RaceRewards_WinLoseMultiplayer::SetText(const RaceSummary& race) {
  // The shared part is filled first, so names, times and bars are there even if the check below
  // ends the method.
  RaceRewards_WinLose::SetText(race);
  const Ref competitors = CompetitorManager::Instance();
  if (!RaceEventInfo::Instance().IsOnlineEvent() || !competitors->OtherCompetitor()) {
    LogError("the online win/lose block is used for a race that wasn't online");
    // There is nobody to read the second row from, so both are hidden rather than left with what
    // the template holds.
    for (ConsumableIconAnim* row : {ConsumablesWinner, ConsumablesLoser}) row->Owner()->SetActive(false);
    return;
  }
  // Sides are chosen by the same flag as in the base, so that each row stands with its own driver.
  const bool won = race.You.IsWinner;
  (won ? ConsumablesWinner : ConsumablesLoser)
      ->SetToPlayerInfo(*competitors->LocalCompetitor()->PlayerInfo, false);
  (won ? ConsumablesLoser : ConsumablesWinner)
      ->SetToPlayerInfo(*competitors->OtherCompetitor()->PlayerInfo, true);
}
