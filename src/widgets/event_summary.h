// What the player is told of an event: on the map, while its race loads, and with the results.
#pragma once

#include <string>

class RaceEventData;
class Sprite;
class TextSprite;

namespace EventSummary {

struct Prize {
  int Cash = 0, Gold = 0;
};

std::string Title(const RaceEventData& event);  // in capitals; a ladder's race with its number
std::string Description(const RaceEventData& event, bool canRace = true);
Prize PrizeOf(const RaceEventData& event);  // what a win pays, without the bonuses for driving well
Prize BonusOf(const RaceEventData& event);  // how much of it a special offer has added

void ShowDifficulty(const RaceEventData& event, TextSprite& name, Sprite& bars);
// Side by side, in the middle of their parent. The text of the gold is anchored on its right.
void ShowPrize(Prize prize, TextSprite& cash, TextSprite& gold);

}  // namespace EventSummary
