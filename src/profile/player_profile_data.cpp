/*
 * Gives the topics their copying and lifetime, and ties the list of profile fields to the defaults
 * of an empty file and to the stored keys. Each function defines FIELD and FIVE its own way and
 * includes the list again, so defaults and keys come from the same rows. The consumables aren't in
 * that list and are visited by hand.
 */
#include "profile/player_profile_data.h"

#include "profile/all_topics.h"

// The bodies stand here because creating, copying and deleting need the complete T, which the
// profile's header only declares.
template <class T>
Topic<T>::Topic() : mFields(new T) {}
template <class T>
Topic<T>::Topic(const Topic& other) : mFields(new T(*other.mFields)) {}
// Copies into the existing object, so references handed out by Seen() and its like stay good.
template <class T>
Topic<T>& Topic<T>::operator=(const Topic& other) {
  *mFields = *other.mFields;
  return *this;
}
template <class T>
Topic<T>::~Topic() {
  delete mFields;
}
// Other sources see no bodies, so a new topic needs its line here to link.
template class Topic<PlayerSeen>;
template class Topic<PrizePools>;
template class Topic<PlayerSharing>;
template class Topic<PlayerOffers>;
template class Topic<OnlineRecord>;

// Starts as a new player and then overwrites each listed field with its value for an absent key.
PlayerProfileData PlayerProfileData::OfEmptyFile() {
  PlayerProfileData data;
  data.DifficultyNeedsReset = false;
#define FIELD(type, name, key, ...) data.name = StoredValues<type>{__VA_ARGS__}.WhenAbsent;
#define FIVE(type, name, keys, ...) data.name = Five(StoredValues<type>{__VA_ARGS__}.WhenAbsent);
#include "profile/player_profile_fields.inc"
#undef FIELD
#undef FIVE
  data.ForEachTopic([](auto& topic) { topic.SetAbsent(); });
  return data;
}

void PlayerProfileData::VisitFields(FieldVisitor& fields) {
#define FIELD(type, name, key, ...) fields(key, name);
#define FIVE(type, name, keys, ...) fields.Names(keys), name[0], name[1], name[2], name[3], name[4];
#include "profile/player_profile_fields.inc"
#undef FIELD
#undef FIVE
  // Bound by position, so this order must match eCarConsumables and the keys in each row below:
  // conn stands second, as nitrous does.
  auto& [engine, nitrous, tyre, agent, team] = Consumables;
  const auto hires = [&](const char* keys, auto field) {
    fields.Names(keys), engine.*field, nitrous.*field, tyre.*field, agent.*field, team.*field;
  };
  hires("cone, conn, cont, conp, conw", &ConsumableInfo::Expires);
  hires("cnes, cnns, cnts, cnps, cnws", &ConsumableInfo::ExpiresSync);
  hires("cnre, cnrn, cnrt, cnrp, cnrw", &ConsumableInfo::RacesLeft);
  hires("care, carn, cart, carp, carw", &ConsumableInfo::AntiCheatRacesLeft);
  hires("cnem, cnnm, cntm, cnpm, cnwm", &ConsumableInfo::CmlMinutesPurchased);
}
