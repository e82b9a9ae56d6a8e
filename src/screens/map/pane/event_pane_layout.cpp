// Where things stand in the pane, which counts from its upper left corner.
#include "core/scene/scene_object_helper.h"
#include "engine/kit/button.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "race/race_event_data.h"
#include "screens/map/pane/event_pane.h"
#include "ui/cameras/gui_camera.h"
#include "ui/controls/dummy_text_button.h"
#include "widgets/bars/common_ui.h"

namespace {

constexpr float kFront = -0.11f;  // of all but the picture

void Place(SceneObject* object, float x, float y, float z = kFront) {
  object->SetLocalPosition(SceneObjectHelper::To2DP({x, y, z}));
}

// Depends on the text as it stands, so texts must be set before anything is laid out below them.
float HeightOf(const TextSprite& text) {
  return static_cast<float>(text.LineCount()) * text.LineHeight();
}

float BarHeight() {
  return CommonUI::Instance()->NavBar()->GetHeight();
}

}  // namespace

float EventPane::PaneWidth() const {
  // The middle piece's offset already covers the left one: at 0.1 and 1.9 wide, the pane is 2.0
  // wide and its contents are centred on 1.0.
  return BackgroundMiddleSprite->Owner()->LocalPosition().x + BackgroundMiddleSprite->Width();
}

// It reaches up behind the bar.
void EventPane::SetBackgroundSize() {
  for (Sprite* piece : {BackgroundLeftSprite, BackgroundMiddleSprite}) {
    piece->SetHeight(GUICamera::ScreenWorldHeight());
    SceneObjectHelper::SetLocalY(piece->Owner(), BarHeight() - 0.04f);
  }
}

// The picture rises from behind a line.
void EventPane::SetClipPosition() {
  // Turns a height in the pane into a share of the screen, from 1 at the top to -1 at the bottom.
  // With a line at -1, a bar of 0.26 and a screen 4.8 high, it is -1.2 / 4.8 * 2 + 1 = 0.5.
  const float line = ((mIsLocked ? YClipPositionBoss : YClipPosition) + 0.06f - BarHeight()) /
                         GUICamera::ScreenWorldHeight() * 2 +
                     1;
  for (Sprite* picture : {EventSprite, EventSpriteOverlay, EventSpriteBoss, EventSpriteBossFrame}) {
    picture->OwnMaterial()->SetFeature("CLIP_BELOW");
    picture->OwnMaterial()->SetFloat("_ClipPos", line);
  }
}

// Works downwards, each height starting where the last one ended. With the default values and a
// name 0.2 high, the glow is at -1, the name at -1.07 and the description at -1.3.
float EventPane::LayOutHead() {
  constexpr float kGlowOffset = 0.03f, kNameOffset = 0.07f;
  SetClipPosition();
  const float x = PaneWidth() / 2;
  const bool isPortrait = !mIsLocked && mEvent && mEvent->IsCrewBattle() && !mEvent->IsBossRace();
  // The lock comes first, since mEvent may still hold an event from before it. MoveEventSprite
  // uses the result as the picture's resting place.
  mPictureY = mIsLocked                        ? -0.3f
              : isPortrait                     ? -0.14f
              : mEvent && mEvent->IsBossRace() ? -MarginUpBoss
                                               : -MarginUp;
  for (Sprite* picture : {EventSprite, EventSpriteBoss}) Place(picture->Owner(), x, mPictureY, -0.01f);
  float y = (mIsLocked ? YClipPositionBoss : YClipPosition) + kGlowOffset;
  Place(EventGlow->Owner(), x, y - kGlowOffset, 0.02f);
  y -= SpaceBetweenSprites + kNameOffset;
  Place(NameSpriteT->Owner(), x, y);
  y -= HeightOf(*NameSpriteT) + SpaceBetweenSprites;
  Place(DescriptionSpriteT->Owner(), x, y);
  return y - HeightOf(*DescriptionSpriteT);
}

void EventPane::LayOutEvent() {
  const float x = PaneWidth() / 2, space = SpaceBetweenSprites;
  // The group's buttons and the difficulty take up room only if they are shown, so the prize moves
  // up without them.
  float y = LayOutHead() - 2 * space;
  if (mGroup) {
    LayOutGroupButtons(y -= 0.11f);
    y -= DifficultySpriteT->LineHeight() + space + 0.01f;
  }
  if (!mEvent->IsOnlineEvent()) {
    Place(DifficultySpriteT->Owner(), x, y -= space);
    const float text = HeightOf(*DifficultySpriteT), bars = DifficultyGraphic->Height();
    Place(DifficultyGraphic->Owner(), 0, -text - bars / 2 - 0.01f, 0);
    y -= text + space + bars;
  }
  Place(RewardObjects, x, y - 2 * space - (mGroup ? 0.1f : 0.14f));
  LayOutFoot();
  // An online race has no fixed prize: its band tells how long the season lasts.
  const Vector3 band = RewardObjects->Position();
  if (mEvent->IsOnlineEvent()) TimerParent->SetPosition({band.x, band.y, TimerParent->Position().z});
}

void EventPane::LayOutGroupButtons(float y) {
  // Neighbours' centres are half of both widths apart, times the scale of the normal button, which
  // stands for all three. Widths of 0.6 at scale 1 give 0.6, so the edges meet. Slightly different
  // depths put the normal one in front.
  const float x = PaneWidth() / 2, half = NormalButton->Owner()->LocalScale().x / 2;
  Place(EasyButton->Owner(), x - (EasyButton->Width + NormalButton->Width) * half, y, kFront + 0.01f);
  Place(NormalButton->Owner(), x, y);
  Place(HardButton->Owner(), x + (NormalButton->Width + HardButton->Width) * half, y, kFront + 0.02f);
}

void EventPane::LayOutFoot() {
  // The screen's lower edge lies this far below the pane's corner. With 4.5 and a button 0.4 high,
  // the node is at 0.2 - 4.5 + 0.02 = -4.28.
  const float height = GUICamera::ScreenWorldHeight() - BarHeight();
  Place(BottomAlignedNode, PaneWidth() / 2, RaceButton->Control()->Height() / 2 - height + 0.02f);
}

// A share of 0 puts the picture 0.64 below its resting place, 0.5 puts it 0.32 below and 1 right
// on it. ChangeAllAlphas passes the alpha, so the picture sinks again on a fade out.
void EventPane::MoveEventSprite(float share) {
  constexpr float kSlide = 0.64f;
  for (Sprite* picture : {EventSprite, EventSpriteBoss})
    SceneObjectHelper::SetLocalY(picture->Owner(), Lerp(mPictureY - kSlide, mPictureY, share));
}
