/*
 * Fills the screen with a patterned material, in one piece or in two columns. Show takes the
 * materials and the split, and LayOut turns them into places, sizes and lights; it runs again when
 * the screen is resized or the pattern has moved by a whole pixel. A fade lowers the opacity of
 * both columns and ends in Hide.
 */
#include "ui/backgrounds/tiled_background.h"

#include <cmath>

#include "core/scene/scene_object_helper.h"
#include "engine/app/screen.h"
#include "engine/kit/sprite.h"
#include "engine/object/time.h"
#include "ui/backgrounds/gui_texture_radial_color_helpers.h"
#include "ui/cameras/gui_camera.h"
#include "ui/lists/list_item.h"

COMPONENT(TiledBackground)

namespace {

// A copy of the sprite's own, since its light depends on the screen.
void Use(Sprite& sprite, Asset<Material>& known, const Asset<Material>& wanted) {
  // `known` holds the material as given, not the copy, so passing the same one again makes no new
  // copy.
  if (!wanted || known == wanted) return;
  known = wanted;
  sprite.SetSharedMaterial(wanted->Copy());
}

}  // namespace

void TiledBackground::OnCreate() {
  mSprite = Get<Sprite>();
  Hide();
  Screen::Resized.Add(this, &TiledBackground::LayOut);
}

void TiledBackground::Show(const Asset<Material>& material, bool twoColumns, float splitFromRight,
                           const Asset<Material>& materialRight) {
  StopRoutine("FadeOut");
  mTwoColumns = twoColumns;
  mSplit = splitFromRight;
  Use(*mSprite, mMaterial, material);
  if (twoColumns) Use(*BackgroundRightColumn, mMaterialRight, materialRight);
  // LayOut shows the right column only if this sprite is shown, so this comes first.
  mSprite->SetShown(true);
  LayOut();
  SetOpacity(1);
}

void TiledBackground::Hide() {
  StopRoutine("FadeOut");
  mSprite->SetShown(false);
  BackgroundRightColumn->Owner()->SetActive(false);
}

void TiledBackground::LayOut() {
  const float width = GUICamera::ScreenWorldWidth(), height = GUICamera::ScreenWorldHeight();
  const auto fill = [&](Sprite& sprite, AnchorPoint anchor, float x, float columnWidth) {
    sprite.Anchor = anchor;
    SceneObjectHelper::SetLocalX(sprite.Owner(), x);
    sprite.SetSize(columnWidth, height);
    sprite.Window = {mStart.x, -mStart.y, columnWidth * kPixelsPerUnit, height * kPixelsPerUnit};
    GUITextureRadialColorHelpers::SetupRadialColor(anchor, *sprite.SharedMaterial(),
                                                   sprite.Owner()->Position(), {columnWidth, height});
  };
  BackgroundRightColumn->Owner()->SetActive(mTwoColumns && mSprite->IsShown());
  if (!mTwoColumns) return fill(*mSprite, AnchorPoint::MiddleCentre, 0, width);
  // With a width of 6.4 and a split of 2 the border is at 1.2: the left column is 4.4 wide and
  // ends there, the right one reaches on to 3.2.
  const float border = width / 2 - mSplit;
  fill(*mSprite, AnchorPoint::MiddleRight, border, width - mSplit);
  // The right column lies below the other's object, which stands at the border now.
  fill(*BackgroundRightColumn, AnchorPoint::MiddleLeft, 0, mSplit);
}

void TiledBackground::SetTextureOffset(ListItem* item) {
  const Vector2 start = -Vector2(item->Owner()->LocalPosition()) * kPixelsPerUnit;
  // Fractions of a pixel are cut off, so slow scrolling doesn't lay out every time: at x 0.013,
  // -2.6 becomes -2.
  const Vector2 whole(std::trunc(start.x), std::trunc(start.y));
  if (std::exchange(mStart, whole) != whole) LayOut();
}

// ---- Fading

void TiledBackground::SetOpacity(float opacity) {
  mSprite->Tint.A = BackgroundRightColumn->Tint.A = opacity;
}

void TiledBackground::StartFadeOut(float seconds) {
  if (mSprite->IsShown()) StartRoutine(FadeOut(seconds), "FadeOut");
}

void TiledBackground::EndFade() {
  SetOpacity(0);
  Hide();
}

Routine TiledBackground::FadeOut(float seconds) {
  // While the game is paused the delta is 0, and the fixed step keeps the fade going.
  for (float passed = 0; passed <= seconds;
       passed += Time::Delta() > 0 ? Time::Delta() : Time::FixedDelta()) {
    SetOpacity(1 - passed / seconds);
    co_await NextFrame{};
  }
  EndFade();
}
