// The plate under a pin: its name, and how much of it the player has won.
#pragma once

#include "engine/object/component.h"

class RaceEventData;
class Sprite;
class TextSprite;

class CompletionBar : public Component {
 public:
  void Setup(const RaceEventData& event, bool withProgress);
  void Setup(const std::string& name, const std::string& otherName = {});  // two names take turns
  void Disable();
  void SetAlpha(float alpha);
  void UpdateBar(float shareComplete);

  Ref<TextSprite> Text;
  Ref<Sprite> Progress;

 private:
  void OnFrame() override;
  void ShowText(const std::string& text);

  Ref<Sprite> NoProgress, Track;

  std::string mNames[2];
  float mTime = 0;

  FIELDS(Component, Text, Progress, NoProgress, Track)
};
