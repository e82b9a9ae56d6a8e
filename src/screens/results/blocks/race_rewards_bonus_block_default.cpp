/*
 * Shows what a race has paid as lines and a running total. Setup fills the lines, keeps the final
 * cash and gold, and leaves the cash at 0. The Anim_ calls then slide a line in, add its amount to
 * the total, and play the closing clips; CooldownAnimatedItems puts the clips at their end
 * instead, and Finish writes the final sums. Line numbers from outside count from 1, and one
 * without an active line is passed over.
 */
#include "screens/results/blocks/race_rewards_bonus_block_default.h"

#include "audio/audio_manager.h"
#include "core/scene/animation_utils.h"
#include "core/scene/scene_object_helper.h"
#include "economy/currency_utils.h"
#include "engine/draw/clips/animation.h"
#include "engine/draw/particles.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "screens/results/race_summary.h"
#include "texts/localisation_manager.h"

COMPONENT(RaceRewards_BonusLine)
COMPONENT(RaceRewards_BonusBlockDefault)

using namespace AnimationUtils;

// ---- A line

void RaceRewards_BonusLine::Set(const std::string& label, int amount) {
  mAmount = amount;
  Name->Text = label;
  LocalisationManager::AdjustText(*Name, NameWidth);
  Prize->Text = CurrencyUtils::GetCashString(amount, false);
  // A line that pays keeps its own colours. Nothing here brings them back after dimming, so a line
  // is meant to be filled once.
  if (amount > 0) return;
  // Their clips fade them in.
  for (UiPiece* piece : std::initializer_list<UiPiece*>{Name, Prize, Icon})
    piece->Tint = {Dim.R, Dim.G, Dim.B, piece->Tint.A};
}

// The amount stays at 0, so such a line adds nothing to the total and counts as one that doesn't
// pay.
void RaceRewards_BonusLine::SetThing(const std::string& label, const std::string& thing) {
  Name->Text = label;
  Prize->Text = thing;
}

void RaceRewards_BonusLine::Warmup() {
  PlayFirstFrame(Slide);
  PlayFirstFrame(PrizeHolder);
}

void RaceRewards_BonusLine::SlideIn() {
  AudioManager::PlaySound(AudioEvent::Reward_MedalSlide);
  PlayAnim(Slide);
}

void RaceRewards_BonusLine::CashIn() {
  PlayAnim(PrizeHolder);
  Sparks->Play();
}

void RaceRewards_BonusLine::Cooldown() {
  PlayLastFrame(Slide);
  PlayLastFrame(PrizeHolder);
}

// ---- The block

void RaceRewards_BonusBlockDefault::Setup(const RaceSummary& race) {
  const RaceReward& reward = race.Reward;
  // This has to be known before the lines and the total are written, as both show the car's name
  // in place of cash.
  mCarWon = race.CarWon;
  ShowLines(race);
  mTotalCash = reward.TotalCash();
  mTotalGold = reward.Gold;
  TotalXPText->Text = reward.XP > 0 ? LocalisationManager::Format("TEXT_REWARDS_XP", reward.XP) : "";
  SetTotalCash(mTotalCash);
  LocalisationManager::AdjustText(*TotalAddedText, TotalWidth);  // for the longest that it will show
  // With a car won this changes nothing, for the name is written whatever the sum.
  SetTotalCash(0);
  SetBonusGold(mTotalGold);
}

// Who has lost wants to know what to do better, and what was wrong with his start passed in a second.
static const char* LabelOfStart(GearChangeRating launch) {
  // Any rating but the three named here is labelled as a perfect start.
  switch (launch) {
    case GearChangeRating::SlowLaunch:
      return "TEXT_REWARDS_SLOW_START";
    case GearChangeRating::GoodLaunch:
      return "TEXT_REWARDS_GOOD_START";
    case GearChangeRating::WheelspinLaunch:
      return "TEXT_REWARDS_WHEELSPIN_START";
    default:
      return "TEXT_REWARDS_PERFECT_START";
  }
}

// A boss's rematch is for his car, or for gold: no bonus of it is paid in cash, and the lines only tell how he drove. What
// was done well and isn't paid, such as a start that was good but not perfect, has no amount: a 0 would deny it.
void RaceRewards_BonusBlockDefault::ShowLines(const RaceSummary& race) {
  const RaceReward& reward = race.Reward;
  const RaceResultsData& you = race.You;
  // Three out of five shifts give "  3/5"; the spaces part it from the label it is added to.
  const auto shifts = [&](int count) { return Format("  {0}/{1}", count, you.NumberOfChanges); };
  const struct {
    const char* Label;
    int Amount;
    std::string Count;
    bool IsShownUnpaid;
    bool IsDoneWell = false;
  } lines[] = {
      {you.IsWinner ? "TEXT_REWARDS_RACE_PRIZE" : "TEXT_REWARDS_RACE_BONUS", reward.Prize, "",
       !mCarWon.empty()},
      {LabelOfStart(you.Launch), reward.PerfectStart, "", true, you.Launch == GearChangeRating::GoodLaunch},
      {"TEXT_REWARDS_PERFECT_SHIFTS", reward.PerfectShifts, shifts(you.NumberOfOptimalChanges), true,
       you.NumberOfOptimalChanges > 0},
      {"TEXT_REWARDS_GOOD_SHIFTS", reward.GoodShifts, shifts(you.NumberOfGoodChanges), true,
       you.NumberOfGoodChanges > 0},
      {"TEXT_REWARDS_LIVERY_BONUS", reward.Livery, "", false},
  };
  const bool isPaid = reward.TotalCash() > 0;
  // The shorter of the two sets the limit, so a layout with fewer lines drops the last entries,
  // and one with more leaves its extra lines untouched.
  for (size_t i = 0; i < std::min(std::size(lines), Lines.size()); ++i) {
    const auto& [label, amount, count, isShownUnpaid, isDoneWell] = lines[i];
    const std::string text = LocalisationManager::Translate(label) + count;
    // In a paid race a slow start with nothing earned is written as a dim 0, while a good start
    // goes on to the next case and gets an empty prize. In an unpaid race no line comes in here,
    // and the livery is hidden.
    if (isPaid && (amount > 0 || !isDoneWell))
      Lines[i]->Set(text, amount);
    else if (isShownUnpaid)
      Lines[i]->SetThing(text, i == 0 ? mCarWon : "");
    else
      Lines[i]->Owner()->SetActive(false);
  }
}

RaceRewards_BonusLine* RaceRewards_BonusBlockDefault::Line(int number) const {
  // Number 0 becomes a huge place when cast, so the one comparison turns away both ends.
  const auto place = static_cast<size_t>(number - 1);
  return place < Lines.size() && Lines[place]->Owner()->ActiveFlag() ? Lines[place].Get() : nullptr;
}

// The glow stays behind the middle of the total, which ends at its object.
void RaceRewards_BonusBlockDefault::SetTotalCash(int total) {
  TotalAddedText->Text = mCarWon.empty() ? CurrencyUtils::GetCashString(total, false) : mCarWon;
  // The width is that of the text just written, so this has to come second: a width of 0.8 puts
  // the glow at -0.4.
  SceneObjectHelper::SetLocalX(TotalAddedGlowPos, -TotalAddedText->Width() / 2);
}

void RaceRewards_BonusBlockDefault::SetBonusGold(int total) {
  TotalBonusText->Owner()->SetActive(total > 0);
  TotalBonusText->Text = CurrencyUtils::GetGoldString(total, false);
}

void RaceRewards_BonusBlockDefault::Finish() {
  // This belongs after the last line has been added, since Anim_Totals_AddBonus would write its
  // running sum over it.
  SetTotalCash(mTotalCash);
  SetBonusGold(mTotalGold);
}

// ---- The show

void RaceRewards_BonusBlockDefault::WarmupAnimatedItems() {
  PlayFirstFrame(Bonus_Container);
  for (RaceRewards_BonusLine* line : Lines) line->Warmup();
  for (TextSprite* total : {TotalAddedText, TotalBonusText, TotalXPText})
    PlayFirstFrame(total->Get<Animation>());
}

void RaceRewards_BonusBlockDefault::CooldownAnimatedItems() {
  PlayLastFrame(Bonus_Container);
  for (RaceRewards_BonusLine* line : Lines) line->Cooldown();
  PlayTotalsEnd();
}

void RaceRewards_BonusBlockDefault::Anim_Bonus_Container() {
  PlayAnim(Bonus_Container);
}

void RaceRewards_BonusBlockDefault::Anim_Bonus(int number) {
  if (RaceRewards_BonusLine* line = Line(number)) line->SlideIn();
}

void RaceRewards_BonusBlockDefault::Anim_Totals_AddBonus(int number) {
  RaceRewards_BonusLine* line = Line(number);
  if (!line) return;
  const bool pays = line->Amount() > 0, isFirst = number == 1;
  AudioManager::PlaySound(pays ? AudioEvent::Reward_MedalTally : AudioEvent::Reward_MedalNoTally);
  // The first line goes on even when it pays nothing, because its clip is the one that starts the
  // total. With 500, 0 and 200 the total shows 500, stays there with only a sound for the second
  // line, and ends at 700.
  if (!pays && !isFirst && SkipAllZeroBonuses) return;
  line->CashIn();
  SetTotalCash(mCurrentTotalValue += line->Amount());
  PlayAnim(TotalAddedText->Get<Animation>(), isFirst ? "Rewards_Bonus_TotalStart" : "Rewards_Bonus_TotalAdd");
}

void RaceRewards_BonusBlockDefault::Anim_Totals_Final() {
  AudioManager::PlaySound(AudioEvent::Reward_Totals);
  AudioManager::PlaySound(AudioEvent::Reward_ResultPane);
  PlayTotalsEnd();
  // Sounds and sparks belong to the show alone; CooldownAnimatedItems shares only the clips below.
  TotalAddedParticles->Play();
  if (mTotalGold > 0) TotalBonusParticles->Play();
}

void RaceRewards_BonusBlockDefault::PlayTotalsEnd() {
  PlayAnim(TotalAddedText->Get<Animation>(), "Rewards_Bonus_TotalEnd");
  PlayAnim(TotalXPText->Get<Animation>());
  // Without gold SetBonusGold has switched this text off, so its clip is left alone.
  if (mTotalGold > 0) PlayAnim(TotalBonusText->Get<Animation>());
}
