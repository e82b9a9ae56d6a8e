/*
 * Turns an event into what is shown of it: title, description, difficulty and prize. The functions
 * keep no state; PrizeOf and BonusOf return amounts, which ShowPrize can then lay out.
 */
#include "widgets/event_summary.h"

#include "career/race_event_difficulty.h"
#include "economy/currency_utils.h"
#include "economy/race_reward.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "handover/guidance.h"
#include "race/race_event_top_level_category.h"
#include "race/race_results_data.h"
#include "texts/localisation_manager.h"

std::string EventSummary::Title(const RaceEventData& event) {
  // A challenge's EventName is used as the text itself; for other events it is the id of a text.
  if (event.IsChallenge()) return ToUpper(event.EventName);
  int rungs = 0;
  const int rung = event.GetLadderRaceInfo(rungs);
  // Rungs count from 0 and a negative one means no ladder, so rung 2 of 8 is formatted with 3 and
  // 8.
  return ToUpper(rung >= 0 ? LocalisationManager::Format(event.EventName, rung + 1, rungs)
                           : LocalisationManager::Translate(Trim(event.EventName)));
}

std::string EventSummary::Description(const RaceEventData& event, bool canRace) {
  if (event.IsRegulationRace() && !Ask::IsObjectiveComplete(ObjectiveEnum::UnlockPro))
    return LocalisationManager::Translate("TEXT_RACE_PIN_REGULATION_RACE_LOCKED");
  return event.Parent() ? event.Parent()->GetPinString(event, canRace) : "";
}

EventSummary::Prize EventSummary::PrizeOf(const RaceEventData& event) {
  if (event.IsOnlineEvent()) return {};
  const RaceReward reward = RaceReward::Of(event, {.IsWinner = true});
  return {reward.Prize, reward.Gold};
}

EventSummary::Prize EventSummary::BonusOf(const RaceEventData& event) {
  // PrizeOf gives zero for online events, so without this the subtraction could go negative.
  // Otherwise a prize of 1500 that is usually 1000 gives 500.
  if (event.IsOnlineEvent()) return {};
  const RaceReward usual = RaceReward::WithoutOffer(event);
  const Prize whole = PrizeOf(event);
  return {whole.Cash - usual.Prize, whole.Gold - usual.Gold};
}

void EventSummary::ShowDifficulty(const RaceEventData& event, TextSprite& name, Sprite& bars) {
  static constexpr const char* kPictures[] = {"01_easy", "02_challenging", "03_hard", "04_extreme"};
  const RaceEventDifficulty::Rating rating = RaceEventDifficulty::GetRating(event);
  name.Text = RaceEventDifficulty::GetString(rating);
  // The rating is the index, so kPictures must follow the order of Rating and cover all its
  // values.
  bars.Show(Texture::Load(Format("Map_Screen/map_difficulty_{0}", kPictures[static_cast<size_t>(rating)])));
}

void EventSummary::ShowPrize(Prize prize, TextSprite& cash, TextSprite& gold) {
  const bool hasGold = prize.Gold != 0;
  // A cash prize of 0 is still written beside gold; with neither, both texts stay empty.
  cash.Text = hasGold || prize.Cash != 0 ? CurrencyUtils::GetCashString(prize.Cash, false) : "";
  gold.Text = hasGold ? CurrencyUtils::GetGoldString(prize.Gold, false) : "";
  cash.Anchor = hasGold ? AnchorPoint::MiddleLeft : AnchorPoint::MiddleCentre;
  // The texts must be set first, as their widths count here. Widths of 0.4 and 0.3 give 0.38: cash
  // starts at -0.38, gold ends at 0.38, and 0.06 stays free between them.
  const float outwards = hasGold ? (cash.Width() + gold.Width()) / 2 + 0.03f : 0;
  cash.Owner()->SetLocalPosition(-outwards, 0, 0);
  gold.Owner()->SetLocalPosition(outwards, 0, 0);
}
