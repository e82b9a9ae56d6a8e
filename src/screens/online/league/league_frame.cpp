/*
 * Measures the league frame from the screen's size and lays out the border, the inner pane, the
 * wall pieces and a ring of bulbs around it. LeagueFrameRect::OfScreen gives the rectangle, and
 * OnCreate hands the same one to the lights and to the rest, so that border and bulbs agree. From
 * then on OnFrame sets the bulbs' opacity from one shared timer.
 */
#include "screens/online/league/league_frame.h"

#include "core/scene/scene_object_helper.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/sprite.h"
#include "engine/object/template.h"
#include "engine/object/time.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "visuals/flares/chase_light.h"

COMPONENT(LeagueFrame)
COMPONENT(LeagueFrameLights)

namespace {

constexpr Vector2 kEdge{0.23f, 0.2f}, kTile{0.39f, 0.385f};
constexpr float kCorner = 0.53f, kTargetHeight = 2, kMiddle = -0.18f, kSideSpacing = 0.42f;
constexpr float kBand = 0.17f;  // from the inside to where the border's picture ends
constexpr size_t kGroups = 3;   // of lights

float ToWholeTiles(float length, float edge, float tile) {
  const float over = std::fmod(length - 2 * kCorner + 2 * edge, tile);
  return over > 0 ? length + tile - over : length;
}

}  // namespace

LeagueFrameRect LeagueFrameRect::OfScreen() {
  const float height = ToWholeTiles(kTargetHeight, kEdge.y, kTile.y);
  return {kMiddle - height / 2, ToWholeTiles(ScreenSizeInUnits().x - 2 * kSideSpacing, kEdge.x, kTile.x),
          height};
}

void LeagueFrame::OnCreate() {
  constexpr float kAnyWidth = 12;
  const LeagueFrameRect frame = LeagueFrameRect::OfScreen();
  const float half = ScreenSizeInUnits().y / 2;
  Get<LeagueFrameLights>()->Init(frame);
  Border->Width = frame.Width + 2 * kBand;
  Border->Height = frame.Height + 2 * kBand;
  SceneObjectHelper::SetLocalX(Border->Owner(), -Border->Width / 2);
  SceneObjectHelper::SetLocalY(Border->Owner(), frame.Top() + kBand);
  Inside->SetSize(frame.Width, frame.Height);
  SceneObjectHelper::SetLocalY(Inside->Owner(), kMiddle);
  for (Sprite* piece : {Wall, WallAbove, WallBelow}) piece->SetWidth(kAnyWidth);
  CoverWithWall(*Wall, -half, half);
  CoverWithWall(*WallAbove, frame.Top(), half);
  CoverWithWall(*WallBelow, -half, frame.Bottom);
}

// With that strip of the picture which belongs there.
void LeagueFrame::CoverWithWall(Sprite& piece, float bottom, float top) const {
  const float screen = ScreenSizeInUnits().y;
  const Vector2 pixels(piece.Shown()->Width(), piece.Shown()->Height());
  piece.Window = {0, (0.5f - bottom / screen) * pixels.y, pixels.x, (top - bottom) / screen * pixels.y};
  piece.SetHeight(top - bottom);
  SceneObjectHelper::SetLocalY(piece.Owner(), (top + bottom) / 2);
}

// ---- The lights

void LeagueFrameLights::Init(const LeagueFrameRect& frame) {
  constexpr float kOut = 0.065f, kDepth = -0.7f;
  const float right = frame.Width / 2 + kOut, top = frame.Top() + kOut, bottom = frame.Bottom - kOut;
  // The first corner is repeated at the end, so that the fourth side can read corners[side + 1]
  // too.
  const Vector2 corners[] = {{-right, top}, {right, top}, {right, bottom}, {-right, bottom}, {-right, top}};
  for (size_t side = 0; side < 4; ++side) {
    // A multiple of kGroups on each side lets the pattern of i % kGroups run on around the corners
    // unbroken. In a frame 2.2 high the side is 2.33 long; 2.33 / 0.546 rounds to 4, which makes
    // 12 bulbs.
    const int count = RoundToInt(glm::distance(corners[side], corners[side + 1]) / (1.4f * kTile.x)) *
                      static_cast<int>(kGroups);
    for (int i = 0; i < count; ++i) {
      SceneObject* bulb = BuildTemplate(Bulb, Owner());
      // i / count stays below 1, so the corner at the end is left to the next side and doesn't get
      // two bulbs.
      bulb->SetLocalPosition(
          {glm::mix(corners[side], corners[side + 1], static_cast<float>(i) / static_cast<float>(count)),
           kDepth});
      mLights.push_back(bulb->Get<Sprite>());
    }
  }
}

void LeagueFrameLights::OnFrame() {
  constexpr float kDark = 0.22f;
  const bool chase = Mode == LightMode::NEW_LEAGUE;
  // The timer is the fraction of a turn. At 1.5 turns a second, a frame of 1/60 second adds 0.025.
  mTimer = std::fmod(mTimer + Time::Delta() * (chase ? LightNewLeagueSpeed : LightWinLoseSpeed), 1.0f);
  const Colour colour = Mode == LightMode::LOST ? LoseLightColor : WinLightColor;
  for (size_t i = 0; i < mLights.size(); ++i) {
    // In a chase the place is 0, 1/3 or 2/3 by group; one place for all makes them flash together.
    const float place = chase ? static_cast<float>(i % kGroups) / kGroups : 0;
    mLights[i]->Tint = colour.WithAlpha(Lerp(kDark, 1.0f, GetIntensity(mTimer, place)));
  }
}

float LeagueFrameLights::GetIntensity(float phase, float place) const {
  return ChaseLight(place, phase, LightDecaySpeed);
}
