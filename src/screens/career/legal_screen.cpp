// The legal texts, which scroll by.
#include "core/vexa_platform.h"
#include "platform/base_platform.h"
#include "platform/file_utils.h"
#include "ui/vexa_screen.h"

// Its one action opens the legal page that belongs to the platform, after FixRedirectURL has been
// over the address.
class LegalScreen : public VexaScreen {
 public:
  ScreenID ID() const override { return ScreenID::Legal; }
  void OnMoreLegal() {
    BasePlatform::ActivePlatform().OpenURL(FileUtils::FixRedirectURL(VexaPlatform::GetPlatformLegalURL()));
  }

 private:
  METHODS(VexaScreen, OnMoreLegal)
};
COMPONENT(LegalScreen)
