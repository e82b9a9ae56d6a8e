// ./play --show Race, or RaceMultiHigh for the other strip: the real game, which goes to a race whenever it is in the
// frontend. Where nobody can watch, it also drives.
#include "career/race_event_query.h"
#include "core/scene/create_component.h"
#include "debug/rev_counter_driver.h"
#include "economy/fuel_manager.h"
#include "engine/app/app.h"
#include "engine/app/showcase.h"
#include "engine/object/scenes.h"
#include "handover/game_systems.h"
#include "race/race_event_info.h"
#include "race_scene/hud/input_manager.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/pause_game.h"
#include "race_scene/race/race_controller.h"
#include "screens/scene_manager_frontend.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/vexa_screen_manager.h"

class RaceShow : public Component {
 public:
  void Leave() { DestroyNow(Owner()); }

 private:
  void OnFrame() override {
    if (!GameSystems::SystemsReady) return;
    if (SceneLoadManager::IsIn(SceneLoadManager::Scene::Frontend)) return StartRace();
    if (const Ref race = RaceController::IfThere(); race && race->Inputs && App::IsHeadless()) Drive(*race);
  }

  // The ladder of the first tier, rung by rung, each in the opponent's own car with some nitrous.
  void StartRace() {
    const auto& ladder =
        RaceEventDatabase::Instance().EventData()->Tier1.LadderEvents.FirstGroup()->RaceEvents;
    const RaceEventData& event = ladder[mRaces++ % ladder.size()];
    LendCarLike(event, 1);
    HearAllHints();
    FuelManager::Instance().FillTank(FuelAnimationLockAction::DONTCARE);
    PopUpManager::Instance()->KillPopUp();
    RaceEventInfo::Instance().PopulateFromRaceEvent(event);
    SceneManagerFrontend::ButtonStart();
  }

  static void Drive(RaceController& race) {
    if (VexaScreenManager::Instance()->CurrentScreen() == ScreenID::RaceRewards) return race.BackToFrontend();
    if (PopUpManager::Instance()->isShowingPopUp()) {  // the official has a word for him
      PopUpManager::Instance()->KillPopUp();
      PauseGame::UnPause();
    }
    if (race.Machine().StateBefore(RaceStateEnum::precountdown)) return;
    const DriverInputs wanted =
        WatchRevCounter(*CompetitorManager::Instance()->LocalCompetitor()->CarPhysics, Driving::Well);
    if (wanted.Throttle > 0) race.Inputs->UIPressedThrottle();
    if (wanted.GearChangeUp) race.Inputs->UIPressedGearUp();
    if (wanted.Nitrous) race.Inputs->UIPressedNitrous();
  }

  size_t mRaces = 0;
};

COMPONENT(RaceShow)

SHOWN_IN_SHOWCASE(Race, [](const std::string& path) {
  if (!path.starts_with("Race") || !Scenes::Exists(path)) return false;
  SceneLoadManager::RaceToShow = path;
  auto* show = CreateComponent<RaceShow>();
  show->Owner()->KeepAcrossScenes();
  Showcase::Leaving.Add(show, &RaceShow::Leave);
  SceneLoadManager::BeginInFrontend();
  return true;
})
