/*
 * Fills a racer's card from the local profile or from the driver of an event, and carries it to
 * and from JSON. PopulateFromLocalProfile copies who the player is and what he has done, and
 * leaves the car to PopulatePhysicsCarSetup, which in turn fetches the consumables. Writing and
 * reading both go through VisitKeys, so they can't drift apart. The car key and its upgrades are
 * not among those keys; in a replay they come from the compressed run, which has to be read before
 * the JSON.
 */
#include "online/replays/player_info.h"

#include <algorithm>
#include <charconv>

#include "cars/car_database.h"
#include "core/color_utils.h"
#include "engine/base/json.h"
#include "engine/base/text.h"
#include "engine/draw/pictures/texture.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "race/ai_player_database.h"
#include "race/race_event_info.h"
#include "social/social_controller.h"
#include "social/social_game_platform_selector.h"

// A picture from a service that has none of him gives way to the next best.
static eAvatarType UsableAvatarType(eAvatarType type) {
  // The steps build on each other: a Facebook picture without a Facebook login becomes a Game
  // Center one, and that is then tested like any other platform picture and may end as the
  // VEXA_AVATAR.
  if (type == eAvatarType::FACEBOOK_AVATAR && !SocialController::LoggedIntoFacebook)
    type = eAvatarType::GAME_CENTER_AVATAR;
  const bool isOfPlatform =
      type == eAvatarType::GAME_CENTER_AVATAR || type == eAvatarType::GOOGLE_PLAY_GAMES_AVATAR;
  if (isOfPlatform &&
      !SocialGamePlatformSelector::Instance().IsPlayerLoggedInAndSocialGamePlatformPicsAvailable())
    return eAvatarType::VEXA_AVATAR;
  return type;
}

void PlayerInfo::PopulateFromLocalProfile() {
  PlayerProfile* profile = PlayerProfile::Active();
  if (!profile) return;
  // The choice is written back to the profile as well, so a type that can't be used now is
  // replaced there too, not just on the card.
  AvatarType = profile->PreferredAvatarType = UsableAvatarType(profile->PreferredAvatarType);
  PreferredDisplayName = profile->PreferredUserName();
  PreferredVexaAvatarPic = profile->PreferredVexaAvatarPicture;
  // A picture loaded earlier may belong to another avatar type, so it is dropped and has to be set
  // again with SetAvatarTexture.
  Avatar = {};
  FacebookID = SocialController::LoggedIntoFacebook ? SocialController::GetFacebookID() : "";
  GameCenterID = SocialGamePlatformSelector::Instance().IsPlayerLoggedIn()
                     ? SocialGamePlatformSelector::Instance().GetPlayerID()
                     : "";
  VexaUserName = profile->Name();
  DisplayName = profile->DisplayName();
  RankPoints = profile->GetPlayerRP();
  WorldRank = profile->PlayerWorldRank;
  TotalOnlineRacesWon = profile->Online().OnlineRacesWon;
  TotalOnlineRacesLost = profile->Online().OnlineRacesLost;
  HasSportsUpgrade = profile->GetCurrentCar()->SportsUpgrade;
  PopulateTop10CarsFromProfile(*profile);
  PopulatePhysicsCarSetup();
  TotalCash = profile->CashEarned;
  TotalGold = profile->GoldEarnt;
  Level = profile->GetPlayerLevel();
  CarsOwned = static_cast<int>(profile->CarsOwned.size());
  TotalPlayTime = profile->TotalPlayTime;
  TotalDistanceTravelled = profile->TotalDistanceTravelled;
  HalfMile = profile->BestOverallHalfMileTime;
  QuarterMile = profile->BestOverallQuarterMileTime;
  NumberPlate = profile->GetCurrentCar()->NumberPlate.Text;
}

void PlayerInfo::PopulateTop10CarsFromProfile(const PlayerProfile& profile) {
  std::vector<std::pair<std::string, int>> cars;
  for (const CarGaragePtr& car : profile.CarsOwned) cars.emplace_back(car->CarDBKey, car->CurrentPPIndex);
  // Sorted by PP index from high to low. The sort is stable, so cars with equal values keep the
  // order they have in the garage.
  std::ranges::stable_sort(cars, std::greater(), &std::pair<std::string, int>::second);
  // The smaller of the two sizes is used, because resize would otherwise fill up a short list: 12
  // cars are cut to 10, but 3 stay 3 and don't gain seven empty entries.
  cars.resize(std::min<size_t>(cars.size(), 10));
  // The two lists run in parallel: entry i of one belongs to entry i of the other, so they are
  // cleared and filled together.
  Top10CarsDBKey.clear();
  Top10CarsPPIndex.clear();
  for (const auto& [key, ppIndex] : cars) {
    Top10CarsDBKey.push_back(key);
    Top10CarsPPIndex.push_back(ppIndex);
  }
}

void PlayerInfo::PopulatePhysicsCarSetup() {
  const CarGaragePtr car = Player().GetCurrentCar();
  CarDBKey = car->CarDBKey;
  CarTier = car->CurrentTier;
  PPIndex = car->CurrentPPIndex;
  CarUpgradeStatus = car->UpgradeStatus;
  PopulateConsumablesSetup();
  // A car that is lent for the race keeps the upgrades that come with it.
  const RaceEventInfo::Setup& setup = RaceEventInfo::Instance().LocalPlayerCarUpgradeSetup;
  // This writes to the shared setup of the race, not to the card. It happens only if that setup is
  // for the same car and the event is no daily battle, and it needs CarUpgradeStatus to have been
  // filled above.
  if (setup && setup->CarDBKey == CarDBKey && !RaceEventInfo::Instance().IsDailyBattleEvent())
    setup->UpgradeStatus = CarUpgradeStatus;
}

void PlayerInfo::PopulateConsumablesSetup() {
  ConsumablePRAgent = Player().IsConsumableActive(eCarConsumables::PRAgent);
  ConsumableEngine = Player().IsConsumableActive(eCarConsumables::EngineTune);
  ConsumableTyre = Player().IsConsumableActive(eCarConsumables::Tyre);
  ConsumableN2O = Player().IsConsumableActive(eCarConsumables::Nitrous);
}

void PlayerInfo::PopulatePostRaceSetup(const Colour& colour, int colourIndex, int liveryColorIndex,
                                       const std::string& livery) {
  CarColour = colour;
  AppliedColourIndex = colourIndex;
  AppliedLiveryColorIndex = liveryColorIndex;
  constexpr std::string_view kWord = "livery";
  // The search ignores case, but the name is cut from the original text. "Car_Livery_Tier3" has
  // the word at 4, so 4 + 6 + 1 = 11 skips the word and the separator and leaves "Tier3". A name
  // that ends with the word would give a start beyond its end, where substr throws; the limit
  // turns that into an empty name. A name without the word is kept whole.
  const size_t word = ToLower(livery).find(kWord);
  AppliedLivery =
      word == std::string::npos ? livery : livery.substr(std::min(word + kWord.size() + 1, livery.size()));
}

void PlayerInfo::PopulateFromEvent(const RaceEventData& event) {
  CarDBKey = event.AICar;
  PPIndex = event.AIPerformancePotentialIndex;
  // The event's tier is only the first choice. For an event without a parent, or a feature car
  // event, the car's own base tier replaces it, unless the database doesn't know the car.
  CarTier = event.Tier;
  if (!event.Parent() || event.IsFeatureCarEvent())
    if (const CarInfo* car = CarDatabase::Instance().GetCar(CarDBKey)) CarTier = car->BaseCarTier;
  CarUpgradeStatus = RaceEventInfo::SetupOfOpponent(event).UpgradeStatus;
  // Name and number plate come from the driver held by RaceEventInfo, not from the event that was
  // passed in.
  const AIDriverData& driver = RaceEventInfo::Instance().AIDriverData;
  DisplayName = driver.Name;
  NumberPlate = driver.NumberPlateString;
}

// In the order in which they are written.
template <class Card, class Visit>
void PlayerInfo::VisitKeys(Card& card, Visit visit) {
  // A key added here is both written and read. It must differ from the others and from "D" and
  // "V", which PlayerReplay puts into the same dictionary. Card is const when writing and not when
  // reading, so one list serves both.
  visit("un", card.VexaUserName), visit("fb", card.FacebookID), visit("gc", card.GameCenterID);
  visit("dn", card.DisplayName), visit("at", card.AvatarType), visit("av", card.PreferredVexaAvatarPic);
  visit("rw", card.TotalOnlineRacesWon), visit("rl", card.TotalOnlineRacesLost);
  visit("tc", card.TotalCash), visit("tg", card.TotalGold), visit("ll", card.Level);
  visit("pt", card.TotalPlayTime), visit("dt", card.TotalDistanceTravelled), visit("co", card.CarsOwned);
  visit("rp", card.RankPoints), visit("pp", card.PPIndex), visit("ra", card.Rank);
  visit("wr", card.WorldRank), visit("hm", card.HalfMile), visit("qm", card.QuarterMile);
  visit("ca", card.ConsumablePRAgent), visit("ce", card.ConsumableEngine), visit("ct", card.ConsumableTyre);
  visit("cn", card.ConsumableN2O), visit("ci", card.CarTier), visit("su", card.HasSportsUpgrade);
  visit("ac", card.AppliedColourIndex), visit("lc", card.AppliedLiveryColorIndex);
  visit("al", card.AppliedLivery), visit("mi", card.MatchId), visit("cl", card.CarColour);
  visit("oi", card.Top10CarsDBKey), visit("op", card.Top10CarsPPIndex);
}

void PlayerInfo::SerialiseToJson(JsonDict& json) const {
  VisitKeys(*this, [&]<class T>(const char* key, const T& value) {
    // Enums travel as their number and colours as hex text; all else is set as it is.
    if constexpr (std::is_enum_v<T>)
      json.Set(key, static_cast<int>(value));
    else if constexpr (std::is_same_v<T, Colour>)
      json.Set(key, ColorUtils::HexStringFromSkarnColour(value));
    else
      json.Set(key, value);
  });
}

void PlayerInfo::SerialiseFromJson(const JsonDict& json) {
  // The consumables are keys here too, so what the JSON says about them comes after what the
  // compressed run has set. Colours are made opaque, whatever the text says.
  VisitKeys(*this, [&]<class T>(const char* key, T& value) {
    if constexpr (std::is_enum_v<T>)
      value = static_cast<T>(json.GetInt(key));
    else if constexpr (std::is_same_v<T, Colour>)
      value = ColorUtils::SkarnColourFromString(json.GetString(key)).WithAlpha(1);
    else
      json.TryGetValue(key, value);
  });
  // Only a boss's car wears a crew's livery.
  if (!CarDBKey.empty() && !CarDBKey.ends_with("Boss") && AppliedLivery.find("Tier") != std::string::npos)
    AppliedLivery.clear();
}

void PlayerInfo::SetAvatarTexture(const Asset<Texture>& texture) {
  if (texture) Avatar = texture;
}

int PlayerInfo::VexaUserID() const {
  constexpr size_t kPrefix = 4;
  // The number follows a prefix of four characters, which may be anything: "abcd1234" gives 1234.
  // With no more than the prefix there is nothing to parse.
  if (VexaUserName.size() <= kPrefix) return 0;
  const char* end = VexaUserName.data() + VexaUserName.size();
  int id = 0;
  const auto [stop, error] = std::from_chars(VexaUserName.data() + kPrefix, end, id);
  // The whole rest must be a number that fits an int. "abcd12x" stops before the x and gives 0, as
  // does one that overflows.
  return error == std::errc() && stop == end ? id : 0;
}

std::string PlayerInfo::ToString() const {
  return Format("{0}:{1}:{2}", DisplayName, CarDBKey, RankPoints);
}
