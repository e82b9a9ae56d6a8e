/*
 * Reads prize cards from the game's data instead of drawing them. A counter in the player's
 * profile, one per league, picks the scripted moment, and that moment's data is turned into a
 * prize. Looking up a card leaves the counter alone; it moves on only when CountScriptedMoment is
 * called, so asking twice without counting gives the same moment.
 */
#include "economy/derev_a_durad_scripting_manager.h"

#include <algorithm>

#include "cars/car_database.h"
#include "data/multiplayer_database.h"
#include "profile/player_profile.h"
#include "profile/topics/prize_pools.h"

// Returns a reference into the profile, so that the increment below changes the stored count
// itself. An active profile is a precondition.
static int& Counter(int league) {
  PlayerProfile& player = *PlayerProfile::Active();
  return OfLeague(league, player.Pools().ScriptedMomentsBronze, player.Pools().ScriptedMomentsSilver,
                  player.Pools().ScriptedMomentsGold);
}

static DerevaduradPrizePtr GetRewardFromData(const DerevaduradPrizeData& data) {
  static const std::pair<const char*, eCarConsumables> kTeam[] = {{"Tires", eCarConsumables::Tyre},
                                                                  {"Nitrous", eCarConsumables::Nitrous},
                                                                  {"Blogger", eCarConsumables::PRAgent},
                                                                  {"Tuner", eCarConsumables::EngineTune}};
  auto prize = std::make_shared<DerevaduradPrize>();
  // A type name that the enum doesn't know becomes fuel.
  prize->type = EnumFromName<Reward>(data.Type).value_or(Reward::Fuel);
  prize->amount = data.Value;
  prize->duration = data.Duration;
  if (prize->type == Reward::CarPart) {
    prize->carDBKey = data.CarDBKey;
    // For a piece of a car the amount from the data is replaced by the car's tier counted from 1:
    // an enum value of 2 gives 3.
    prize->amount = static_cast<float>(CarDatabase::Instance().GetCar(data.CarDBKey)->BaseCarTier) + 1;
  }
  // An unknown or empty SubType leaves the member at its default.
  for (const auto& [name, member] : kTeam)
    if (data.SubType == name) prize->consumablesType = member;
  return prize;
}

DerevaduradPrizePtr DerevADuradScriptingManager::GetRewardForScriptedMoment(int league) {
  const DerevaduradScriptingData& data =
      MultiplayerDatabase::Instance().Configuration.DerevaduradScriptingData;
  const ScriptedLeague& script =
      OfLeague(league, data.ScriptedBronzeLeague, data.ScriptedSilverLeague, data.ScriptedGoldLeague);
  // The number must match exactly. A count that the data skips, or one past the last moment, finds
  // nothing and leaves the card to chance.
  const auto moment =
      std::ranges::find(script.ScriptedMoments, Counter(league), &DerevaduradMoment::NumberOfMomentsNeeded);
  return moment == script.ScriptedMoments.end() ? nullptr : GetRewardFromData(moment->PrizeData);
}
void DerevADuradScriptingManager::CountScriptedMoment(int league) {
  Counter(league)++;
}
