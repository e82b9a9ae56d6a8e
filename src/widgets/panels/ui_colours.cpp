/*
 * Answers which colour stands for a tier, out of one table that the whole program shares. The
 * table starts with built-in colours; the first UIColours component to be created writes its
 * fields into it, and later ones change nothing. Tiers serve as indices from 0, and one outside
 * the list gives BadColour.
 */
#include "widgets/panels/ui_colours.h"

COMPONENT(UIColours)

namespace {

const std::vector<Colour> kTierColours{{0.7875f, 0, 0},
                                       {0.9062f, 0.5273f, 0},
                                       {0, 0.6367f, 0.9062f},
                                       {0.3476f, 0.6601f, 0},
                                       {0.66f, 0.66f, 0.66f}};

struct Table {
  std::vector<Colour> Main = kTierColours, Profile = kTierColours;
  Colour Multiplayer{1, 0.55f, 0};
  int ForcedProfileTier = -1;
  bool IsFromScene = false;
};
Table gTable;  // for as long as the game runs

Colour GetColour(const std::vector<Colour>& colours, int index) {
  return index >= 0 && index < static_cast<int>(colours.size()) ? colours[static_cast<size_t>(index)]
                                                                : UIColours::BadColour;
}

}  // namespace

void UIColours::OnCreate() {
  if (gTable.IsFromScene) return;
  // Without main colours the component's multiplayer colour is ignored too, but its profile
  // colours and forced tier still count.
  const bool isComplete = !MainTierColours.empty();
  gTable.Main = isComplete ? MainTierColours : kTierColours;
  gTable.Profile = ProfileTierColours.empty() ? gTable.Main : ProfileTierColours;
  if (isComplete) gTable.Multiplayer = MultiplayerColour;
  gTable.ForcedProfileTier = ForceProfileTierColour;
  gTable.IsFromScene = true;
}

Colour UIColours::GetMainTierColour(int tier) {
  return GetColour(gTable.Main, tier);
}
Colour UIColours::GetProfileTierColour(int tier) {
  // A forced tier of 2 gives entry 2 for tiers 0 and 4 alike.
  return GetColour(gTable.Profile, gTable.ForcedProfileTier >= 0 ? gTable.ForcedProfileTier : tier);
}
Colour UIColours::GetMultiplayerColour() {
  return gTable.Multiplayer;
}
