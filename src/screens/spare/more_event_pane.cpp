// The pane of an event with nothing but its picture, its texts and the button.
// Would be used by a map that starts online races from its pane.
#include "engine/kit/sprite.h"
#include "screens/map/pane/event_pane.h"
#include "ui/controls/dummy_text_button.h"

void EventPane::RepositionForMultiplayer() {
  mIsLocked = false;
  mObstacles.clear();
  SetActiveStateForItems(false);
  for (Sprite* picture : {EventSprite, EventSpriteOverlay}) picture->SetShown(false);
  for (Sprite* picture : {EventSpriteBoss, EventSpriteBossFrame}) picture->SetShown(true);
  ShowGlow(0);
  LayOutHead();
  LayOutFoot();
  RaceButton->Owner()->SetActive(true);
  RaceButton->SetDisabled(false);
}
