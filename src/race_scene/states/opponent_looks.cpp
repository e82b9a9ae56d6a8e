/*
 * Decides the livery and the paint of the opponent's car from the event, the car and, online, from
 * the opponent's card. Livery has to run before Paint, because challenge events derive the paint
 * from the livery's name. Both read the race from RaceEventInfo and keep nothing between calls.
 * Choices tied to a driver go through a hash of his name, so they hold as long as the list he
 * picks from does.
 */
#include "race_scene/states/opponent_looks.h"

#include "assets/asset_database_client.h"
#include "cars/car_database.h"
#include "cars/livery_unlock_database.h"
#include "core/color_utils.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "online/replays/player_info.h"
#include "race/race_event_info.h"
#include "visuals/car/car_visuals.h"

namespace {

constexpr const char* kNoLivery = "No Livery";

// From 0 to below the count, and always the same for one name.
size_t PickFor(std::string_view name, size_t count) {
  // "ab" gives 97, then 97 * 31 + 98 = 3105. Long names overflow, which for an unsigned number
  // just wraps. The hash serves as the seed, so equal names draw equal numbers.
  uint64_t hash = 0;
  for (const unsigned char letter : name) hash = hash * 31 + letter;
  // The test for zero comes first, as % 0 is undefined. The 0 returned then is no valid index, so
  // callers rule out an empty list beforehand.
  return count == 0 ? 0 : Random(hash).Bits() % count;
}

// One that anybody could buy, if his car's body is good enough for it.
std::string StockLivery(const CarInfo& car, const CarUpgradeSetup& setup) {
  constexpr int kHighestLevel = 3;
  const LiveryUnlockDatabase& levels = LiveryUnlockDatabase::Instance();
  std::vector<std::string> candidates;
  for (const JsonDictPtr& asset :
       AssetDatabaseClient::Instance().Data().GetAssetsOfType(VexaAssetTypes::livery)) {
    std::string code = asset->GetString("code");
    if (CarInfo::IsLiveryOf(car.ModelTemplateString, code) && levels.GetUnlockLevel(code) <= kHighestLevel &&
        code.find("tier") == code.npos && code.find("derevaduradonly") == code.npos)
      candidates.push_back(std::move(code));
  }
  if (candidates.empty()) return kNoLivery;
  const std::string& code =
      candidates[PickFor(RaceEventInfo::Instance().AIDriverData.Name, candidates.size())];
  // The body is checked after the pick, not while collecting: a pick that needs level 3 on a body
  // of level 2 gives "No Livery", even if another candidate would have fitted.
  return setup.StatusOf(eUpgradeType::BODY).levelFitted >= levels.GetUnlockLevel(code) ? code : kNoLivery;
}

// The boss's best car can be won, so it wears a paint that it will still have in the player's garage.
int PaintOfBoss(std::vector<CarColorSet> paints, const Colour& wanted) {
  // The list is a copy, so the car keeps all its paints. As only the tail goes, an index into the
  // rest is also right for the full list: of 5 paints with 2 flip paints, 0 to 2 remain.
  std::erase_if(paints, [](const CarColorSet& paint) { return paint.FlipPaint; });  // they come last
  return ColorUtils::PickNearestColorIndex(paints, wanted);
}

// The first case that fits wins. The list comes by reference because an event's own colour may be
// added to it.
int PaintIndex(std::vector<CarColorSet>& paints, const CarInfo& car, const std::string& livery,
               const Colour& playersPaint) {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  const RaceEventData* event = race.CurrentEvent;
  if (race.IsCrewRaceEvent() || race.IsHighStakesEvent()) {
    const auto share = [](int value) { return static_cast<float>(value) / 255; };
    const Colour wanted(share(event->AIColourR), share(event->AIColourG), share(event->AIColourB), 1);
    if (CarDatabase::IsBossCar(car.Key)) return PaintOfBoss(paints, wanted);
    // The new paint's index is the old size: after 6 paints it is 6. This works for an empty list
    // too, so the test for one can wait until below.
    paints.push_back({.BaseColor = wanted});
    return static_cast<int>(paints.size()) - 1;
  }
  if (paints.empty()) return 0;
  // The last byte of the name chooses: a livery ending in "7" (55) with 6 paints gives 55 % 6 = 1.
  // The cast to unsigned keeps the index from being negative.
  if (event && event->IsChallenge())
    return livery.empty() ? 0 : static_cast<int>(static_cast<unsigned char>(livery.back()) % paints.size());
  if (event && (event->IsLadderEvent() || event->IsRestrictionEvent() || event->IsFeatureCarEvent())) {
    // This one is known for driving pink.
    if (race.AIDriverData.NumberPlateString == "11CB11")
      return ColorUtils::PickNearestColorIndex(paints, {0.81f, 0.42f, 0.49f});
    // With the model in the hashed text, a driver may have another paint in another car, but keeps
    // it in the same one.
    return static_cast<int>(PickFor(race.AIDriverData.Name + car.ModelTemplateString, paints.size()));
  }
  return RaceEventData::IsTutorial() ? 0 : ColorUtils::PickRandomFurthestColorIndex(paints, playersPaint);
}

}  // namespace

std::string OpponentLooks::Livery(const CarInfo& car, const CarUpgradeSetup& setup, const PlayerInfo& card) {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  // Later lines override earlier ones: the car's default livery beats the event's, and the card
  // counts only online and while the name is still empty. Only the exact "No Livery" leads to a
  // stock livery; an empty name stays empty.
  std::string name = race.CurrentEvent && !race.IsTestRun ? race.CurrentEvent->AIDriverLivery : "";
  if (!car.DefaultLiveryBundleName.empty()) name = car.DefaultLiveryBundleName;
  if (race.IsOnlineEvent() && name.empty()) name = car.LiveryAssetName(card.AppliedLivery);
  return name == kNoLivery ? StockLivery(car, setup) : name;
}

void OpponentLooks::Paint(CarVisuals& visuals, const CarInfo& car, const std::string& livery,
                          const PlayerInfo& card, const Colour& playersPaint) {
  const bool isOnline = RaceEventInfo::Instance().IsOnlineEvent();
  const int paint =
      isOnline ? card.AppliedColourIndex : PaintIndex(visuals.CarColors, car, livery, playersPaint);
  // A negative index on the card becomes the first paint.
  visuals.SetCurrentColorIndex(std::max(paint, 0));
  visuals.SetCurrentLiveryColorIndex(isOnline ? card.AppliedLiveryColorIndex : 0);
}
