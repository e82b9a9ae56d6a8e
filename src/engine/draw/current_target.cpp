/*
 * Holds, for the whole program, the target that is drawn into, the area within it and the parts of
 * that area that need drawing. Set remembers the target, binds it and resets the area to all of
 * it, so a smaller area has to be set afterwards. The target is a bare pointer and must live for
 * as long as it is set.
 */
#include "engine/draw/current_target.h"

#include <epoxy/gl.h>

#include "engine/draw/graphics_card.h"
#include "engine/draw/same_picture.h"

namespace {

// Never torn down: the context is gone by then.
Asset<RenderTarget>& TheScreen() {
  static auto* screen = new Asset<RenderTarget>;
  return *screen;
}

RenderTarget* gTarget = nullptr;
Rect gArea;

}  // namespace

RenderTarget* CurrentTarget::Get() {
  return gTarget;
}

void CurrentTarget::Set(RenderTarget* target) {
  gTarget = target;
  // Without a card the target is still remembered, so that a TargetScope can put it back. With
  // one, a screen must exist by now, because its size is read below when target is null.
  if (!GraphicsCard::IsRunning()) return;
  Restore();
  SetArea(0, 0, GetOrScreen()->PixelWidth(), GetOrScreen()->PixelHeight());
}

const Asset<RenderTarget>& CurrentTarget::Screen() {
  return TheScreen();
}
void CurrentTarget::SetScreen(Asset<RenderTarget> screen) {
  TheScreen() = std::move(screen);
}

const RenderTarget* CurrentTarget::GetOrScreen() {
  return gTarget ? gTarget : TheScreen().Get();
}

void CurrentTarget::Restore() {
  const RenderTarget* target = GetOrScreen();
  if (!target || !GraphicsCard::IsRunning() || SamePicture::IsReckoning()) return;
  glBindFramebuffer(GL_FRAMEBUFFER, target->Buffer());
  glEnable(GL_SCISSOR_TEST);
}

void CurrentTarget::SetArea(int x, int y, int width, int height) {
  // Stored before the early return, so that Area() is right even when nothing reaches the card.
  gArea = {static_cast<float>(x), static_cast<float>(y), static_cast<float>(width),
           static_cast<float>(height)};
  if (SamePicture::Takes(gArea)) return;
  glViewport(x, y, width, height);
  glEnable(GL_SCISSOR_TEST);
  sParts = PartsToDraw(gArea);
  // A single part is set here once, and InEachPart then leaves the scissor alone. With several it
  // sets each in turn, and with none it draws nothing.
  if (sParts.size() == 1) LimitTo(sParts[0]);
}

const Rect& CurrentTarget::Area() {
  return gArea;
}

std::vector<Rect> CurrentTarget::PartsToDraw(const Rect& pixels) {
  return GetOrScreen() == TheScreen().Get() ? SamePicture::PartsToDraw(pixels) : std::vector{pixels};
}

void CurrentTarget::LimitTo(const Rect& pixels) {
  glScissor(static_cast<GLint>(pixels.X), static_cast<GLint>(pixels.Y), static_cast<GLsizei>(pixels.Width),
            static_cast<GLsizei>(pixels.Height));
}

void CurrentTarget::Clear(const Colour* colour) {
  if (SamePicture::Takes(colour ? *colour : Colours::Clear, colour != nullptr, gTarget)) return;
  if (colour) glClearColor(colour->R, colour->G, colour->B, colour->A);
  // glClear leaves the depths as they are while writing them is masked off. As this changes a
  // state that a pass may have set, the flag is taken back too.
  glDepthMask(GL_TRUE);
  GraphicsCard::HasStatesOfPass = false;
  InEachPart([&] { glClear((colour ? GL_COLOR_BUFFER_BIT : 0u) | GL_DEPTH_BUFFER_BIT); });
}
