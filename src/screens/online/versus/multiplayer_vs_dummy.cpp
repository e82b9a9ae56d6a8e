/*
 * Takes the player from a chosen opponent to the screen of the two rivals. A wanted race first has
 * to pay its fuel; then the opponent's replay is stored and a launcher object blocks input while
 * the gauge runs down. The launcher calls StartRace, which puts the dummy on the stack above the
 * workshop, and the dummy's activation hands the replay on and brings up the loading overlay. The
 * stages share two statics: LaunchingRace bars a second launch, and ReplayData must be set before
 * the dummy is activated.
 */
#include "screens/online/versus/multiplayer_vs_dummy.h"

#include "audio/audio_manager.h"
#include "data/currency_database.h"
#include "economy/fuel_manager.h"
#include "engine/base/at_start.h"
#include "engine/base/log.h"
#include "online/multiplayer_utils.h"
#include "online/replays/player_replay.h"
#include "online/streak_manager.h"
#include "race/race_event_info.h"
#include "race_scene/race/clean_down_manager.h"
#include "screens/loading/loading_screen_manager.h"
#include "screens/online/league/league_screen.h"
#include "screens/online/opponents/opponent_card_manager.h"
#include "screens/online/versus/multiplayer_versus_screen.h"
#include "screens/profile/multiplayer_profile_screen.h"
#include "ui/input/input_owner.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/fuel_nav_bar_ui.h"

// Lives while the fuel drops out of the gauge, and for so long nothing can be pressed.
class MultiplayerVSLauncher : public Component {
  // The flag is up from here until OnDestroy, so a second request in that time is refused before
  // it costs fuel.
  void OnCreate() override {
    MultiplayerVSDummy::LaunchingRace = true;
    TakeInput(this, InputOwner::Nobody);
    CommonUI::Instance()->NavBar()->HideBackButton();
    CallAfter(FuelNavBarUI::SpendAnimationTime, {this, &MultiplayerVSLauncher::Launch});
  }
  void Launch() {
    MultiplayerVSDummy::StartRace();
    // This destroys the launcher itself, so it has to be the last statement.
    DestroyNow(Owner());
  }
  void OnDestroy() override { MultiplayerVSDummy::LaunchingRace = false; }

  FIELDS(Component)
};

COMPONENT(MultiplayerVSDummy)
COMPONENT(MultiplayerVSLauncher)

AT_START {
  MultiplayerProfileScreen::RaceWanted.Add(&MultiplayerVSDummy::BeginMultiplayerRace);
}

void MultiplayerVSDummy::BeginMultiplayerRace(const std::shared_ptr<OpponentInfo>& opponent) {
  if (PreRaceConditionsMet()) TakeFuelAndStartRace(opponent);
}

bool MultiplayerVSDummy::PreRaceConditionsMet() {
  if (LaunchingRace) return false;
  // Success means that the fuel is already gone, so whoever gets true must go on to the race.
  if (FuelManager::Instance().SpendFuel(
          CurrencyDatabase::FuelCostForEvent(RaceEventInfo::Instance().CurrentEvent)))
    return true;
  VexaScreenManager::Instance()->PushScreen(ScreenID::GetMoreFuel);
  return false;
}

void MultiplayerVSDummy::TakeFuelAndStartRace(const std::shared_ptr<OpponentInfo>& opponent) {
  StreakManager::LastOpponentRaced = opponent;
  if (OpponentCardManager::MysteryRacerShown && opponent != StreakManager::MysteryRacer)
    OpponentCardManager::MysteryRacerIgnored = true;
  LeagueScreen::Mode = LeagueScreen::eMode::CONTINUE_LEAGUE;
  AudioManager::PlaySound(AudioEvent::Frontend_Forward);
  // Kept in a static because OnActivate comes later and is not told the opponent, who must not be
  // null here.
  ReplayData = opponent->PlayerReplay;
  (new SceneObject("MultiplayerLauncher"))->Add<MultiplayerVSLauncher>();
}

void MultiplayerVSDummy::StartRace() {
  const Ref screens = VexaScreenManager::Instance();
  CleanDownManager::Instance()->OnEnterMultiplayerVersus();
  screens->PopToScreen(ScreenID::Workshop);
  screens->PushScreen(ScreenID::MultiplayerVSDummy);
  screens->UpdateImmediately();
}

void MultiplayerVSDummy::OnActivate(bool alreadyOnStack) {
  if (!ReplayData) {
    LogError("There is no opponent to face");
    return AfterActivation({VexaScreenManager::Instance().Get(), &ScreenManager::PopScreen});
  }
  MultiplayerUtils::SetUpReplayData(*ReplayData);
  // Set before the overlay is called up, as the versus screen reads it to choose between the intro
  // and the finished picture.
  MultiplayerVersusScreen::StartAsFinished = alreadyOnStack;
  LoadingScreenManager::Instance()->PreShowMultiplayerLoading();
}
