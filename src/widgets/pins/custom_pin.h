// A pin that leads to a service, not to a race: the mechanic, the prizes, the leaderboards.
#pragma once

#include "widgets/pins/base_pin.h"
#include "widgets/pins/completion_bar.h"

class CustomPin : public BasePin {
 public:
  CLASS_ENUM(CustomType, Mechanic, ZaduVadOvuza, PrizeList, RematchList, QuickRace, Consumables, Leaderboards,
             SeasonInfo, MechanicUnlit, FeatureCar, RPInfo, None)

  void Setup(CustomType type, bool passive);
  CustomType Type() const { return mType; }
  void SetAlpha(float alpha) override;
  void PlayButtonSound();

  Ref<Sprite> CustomSprite;
  Ref<CompletionBar> NameBar;

 private:
  void ShowMechanic(bool passive);

  Ref<SceneObject> SpecialOfferSticker;

  CustomType mType = CustomType::None;

  FIELDS(BasePin, CustomSprite, NameBar, SpecialOfferSticker)
};
