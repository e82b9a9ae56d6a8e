// Who made the game.
#include "engine/kit/sprite.h"
#include "ui/gui_camera.h"
#include "ui/vexa_screen.h"

// All it does itself is to stretch its background to the size of the GUI camera's view, once, when
// it is created.
class CreditsScreen : public VexaScreen {
 public:
  ScreenID ID() const override { return ScreenID::Credits; }

 private:
  void OnCreate() override {
    Background->SetSize(GUICamera::ScreenWorldWidth(), GUICamera::ScreenWorldHeight());
  }

  Ref<Sprite> Background;  // over the whole screen

  FIELDS(VexaScreen, Background)
};
COMPONENT(CreditsScreen)
