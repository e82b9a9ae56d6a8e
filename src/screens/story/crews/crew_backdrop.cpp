/*
 * Draws one or two pictures behind the strip through a single material, with a fade position that
 * parts them. The SetState calls choose the layers and Put loads a picture only when its layer
 * changes, while SetScroll moves the window through which the picture is seen. The list of
 * pictures must be filled before a state is set, since layers are indices into it.
 */
#include "screens/story/crews/crew_backdrop.h"

#include "core/scene/scene_object_helper.h"
#include "engine/app/screen.h"
#include "engine/base/text.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/sprite.h"
#include "screens/story/crew_progression_screen.h"
#include "screens/story/crews/crew_container.h"

COMPONENT(CrewBackdrop)

constexpr float kSpeed = 0.5f;                 // of the strip's
constexpr float kMinimumSpriteHeight = 0.65f;  // of the screen's
constexpr float kBorderOverlap = 14 / kPixelsPerUnit;

void CrewBackdrop::Setup() {
  mSprite = Get<Sprite>();
  Screen::Resized.Add(this, &CrewBackdrop::UpdateSprite);
  for (int tier = 1; tier <= CrewProgressionScreen::FinalCrew + 1; ++tier)
    mTextures.push_back(Format("CrewBackdrops/Backdrop_Tier{0}", tier));
  mSize.y = ScreenSizeInUnits().y * kMinimumSpriteHeight;
  SetState({0, true});
  UpdateSprite();
}

void CrewBackdrop::UseHireTeamTextures() {
  mTextures.clear();
  for (const char* name : {"Verazaz", "Tuner", "Nitrous", "Tire", "Blogger"})
    mTextures.push_back(Format("HireTeamBackdrops/Backdrop_{0}", name));
  mMain = mOther = {};
  mUsingHireTeamTextures = true;
  // Fills the room between the two borders and reaches a little under each, but never shrinks. The
  // sprite itself gets this height at the next UpdateSprite.
  mSize.y = std::max(mSize.y, ScreenSizeInUnits().y - 2 * (TopBorder->Height() - kBorderOverlap));
  SetUpBorder(*TopBorder, 1);
  SetUpBorder(*BottomBorder, -1);
}

void CrewBackdrop::SetUpBorder(Sprite& border, float side) {
  border.SetWidth(ScreenSizeInUnits().x);
  SceneObjectHelper::SetLocalY(border.Owner(), side * ScreenSizeInUnits().y / 2);
  border.Owner()->SetActive(true);
}

void CrewBackdrop::Put(Layer layer, Layer& shown, const char* texture, const char* alpha) {
  // An unchanged layer ends here, so repeated calls while panning neither load nor touch the
  // materials.
  if (std::exchange(shown, layer) == layer) return;
  const Asset<Texture> picture = Texture::Load(mTextures.at(static_cast<size_t>(layer.Index)));
  for (Sprite* part : {mSprite, UpperGlow, LowerGlow}) {
    part->OwnMaterial()->SetTexture(texture, picture);
    part->OwnMaterial()->SetFloat(alpha, layer.IsTransparent || !picture ? 0 : 1);
  }
}

void CrewBackdrop::SetFade(float screenX) {
  for (Sprite* part : {mSprite, UpperGlow, LowerGlow}) part->OwnMaterial()->SetFloat("_FadePos", screenX);
}

void CrewBackdrop::SetState(Layer alone) {
  // The fade position runs from -1 at the left edge to 1 at the right, so 2 keeps the other layer
  // out of sight, whatever it still holds.
  constexpr float kBeyondTheRightEdge = 2;
  Put(alone, mMain, "_MainTex", "_MainAlpha");
  SetFade(kBeyondTheRightEdge);
}

void CrewBackdrop::SetState(Layer left, Layer right, float worldFadeX) {
  Put(left, mMain, "_MainTex", "_MainAlpha");
  Put(right, mOther, "_OtherTex", "_OtherAlpha");
  SetFade(worldFadeX / (ScreenSizeInUnits().x / 2));
}

void CrewBackdrop::SetState(int crew, float worldFadeX) {
  SetState(GetTextureType(crew), GetTextureType(crew + 1), worldFadeX);
}

CrewBackdrop::Layer CrewBackdrop::GetTextureType(int index) const {
  const int last = static_cast<int>(mTextures.size()) - 1;
  // The index stays valid even when nothing is to be seen, because Put looks it up with at(): -1
  // becomes picture 0, transparent. A crew that isn't loaded gets the next one's picture, also
  // transparent.
  if (index < 0 || index > last) return {Clamp(index, 0, last), true};
  // The hire team's pictures don't belong to crews, so no crew may be asked about them.
  if (mUsingHireTeamTextures || ParentScreen->Crew(index)->ShowBackdrop()) return {index, false};
  return {std::min(index + 1, last), true};
}

void CrewBackdrop::SetScroll(float position, bool reset) {
  // Keeps the sum of origin and position as it was: from origin 0 and position 3, a reset to 0
  // makes the origin 3.
  if (reset) mScrollOrigin += mScrollPosition - position;
  mScrollPosition = position;
  UpdateSprite();
}

// Whatever the window's shape, nothing is stretched: a wider one sees more.
void CrewBackdrop::UpdateSprite() {
  mSize.x = ScreenSizeInUnits().x;
  mSprite->SetSize(mSize.x, mSize.y);
  const Texture* picture = mSprite->Shown();
  if (!picture) return;
  const Vector2 whole(picture->Width(), picture->Height());
  const Vector2 seen = glm::round(mSize * kPixelsPerUnit);
  // Keeps the shift within one width of the picture: 2300 pixels on one 1000 wide become 300.
  const float scrolled = std::fmod((mScrollOrigin + mScrollPosition) * kSpeed * kPixelsPerUnit, whole.x);
  mSprite->Window = {-scrolled, (whole.y + seen.y) / 2, seen.x, seen.y};
}
