/*
 * Puts the loaded career together and finds its events by id. Load and the arrival of the career
 * data may come in either order: both lead to ProcessLoadedEvents, which acts only once the events
 * are wanted and the data is ready. The events themselves stay in the career data; the map here
 * only points to them.
 */
#include "race/race_event_database.h"

#include "engine/base/log.h"
#include "race/game_data_database.h"

// ---- The events of a tier, and of all

void BaseCarTierEvents::ProcessEvents() {
  for (Category* category :
       {&CrewBattleEvents, &RestrictionEvents, &DailyBattleEvents, &LadderEvents, &RegulationRaceEvents,
        &CarSpecificEvents, &ManufacturerSpecificEvents, &ChallengeEvents})
    category->ProcessEvents(*this);
  // This event sits in no category, so it gets its tier here.
  WinACarEvent.Tier = Tier;
}

int BaseCarTierEvents::NumEvents() const {
  // Leaves out daily battles, regulation races and challenges, the kinds that IsRepeatableEvent
  // names.
  return CrewBattleEvents.NumOfEvents() + RestrictionEvents.NumOfEvents() + LadderEvents.NumOfEvents() +
         CarSpecificEvents.NumOfEvents() + ManufacturerSpecificEvents.NumOfEvents();
}

void RaceEventDatabaseData::ProcessEvents() {
  for (BaseCarTierEvents* tier : {&Tier4, &Tier3, &Tier2, &Tier1, &Tier5}) tier->ProcessEvents();
  ZaduVadOvuzaEvents.ProcessEvents(Tier1);
  OnlineQuickRaceEvents.ProcessEvents(Tier1);
}

const BaseCarTierEvents* RaceEventDatabaseData::GetTierEvents(eCarTier tier) const {
  const BaseCarTierEvents* const tiers[] = {&Tier1, &Tier2, &Tier3, &Tier4, &Tier5};
  const auto place = static_cast<size_t>(tier);
  // A negative tier becomes a huge size_t, so this one comparison rejects both ends.
  if (place < std::size(tiers)) return tiers[place];
  LogError("Requesting a car tier that doesn't exist: {0}", EnumName(tier));
  return nullptr;
}

bool RaceEventDatabaseData::IsAnUnlockEvent(int eventID) const {
  // Tier1 isn't asked, so its UnlockEventID has no effect here.
  for (const BaseCarTierEvents* tier : {&Tier4, &Tier3, &Tier2, &Tier5})
    if (tier->UnlockEventID == eventID) return true;
  return false;
}

// ---- The database

RaceEventDatabase& RaceEventDatabase::Instance() {
  static RaceEventDatabase database;
  return database;
}

void RaceEventDatabase::Load() {
  mIsWanted = true;
  ProcessLoadedEvents();
}

void RaceEventDatabase::Unload() {
  // With mIsWanted cleared, career data that arrives later doesn't bring the events back.
  mIsWanted = mReady = false;
  mEventData = nullptr;
  mEvents.clear();
}

void RaceEventDatabase::ProcessLoadedEvents() {
  GameDataDatabase& gameData = GameDataDatabase::Instance();
  if (!mIsWanted || !gameData.Ready()) return;
  // Has to precede the processing: RegisterEvent keeps the first entry for an id, so old pointers
  // would win over the new events.
  mEvents.clear();
  gameData.CareerEvents().ProcessEvents();
  mEventData = &gameData.CareerEvents();
  mReady = true;
  // Told last, when EventData() and Ready() already answer for the new events.
  OnRaceEventDatabaseLoaded();
}

const RaceEventData* RaceEventDatabase::GetEventByEventIndex(int eventID) const {
  const auto found = mEvents.find(eventID);
  return found == mEvents.end() ? nullptr : found->second;
}
