// The pin of one race, or of a group from which the player chooses. Shape, colour and emblem tell its kind.
#pragma once

#include "widgets/pins/base_pin.h"
#include "widgets/pins/completion_bar.h"

class CareerModeMapScreen;
struct RaceEventGroup;

class EventPin : public BasePin {
 public:
  // With a map it watches the feature of its event, and has the map choose again when that ends.
  void Setup(const RaceEventData& event, bool passive = false, CareerModeMapScreen* map = nullptr);
  void Setup(const RaceEventGroup& group);
  void SetupCompleted(bool showCross);  // grey, and no longer chosen by a press

  const RaceEventData* EventData() const { return mEvent; }  // of a group, the first
  const RaceEventGroup* GroupData() const { return mGroup; }
  bool IsGroupPin() const { return mGroup != nullptr; }
  bool IsCompleted() const { return mIsCompleted; }

  void SetAlpha(float alpha) override;
  void Cleanup() override;
  void PlayButtonSound();

  Ref<CompletionBar> Bar;

 private:
  void OnFrame() override;
  void ShowPictures();
  Routine WaitForFeatureCarPinTexture();
  void SetGrey(bool grey);

  Ref<Sprite> EventSprite, OverlaySprite, BossSprite, CrossSprite, GlowSprite;
  Ref<SceneObject> SpecialOfferSticker;

  const RaceEventData* mEvent = nullptr;
  const RaceEventGroup* mGroup = nullptr;
  bool mIsCompleted = false;
  Ref<CareerModeMapScreen> mMap;

  FIELDS(BasePin, Bar, EventSprite, OverlaySprite, BossSprite, CrossSprite, GlowSprite, SpecialOfferSticker)
};
