// What a press on the feature car's pin tells the player: how long its cup runs, and what he needs to enter.
#pragma once

#include <string>

class FeatureCarConfig;

namespace FeatureCupPopUps {

bool ShowOrAllowRace(FeatureCarConfig& feature);  // true when its next race may be chosen

std::string TimeLeftText(int seconds);
std::string NextCarText(const std::string& maker, int secondsToStart);

}  // namespace FeatureCupPopUps
