/*
 * Gives every screen its first update and its way back. ListenForBackKey, called by the screen
 * stack, leads through OnAndroidBackButton to the quit popup on the home screen and to
 * RequestBackup, which pops the stack, on the others.
 */
#include "ui/stack/base_screen.h"

#include "audio/audio_manager.h"
#include "engine/base/text.h"
#include "handover/frontend.h"
#include "platform/android_specific.h"
#include "platform/ios_events.h"
#include "ui/input/desk_keys.h"
#include "ui/input/touch_manager.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(BaseScreen)

std::string BaseScreen::Name() const {
  return ToUpper(EnumName(ID()));
}

void BaseScreen::RequestBackup() {
  VexaScreenManager::Instance()->PopScreen();
}

void BaseScreen::OnStart() {
  // Update comes before OnFrame here, as in later frames. The flag falls only after both, so
  // either can tell this run from the rest.
  Update();
  OnFrame();
  mFirstUpdate = false;
}

void BaseScreen::ListenForBackKey() {
  if (TouchManager::IsPressUnderWay()) return;  // its button must find this screen, and its popup, too
  const InputOwner owner = WhoHasInput();       // who types or chooses a key is on this screen, too
  if (owner != InputOwner::PopUp && !isAndroidBackButtonIgnored && ID() != ScreenID::Splash &&
      DeskKeys::BackButtonPressed(owner))
    OnAndroidBackButton();
}

void BaseScreen::OnAndroidBackButton() {
  // Home passes even without a back button, because there the key asks to quit instead of going
  // back.
  const bool canGoBack = Ask::IsShowingBackButton();
  if (!canGoBack && ID() != ScreenID::Home) return;
  AudioManager::PlaySound(AudioEvent::Frontend_Back);
  if (ID() == ScreenID::Home)
    QuitAppPopup();
  else
    RequestBackup();
}

void BaseScreen::QuitAppPopup() {
  PopUp popUp = PopUp::Named("Home/QuitApp");
  popUp.ConfirmAction = &BaseScreen::OnAndroidQuit;
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

void BaseScreen::OnAndroidQuit() {
  iOSEvents::PauseApp();
  AndroidSpecific::Quit();
}
