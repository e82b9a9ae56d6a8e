// Nothing at all: what stands on the stack while the game starts, and during a race.
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen.h"

class DummyScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::Dummy; }
  bool HasBackButton() const override { return false; }
};
COMPONENT(DummyScreen)
