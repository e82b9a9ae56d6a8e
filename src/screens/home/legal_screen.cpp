// The legal notices, which scroll by.
#include "core/vexa_platform.h"
#include "platform/open_page.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen.h"

class LegalScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::Legal; }
  void OnActivate(bool) override { MoreLegalButton->Show(!VexaPlatform::GetPlatformLegalURL().empty()); }
  void OnMoreLegal() { OpenPage(VexaPlatform::GetPlatformLegalURL()); }

 private:
  Ref<DummyTextButton> MoreLegalButton;  // while there is a page to open

  FIELDS(VexaScreen, MoreLegalButton)
  METHODS(VexaScreen, OnMoreLegal)
};
COMPONENT(LegalScreen)
