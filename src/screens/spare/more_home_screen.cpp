// Where a bubble points at the reward for signing in.
// Would be used by an edition with social networks, to remind of it.
#include "engine/kit/text_sprite.h"
#include "screens/home/home_screen.h"

Vector3 HomeScreen::GetPositionForFacebookBubble() const {
  return FacebookLoginRewardText->Owner()->Position() + Vector3(0, 0.09f, 0);
}
