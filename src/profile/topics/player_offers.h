// Which offers the player has had, and what he has bought for real money.
#pragma once

#include "profile/topics/topic.h"

// clang-format off
#define PLAYER_OFFERS_FIELDS(FIELD) \
  FIELD(bool, StarterPackPopupBoughtOrExpired, "spbe") \
  FIELD(int, NumberOfRacesSinceLastAgentDealOpportunity, "nrad") \
  FIELD(float, CurrentAgentDealAdditionalChance, "acad") \
  FIELD(bool, PostSuperNitrousDealShownThisTier, "psad") \
  FIELD(std::vector<std::string>, AgentDealCarsAlreadySeenKeys, "csad") \
  FIELD(std::string, AgentDealUnanswered, "auad") /* the car, until he leaves the dealer */ \
  FIELD(float, AgentDealUnansweredDiscount, "adad") \
  FIELD(bool, IsOfferWallEnabled, "iowe") \
  FIELD(int, NumIAPCash1, "ic01") \
  FIELD(int, NumIAPCash2, "ic02") \
  FIELD(int, NumIAPCash3, "ic03") \
  FIELD(int, NumIAPCash4, "ic04") \
  FIELD(int, NumIAPCash5, "ic05") \
  FIELD(int, NumIAPCash6, "ic06") \
  FIELD(int, NumIAPGold1, "ig01") \
  FIELD(int, NumIAPGold2, "ig02") \
  FIELD(int, NumIAPGold3, "ig03") \
  FIELD(int, NumIAPGold4, "ig04") \
  FIELD(int, NumIAPGold5, "ig05") \
  FIELD(int, NumIAPGold6, "ig06") \
  FIELD(int, NumIAPSuperNitrous1, "is01")
// clang-format on

PROFILE_TOPIC(PlayerOffers, PLAYER_OFFERS_FIELDS)
