/*
 * Shows a speaker and runs his speech pane as a small state machine. LoadPortrait comes first,
 * since it hands over the screen whose stage width and curve the speech needs, and measures how
 * much of the picture is clear at the sides. ShowText then sizes the text and starts Sliding.
 * OnFrame widens the pane through SetPositions, goes on to TextFadingIn and ends in Idle.
 */
#include "screens/story/crew_leader_graphic.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "core/scene/scene_object_helper.h"
#include "core/scene/ui_helpers.h"
#include "engine/base/log.h"
#include "engine/draw/pictures/picture_info.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "screens/story/crew_progression_screen.h"
#include "ui/backgrounds/window_pane_batched.h"

COMPONENT(CrewLeaderGraphic)

constexpr float kPaneMargin = 0.15f, kAnyHeight = 10;

// As the content builder has measured it, between two heights of which 0 is the picture's middle.
static float PaddingOf(const Texture& texture, PictureEdge edge, float from = -kAnyHeight,
                       float to = kAnyHeight) {
  const std::vector<int>& lines = PictureInfo::Find(texture.Path()).Clear[static_cast<size_t>(edge)];
  if (lines.empty()) return 0;
  const auto line = [&](float height) {
    const int last = static_cast<int>(lines.size()) - 1;
    return Clamp(last / 2 + TruncateToInt(height * kPixelsPerUnit), 0, last);
  };
  // The smallest value counts, as the picture reaches furthest out there. The + 1 takes in the
  // last line, so even two equal heights leave one line to look at.
  const int clear = *std::min_element(lines.begin() + line(from), lines.begin() + line(to) + 1);
  // A line that is clear over the full width has nothing on it; if even the minimum is that large,
  // the whole range is empty.
  if (clear < texture.Width()) return static_cast<float>(clear) / kPixelsPerUnit;
  LogError("Entirely transparent texture!");
  return 0;
}

void CrewLeaderGraphic::LoadPortrait(const Asset<Texture>& texture, CrewProgressionScreen* screen) {
  if (mPortrait) return;
  mScreen = screen;
  SetState(PaneState::Idle);
  mPortrait = MakeSprite("LeaderSprite", "Portrait", texture);
  if (texture) {
    mWidth = mPortrait->Width();
    mLeftPadding = PaddingOf(*texture, PictureEdge::Left);
    mRightPadding = PaddingOf(*texture, PictureEdge::Right);
  }
  if (textureStrikeFrame && mStrikeFrames.empty()) MakeStrikeFrames();
  SetTextAlpha(0);
  SetTextBorderAlpha(0);
  SetAlpha(1);
}

void CrewLeaderGraphic::StandLike(const CrewLeaderGraphic& other) {
  // LoadPortrait measures these anew when it gets a texture, so this has to come after it.
  mLeftPadding = other.mLeftPadding;
  mRightPadding = other.mRightPadding;
}

void CrewLeaderGraphic::UnloadPortrait() {
  if (mPortrait) DestroyNow(mPortrait->Owner());
}

Ref<Sprite> CrewLeaderGraphic::MakeSprite(std::string_view kind, const std::string& name,
                                          const Asset<Texture>& texture) {
  const Ref object = BuildTemplate(Format("CharacterCards/Crew/{0}", kind), Owner());
  object->SetName(name);
  const Ref sprite = object->Get<Sprite>();
  sprite->Picture = texture;
  sprite->SetShown(static_cast<bool>(texture));
  return sprite;
}

void CrewLeaderGraphic::MakeStrikeFrames() {
  for (const float x : {-0.4f, 0.0f, 0.4f}) {
    const Ref frame = MakeSprite("CrewProgressionScreenSprite", "strikeframe", textureStrikeFrame);
    frame->Owner()->SetLocalPosition(x, -0.5f, -0.01f);
    frame->SetShown(false);
    mStrikeFrames.push_back(frame);
  }
}

void CrewLeaderGraphic::SetStrikeFramesActive() {
  for (Sprite* frame : mStrikeFrames) frame->SetShown(true);
}

void CrewLeaderGraphic::SetName(const std::string& name) {
  Name->Text = ToUpper(name);
  Name->Owner()->SetActive(!name.empty());
}

void CrewLeaderGraphic::SetAlpha(float alpha) {
  if (mPortrait) mPortrait->Tint.A = alpha;
  if (!Name) return;
  UIHelpers::SetAlphaOfPieces(*Name->Owner(), alpha);  // with its plate
}

void CrewLeaderGraphic::SetGreyness(float greyness) {
  mPortrait->OwnMaterial()->SetFloat("_Greyness", greyness);
}

float CrewLeaderGraphic::Flash(float share, const Asset<Texture>& next) {
  // Rises to 1 at half time and falls again: shares of 0.25 and 0.75 both give 0.5.
  float glare = 1 - std::abs(2 * share - 1);
  // The first call in the second half swaps the picture and plays the sound; once Picture equals
  // next, this is passed over.
  if (share >= 0.5f && mPortrait->Picture != next) {
    mPortrait->Show(next);
    AudioManager::PlaySound(AudioEvent::Frontend_FlashBulb);
    glare = 1;  // also when no frame shows its peak
  }
  SetGreyness(glare);
  mPortrait->OwnMaterial()->SetFloat("_Overbright", glare);
  return glare;
}

// ---- Speech

void CrewLeaderGraphic::ShowText(const std::string& text, bool toTheRight) {
  constexpr float kPortraits = 3.15f, kRounding = 0.01f;
  spriteText->Text = text;
  // The wide limit goes first, because Width() below is measured under it. A stage of 6 allows
  // 2.85; words that take 1.2 of that end up with a limit of 1.21, which SetPositions also uses
  // for the pane.
  spriteText->MaxWidth = mScreen->StageWidth() - kPortraits;  // what is left between two of them
  spriteText->MaxWidth = spriteText->Width() + kRounding;     // short lines get a small pane
  spriteText->SetShown(true);
  SetTextAlpha(0);
  mIsRight = toTheRight;
  SetState(PaneState::Sliding);
  WindowPane->Owner()->SetActive(true);
  SetPositions(0);
  AudioManager::PlaySound(AudioEvent::Crew_TextSlide);
}

void CrewLeaderGraphic::HideText() {
  SetState(PaneState::Idle);
  if (spriteText) spriteText->SetShown(false);
  if (WindowPane) WindowPane->Owner()->SetActive(false);
}

std::string CrewLeaderGraphic::Speech() const {
  return spriteText && spriteText->IsShown() ? spriteText->Text : std::string();
}

// A pane that is fading out has the last word on it.
void CrewLeaderGraphic::SetTextAlpha(float alpha) {
  if (spriteText) spriteText->Tint.A = alpha;
  // Otherwise OnFrame would overwrite this alpha in the next frame.
  if (mState == PaneState::TextFadingIn) SetState(PaneState::Idle);
}

void CrewLeaderGraphic::SetTextBorderAlpha(float alpha) {
  if (WindowPane) WindowPane->Opacity = alpha;
}

void CrewLeaderGraphic::SetState(PaneState state) {
  mState = state;
  mTimeInState = 0;
}

void CrewLeaderGraphic::OnFrame() {
  constexpr float kStateTime = 0.3f;
  if (mState == PaneState::Idle) return;
  mTimeInState += Time::Delta();
  const float eased = mScreen->CurveS.At(Clamp01(mTimeInState / kStateTime));
  const bool isSliding = mState == PaneState::Sliding;
  if (isSliding) {
    SetTextBorderAlpha(1);
    SetPositions(eased);
  } else {
    // Written directly, as SetTextAlpha would end the fade after its first frame.
    spriteText->Tint.A = eased;
  }
  // The clamp has already brought the curve to its end, so the pane is fully out before the state
  // changes. Sliding and fading take 0.3 seconds each.
  if (mTimeInState >= kStateTime) SetState(isSliding ? PaneState::TextFadingIn : PaneState::Idle);
}

// Where the face ends beside the pane, from the middle of the portrait.
float CrewLeaderGraphic::FaceEnd() const {
  const Texture* picture = mPortrait->Shown();
  const float top = WindowPane->Owner()->LocalPosition().y;
  // Only the heights that the pane covers count. A portrait 2 wide with 0.3 clear there ends 0.7
  // from its middle; without a picture, half the width is taken.
  return mWidth / 2 - (picture ? PaddingOf(*picture, mIsRight ? PictureEdge::Right : PictureEdge::Left,
                                           top - WindowPane->Height, top)
                               : 0);
}

// The pane begins behind the middle of the portrait.
void CrewLeaderGraphic::SetPositions(float slidOut) {
  constexpr float kBesideFace = 0.1f;
  const float textHeight = static_cast<float>(spriteText->LineCount()) * spriteText->LineHeight() - 0.05f;
  // The height must be set before FaceEnd is called, which reads it to know what part of the face
  // lies beside the pane.
  WindowPane->Height = SceneObjectHelper::To2DP(textHeight) + 2 * kPaneMargin;
  const float besidePortrait = FaceEnd() + kBesideFace + TextAdjustX;
  // With a face of 0.7, no TextAdjustX and a text limit of 1.21 the pane grows from 0.95 to 2.16.
  // On the left it is put at -Width, so its inner edge stays on the middle meanwhile.
  WindowPane->Width = besidePortrait + slidOut * spriteText->MaxWidth + kPaneMargin;
  SceneObjectHelper::SetLocalX(WindowPane->Owner(), mIsRight ? 0 : -WindowPane->Width);
  spriteText->Owner()->SetLocalPosition(
      WindowPane->Owner()->LocalPosition() +
      Vector3(mIsRight ? besidePortrait : kPaneMargin, 0.03f - kPaneMargin, -0.01f));
}
