// Checks of the settings that name cars, makers and portraits, and say when they hold.
#pragma once

#include "content/kind.h"
#include "content/written.h"

struct AgentDealsConfiguration;
struct FeatureCarData;
struct RPBonusConfiguration;
struct SeasonPrizesMetadata;
struct SpecialOffers;

void CheckRecord(Item& item, const AgentDealsConfiguration& settings, const WrittenLines& lines);
void CheckRecord(Item& item, const FeatureCarData& settings, const WrittenLines& lines);
void CheckRecord(Item& item, const RPBonusConfiguration& settings, const WrittenLines& lines);
void CheckRecord(Item& item, const SeasonPrizesMetadata& settings, const WrittenLines& lines);
void CheckRecord(Item& item, const SpecialOffers& settings, const WrittenLines& lines);
