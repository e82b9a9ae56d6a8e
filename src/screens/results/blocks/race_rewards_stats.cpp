/*
 * Fills a two-column table with the player's run and, if there was one, the rival's, then moves it
 * with a single clip. SetStatsText hands each column a result and the result to beat; the column
 * turns the two into texts and stars. The animation methods share that clip: its first frame
 * before the entry, the entry with its sound, and its last frame to jump to the end.
 */
#include "screens/results/blocks/race_rewards_stats.h"

#include "audio/audio_manager.h"
#include "core/scene/animation_utils.h"
#include "core/scene/scene_object_helper.h"
#include "engine/draw/clips/animation.h"
#include "engine/kit/text_sprite.h"
#include "screens/results/race_summary.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"
#include "widgets/panels/car_stats_elem.h"

COMPONENT(RaceRewards_StatsColumn)
COMPONENT(RaceRewards_Stats)

static void ShowValue(TextSprite& value, const std::string& text, SceneObject* star, bool isBest) {
  constexpr float kGap = 0.06f;
  value.Text = text;
  star->SetActive(isBest);
  // Half the width is added because the text is centred on its x. The text has to be set first,
  // since its width decides the place: at x 1 and 0.4 wide, the star goes to 1.26.
  SceneObjectHelper::SetLocalX(star, value.Owner()->LocalPosition().x + value.Width() / 2 + kGap);
}

void RaceRewards_StatsColumn::Set(const std::string& name, const RaceResultsData& result,
                                  const RaceResultsData& best) {
  // A time of 0 counts as none, on either side: 4.1 against 4.3 earns a star, but 4.1 against 0
  // doesn't, and neither does 0 against 4.3.
  const auto isQuicker = [](float time, float before) { return time > 0 && time < before; };
  const float speed = result.SpeedWhenCrossingFinishLine, bestSpeed = best.SpeedWhenCrossingFinishLine;
  CarStats->Set(result.CarTierEnum, result.PerformancePotential);
  Name->Text = ToUpper(LocalisationManager::Translate(name));
  ShowValue(*FinishSpeed,
            NumberFormat::ThreeDP(speed) + " " + LocalisationManager::Translate("TEXT_UNITS_MPH"),
            NewFinishSpeed, bestSpeed > 0 && speed > bestSpeed);
  ShowValue(*To60, RaceSummary::TimeText(result.Nought60Time), New0to60,
            isQuicker(result.Nought60Time, best.Nought60Time));
  ShowValue(*To100, RaceSummary::TimeText(result.Nought100Time), New0to100,
            isQuicker(result.Nought100Time, best.Nought100Time));
}

void RaceRewards_Stats::SetStatsText(const RaceSummary& race) {
  PlayerColumn->Set("TEXT_REWARDS_YOU", race.You, race.LastBest);
  // Without a rival his column is switched off and its texts are left as they were.
  RivalColumn->Owner()->SetActive(race.Them.has_value());
  if (race.Them) RivalColumn->Set("TEXT_REWARDS_RIVAL", *race.Them, {});
}

void RaceRewards_Stats::WarmupAnimatedItems() {
  AnimationUtils::PlayFirstFrame(Moving);
}

void RaceRewards_Stats::Anim_StatsIn() {
  AudioManager::PlaySound(AudioEvent::Multiplayer_ResultsStatsBlock);
  AnimationUtils::PlayAnim(Moving);
}

void RaceRewards_Stats::CooldownAnimatedItems() {
  AnimationUtils::PlayLastFrame(Moving);
}
