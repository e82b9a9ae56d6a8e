/*
 * Answers the back key for a screen, and destroys what stands in Center when the screen is left.
 * OnFrame passes the key on unless a popup is showing, the key is being ignored or this is the
 * splash screen. OnAndroidBackButton then asks on the home screen whether to quit, and elsewhere
 * goes back one screen.
 */
#include "ui/base_screen.h"

#include "engine/base/text.h"
#include "platform/android_specific.h"
#include "platform/ios_events.h"
#include "race_presentation/audio_manager.h"
#include "race_presentation/input_manager.h"
#include "ui/pop_up_manager.h"
#include "ui/vexa_screen_manager.h"
#include "ui/widgets/common_ui.h"
#include "ui/widgets/navigation_bar.h"

COMPONENT(BaseScreen)

void BaseScreen::OnActivate(bool) {
  mName = ToUpper(EnumName(ID()));
}

void BaseScreen::OnDeactivate() {
  if (Center) Destroy(Center.Get());
  Center = nullptr;
}

void BaseScreen::RequestBackup() {
  VexaScreenManager::Instance()->PopScreen();
}

void BaseScreen::OnFrame() {
  mFirstUpdate = false;
  if (!PopUpManager::Instance()->isShowingPopUp() && BackButtonPressed() && !isAndroidBackButtonIgnored &&
      ID() != ScreenID::Splash)
    OnAndroidBackButton();
}

void BaseScreen::OnAndroidBackButton() {
  const bool canGoBack = CommonUI::Instance()->NavBar()->IsShowingBackButton();
  // Home answers the key even without a back button; any other screen without one ignores it, and
  // no sound is played.
  if (!canGoBack && ID() != ScreenID::Home) return;
  AudioManager::Instance()->PlaySound("Frontend/Back");
  if (ID() == ScreenID::Home)
    QuitAppPopup();
  else
    RequestBackup();
}

void BaseScreen::QuitAppPopup() {
  PopUp popUp = PopUp::Named("Home/QuitApp");
  popUp.ConfirmAction = {this, &BaseScreen::OnAndroidQuit};
  popUp.CancelAction = {this, [] {}};  // so that the back key says no, too
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

void BaseScreen::OnAndroidQuit() {
  iOSEvents::PauseApp();
  AndroidSpecific::Quit();
}
