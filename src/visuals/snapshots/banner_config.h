// The recipe of one banner. Of its pictures only the alpha counts, but for the dirt, which keeps its colours.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"

// A picture of a banner, mirrored and then moved. What leaves on one side comes back on the other.
struct ImageConfig {
  std::string Name;  // "Rust" among the dirts is the picture Banners/Dirts/BannerRust
  int OffsetX = 0, OffsetY = 0;
  bool FlipX = false, FlipY = false;

  RECORD(Name, OffsetX, OffsetY, FlipX, FlipY)
};

class BannerConfig : public Component {
 public:
  ImageConfig Backdrop;
  Colour BackdropForeground = Colours::White, BackdropBackground = Colours::Black;
  ImageConfig Watermark;
  Colour WatermarkTint{0.5f, 0.5f, 0.5f, 0.5f};
  bool WatermarkInvert = false;
  ImageConfig Dirt1, Dirt2, Dirt3;
  float Dirt1Opacity = 0.5f, Dirt2Opacity = 0.5f, Dirt3Opacity = 0.5f;
  ImageConfig Mask;
  float MaskThreshold = 0.5f, MaskDropoff = 0.1f;  // the middle of its soft edge, and half the width
  // For the texts that are laid over it.
  Colour ChampionshipTextColour = Colours::White, ChampionshipShadowColour = Colours::Black;
  Colour RaceTextColour = Colours::White, RaceShadowColour = Colours::Black;

  FIELDS(Component, Backdrop, BackdropForeground, BackdropBackground, Watermark, WatermarkTint,
         WatermarkInvert, Dirt1, Dirt2, Dirt3, Dirt1Opacity, Dirt2Opacity, Dirt3Opacity, Mask, MaskThreshold,
         MaskDropoff, ChampionshipTextColour, ChampionshipShadowColour, RaceTextColour, RaceShadowColour)
};
