// For those few that store, read or compare the whole record.
#pragma once

#include "profile/player_profile_data.h"
#include "profile/topics/online_record.h"
#include "profile/topics/player_offers.h"
#include "profile/topics/player_seen.h"
#include "profile/topics/player_sharing.h"
#include "profile/topics/prize_pools.h"

template <class Visit>
void PlayerProfileData::ForEachTopic(const Visit& visit) const {
  visit(Seen());
  visit(Pools());
  visit(Sharing());
  visit(Offers());
  visit(Online());
}
