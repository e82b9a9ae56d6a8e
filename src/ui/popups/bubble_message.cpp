/*
 * Lays out a speech bubble from a few sprites, then fades it in, shows it and fades it out. Create
 * sizes the window around the pointer's tip and merges the pieces into a window and a glow; it
 * works once per bubble, because merging destroys the pieces. OnFrame drives the state from APPEAR
 * to DISPLAY and, after Dismiss, from HIDE to FINISHED, where the bubble is killed. The container
 * holds the place in the world, the bubble's own local position the slide of the fade.
 */
#include "ui/popups/bubble_message.h"

#include <algorithm>

#include "core/scene/scene_object_helper.h"
#include "engine/base/text.h"
#include "engine/kit/combined_pieces.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "texts/localisation_manager.h"
#include "ui/cameras/gui_camera.h"
#include "ui/input/gesture_event_system.h"

COMPONENT(BubbleMessage)

using namespace SceneObjectHelper;

namespace {

constexpr float kAnimDuration = 0.2f;
constexpr float kSlide = -0.07f;  // it rests this far from its point, and comes from as far again
constexpr float kGlowDepth = 0.02f;

// A copy that covers this rectangle; a negative size mirrors it.
SceneObject* CopyPiece(const Sprite& piece, Vector2 centre, Vector2 size, float z) {
  SceneObject* copy = piece.Owner()->Copy(piece.Owner()->Parent());
  copy->Get<Sprite>()->SetSize(size.x, size.y);
  copy->SetLocalPosition(centre.x, centre.y, z);
  return copy;
}

}  // namespace

BubblePlace::BubblePlace(SceneObject* control, Vector3 offset)
    : Position(control->Position() + offset), Control(control), Beside(offset.x) {}

// ---- Making it

void BubbleMessage::Create(const std::string& text, bool alreadyLocalised, const BubblePlace& place,
                           bool nipplePointingDown, float nipplePos, float fontSize, float maxTextWidth,
                           float extraRightHandSpace) {
  Text->CharacterSize = fontSize;
  Text->MaxWidth = maxTextWidth;
  Text->Text = LocalisationManager::TranslateUnless(alreadyLocalised, text);
  // The text has to be set before it can be measured. A text 1 wide, with corners of 0.1 and 0.2
  // extra, gives a window 1.4 wide.
  const float width = Text->Width() + 2 * TopLeft->Width() + extraRightHandSpace;
  const float height = static_cast<float>(Text->LineCount()) * Text->LineHeight() + 2 * TopLeft->Height();
  Create(place, width, height, nipplePointingDown, nipplePos, false);
  // The other Create centred the text; moving it left by half the extra space leaves all of that
  // space on the right.
  SetLocalX(Text->Owner(), mWindow.Centre().x - extraRightHandSpace / 2);
}

void BubbleMessage::Create(const BubblePlace& place, float width, float height, bool nipplePointingDown,
                           float nipplePos, bool movableNipple) {
  for (const Sprite* piece : {TopLeft.Get(), Nipple.Get()})
    if (!piece->Shown() || piece->Width() == 0 || piece->Height() == 0)
      throw std::runtime_error(Format("Zero dimension for image for sprite {0}", piece->Owner()->Name()));

  const bool hasNipple = nipplePos != kNoNipple;
  const Vector2 half(To2DP(width / 2), To2DP(height / 2));
  // How far the pointer can travel between the corners: a width of 2, corners of 0.1 and a pointer
  // of 0.2 leave 1.6.
  const float straight = 2 * (half.x - TopLeft->Width()) - Nipple->Width();
  // On a narrow screen the window moves back inside the right edge, as far as its pointer reaches.
  const float room = GUICamera::ScreenWorldWidth() / 2 - place.Position.x - half.x;
  // The window shifts, not the pointer. With 1.6 to travel, a nipplePos of 0 puts the centre 0.8
  // to the right, and 0.5 puts it right over the pointer. In the second case a room of -0.5 pulls
  // it 0.5 to the left, but a room of -0.9 only 0.8, where the pointer meets the corner.
  const float beside = std::min((0.5f - nipplePos) * straight, std::max(room, -straight / 2));
  const Vector2 centre(hasNipple ? To2DP(beside) : 0, nipplePointingDown ? half.y : -half.y);
  mWindow = {centre.x - half.x, centre.y - half.y, 2 * half.x, 2 * half.y};
  Text->Owner()->SetLocalPosition(centre.x, centre.y, -0.02f);
  for (Sprite* nipple : {Nipple.Get(), GlowNipple.Get()}) {
    if (nipplePointingDown) nipple->SetHeight(-nipple->Height());
    nipple->SetShown(hasNipple);
  }
  // A pointer that MoveNipple is to shift must stay out of the merged window.
  const bool mergeNipple = hasNipple && !movableNipple;
  mCombinedWindow = Combine({TopLeft, Top, Left, Middle, Nipple}, mergeNipple, "Combined Window", 0);
  mCombinedGlow = Combine({GlowTopLeft, GlowTop, GlowLeft, nullptr, GlowNipple}, mergeNipple, "Combined Glow",
                          kGlowDepth);

  mPlace = place;
  mDefaultPosition = To2DP(place.Position);
  ResetToDefaultPosition();
  mState = AnimState::APPEAR;
  SetDefaultOneShot(kOneShotFrequency);
  // This comes last: tinting needs both combined pieces, and the glow needs its colours.
  SetForFade(0);
}

Ref<UiPiece> BubbleMessage::Combine(const Pieces& pieces, bool withNipple, const char* name, float z) {
  const Vector2 corner = pieces.Corner->GetSize();
  const Vector2 inner = Vector2(mWindow.Width, mWindow.Height) - 2.0f * corner;
  std::vector<SceneObject*> objects;
  for (const float row : {1.0f, 0.0f, -1.0f})
    for (const float column : {-1.0f, 0.0f, 1.0f}) {
      const Sprite* piece =
          row != 0 ? (column != 0 ? pieces.Corner : pieces.Top) : (column != 0 ? pieces.Left : pieces.Middle);
      // Negative sizes mirror the pieces for the right column and the bottom row. In a window 1
      // wide with corners of 0.1, the inner part is 0.8 wide and the right column's centre lies
      // 0.45 from the middle.
      const Vector2 size(column != 0 ? -column * corner.x : inner.x, row != 0 ? row * corner.y : inner.y);
      const Vector2 centre = mWindow.Centre() + Vector2(column, row) * (inner + corner) / 2.0f;
      if (piece) objects.push_back(CopyPiece(*piece, centre, size, 0));
    }
  for (Sprite* piece : {pieces.Corner, pieces.Top, pieces.Left, pieces.Middle})
    if (piece) DestroyNow(piece->Owner());
  // A merged pointer gets its z from the combined object; a loose one has to include it.
  SetLocalZ(pieces.Nipple->Owner(), withNipple ? -0.01f : z - 0.01f);
  if (withNipple) objects.push_back(pieces.Nipple->Owner());

  CombinedPieces* combined = CombinedPieces::Make(objects, WindowMaterial, "GUI", Owner());
  combined->Owner()->SetName(name);
  SetLocalZ(combined->Owner(), z);
  return combined;
}

void BubbleMessage::OnStart() {
  mDefaultPosition = To2DP(GetParentTransform()->Position());
}

void BubbleMessage::OnDestroy() {
  OnDestroyEvent(this);
}

// ---- Coming and going

void BubbleMessage::OnFrame() {
  if (mState == AnimState::FINISHED) return KillNow();
  if (mState == AnimState::DISPLAY && mIsGlowAnimating) UpdateGlow();
  if (mState != AnimState::APPEAR && mState != AnimState::HIDE) return;

  const bool appears = mState == AnimState::APPEAR;
  // With Delta at 0 the fixed step is used, so that a fade still ends while time stands still.
  mAnimTime += Time::Delta() != 0 ? Time::Delta() : Time::FixedDelta();
  const float share = Clamp01(mAnimTime / kAnimDuration);
  SetForFade(appears ? share : 1 - share);
  if (share < 1) return;
  mAnimTime = 0;
  mState = appears ? AnimState::DISPLAY : AnimState::FINISHED;
}

void BubbleMessage::OnLateFrame() {
  if (!mPlace.Control) return;
  Vector3 position = GetParentTransform()->Position();
  // Only x follows the control; the other two coordinates stay as they are. The default moves
  // along, so that ResetToDefaultPosition doesn't jump back to the control's old place.
  position.x = mDefaultPosition.x = To2DP(mPlace.Control->Position().x + mPlace.Beside);
  GetParentTransform()->SetPosition(position);
}

void BubbleMessage::SetForFade(float interp) {
  ChangeAllTints(AnimCurve.At(interp));
  Owner()->SetLocalPosition(0, (2 - interp) * kSlide, 0);
}

void BubbleMessage::ChangeAllTints(float alpha) {
  mAlpha = alpha;
  mCombinedWindow->Tint.A = Text->Tint.A = alpha;
  if (Nipple) Nipple->Tint.A = alpha;
  UpdateGlow();
}

void BubbleMessage::Dismiss() {
  if (!IsActive()) return KillNow();  // nobody sees it fade
  // A second call must not start the fade again.
  if (mState == AnimState::HIDE || mState == AnimState::FINISHED) return;
  mIsGlowAnimating = false;
  mState = AnimState::HIDE;
  mAnimTime = 0;
}

void BubbleMessage::KillNow() {
  Destroy(GetParentTransform());
}

void BubbleMessage::ShowNow() {
  mState = AnimState::DISPLAY;
  Owner()->SetActive(true);
  SetForFade(1);
}

// ---- What callers change

void BubbleMessage::SetText(const std::string& text) {
  Text->Text = text;
}

void BubbleMessage::MoveNipple(float x) {
  for (Sprite* nipple : {Nipple.Get(), GlowNipple.Get()})
    if (nipple) SetLocalX(nipple->Owner(), x);
}

void BubbleMessage::AddTapCallback(Callback<> callback) {
  // Subscribes once; a later callback replaces the earlier one.
  if (!mTapCallback) GestureEventSystem::Instance()->Tap.Add(this, &BubbleMessage::OnTap);
  mTapCallback = std::move(callback);
}

void BubbleMessage::OnTap(GenericTouch touch) {
  // Taps outside the bubble arrive here too. The place is made relative to the bubble, as mWindow
  // is.
  const Vector3 place = GUICamera::Instance()->ScreenToWorldSpace(touch.Position, 0) - Owner()->Position();
  if (IsActive() && mWindow.Contains(Vector2(place))) mTapCallback();
}

// ---- The glow

void BubbleMessage::SetListOfGlowColours(std::vector<Colour> colours, float frequency) {
  mGlowColours = std::move(colours);
  mGlowFrequency = frequency;
  mGlowPosition = 0;
  // NextGlowColour takes remainders by the number of colours, so an empty list must not animate.
  mIsGlowAnimating = !mGlowColours.empty();
}

void BubbleMessage::SetDefaultOneShot(float frequency) {
  mGlowLoops = false;
  SetListOfGlowColours({kGlow.WithAlpha(0.2f), kGlow, kGlow, Colours::Black.WithAlpha(0.5f)}, frequency);
}

Colour BubbleMessage::NextGlowColour() {
  const size_t count = mGlowColours.size();
  // The position counts in colours: at 1.25 the result lies a quarter of the way from the second
  // to the third. With four colours, a loop blends the last into the first between 3 and 4, while
  // a single run stops at 3 and returns the last.
  mGlowPosition += Time::Delta() * mGlowFrequency;
  if (mGlowLoops) {
    mGlowPosition = Repeat(mGlowPosition, static_cast<float>(count));
  } else if (mGlowPosition >= static_cast<float>(count - 1)) {
    mIsGlowAnimating = false;
    return mGlowColours.back();
  }
  const auto key = static_cast<size_t>(mGlowPosition);
  return Lerp(mGlowColours[key % count], mGlowColours[(key + 1) % count], Repeat(mGlowPosition, 1));
}

void BubbleMessage::UpdateGlow() {
  // A colour that stands still starts from full alpha, since the tint already holds the last fade:
  // two calls at 0.5 would otherwise leave 0.25.
  Colour colour = mIsGlowAnimating ? NextGlowColour() : mCombinedGlow->Tint.WithAlpha(1);
  colour.A *= mAlpha;
  mCombinedGlow->Tint = colour;
  if (GlowNipple) GlowNipple->Tint = colour;
}
