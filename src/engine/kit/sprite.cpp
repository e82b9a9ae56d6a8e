/*
 * Shows a picture, a window of it or a plain rectangle as a single quad. Setters only store
 * values; Update compares everything that affects the quad with the last State and builds it anew
 * on a difference. GetSize settles how large it is, PictureArea which part of the texture it
 * shows, and Update decides between a place in the atlas and the texture itself.
 */
#include "engine/kit/sprite.h"

#include "engine/draw/pictures/atlas.h"

COMPONENT(Sprite)

const Texture* Sprite::Shown() const {
  return Picture ? Picture.Get() : Look().MainTexture().Get();
}

Vector2 Sprite::GetSize() const {
  Vector2 size = Size;
  // Each direction falls back by itself: with a width of 0.5 set, a picture of 200 by 100 pixels
  // comes out 0.5 by 0.5.
  if (size.x != kOwn && size.y != kOwn) return size;
  const Texture* picture = Shown();
  const bool isWhole = Window.Width == 0 && Window.Height == 0;
  const Vector2 pixels = !isWhole  ? Vector2(std::abs(Window.Width), std::abs(Window.Height))
                         : picture ? Vector2(picture->Width(), picture->Height())
                                   : Vector2(0);
  if (size.x == kOwn) size.x = pixels.x / kPixelsPerUnit;
  if (size.y == kOwn) size.y = pixels.y / kPixelsPerUnit;
  return size;
}

void Sprite::Show(Asset<Texture> picture, float scale) {
  Picture = std::move(picture);
  Window = {};
  // Asked after Picture is set, so a null picture is measured by the material's. Without either
  // the size stays as it was.
  if (const Texture* shown = Shown())
    SetSize(static_cast<float>(shown->Width()) * scale / kPixelsPerUnit,
            static_cast<float>(shown->Height()) * scale / kPixelsPerUnit);
}

bool Sprite::ShowFrame(int frame, int animation) {
  if (animation < 0 || animation >= static_cast<int>(Animations.size())) return false;
  const std::vector<Asset<Texture>>& frames = Animations[static_cast<size_t>(animation)].Frames;
  if (frame < 0 || frame >= static_cast<int>(frames.size())) return false;
  Picture = frames[static_cast<size_t>(frame)];
  return true;
}

bool Sprite::ShowFrame(int frame, std::string_view animation) {
  for (size_t i = 0; i < Animations.size(); ++i)
    if (Animations[i].Name == animation) return ShowFrame(frame, static_cast<int>(i));
  return false;
}

// In texture coordinates, which count from the bottom.
Rect Sprite::PictureArea() const {
  const Texture* picture = Shown();
  Rect area{0, 0, 1, 1};
  if (picture && (Window.Width != 0 || Window.Height != 0)) {
    const auto width = static_cast<float>(picture->Width()), height = static_cast<float>(picture->Height());
    Vector2 corner(Window.X, Window.Y);
    // Three ways to begin a full-height window come to one: at a height of 64, a Y of 0, 63 or 64
    // becomes 64, or 0 when mirrored.
    if (std::abs(Window.Height) == height && (corner.y == 0 || corner.y == height - 1))
      corner.y = Window.Height < 0 ? 0 : height;
    if (Window.Width == -width && corner.x == width - 1) corner.x = width;
    // Rows count from the top but texture coordinates from the bottom: {0, 64, 64, 64} of a
    // picture 128 high begins at 0.5 and is 0.5 high.
    area = {corner.x / width, 1 - corner.y / height, Window.Width / width, Window.Height / height};
  }
  const Vector2 scale = Look().TextureScale("_MainTex"), offset = Look().TextureOffset("_MainTex");
  return {area.X * scale.x + offset.x, area.Y * scale.y + offset.y, area.Width * scale.x,
          area.Height * scale.y};
}

void Sprite::Update() {
  const Texture* shown = Shown();
  // The texture's version is part of it, so that new pixels in the same texture are noticed.
  const State state{shown, Area(), Window, GetSize(), Tint, LookVersion(), shown ? shown->Version() : 0};
  if (state == mState) return;
  mState = state;
  StartQuads();

  Asset<Texture> picture = Picture ? Picture : Look().MainTexture();
  if (!picture) picture = Texture::Named("white");
  const Rect inPicture = PictureArea();
  const auto reaches = [](float start, float length) {
    // Rounding may carry an edge slightly past 0 or 1, which shouldn't cost the picture its place
    // in the atlas.
    constexpr float kNearly = 1e-4f;
    return std::min(start, start + length) < -kNearly || std::max(start, start + length) > 1 + kNearly;
  };
  const bool repeats = reaches(inPicture.X, inPicture.Width) || reaches(inPicture.Y, inPicture.Height);
  // Repeating works on a whole texture only; inside an atlas the neighbours would show, so such a
  // picture is drawn from its own.
  if (repeats) picture->SetWrap(TextureWrap::Repeat);
  const AtlasPlace place =
      IsPlain() && !repeats ? Atlas::Find(picture) : AtlasPlace{picture, {0, 0, 1, 1}, nullptr};
  // A mirrored sprite has its picture's left edge on the right.
  Rect area = state.Area;
  // Starts at the opposite edge with the width negated: X 0 and width 2 become X 2 and width -2,
  // the same place read backwards.
  if (state.Size.x < 0) area = {area.X + area.Width, area.Y, -area.Width, area.Height};
  if (state.Size.y < 0) area = {area.X, area.Y + area.Height, area.Width, -area.Height};
  AddQuad(place, area, inPicture, Tint, {0, 0, 1, 1});
}
