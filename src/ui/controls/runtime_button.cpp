/*
 * Runs a button made of a left, a middle and a right piece, each with a normal look and optional
 * pressed and disabled ones. Init finds the clickable part, stores the callback, resets the look
 * and lays out the pieces. From then on OnFrame turns touches into states, AdjustToBe turns a
 * state into visible pieces, and OnPress calls the target's method by name.
 */
#include "ui/controls/runtime_button.h"

#include "core/scene/scene_object_helper.h"
#include "engine/kit/sprite.h"
#include "handover/race.h"
#include "ui/cameras/gui_camera.h"
#include "ui/input/touch_manager.h"

COMPONENT(RuntimeButton)

namespace {

void ShowPiece(Sprite* piece, bool show) {
  if (piece) piece->Owner()->SetActive(show);
}

}  // namespace

std::array<RuntimeButton::Piece, 3> RuntimeButton::Pieces() const {
  return {{{graphicLeft, graphicLeftHit, graphicLeftDisabled},
           {graphicMiddle, graphicMiddleHit, graphicMiddleDisabled},
           {graphicRight, graphicRightHit, graphicRightDisabled}}};
}

void RuntimeButton::FindButton() {
  mButton = Owner()->GetBelow<Button>(true);
  for (const Piece& piece : Pieces()) {
    ShowPiece(piece.Normal, true);
    ShowPiece(piece.Hit, false);
    ShowPiece(piece.Disabled, false);
  }
}

void RuntimeButton::Init(float width, Component* target, const std::string& method,
                         std::vector<Ref<SceneObject>> extras, bool dynamicWidth) {
  // Comes first, because the steps below work on mButton and skip it while it is null.
  FindButton();
  SetCallback(target, method);
  mExtras = std::move(extras);
  if (mButton) mButton->SetTarget(this, "OnPress");
  // Whoever had this copy from the UI cache before may have left it hidden or faded.
  mIgnoresPressPause = false;
  // Virtual: on a text button this also notes where the label stands.
  OnActivate();
  if (dynamicWidth) {
    // A label 0.5 wide with ends of 0.1 each gives a width of 0.7. Moving the button left by 0.35
    // then puts its right end where its middle was.
    width += std::fabs(graphicLeft->Width()) + std::fabs(graphicRight->Width());
    Owner()->SetLocalPosition(Owner()->LocalPosition() - Vector3(width / 2, 0, 0));
  }
  SetButtonWidth(width);
}

void RuntimeButton::InitCustom(float width) {
  FindButton();
  SetButtonWidth(width);
}

void RuntimeButton::SetCallback(Component* target, std::string method) {
  mTarget = target;
  mMethod = std::move(method);
}

void RuntimeButton::SetButtonWidth(float width) {
  if (width == 0) width = GUICamera::ScreenWorldWidth() - 0.1f;
  if (mButton) mButton->SetWidth(width);
  const float whole = SceneObjectHelper::To2DP(width);
  // A mirrored piece can have a negative width, hence the absolute values.
  const float left = std::fabs(graphicLeft->Width()), right = std::fabs(graphicRight->Width());
  const float middle = SceneObjectHelper::To2DP(whole - (left + right));
  const float z = graphicMiddle->Owner()->LocalPosition().z;
  // The middles of the three pieces, measured from the button's middle. For a whole of 1.0 with
  // ends of 0.1 and 0.2, the middle piece is 0.7 wide and the places are -0.45, -0.05 and 0.4, so
  // the pieces meet without a gap.
  const float places[] = {(left - whole) / 2, (left - right) / 2, (whole - right) / 2};
  const std::array<Piece, 3> pieces = Pieces();
  for (size_t i = 0; i < pieces.size(); ++i)
    for (Sprite* piece : {pieces[i].Normal, pieces[i].Hit, pieces[i].Disabled}) {
      if (!piece) continue;
      piece->Owner()->SetLocalPosition(places[i], 0, z);
      // Only the middle stretches; the ends keep their size.
      if (i == 1) piece->SetSize(middle, graphicMiddle->Height());
    }
}

// The pause between presses is asked for first, so a press in the paused game starts it, too.
void RuntimeButton::OnPress() {
  // Without a target the press pause isn't asked for, so a button that does nothing can't hold up
  // another.
  if (!mTarget) return;
  if (mIgnoresPressPause || TouchManager::AttemptToUseButton(Owner()->Name()) || Handover::Pause.isGamePaused)
    mTarget->CallAfter(0, mMethod);
}

void RuntimeButton::OnFrame() {
  if (!mButton) return;
  const bool isPressed = mButton->WillClick();
  // Touches only switch between Active and Pressed. Disabled, Hidden and Highlight last until
  // someone sets another state.
  if (CurrentState() == State::Active && isPressed) SetCurrentState(State::Pressed);
  if (CurrentState() == State::Pressed && !isPressed) SetCurrentState(State::Active);
}

void RuntimeButton::AdjustToBe(State state) {
  const bool pressed = state == State::Pressed || state == State::Highlight;
  // Switching off the clickable part also stops Enter, as DummyTextButton looks at whether it is
  // active.
  if (mButton) mButton->Owner()->SetActive(state != State::Disabled && state != State::Hidden);
  for (SceneObject* extra : mExtras)
    if (extra) extra->SetActive(state != State::Hidden);
  for (const Piece& piece : Pieces()) {
    // A style may lack a pressed or disabled graphic for a piece. The normal one then stays in its
    // place, decided piece by piece, so no hole appears in the button.
    ShowPiece(piece.Normal, state == State::Active || (pressed && !piece.Hit) ||
                                (state == State::Disabled && !piece.Disabled));
    ShowPiece(piece.Hit, pressed);
    ShowPiece(piece.Disabled, state == State::Disabled);
  }
}

void RuntimeButton::Show(bool show) {
  Owner()->SetActive(show);
  // Showing keeps the state, so a disabled button comes back disabled.
  if (show) AdjustToBe(CurrentState());
}

void RuntimeButton::SetAlpha(float alpha) {
  for (const Piece& piece : Pieces())
    for (Sprite* each : {piece.Normal, piece.Hit, piece.Disabled})
      if (each) each->Tint.A = alpha;
}

Vector2 RuntimeButton::Size() const {
  return mButton ? Vector2(mButton->Width(), mButton->Height()) : Vector2(0);
}

void RuntimeButton::OnActivate() {
  SetCurrentState(State::Active);
  SetAlpha(1);
}
