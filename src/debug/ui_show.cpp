// ./play --show of a template that belongs to the user interface: under its cameras, in the player's language
// and with its controls built. A screen comes as the screen stack builds it, in the running game.
#include "core/scene/create_component.h"
#include "debug/rev_counter_driver.h"
#include "engine/app/showcase.h"
#include "engine/kit/ui_piece.h"
#include "engine/object/scenes.h"
#include "engine/object/template.h"
#include "guidance/objective_chain.h"
#include "guidance/objective_manager.h"
#include "handover/game_systems.h"
#include "profile/player_profile.h"
#include "race/race_event_database.h"
#include "texts/localisation_manager.h"
#include "ui/backgrounds/menu_gradient_background.h"
#include "ui/backgrounds/smoke_background.h"
#include "ui/backgrounds/tiled_background.h"
#include "ui/controls/base_dummy_control.h"
#include "ui/controls/base_runtime_control.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/base_screen.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/vexa_screen_manager.h"

// A screen may ask any of the game's systems, so the game comes up first.
class ScreenShow : public Component {
 public:
  ScreenKey Shown;

 private:
  void OnCreate() override { Owner()->KeepAcrossScenes(); }
  void OnFrame() override {
    if (!GameSystems::SystemsReady || !SceneLoadManager::IsIn(SceneLoadManager::Scene::Frontend)) return;
    MakeOldHand();
    PopUpManager::Instance()->KillPopUp();
    VexaScreenManager::Instance()->PushScreen(Shown);
    Destroy(Owner());
  }

  // Whom nobody leads by the hand any more, and who has a car.
  static void MakeOldHand() {
    HearAllHints();
    for (const ObjectiveRule& rule : ObjectiveChain::Rules())
      Player().ObjectivesCompleted.push_back(rule.UID);
    ObjectiveManager::Instance()->UpdateCurrentObjectives();
    LendCarLike(RaceEventDatabase::Instance().EventData()->Tier1.LadderEvents.FirstGroup()->RaceEvents[0], 1);
  }
};
COMPONENT(ScreenShow)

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

bool ShowInterface(const std::string& path) {
  const Asset<Template> found = Assets::Load<Template>(path);
  const SceneObject* model = found ? found->Model() : nullptr;
  if (!model || !(model->GetBelow<UiPiece>(true) || model->GetBelow<BaseDummyControl>(true))) return false;
  LocalisationManager::OnAssetSystemUnload();  // its texts may have been changed since
  LocalisationManager::OnAssetSystemLoad();
  if (const Ref screen = model->Get<BaseScreen>()) {
    CreateComponent<ScreenShow>()->Shown = screen->ID();
    Scenes::Open("Frontend");
  } else {
    BuildTemplate("UI");
    ShowPart(*found);
  }
  return true;
}

SHOWN_IN_SHOWCASE(Interface, ShowInterface)

}  // namespace
