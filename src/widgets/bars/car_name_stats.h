// The banner under the top bar with the car's name, its tier and its index. What changes slides out of sight,
// is swapped there, and comes back.
#pragma once

#include "cars/physics/e_car_tier.h"
#include "engine/base/curve.h"
#include "engine/object/component.h"
#include "ui/stack/i_persistant_ui.h"
#include "ui/stack/screens/system_screens.h"

// Ref is the sole use of these types here, so declaring them is enough. Code that reaches into one
// needs its own header.
class CarStatsElem;
class Sprite;
class TemplatePlaceholder;
class TextSprite;

class CarNameStats : public Component, public IPersistantUI {
 public:
  CLASS_ENUM(AnimState, STILL, GOINGIN, GOINGOUT, NAMEIN, NAMEOUT)

  void Show(bool show) override;
  void OnScreenChanged(ScreenKey newScreen) override;

  // Names are text ids.
  void Reset(const std::string& carName, eCarTier tier, int performanceIndex);
  // Hands its three arguments to Reset unchanged, so a change to how a car is taken over belongs
  // in Reset and reaches the callers of both.
  void SetShortStatBarText(const std::string& carName, eCarTier tier, int performanceIndex) {
    Reset(carName, tier, performanceIndex);
  }
  void SetShortStatBarTextForTuning(const std::string& carName, eCarTier tier, int performanceIndex);
  void SetForLongName(const std::string& carName);
  // Clears the flag and nothing else: mTarget and mCurrent keep the car they hold.
  void ResetHaveCar() { mHaveACar = false; }

  void DoAnimCheck();
  void RevealCarName();
  void TriggerValueSwap();
  void ShowTheCorrectColoursForClass(eCarTier tier);
  AnimState CurrentAnimState() const { return mState; }

 private:
  // Keeps name, tier and index together, so that one assignment replaces the three. A fresh one
  // has an empty name, TIER_1 and index 0.
  struct Car {
    std::string Name;
    eCarTier Tier = eCarTier::TIER_1;
    int Index = 0;
  };

  void OnCreate() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void CallbackFromCarStats(const std::string& carName, eCarTier tier, int index, float quarterMile);
  void ShowAsScreenWants();
  void Begin(AnimState state);
  void Pose(float tuckedIn);
  Ref<CarStatsElem> Badge() const;

  std::vector<Ref<Sprite>> SpritesToColour;
  Ref<TextSprite> TxtCarName;
  Ref<TemplatePlaceholder> CarStatsElemHolder;
  Ref<Sprite> PlateLeft, PlateMiddle, PlateRight;
  Curve AnimCurveIn, AnimCurveOut;

  // Both start as a fresh Car, so they are equal until one of them is written.
  Car mTarget, mCurrent;
  ScreenKey mScreen = ScreenID::Invalid;
  AnimState mState = AnimState::STILL;
  float mTime = 0, mClippedAt = 0;
  bool mHaveACar = false, mIsTuning = false;

  // Lists the references and the curves. The running state, from mTarget to mIsTuning, stays out
  // of it.
  FIELDS(Component, SpritesToColour, TxtCarName, CarStatsElemHolder, PlateLeft, PlateMiddle, PlateRight,
         AnimCurveIn, AnimCurveOut)
};
