// Who made the game.
#include "ui/stack/vexa_screen.h"

class CreditsScreen : public VexaScreen {
 public:
  ScreenID ID() const override { return ScreenID::Credits; }
};
COMPONENT(CreditsScreen)
