// The colours that stand for the tiers of cars and for online races, everywhere in the UI. The first table
// that a scene brings replaces them for good.
#pragma once

#include "cars/physics/e_car_tier.h"
#include "engine/object/component.h"

class UIColours : public Component {
 public:
  static constexpr Colour BadColour{1, 0, 1};  // of a tier that doesn't exist

  static Colour GetMainTierColour(eCarTier tier) { return GetMainTierColour(static_cast<int>(tier)); }
  static Colour GetMainTierColour(int tier);  // from 0
  static Colour GetProfileTierColour(eCarTier tier) { return GetProfileTierColour(static_cast<int>(tier)); }
  static Colour GetProfileTierColour(int tier);
  static Colour GetMultiplayerColour();

 private:
  void OnCreate() override;

  std::vector<Colour> MainTierColours, ProfileTierColours;  // the usual ones, and the main ones, when empty
  Colour MultiplayerColour{1, 0.55f, 0};
  int ForceProfileTierColour = -1;  // from 0 on: that of this tier, whichever is asked for

  FIELDS(Component, MainTierColours, ProfileTierColours, MultiplayerColour, ForceProfileTierColour)
};
