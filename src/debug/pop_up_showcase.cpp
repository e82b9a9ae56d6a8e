// ./play --show Home/QuitApp: one popup over an empty screen, in the player's language.
#include "engine/app/showcase.h"
#include "engine/object/content.h"
#include "engine/object/template.h"
#include "texts/localisation_manager.h"
#include "ui/popups/pop_up_manager.h"

namespace {

bool ShowPopUp(const std::string& name) {
  if (!PopUp::Exists(name)) return false;
  LocalisationManager::OnAssetSystemLoad();
  BuildTemplate("UI");
  PopUpManager::Instance()->TryShowPopUp(PopUp::Named(name));
  return true;
}

SHOWN_IN_SHOWCASE(PopUp, ShowPopUp)

}  // namespace
