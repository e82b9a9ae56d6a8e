// Cards of strangers who bring something, for a script to show.
// Would be used by the templates of such cards, which CrewStateCreateCardShark and CrewStateCreateMysteryDonor build.
#pragma once

#include "engine/object/component.h"

class CrewLeaderGraphic;
class Sprite;
class TextSprite;

// A donor whose silhouette lies over his portrait until he is known.
class NitroContainer : public Component {
 public:
  void SetMysteryDonorAlpha(float alpha);
  void SetAlpha(float nitroAlpha);  // of the portrait
  void SetTextAlpha(float alpha);
  void SwitchName(const std::string& name);

  Ref<CrewLeaderGraphic> Leader;

 private:
  void OnCreate() override;

  Ref<Sprite> MysteryDonor;
  Ref<TextSprite> NameText;
  std::string Name;

  FIELDS(Component, MysteryDonor, Leader, NameText, Name)
};
