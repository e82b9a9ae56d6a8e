// ./play --show of a template that belongs to the user interface: under its cameras, in the player's language
// and with its controls built. A screen comes as the screen stack builds it.
#include "core/localisation_manager.h"
#include "engine/app/showcase.h"
#include "engine/kit/ui_piece.h"
#include "engine/object/template.h"
#include "ui/base_dummy_control.h"
#include "ui/base_runtime_control.h"
#include "ui/base_screen.h"
#include "ui/vexa_screen_manager.h"
#include "ui/widgets/common_ui.h"
#include "ui/widgets/menu_gradient_background.h"
#include "ui/widgets/smoke_background.h"
#include "ui/widgets/tiled_background.h"

namespace {

void ShowPart(const Template& part) {
  SceneObject* object = part.Build();
  object->SetLayerOfAll("GUI");
  for (BaseDummyControl* placeholder : object->GetAllBelow<BaseDummyControl>()) placeholder->ForceAwake();
  for (BaseRuntimeControl* control : object->GetAllBelow<BaseRuntimeControl>()) control->OnActivate();
  // Backgrounds wait to be asked.
  if (auto* gradient = object->Get<MenuGradientBackground>()) gradient->Show(false);
  if (auto* smoke = object->Get<SmokeBackground>()) smoke->Show();
  if (auto* tiles = object->Get<TiledBackground>()) tiles->Show(nullptr, false, 0, nullptr);
}

bool ShowInterface(const std::string& path) {
  const Asset<Template> found = Assets::Load<Template>(path);
  const SceneObject* model = found ? found->Model() : nullptr;
  if (!model || !(model->GetBelow<UiPiece>(true) || model->GetBelow<BaseDummyControl>(true))) return false;
  LocalisationManager::OnAssetSystemLoad();
  BuildTemplate("UI");
  const auto* screen = model->Get<BaseScreen>();
  if (!screen) return ShowPart(*found), true;
  BuildTemplate("CommonUI");
  CommonUI::Instance()->ShowAll();
  VexaScreenManager::Instance()->PushScreen(screen->ID());
  return true;
}

SHOWN_IN_SHOWCASE(Interface, ShowInterface)

}  // namespace
