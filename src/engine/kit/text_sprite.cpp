/*
 * Lays a text out only when its words or format have changed, and turns the letters into quads
 * only when something that shows has changed. Measures go through Layout(), which compares and
 * caches, so they are right at once. For drawing, Update() takes that layout, asks FindView() how
 * large and where the text lands in pixels, and chooses the size of the letter images.
 * AddLetters() then runs for the shadow, the outline and the letters, in this order, as later
 * quads lie on top. mView and mState carry the last result over to the next call.
 */
#include "engine/kit/text_sprite.h"

#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/draw/draw_state.h"
#include "engine/draw/same_picture.h"
#include "engine/kit/font_face.h"
#include "engine/kit/glyph_images.h"

COMPONENT(TextSprite)

namespace {

constexpr float kLargest = 400;  // pixels of an em; larger letters are these, stretched

// While a text changes its size, its letters are made in few sizes, and never too small.
float NextStep(float pixels) {
  // Rounds up to a power of 1.25: 20 and 22 pixels both give 1.25^14, about 22.7. Less than 1
  // counts as 1, so the logarithm is never negative.
  constexpr float kStep = 1.25f;
  return std::pow(kStep, std::ceil(std::log(std::max(pixels, 1.0f)) / std::log(kStep)));
}

// Small letters are made in several places between two pixels, so that their distances stay even.
float PlacesInPixel(float pixels) {
  return pixels <= 40 ? 4 : pixels <= 80 ? 2 : 1;
}

}  // namespace

// ---- Measures

TextFormat TextSprite::Format() const {
  return {Typeface ? Typeface : Font::Default(),
          CharacterSize,
          MaxWidth,
          OneLine,
          Alignment,
          CharacterSpacing,
          LineSpacing};
}

const TextLayout& TextSprite::Layout() const {
  TextFormat format = Format();
  // Version 0 means that nothing has been laid out yet. The version also goes into State, so a new
  // layout makes Update() build the quads anew.
  if (mLayoutVersion == 0 || mText != Text || mFormat != format) {
    mLayout = TextLayout::Make(Text, format);
    mText = Text;
    mFormat = std::move(format);
    ++mLayoutVersion;
  }
  return mLayout;
}

Vector2 TextSprite::GetSize() const {
  return {Layout().Width, Layout().Height};
}
int TextSprite::LineCount() const {
  return static_cast<int>(Layout().LineWidths.size());
}

float TextSprite::WidthOf(std::string_view text) const {
  TextFormat format = Format();
  // No width and a single line, so nothing is broken or cut. The result bypasses the cache, which
  // still belongs to Text.
  format.MaxWidth = 0;
  format.OneLine = true;
  return TextLayout::Make(text, format).Width;
}

bool TextSprite::CanDraw(char32_t character) const {
  return Format().Typeface->CanDraw(character);
}

// ---- Drawing

TextSprite::View TextSprite::FindView() const {
  const Matrix4& world = Owner()->WorldMatrix();
  if (!Camera::Drawing()) {  // as if it filled the screen as usual
    const RenderTarget* screen = Draw::ScreenTarget().Get();
    const float pixels =
        screen ? static_cast<float>(screen->PixelHeight()) / static_cast<float>(screen->Height()) : 1;
    // Never upright here: without a camera the origin is unknown, and letters must not be snapped
    // to it. At world scale 1 and two pixels to a screen unit, the scale is 400.
    return {Vector2(0), glm::length(Vector3(world[1])) * kPixelsPerUnit * pixels, false};
  }
  const ViewValues& view = DrawState::View();
  const Matrix4 matrix = view.ViewProjection * world;
  const auto pixel = [&](Vector4 point) {
    const Vector4 clip = matrix * point;
    // From clip space, -1 to 1, to pixels of the target. The lower limit on w avoids dividing by
    // zero.
    return (Vector2(clip) / std::max(clip.w, 1e-6f) * 0.5f + 0.5f) * Vector2(view.TargetSize);
  };
  const Vector2 origin = pixel({0, 0, 0, 1});
  const Vector2 right = pixel({1, 0, 0, 1}) - origin, up = pixel({0, 1, 0, 1}) - origin;
  constexpr float kStraight = 1e-3f;
  const float scale = glm::length(up);
  // Upright means that one unit to the right is (s, 0) and one unit up is (0, s). The tolerance
  // grows with the size: at 200 pixels a unit, the deviations may add up to 0.2 pixels.
  const bool isUpright =
      std::abs(right.y) + std::abs(up.x) + std::abs(right.x - up.y) <= kStraight * scale && up.y > 0;
  return {origin, scale, isUpright};
}

void TextSprite::Update() {
  const TextLayout& layout = Layout();
  const View view = FindView();
  State state{mLayoutVersion, LookVersion(), Tint, Anchor, Shadow, Outline};
  if (SamePicture::IsDrawnAfterAll() && view.Origin == mView.Origin && view.Scale == mView.Scale) {
    // It hasn't come to rest: no time has passed.
    state.Pixels = mState.Pixels;
    state.Snapped = mState.Snapped;
    state.Origin = mState.Origin;
  } else {
    // The scale is 0 until a view has been found. The first view counts as still, so a text
    // needn't wait a frame to be snapped.
    const bool isFirst = mView.Scale == 0;
    const bool isSameSize = isFirst || std::abs(view.Scale - mView.Scale) <= 1e-3f * view.Scale;
    const bool isStill = isFirst || (isSameSize && glm::distance(view.Origin, mView.Origin) < 0.01f);
    const float pixels = CharacterSize * view.Scale;
    // In motion, sizes within one step give the same state, and the quads stay as they are.
    state.Pixels = std::min(isSameSize ? pixels : NextStep(pixels), kLargest);
    // Dividing by the object's scale keeps the image size constant while that scale changes: 60
    // pixels at scale 1.5 ask for images of 40.
    if (Zooms) state.Pixels = std::min(pixels / std::max(Owner()->Scale().y, 1e-3f), kLargest);
    // Snapping makes sense only where a pixel of the image is a pixel of the target, hence the
    // exact comparison. Stepped or limited sizes fail it.
    state.Snapped = isStill && view.Upright && state.Pixels == pixels;
    // Left at zero otherwise, so that a moving text doesn't differ from its last state and keeps
    // its quads.
    if (state.Snapped) state.Origin = view.Origin;
  }
  mView = view;
  if (state == mState) return;
  mState = state;
  // Comes before the return below, so that a text that became empty or tiny loses its old quads.
  StartQuads();
  if (state.Pixels < 1 || layout.Letters.empty()) return;

  const float em = state.Pixels;
  // Shadow and outline fade along with the text: alpha 0.5 under a Tint of alpha 0.5 gives 0.25.
  const auto below = [&](Colour tint) { return tint.WithAlpha(tint.A * Tint.A); };
  if (Shadow.Tint.A > 0) {
    const Colour tint = below(Shadow.Tint);
    AddLetters({em, 0, 0, Shadow.Softness * em}, Shadow.Offset * CharacterSize, &tint);
  }
  if (Outline.Tint.A > 0) {
    const Colour tint = below(Outline.Tint);
    AddLetters({em, 0, Outline.Width * em, 0}, Vector2(0), &tint);
  }
  AddLetters({em, 0, 0, 0}, Vector2(0), nullptr);
}

// Reads mLayout, mFormat, mView and mState directly, so Update() must have set them first. Works
// in pixels and divides by `unit` to get back to the object's space.
void TextSprite::AddLetters(const GlyphStyle& style, Vector2 offset, const Colour* tint) {
  const Rect area = Area();
  const Vector2 corner = Vector2(area.X, area.Y + area.Height) + offset;
  const float unit = mState.Snapped ? mView.Scale : style.Pixels / CharacterSize;  // in pixels of the images
  const float places = PlacesInPixel(style.Pixels), capitals = mFormat.Typeface->CapHeight() * CharacterSize;
  for (const TextLayout::Letter& letter : mLayout.Letters) {
    GlyphStyle own = style;
    const Vector2 start = corner + letter.Place;
    Vector2 pen = start * unit;
    if (mState.Snapped) {
      pen += mView.Origin;
      // With 4 places, x = 10.3 becomes 10.25: the image is made with a shift of 0.25 and its quad
      // starts at the whole pixel 10. The origin is added before rounding and taken off after,
      // because the grid is the target's, not the text's.
      const float x = std::round(pen.x * places) / places;
      own.Shift = x - std::floor(x);
      pen = {std::floor(x), std::round(pen.y)};
      pen -= mView.Origin;
    }
    const GlyphImage image = FindGlyphImage(*letter.Face, letter.Glyph, own);
    if (!image.Place.Page) continue;
    const Rect quad{(pen.x + static_cast<float>(image.Left)) / unit,
                    (pen.y + static_cast<float>(image.Bottom)) / unit, static_cast<float>(image.Width) / unit,
                    static_cast<float>(image.Height) / unit};
    // Colours that run over a text do so from its left to its right, and from the base line to the top of
    // capitals.
    const Rect across{(quad.X - area.X) / std::max(area.Width, 1e-6f), (quad.Y - start.y) / capitals,
                      quad.Width / std::max(area.Width, 1e-6f), quad.Height / capitals};
    Colour colour = tint ? *tint : Tint;
    // Only the letters themselves take colours from inside the text; a shadow or outline has one
    // tint throughout.
    if (!tint && letter.Colour >= 0) {
      colour = mLayout.Colours[static_cast<size_t>(letter.Colour)];
      colour.A *= Tint.A;
    }
    AddQuad(image.Place, quad, {0, 0, 1, 1}, colour, across);
  }
}
