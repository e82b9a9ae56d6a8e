/*
 * Turns a member and one of his options into a purchase, and into the texts that offer it.
 * AttemptToBuy fills a Purchase with costs, texts and callbacks and then begins it; the callbacks
 * ask for confirmation, set up the consumable, write the metrics record and finally refresh the
 * car and tell the caller. Screens use the same object for the price and time labels, so what is
 * shown and what is sold come from one Option.
 */
#include "screens/team/race_team_hire.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "cars/car_consumable_data.h"
#include "economy/consumables_manager.h"
#include "economy/currency_utils.h"
#include "engine/kit/text_sprite.h"
#include "offers/purchase.h"
#include "online/replays/player_info.h"
#include "race_scene/race/competitor_manager.h"
#include "ui/controls/dummy_text_button.h"

namespace {

constexpr int kHour = 60;

struct Trade {
  const char *MetricsName, *Sound;
};
// Indexed by the enum's value, so the order has to match it. The last entry has no sound, which is
// why OnBought tests for null.
constexpr Trade kTrades[] = {{"ProTuner", AudioEvent::Consumables_Tuner},
                             {"Nitrous", AudioEvent::Consumables_Nos},
                             {"Tyre", AudioEvent::Consumables_Tires},
                             {"Blogger", AudioEvent::Consumables_PR},
                             {"", nullptr}};

std::string TextPart(eCarConsumables member) {
  return CarConsumableData::GetTextIDForConsumable(member);
}

// Chooses text and number by duration. Less than 1 minute means a hire by the race and shows the
// races; 30 shows 30 minutes; 120 takes the _HOURS text and shows 2. Exactly 60 still counts as
// minutes.
PopUp Confirmation(const RaceTeamHire& hire) {
  const int minutes = hire.Option.MinutesActive;
  const bool isByRace = minutes<1, isByHour = minutes> kHour;
  PopUp popUp = PopUp::Named("RaceTeam/Hire");
  popUp.BodyText = Format("TEXT_POPUPS_GET_CONSUMABLE_{0}{1}_CONFIRMATION{2}", isByRace ? "TRACKSIDE_" : "",
                          TextPart(hire.Member), isByHour ? "_HOURS" : "");
  popUp.FillBody(CurrencyUtils::GetCostStringBrief(hire.Option.CashCost, hire.Option.GoldCost),
                 isByRace   ? hire.Option.RacesActive
                 : isByHour ? minutes / kHour
                            : minutes);
  return popUp;
}

// A race may have been set up already.
void TellTheCar() {
  const Ref competitors = CompetitorManager::Instance();
  if (competitors && competitors->LocalCompetitor())
    competitors->LocalCompetitor()->PlayerInfo->PopulatePhysicsCarSetup();
}

}  // namespace

// The callbacks hold copies of the hire and not a pointer to it, because callers may use a
// temporary, as the card does with TracksideHire.
void RaceTeamHire::AttemptToBuy(const Callback<>& onHired) const {
  using Payment = Purchase::Payment;
  const Trade trade = kTrades[static_cast<size_t>(Member)];
  Purchase purchase{.Item = ItemTypeId("rtwc", EnumName(Member)),
                    .Cost = {.GoldCost = Option.GoldCost, .CashCost = Option.CashCost},
                    .PayWith = CostType::CASHANDGOLD,
                    .NotEnoughCashText = "TEXT_POPUPS_INSUFFICIENT_CASH_BODY_CONSUMABLE",
                    .NotEnoughGoldText = "TEXT_POPUPS_INSUFFICIENT_GOLD_BODY_CONSUMABLE"};
  // With both costs at zero there is no question, and the purchase's own sound is cleared too; the
  // member's sound still plays in OnBought.
  if (Option.CashCost > 0 || Option.GoldCost > 0)
    purchase.Question = [hire = *this](const Payment&) { return Confirmation(hire); };
  else
    purchase.Sound.clear();
  // Passes on the amounts of the payment due, whereas the metrics record below states the prices
  // of the option.
  purchase.Charge = {nullptr, [hire = *this](const Payment& due) {
                       ConsumablesManager::SetupRaceTeamConsumable(hire.Member, hire.Option, due.CashCost,
                                                                   due.GoldCost);
                     }};
  purchase.AmendRecord = {nullptr, [trade, option = Option](Purchase::Record& record) {
                            record = {Events::MultiplayerPurchase,
                                      {{Parameters::Type, trade.MetricsName},
                                       {Parameters::CostGold, std::to_string(option.GoldCost)},
                                       {Parameters::CostCash, std::to_string(option.CashCost)},
                                       {Parameters::Duration, std::to_string(option.MinutesActive)}}};
                          }};
  // The car's setup is refreshed before the caller hears of the hire, since the caller may close
  // its screen in reply.
  purchase.OnBought = {nullptr, [trade, onHired](const Payment&) {
                         TellTheCar();
                         if (trade.Sound) AudioManager::PlaySound(trade.Sound);
                         onHired();
                       }};
  purchase.Begin();
}

std::string RaceTeamHire::TimeText() const {
  const int minutes = Option.MinutesActive;
  // Hours are cut to whole ones: 120 minutes give 2 hours, while 60 stay 60 minutes.
  return minutes > kHour ? LocalisationManager::Format("TEXT_UNITS_TIME_HOURS", minutes / kHour)
                         : LocalisationManager::Format("TEXT_UNITS_TIME_MINUTES", minutes);
}

void RaceTeamHire::ShowPriceOn(DummyTextButton& button) const {
  // Gold wins when an option has both costs, and cash is shown when there is no gold, even if it
  // is zero.
  button.SetText(Option.GoldCost > 0 ? CurrencyUtils::GetColouredGoldString(Option.GoldCost)
                                     : CurrencyUtils::GetColouredCashString(Option.CashCost),
                 true, false);
  constexpr float kEnds = 0.24f;
  LocalisationManager::AdjustText(*button.GetTextSprite(), button.Width - kEnds);
}

std::string RaceTeamHire::NameOf(eCarConsumables member) {
  return LocalisationManager::Translate("TEXT_NAME_CONSUMABLES_" + TextPart(member));
}
