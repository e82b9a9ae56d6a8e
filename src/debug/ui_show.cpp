// ./play --show of a template that belongs to the user interface: under its cameras, in the player's language
// and with its controls built. A screen comes as the screen stack builds it, in the running game.
#include "debug/screen_show.h"
#include "engine/app/showcase.h"
#include "engine/kit/text_sprite.h"
#include "engine/kit/ui_piece.h"
#include "engine/object/template.h"
#include "texts/localisation_manager.h"
#include "ui/backgrounds/menu_gradient_background.h"
#include "ui/backgrounds/smoke_background.h"
#include "ui/backgrounds/tiled_background.h"
#include "ui/controls/base_dummy_control.h"
#include "ui/controls/base_runtime_control.h"

namespace {

void ShowPart(const Template& part) {
  SceneObject* object = part.Build();
  object->SetLayerOfAll("GUI");
  for (BaseDummyControl* placeholder : object->GetAllBelow<BaseDummyControl>()) placeholder->ForceAwake();
  for (BaseRuntimeControl* control : object->GetAllBelow<BaseRuntimeControl>()) control->OnActivate();
  for (TextSprite* text : object->GetAllBelow<TextSprite>())
    if (text->Text.empty()) text->Text = text->Owner()->Name();  // where code will write something
  // Backgrounds wait to be asked.
  if (const Ref gradient = object->Get<MenuGradientBackground>()) gradient->Show(false);
  if (const Ref smoke = object->Get<SmokeBackground>()) smoke->Show();
  if (const Ref tiles = object->Get<TiledBackground>()) tiles->Show(nullptr, false, 0, nullptr);
}

bool ShowInterface(const std::string& path) {
  const Asset<Template> found = Assets::Load<Template>(path);
  const SceneObject* model = found ? found->Model() : nullptr;
  if (!model) return false;
  LocalisationManager::OnAssetSystemLoad();
  if (ScreenShow::Begin(path)) return true;
  if (!(model->GetBelow<UiPiece>(true) || model->GetBelow<BaseDummyControl>(true))) return false;
  BuildTemplate("UI");
  ShowPart(*found);
  return true;
}

SHOWN_IN_SHOWCASE(Interface, ShowInterface)

}  // namespace
