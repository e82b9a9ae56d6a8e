#include "ui/input/input_owner.h"

#include "ui/input/desk_keys.h"
#include "ui/input/key_mappings.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_screen_manager.h"

InputOwner WhoHasInput() {
  if (PopUpManager::Instance()->isShowingPopUp()) return InputOwner::PopUp;
  const Ref keys = KeyMappings::Instance();
  if (keys && keys->Owner()->IsActive()) return InputOwner::KeyChoice;
  const Ref screens = VexaScreenManager::Instance();
  const bool isTyping =
      DeskKeys::IsSuspended() && screens && screens->CurrentScreen() == ScreenID::NumberPlate;
  return isTyping ? InputOwner::Typing : InputOwner::Screen;
}
