// The rev counter. Its dial is made for the car's red line, and its needle trembles while the revs hold steady.
// Angles are degrees from straight up, clockwise.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/asset.h"
#include "engine/object/component.h"

class TachoBand;
class Template;

class Tacho : public Component {
 public:
  void Reset();  // makes the dial for maximumRevs
  static Vector3 GetRotatedPosition(float angle, float radius, float z = 0);
  float RevRange() const { return mRevRange; }  // where the dial ends
  float NeedleAngle() const { return mNeedleAngle; }

  float maximumRevs = 7000;  // the red line
  float currentRevs = 0;

 private:
  void OnFrame() override;
  int Notches() const;  // the gaps between them
  float AngleOfNotch(int notch) const;
  void BuildNotchesAndNumbers();
  void BuildRedZone();
  SceneObject* NewPart(std::string name, float z);
  float Tremble();  // in revs
  void PlaceNeedle();

  Ref<SceneObject> TachoNeedle, TachoNeedleShadow;
  Vector3 TachoNeedleShadowOffset{0.01f, -0.01f, 0.1f};
  Asset<Template> notchTemplateLarge, notchTemplateSmall, numbersTemplate;
  Ref<TachoBand> RedZone;
  Ref<TachoBand> Sweep;  // the light that the needle drags behind it
  Colour RedZoneNumbers = Colours::White;
  float tachoRange = 240, tachoAngleOffset = -120;
  float needlePositionOffset = 0;  // from the middle of the dial to that of the needle
  float notchesRadius = 0.5f, numbersRadius = 0.4f;
  float redlineRevs = 500;  // at least so many are shown beyond the red line
  int numberIntermediateNotches = 4;
  float needleVibrationSpeed = 40;                                   // radians in a second
  float needleVibrationScaleMin = 10, needleVibrationScaleMax = 20;  // revs, at both ends of the dial

  std::vector<Ref<SceneObject>> mParts;
  float mRevRange = 1, mDegreesPerRev = 0;
  float mShownRevs = 0, mNeedleAngle = 0;
  float mLastRevs = 0, mSinceChange = 0;
  bool mIsSteady = true;
  float mTrembleTime = 0, mTrembleShare = 0;

  FIELDS(Component, TachoNeedle, TachoNeedleShadow, TachoNeedleShadowOffset, notchTemplateLarge,
         notchTemplateSmall, numbersTemplate, RedZone, Sweep, RedZoneNumbers, tachoRange, tachoAngleOffset,
         needlePositionOffset, notchesRadius, numbersRadius, redlineRevs, numberIntermediateNotches,
         needleVibrationSpeed, needleVibrationScaleMin, needleVibrationScaleMax)
};
