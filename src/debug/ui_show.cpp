// ./play --show of a template that belongs to the user interface: under its cameras, in the player's language
// and with its controls built. A screen comes as the screen stack builds it.
#include "cars/car_database.h"
#include "economy/arrival_manager.h"
#include "economy/fuel_manager.h"
#include "engine/app/showcase.h"
#include "engine/kit/ui_piece.h"
#include "engine/object/template.h"
#include "net/user_manager.h"
#include "profile/player_profile_manager.h"
#include "texts/localisation_manager.h"
#include "ui/backgrounds/menu_gradient_background.h"
#include "ui/backgrounds/smoke_background.h"
#include "ui/backgrounds/tiled_background.h"
#include "ui/controls/base_dummy_control.h"
#include "ui/controls/base_runtime_control.h"
#include "ui/stack/base_screen.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/nav_bar_animation_manager.h"

namespace {

void ShowPart(const Template& part) {
  SceneObject* object = part.Build();
  object->SetLayerOfAll("GUI");
  for (BaseDummyControl* placeholder : object->GetAllBelow<BaseDummyControl>()) placeholder->ForceAwake();
  for (BaseRuntimeControl* control : object->GetAllBelow<BaseRuntimeControl>()) control->OnActivate();
  // Backgrounds wait to be asked.
  if (const Ref gradient = object->Get<MenuGradientBackground>()) gradient->Show(false);
  if (const Ref smoke = object->Get<SmokeBackground>()) smoke->Show();
  if (const Ref tiles = object->Get<TiledBackground>()) tiles->Show(nullptr, false, 0, nullptr);
}

// Most screens ask who plays: somebody new, whom nobody keeps.
void MakePlayer() {
  auto* systems = new SceneObject("Systems");
  systems->Add<CarDatabase>()->OnAssetDatabaseLoaded();
  systems->Add<PlayerProfileManager>()->SetEnabled(false);
  systems->Add<UserManager>();
  systems->Add<ArrivalManager>();
  systems->Add<FuelManager>();
}

bool ShowInterface(const std::string& path) {
  const Asset<Template> found = Assets::Load<Template>(path);
  const SceneObject* model = found ? found->Model() : nullptr;
  if (!model || !(model->GetBelow<UiPiece>(true) || model->GetBelow<BaseDummyControl>(true))) return false;
  LocalisationManager::OnAssetSystemLoad();
  BuildTemplate("UI");
  const Ref screen = model->Get<BaseScreen>();
  if (!screen) return ShowPart(*found), true;
  MakePlayer();
  BuildTemplate("CommonUI");
  CommonUI::Instance()->ShowAll();
  NavBarAnimationManager::Instance()->ShowNow();
  VexaScreenManager::Instance()->PushScreen(screen->ID());
  return true;
}

SHOWN_IN_SHOWCASE(Interface, ShowInterface)

}  // namespace
