// One crew on the story's strip: the cards of its four members, its leader, its badge with its name, and a line for the
// introduction. Its elements are the members, from 0, and after them the leader.
#pragma once

#include "cars/physics/e_car_tier.h"
#include "engine/draw/pictures/texture.h"
#include "engine/object/component.h"

class CrewLeaderGraphic;
class CrewProgressionScreen;
class Sprite;
class TextSprite;

class CrewContainer : public Component {
 public:
  void Initialise(CrewProgressionScreen& screen);  // loads it, and lays it out; once
  void Uninitialise();
  bool IsInitialised() const { return mIsInitialised; }
  bool ShowBackdrop() const { return mIsInitialised || ForceBackdrop; }

  int MemberCount() const { return static_cast<int>(CrewSprites.size()); }
  int LeaderIndex() const { return MemberCount(); }
  Ref<Sprite> GetPicture(int member) const { return CrewSprites.at(static_cast<size_t>(member)); }
  Ref<Sprite> GetBorder(int member) const;  // the card, which holds all that is his

  float GetMemberWidth(int element) const;
  float GetMemberOffset(int element) const;  // of its middle
  float GetTotalWidth(CrewProgressionScreen& screen);

  void SetNumDefeated(int members);
  void SetAlpha(float alpha);
  void SetAlpha(int element, float alpha);
  void SetActive(int element, bool active);
  void SetLogoAlpha(float alpha);

  void SetIntroText(const std::string& text);
  void HideIntroText();
  void SetIntroTextAlpha(float alpha);
  void SetIntroScale(float scale);

  Ref<CrewLeaderGraphic> Leader;
  Ref<Sprite> Logo;
  eCarTier Tier = eCarTier::TIER_1;
  bool ForceBackdrop = false;  // its place shows although it isn't loaded

 private:
  int Number() const { return static_cast<int>(Tier) + 1; }
  Ref<TextSprite> NameOf(int member) const;
  void LoadFrames(CrewProgressionScreen& screen);
  void LoadMember(int member);
  void LoadTitles(CrewProgressionScreen& screen);

  std::vector<Ref<Sprite>> CrewSprites;
  Ref<TextSprite> Title, SubTitle, IntroText;
  float spacing = 0.2f;  // between two cards

  Asset<Texture> mCrewBorder;
  std::vector<Ref<SceneObject>> mCrosses;
  bool mIsInitialised = false;

  FIELDS(Component, CrewSprites, Logo, Title, SubTitle, Leader, IntroText, spacing)
};
