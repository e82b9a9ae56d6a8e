// Somebody's portrait with his name below it, three frames for the races that he has lost, and a pane that slides out
// from behind him when he speaks. In a popup it is only portrait and name.
#pragma once

#include "engine/draw/pictures/texture.h"
#include "engine/object/component.h"

class CrewProgressionScreen;
class Sprite;
class TextSprite;
class WindowPaneBatched;

class CrewLeaderGraphic : public Component {
 public:
  // Nothing while it holds one. Without a texture he speaks unseen; outside the crews' own screen there is none to give.
  void LoadPortrait(const Asset<Texture>& texture, CrewProgressionScreen* screen);
  void UnloadPortrait();
  void SetName(const std::string& name);

  float GetWidth() const { return mWidth; }
  float LeftPadding() const { return mLeftPadding; }  // where the picture is clear
  float RightPadding() const { return mRightPadding; }
  void StandLike(const CrewLeaderGraphic& other);  // as if his picture were clear where the other one's is

  void SetAlpha(float alpha);  // of portrait and name
  void SetGreyness(float greyness);
  // A camera's flash, in which the portrait changes: at 0 it begins, at 1 it is over. Returns how bright it is.
  float Flash(float share, const Asset<Texture>& next);

  Ref<Sprite> GetStrikeFrame(int strike) const { return mStrikeFrames.at(static_cast<size_t>(strike)); }
  void SetStrikeFramesActive();

  // ---- Speech. The pane slides out, then the words fade in.
  void ShowText(const std::string& text, bool toTheRight);
  void HideText();
  void SetTextAlpha(float alpha);
  void SetTextBorderAlpha(float alpha);
  std::string Speech() const;  // empty while he is silent

  float TextAdjustX = 0;  // moves the words, which begin beside the face

 private:
  enum class PaneState { Idle, Sliding, TextFadingIn };

  void OnCreate() override { HideText(); }
  void OnFrame() override;
  Ref<Sprite> MakeSprite(std::string_view kind, const std::string& name, const Asset<Texture>& texture);
  void MakeStrikeFrames();
  void SetState(PaneState state);
  float FaceEnd() const;
  void SetPositions(float slidOut);

  Asset<Texture> textureStrikeFrame;
  Ref<TextSprite> spriteText, Name;
  Ref<WindowPaneBatched> WindowPane;

  Ref<CrewProgressionScreen> mScreen;
  Ref<Sprite> mPortrait;
  std::vector<Ref<Sprite>> mStrikeFrames;
  float mWidth = 1, mLeftPadding = 0, mRightPadding = 0;
  PaneState mState = PaneState::Idle;
  float mTimeInState = 0;
  bool mIsRight = true;

  FIELDS(Component, textureStrikeFrame, spriteText, Name, WindowPane, TextAdjustX)
};
