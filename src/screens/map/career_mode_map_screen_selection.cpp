// Which event the map's pane shows, and where its marker stands.
#include "career/feature_car_controller.h"
#include "career/race_event_query.h"
#include "core/metrics_log.h"
#include "online/multiplayer_utils.h"
#include "profile/player_profile.h"
#include "race/race_event_info.h"
#include "screens/map/career_mode_map_event_select.h"
#include "screens/map/career_mode_map_screen.h"
#include "screens/map/pane/event_pane.h"
#include "screens/map/pins/map_pin_selected.h"
#include "screens/team/consumable_overview_screen.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/prizes_screens.h"
#include "ui/stack/vexa_screen_manager.h"

using Map = CareerModeMapScreen;

void Map::OnEventSelected(const RaceEventData& event, bool isAutoSelect, CustomType customType) {
  // Once the dive has begun, the race is settled and the pane is on its way out, so a late tap
  // must change neither.
  if (mGoToRaceAnimating) return;
  mEventPane->OnEventSelected(event);
  // Both are cleared for each new event; otherwise the cash check of an online event would stay on
  // the button of the career race chosen after it.
  mEventPane->OnCustomPressTop = mEventPane->OnCustomPressBot = nullptr;
  if (event.IsOnlineEvent()) {
    mEventPane->OnCustomPressBot = {this, &Map::GoRaceOrGetCashZIZ};
    if (!isAutoSelect && !Player().HasPlayedMultiplayer()) Log::AnEvent(Events::TapsWorld);
  }
  // The pane already shows the event. A custom type only moves the marker, to the pin of that type
  // instead of the event's own.
  if (customType == CustomType::None) return mPinSelected->OnPinSelected(EventSelect->GetPinFor(event));
  mPinSelected->OnPinSelected(EventSelect->GetPinFor(customType));
}

void Map::OnGroupSelected(const RaceEventGroup& group) {
  if (mGoToRaceAnimating) return;
  mEventPane->OnGroupSelected(group);
  mPinSelected->OnPinSelected(EventSelect->GetPinFor(group));
}

// Two online types stay on the map and change pane and marker; the others lead to a screen by the
// table. A type that is in neither does nothing.
void Map::OnCustomSelected(CustomType type) {
  struct Way {
    CustomType From;
    ScreenKey To;
    bool NeedsServer;
  };
  static constexpr Way kWays[] = {{CustomType::Mechanic, ScreenID::Mechanic, false},
                                  {CustomType::PrizeList, ScreenID::PrizeList, false},
                                  {CustomType::Consumables, ScreenID::ConsumableOverview, true},
                                  {CustomType::Leaderboards, ScreenID::Leaderboards, true},
                                  {CustomType::SeasonInfo, ScreenID::SeasonInfo, true},
                                  {CustomType::RPInfo, ScreenID::RPInfo, false}};
  if (type == CustomType::ZaduVadOvuza || type == CustomType::QuickRace) {
    mEventPane->SetUpForOnlineEvent(type);
    return mPinSelected->OnPinSelected(EventSelect->GetPinFor(type));
  }
  // Pieces that he has just won are put into their photos first.
  const auto isNew = [](const MultiplayerCarPrize& prize) { return prize.PiecesAwarded > 0; };
  // This has to come before the table, which would send every PrizeList press to the plain list.
  // One prize with PiecesAwarded above 0 is enough to take the other way.
  if (type == CustomType::PrizeList && std::ranges::any_of(Player().CarsWonInMultiplayer, isNew))
    return VexaScreenManager::Instance()->PushScreen(ScreenID::PrizePieceGive);
  // The end is tested before the entry is read. The server check runs only for ways that need it,
  // so the mechanic and the prize list open without it; when it reports a kick, no screen is
  // pushed.
  const Way* way = std::ranges::find(kWays, type, &Way::From);
  if (way == std::end(kWays) || (way->NeedsServer && MultiplayerUtils::KickFromMultiplayerIfNecessary()))
    return;
  if (type == CustomType::Consumables) ConsumableOverviewScreen::ConsumableMode = eCarConsumableMode::Timed;
  VexaScreenManager::Instance()->PushScreen(way->To);
}

// ---- The map's own choice

void Map::PickSelectedPin(bool isTierLocked) {
  if (isTierLocked) {
    mEventPane->OnTierLocked(sPanel);
    return mPinSelected->SetNotInUse();
  }
  // The feature car's pin is preferred only if there was no last race or the last one was its own.
  // After another race, the map goes on with that one instead.
  const RaceEventData* last = RaceEventInfo::Instance().CurrentEvent;
  const RaceEventData* feature =
      CouldSelectFeatureCarPin() && (!last || last->IsFeatureCarEvent())
          ? RaceEventQuery::GetNextEventOnPin(*EventSelect->GetFeatureCarPin()->EventData())
          : nullptr;
  feature ? OnEventSelected(*feature, true) : AutoSelectGroupOrEvent();
  mEventPane->SkipAnimationIn();
}

bool Map::CouldSelectFeatureCarPin() const {
  FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  // The pin itself is tested as the last condition, and PickSelectedPin relies on it when it reads
  // the pin's event without a further check.
  return feature && feature->GetProfileData().ClickedPin && feature->ShowEventOnMap() &&
         feature->PlayerCanRace() && !feature->IsFeatureCompleted() && EventSelect->GetFeatureCarPin();
}

static bool IsStillGiven(const RaceEventData& dailyBattle) {
  return RaceEventQuery::GetDailyBattleEvent(*dailyBattle.Parent()->GetTierEvents(), false) != nullptr;
}

// The next one on the highlighted pin, or on that of the last race, if that is on this panel and for this car.
const RaceEventData* Map::EventToGoOnWith() const {
  const Ref highlighted = EventSelect->HighlightedPin();
  const RaceEventData* source =
      highlighted ? highlighted->EventData() : RaceEventInfo::Instance().CurrentEvent;
  if (!source || !Player().PlayerPhysicsSetup) return nullptr;
  // Without a highlighted pin the source is the last race. A daily battle then counts only while
  // the tier still has one to give, and an online race does not count, as it has no place on a
  // tier's panel.
  if (!highlighted && (source->IsDailyBattle() ? !IsStillGiven(*source) : source->IsOnlineEvent()))
    return nullptr;
  // The query may lead to an event of another tier, or to none. The group is tested here because
  // AutoSelectGroupOrEvent reads it for events with a choice of difficulty.
  const RaceEventData* next = RaceEventQuery::GetNextEventOnPin(*source);
  if (!next || !next->Group || next->Tier != carTierSelected()) return nullptr;
  // A highlighted pin counts with whatever car he has. The last race needs the right one: on the
  // panel of tier 2, with a car of tier 3, the tier 2 race is dropped and AutoSelectFromTier
  // decides.
  return highlighted || next->Tier == Player().GetCurrentCar()->GetBaseCarTier() ? next : nullptr;
}

void Map::AutoSelectGroupOrEvent() {
  const RaceEventData* event = EventToGoOnWith();
  if (!event) return AutoSelectFromTier();
  event->IsDifficultySelectEvent() ? OnGroupSelected(*event->Group) : OnEventSelected(*event, true);
}

// The crew, else the ladder, else the regulation races; but never what has no pin yet.
void Map::AutoSelectFromTier() {
  const BaseCarTierEvents& tier =
      *RaceEventDatabase::Instance().EventData()->GetTierEvents(carTierSelected());
  // After a regulation race the same tier comes back to its regulation group. If that race was in
  // tier 2, the panel of tier 2 skips crew and ladder, while the panel of tier 3 still tries the
  // crew first.
  if (!LastRaceWasRegulation || LastRaceTier != carTierSelected())
    for (const auto next : {&RaceEventQuery::GetCrewBattleEvent, &RaceEventQuery::GetLadderEvent})
      if (const RaceEventData* event = next(tier, false); event && EventSelect->GetPinFor(*event))
        return OnEventSelected(*event);
  if (const RaceEventGroup* group = RaceEventQuery::GetRegulationRaceEvent(tier)) OnGroupSelected(*group);
}
