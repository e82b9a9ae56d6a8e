// How the screens of one season are laid out.
#pragma once

#include <string>
#include <vector>

#include "engine/base/reflect.h"

// Holds the placing, scales and colours that a season's asset gives its screens.
// SeasonConfiguration gathers three parts: the intro, the info screen, which extends the intro's
// fields, and what is shared. The defaults are neutral, with scales of 1 and offsets of 0, so an
// asset need only name what it changes.
struct SeasonIntroConfiguration {
  float BigPrizeCarScale = 1, BigPrizeCarOffsetX = 0, BigPrizeCarOffsetY = 0;
  float ManufacturerIconScale = 1, ManufacturerIconOffsetX = 0, ManufacturerIconOffsetY = 0;
  float CarNameTextScale = 1, CarNameTextOffsetX = 0, CarNameTextOffsetY = 0;
  TextId SeasonBlurb;
  float SeasonBlurbMaxWidth = 0, CarBarWidthScale = 1;

  RECORD(BigPrizeCarScale, BigPrizeCarOffsetX, BigPrizeCarOffsetY, ManufacturerIconScale,
         ManufacturerIconOffsetX, ManufacturerIconOffsetY, CarNameTextScale, CarNameTextOffsetX,
         CarNameTextOffsetY, SeasonBlurb, SeasonBlurbMaxWidth, CarBarWidthScale)
};

// The same big car, and beside it a bar for each band of prizes.
struct SeasonInfoConfiguration : SeasonIntroConfiguration {
  float PrizeBarCarScaleMultiplier = 1, PrizeBarCarOffsetX = 0, PrizeBarCarOffsetY = 0;
  float PrizeBarGoldScale = 1, PrizeBarCashScale = 1;
  // Empty unless the asset fills them, so a reader has to check their sizes before taking a delta
  // by index.
  std::vector<float> ImagePlacementDeltas, PrizeInfoPlacementDeltas, PrizeBarEndDeltas;
  float PrizeBarsLeftFactor = 0, PrizeBarsWidthFactor = 1, PrizeBarsTopFactor = 0, PrizeBarsHeightFactor = 1;
  bool CountdownAvailable = false;

  // The inherited fields are listed again after the new ones. A field added to
  // SeasonIntroConfiguration therefore has to be added to both lists.
  RECORD(PrizeBarCarScaleMultiplier, PrizeBarCarOffsetX, PrizeBarCarOffsetY, PrizeBarGoldScale,
         PrizeBarCashScale, ImagePlacementDeltas, PrizeInfoPlacementDeltas, PrizeBarEndDeltas,
         PrizeBarsLeftFactor, PrizeBarsWidthFactor, PrizeBarsTopFactor, PrizeBarsHeightFactor,
         CountdownAvailable, BigPrizeCarScale, BigPrizeCarOffsetX, BigPrizeCarOffsetY, ManufacturerIconScale,
         ManufacturerIconOffsetX, ManufacturerIconOffsetY, CarNameTextScale, CarNameTextOffsetX,
         CarNameTextOffsetY, SeasonBlurb, SeasonBlurbMaxWidth, CarBarWidthScale)
};

struct SeasonSharedInfoConfiguration {
  int BackgroundHue = 0, ForegroundHue = 0;
  // Separate from the SeasonBlurb in the intro and in the info part: setting one leaves the other
  // two as they are.
  TextId SeasonBlurb;
  RECORD(BackgroundHue, ForegroundHue, SeasonBlurb)
};

struct SeasonConfiguration {  // a part that the asset leaves out has its plain values
  SeasonInfoConfiguration SeasonInfo;
  SeasonIntroConfiguration SeasonIntro;
  SeasonSharedInfoConfiguration SharedInfo;
  RECORD(SeasonInfo, SeasonIntro, SharedInfo)
};
