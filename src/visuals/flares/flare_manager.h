// A lens flare on the screen: spots along the line from a light through a centre, and beyond. Its owner moves
// the light and fades the colours. Templates: "Flares/GoldenFlare", "Flares/FlareTierUnlocked".
#pragma once

#include "engine/object/component.h"

class FlareGroup;

class FlareManager : public Component {
 public:
  void InitialiseAnimation(float startingX, float y);  // with its colours as they were at first
  // The spots follow the light one update behind.
  void UpdateAnimation(float x);
  void UpdateAnimation(float x, float y);

  // Seen after UpdateColors.
  void FadeColorsDelta(float less);
  void FadeColorsMultiply(float factor);
  void UpdateColors();

  void Show() { Owner()->SetActive(true); }
  void Hide() { Owner()->SetActive(false); }

  Vector2 CentrePosition{0}, Position{1, 0};  // the second is the light
  float Length = 1;                           // of the line, in widths of the screen

 private:
  void OnCreate() override;
  void OnStart() override;
  void UpdateLine();
  void LayOut();
  void MoveElements(bool alongXOnly);

  std::vector<Ref<FlareGroup>> mGroups;
  Vector2 mLine{0};

  FIELDS(Component, CentrePosition, Position, Length)
};
