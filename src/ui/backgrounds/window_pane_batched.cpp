/*
 * Lays out a frame of eight pieces around a tiled centre, for a size that may change at any time.
 * Init measures the clear borders in the frame's pictures once, and every layout uses the offsets
 * found then. UpdateGeometry runs on each late frame and draw, but lays out again only if the pane
 * has moved or its size or the screen's has changed. Tints are set each time, so opacity can
 * change without a layout.
 */
#include "ui/backgrounds/window_pane_batched.h"

#include <algorithm>
#include <cmath>

#include "core/scene/scene_object_helper.h"
#include "engine/draw/pictures/picture_info.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/sprite.h"
#include "ui/backgrounds/gui_texture_radial_color_helpers.h"
#include "ui/cameras/gui_camera.h"

COMPONENT(WindowPaneBatched)

namespace {

constexpr float kPixel = 1 / kPixelsPerUnit;
constexpr float kFrameDepth = -0.01f;  // over the centre

// How many clear pixels come before the frame's line.
int CountClear(const Ref<Sprite>& piece, PictureEdge edge, int line = -1) {
  constexpr int kUnknown = 8;
  const Texture* picture = piece->Shown();
  const int count = picture ? PictureInfo::Find(picture->Path()).CountClear(edge, line) : -1;
  return count < 0 ? kUnknown : count;
}

// Of the picture, however the sprite is stretched.
Vector2 PictureSize(const Ref<Sprite>& piece) {
  const Texture* picture = piece->Shown();
  return picture ? Vector2(picture->Width(), picture->Height()) * kPixel : Vector2(0);
}

}  // namespace

std::array<Sprite*, 8> WindowPaneBatched::Frame() const {
  return {TopLeft, TopCenter, TopRight, MiddleLeft, MiddleRight, BottomLeft, BottomCenter, BottomRight};
}

void WindowPaneBatched::Init() {
  if (!std::exchange(mIsMeasured, true)) {
    MeasureFrame();
    Show();
  }
  UpdateGeometry();
}

void WindowPaneBatched::Hide(bool hide) {
  for (Sprite* piece : Frame())
    if (piece) piece->SetShown(!hide);
  if (MiddleCenter) MiddleCenter->SetShown(!hide);
}

bool WindowPaneBatched::IsSeenAt(Vector3 place) const {
  // The object's origin is the upper left corner, so the pane reaches down from 0 to -Height.
  return MiddleCenter && MiddleCenter->IsShown() && Opacity > 0 &&
         Rect{0, -Height, Width, Height}.Contains(Vector2(Owner()->ToLocal(place)));
}

// The frame's line may run at different distances from its outer edges. The frame is moved so that it looks
// centred, and the centre reaches a pixel below the line on every side.
void WindowPaneBatched::MeasureFrame() {
  // The same picture in opposite corners means that the art is mirrored, so the counts for top and
  // left hold for bottom and right.
  mFlip = TopLeft->Shown() == BottomRight->Shown();
  const int top = CountClear(TopCenter, PictureEdge::Bottom);
  const int bottom = mFlip ? top : CountClear(BottomCenter, PictureEdge::Top);
  const int left = CountClear(MiddleLeft, PictureEdge::Right);
  const int right = mFlip ? left : CountClear(MiddleRight, PictureEdge::Left);
  // Line -1 is the default for no particular line, so a count of 0 must not reach `top - 1`.
  mCornerClip = {top >= 1 ? right - CountClear(TopRight, PictureEdge::Left, top - 1) : 0,
                 right >= 1 ? top - CountClear(TopRight, PictureEdge::Bottom, right - 1) : 0};
  // With left 6, right 4, top 5 and bottom 9 clear pixels, the frame moves 1 right and 2 up, which
  // leaves 5 at both sides and 7 above and below. The centre moves 6 left and 8 up and grows by 12
  // and 16, one pixel past the line all round.
  const int across = (left - right) / 2, up = (bottom - top) / 2;
  mFrameShift = Vector2(across, up) * kPixel;
  mCentreShift = Vector2(across - left - 1, top + up + 1) * kPixel;
  mCentreGrow = Vector2(left + right + 2, top + bottom + 2) * kPixel;
}

void WindowPaneBatched::ForceGeometryUpdate() {
  mIsPlaced = false;
}

void WindowPaneBatched::UpdateGeometry() {
  const bool hasMoved = !mIsPlaced || Owner()->Position() != mPosition;
  // A change of size alone keeps the old middle, so that a centred pane grows around it. At x 0
  // and a width of 2 the middle is 1; a width of 3 then puts the pane at -0.5.
  if (hasMoved) mMiddle = Owner()->LocalPosition() + Vector3(Width, -Height, 0) * 0.5f;
  if (hasMoved || mSize != Vector2(Width, Height) || mScreen != ScreenSizeInUnits()) {
    LayOut();
    mIsPlaced = true;
    // Read after LayOut, which may move the object itself; read before, that would count as a move
    // next time.
    mPosition = Owner()->Position();
    mSize = {Width, Height};
    mScreen = ScreenSizeInUnits();
  }
  for (Sprite* piece : Frame())
    if (piece) piece->Tint = FrameTint.WithAlpha(OpacityAppliesOnlyToBackground ? FrameTint.A : Opacity);
  if (MiddleCenter) MiddleCenter->Tint = Colours::White.WithAlpha(Opacity);
}

void WindowPaneBatched::LayOut() {
  if (CentrePane)
    Owner()->SetLocalPosition(SceneObjectHelper::To2DP(mMiddle - Vector3(Width, -Height, 0) * 0.5f));

  const Vector2 first = PictureSize(TopLeft), last = mFlip ? first : PictureSize(BottomRight);
  const Vector2 inner = Vector2(Width, Height) - first - last;
  const Vector2 tile(PictureSize(TopCenter).x, PictureSize(MiddleLeft).y);
  // At least one tile. With 2.6 between the corners and tiles of 0.5, 5.2 rounds to 5, and margins
  // of 0.05 share the rest. With 2.8 it rounds up to 6, and the frame stands out by 0.1 on either
  // side.
  const Vector2 centre =
      tile * Vector2(std::max(1.0f, Round(inner.x / tile.x)), std::max(1.0f, Round(inner.y / tile.y)));
  const Vector2 margin = (inner - centre) / 2.0f;

  // Columns from the left and rows from the top: where they start, and how large they are. A negative size
  // mirrors a piece about its start.
  struct Span {
    float Start, Size;
  };
  // In a width of 3 with a margin of 0.05, a right corner of 0.2 starts at 2.75, or mirrored at
  // 2.95 with size -0.2; both cover the same place.
  const Span columns[] = {{margin.x, first.x},
                          {first.x + margin.x, centre.x},
                          mFlip ? Span{Width - margin.x, -last.x} : Span{Width - margin.x - last.x, last.x}};
  const Span rows[] = {{-margin.y, first.y},
                       {-margin.y - first.y, centre.y},
                       mFlip ? Span{margin.y - Height, -last.y} : Span{last.y + margin.y - Height, last.y}};
  Sprite* const pieces[3][3] = {{TopLeft, TopCenter, TopRight},
                                {MiddleLeft, nullptr, MiddleRight},
                                {BottomLeft, BottomCenter, BottomRight}};
  for (size_t row = 0; row < 3; ++row)
    for (size_t column = 0; column < 3; ++column) {
      Sprite* piece = pieces[row][column];
      if (!piece) continue;
      piece->SetSize(columns[column].Size, rows[row].Size);
      piece->Owner()->SetLocalPosition(
          Vector3(Vector2(columns[column].Start, rows[row].Start) + mFrameShift, kFrameDepth));
    }
  if (MiddleCenter)
    LayOutCentre(Vector2(columns[1].Start, rows[1].Start) + mCentreShift, centre + mCentreGrow);
}

void WindowPaneBatched::LayOutCentre(Vector2 position, Vector2 size) {
  MiddleCenter->SetSize(size.x, size.y);
  MiddleCenter->Owner()->SetLocalPosition(Vector3(position, 0));
  Material* material = MiddleCenter->OwnMaterial();
  GUITextureRadialColorHelpers::SetupRadialColor(MiddleCenter->Anchor, *material, Owner()->Position(),
                                                 {Width, Height}, size);
  // The difference removes the -1 at which these coordinates start and leaves a length: 4 pixels
  // of 1280 become 0.00625.
  const Vector2 clip =
      GUICamera::PointToHomScreenCoords(mCornerClip) - GUICamera::PointToHomScreenCoords(Vector2(0));
  material->SetFloat("_ClipX", clip.x);
  material->SetFloat("_ClipY", clip.y);
  const Vector2 tiles = size / PictureSize(MiddleCenter);
  material->SetFloat("_TileX", tiles.x);
  material->SetFloat("_TileY", tiles.y);
}
