/*
 * Brings up one screen of the running game, named by the path of its asset, together with the data
 * it needs. Begin turns the path into a screen key, creates a component that outlives scene
 * changes, gives online screens a scripted server and starts Open before the frontend loads. Open
 * waits for the game's systems, fills the profile, pushes the home screen, runs what kLeftForIt
 * holds for the screen and then brings up the screen itself. Meanwhile OnFrame closes pop-ups
 * until the first input comes. Leave clears the screen stack and destroys the component, and the
 * server with it.
 */
#include "debug/screen_show.h"

#include "career/feature_car_database.h"
#include "core/scene/create_component.h"
#include "data/kill_switch_database.h"
#include "debug/rev_counter_driver.h"
#include "economy/fuel_manager.h"
#include "engine/app/showcase.h"
#include "engine/input/input.h"
#include "engine/object/scenes.h"
#include "guidance/objective_chain.h"
#include "guidance/objective_manager.h"
#include "handover/dealer.h"
#include "handover/game_systems.h"
#include "handover/level_up.h"
#include "handover/story.h"
#include "online/multiplayer_utils.h"
#include "online/network_status_manager.h"
#include "online/season_flow_manager.h"
#include "online/seasons/season_server_database.h"
#include "profile/player_profile.h"
#include "profile/xp_database.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "race_scene/hud/input_manager.h"
#include "race_scene/race/pause_game.h"
#include "race_scene/race/race_controller.h"
#include "screens/online/versus/multiplayer_vs_dummy.h"
#include "screens/profile/multiplayer_profile_screen.h"
#include "screens/scene_manager_frontend.h"
#include "screens/showroom/room/showroom_camera_manager.h"
#include "screens/story/crew_progression_screen.h"
#include "screens/story/crew_progression_setup.h"
#include "screens/story/pop_up_screen.h"
#include "ui/popups/pop_up_dialogue.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/prizes_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(ScreenShow)

namespace {

const char* const kFastCar = "FordGT";

const BaseCarTierEvents& Tier(eCarTier tier) {
  return *RaceEventDatabase::Instance().EventData()->GetTierEvents(tier);
}

const RaceEventData& LadderRace(eCarTier tier) {
  return Tier(tier).LadderEvents.FirstGroup()->RaceEvents.front();
}

// Whom nobody leads by the hand any more: he has beaten the first crew, and has a car and some money.
void MakeOldHand() {
  // A completed event marks a profile that has been filled already. Going on would add the cash,
  // the gold and the completed IDs a second time.
  if (!Player().EventsCompleted.empty()) return;  // he is shown the screen again
  HearAllHints();
  for (const ObjectiveRule& rule : ObjectiveChain::Rules()) Player().ObjectivesCompleted.push_back(rule.UID);
  for (const RaceEventData& event : Tier(eCarTier::TIER_1).CrewBattleEvents.FirstGroup()->RaceEvents)
    Player().EventsCompleted.push_back(event.EventID);
  // Called when both lists are filled, so that the manager goes by the finished profile.
  ObjectiveManager::Instance()->UpdateCurrentObjectives();
  // Open starts the same race for the pause screen, so the player meets an equal there.
  LendCarLike(LadderRace(eCarTier::TIER_2), 1);
  Player().BestOverallQuarterMileTime = 13.2f;
  Player().AddCash(20000);
  Player().AddGold(50);
}

// The content has none at the moment.
void PromoteCar(const std::string& car, const std::string& maker = {}) {
  // The dealer gets the address of this entry below, so it has to stay where it is in FeatureCars
  // for as long as the override is set.
  FeatureCarConfig& feature = FeatureCarDatabase::Instance().Data().FeatureCars.emplace_back();
  feature.Car = car;
  feature.ManufacturerFeature = maker;
  feature.DealerIntroString1 = feature.DealerIntroString2 = feature.DealerIntroString3 =
      "TEXT_LOVED_UNLOVED_1";
  feature.GetProfileData();
  Handover::Dealer.CutsceneFeatureCarOverride = &feature;
}

void ChooseTier() {
  Handover::Dealer.ScreenMode = ShowroomMode::Tier;
}

void GivePieces() {
  for (int piece = 0; piece < 5; ++piece) Player().AwardSpecificDerevaduradCarPart(piece, kFastCar);
}

// What whoever opens a screen in the game leaves for it.
const std::map<ScreenKey, void (*)()> kLeftForIt = {
    {ScreenID::Showroom, ChooseTier},
    {ScreenID::ShowroomFreeCam, ChooseTier},
    {ScreenID::ShowroomFeatureCarCutscene, [] { PromoteCar(kFastCar); }},
    {ScreenID::ShowroomManufacturerFeatureCarCutscene, [] { PromoteCar(kFastCar, "Ford"); }},
    {ScreenID::WorkshopFeatureLiveryCutscene, [] { PromoteCar(Player().CurrentlySelectedCarDBKey()); }},
    {ScreenID::GetMoreFuel, [] { FuelManager::Instance().SpendFuel(3); }},
    {ScreenID::HighStakesFinished, [] { Handover::Story.HasWonChallenge = true; }},
    {ScreenID::LevelUp,
     [] {
       // Both levels are read after the XP has gone in, so the one worked out from XP counts the
       // new thousand already.
       XPDatabase::Instance().AddPlayerXP(1000);
       Handover::LevelUp = {XPDatabase::Instance().GetPlayerLevel(),
                            XPDatabase::Instance().GetLevelForPlayerXP()};
     }},
    {ScreenID::MultiplayerProfile, &MultiplayerProfileScreen::OnPlayerProfileActivate},
    {ScreenID::MultiplayerVSDummy,
     [] {
       const RaceEventGroup& events =
           *RaceEventDatabase::Instance().EventData()->ZaduVadOvuzaEvents.FirstGroup();
       RaceEventInfo::Instance().PopulateFromRaceEvent(events.RaceEvents.front());
       // The opponent's run is driven on the spot, with upgrades at level 0, so this screen needs
       // no match from the server.
       MultiplayerVSDummy::ReplayData =
           std::make_shared<PlayerReplay>(ScriptedServer::RecordRun(kFastCar, 0));
     }},
    {ScreenID::PrizeList, GivePieces},
    {ScreenID::PrizePieceGive, GivePieces},
    {ScreenID::RespectRanking,
     [] { SeasonFlowManager::LastPlayedMultiplayerLeaderboardID = ScriptedServer::kFirstLeaderboard; }},
    {ScreenID::PopUp,
     [] {
       // The plus signs turn the empty lambdas into plain function pointers: both buttons have an
       // action, but it does nothing.
       PopUpScreen::InitScreen({.Title = "TEXT_POPUPS_ARE_YOU_SURE",
                                .Body = "TEXT_HIGHSTAKES_CHALLENGE_DECLINE",
                                .Graphic = PopUpManager::graphics_agentTemplate,
                                .Caption = "TEXT_NAME_AGENT",
                                .BlueButtonAction = +[] {},
                                .BlueButtonText = "TEXT_BUTTON_GOBACK",
                                .BlackButtonAction = +[] {},
                                .BlackButtonText = "TEXT_BUTTON_MISS_OUT"});
     }},
};

// What lives in a screen only, with whatever that one has made.
std::optional<ScreenKey> ScreenWith(const std::string& path) {
  // Asked before the rule for names below, so that Screens/MultiplayerVersusScreen leads to
  // MultiplayerVSDummy and is not cut down to MultiplayerVersus.
  static const std::map<std::string_view, ScreenKey> kParts = {
      {"Career/EventPane", ScreenID::CareerModeMap},
      {"CommonUI/BubbleMessage", ScreenID::Showroom},
      {"Environments/Garage", ScreenID::Workshop},
      {"Environments/GarageLow", ScreenID::Workshop},
      {"Environments/Showroom", ScreenID::ShowroomFreeCam},
      {"Environments/ShowroomLow", ScreenID::ShowroomFreeCam},
      {"Garage/ShareCar", ScreenID::Workshop},
      {"HUD/KeyCap", ScreenID::Pause},
      {"Multiplayer/ConsumableItemBox", ScreenID::ConsumableOverview},
      {"Prefabs/ProfileShare", ScreenID::MultiplayerProfile},
      {"Race/Cameras/StartNames", ScreenID::Pause},
      {"Ranking/RowIn", ScreenID::RespectRanking},
      {"Screens/MultiplayerVersusScreen", ScreenID::MultiplayerVSDummy}};
  if (const auto part = kParts.find(path); part != kParts.end()) return part->second;
  constexpr std::string_view kFolder = "Screens/", kEnding = "Screen";
  if (!path.starts_with(kFolder) || !path.ends_with(kEnding)) return std::nullopt;
  // Screens/HomeScreen has 18 characters; less 8 in front and 6 at the end, the 4 of Home remain.
  // The two parts cannot overlap, so the length does not drop below zero.
  return EnumFromName<ScreenKey>(path.substr(kFolder.size(), path.size() - kFolder.size() - kEnding.size()));
}

}  // namespace

bool ScreenShow::Begin(const std::string& path) {
  const std::optional<ScreenKey> screen = ScreenWith(path);
  // Nothing has been created or switched on yet, so a path that is no screen leaves the game as it
  // was.
  if (!screen) return false;
  auto* show = CreateComponent<ScreenShow>();
  // Open waits across the change to the frontend scene, which would otherwise take the component
  // with it.
  show->Owner()->KeepAcrossScenes();
  show->mShown = *screen;
  if (MultiplayerUtils::IsOnlineScreen(*screen) || screen == ScreenID::Leaderboards) {
    KillSwitchDatabase::SwitchedOnForTests.insert(KillSwitchDatabase::KS_MULTIPLAYER);
    // The server's constructor takes over the web transport, so it has to stand before the
    // frontend sends its first request.
    show->mServer.emplace();
    if (screen == ScreenID::SeasonResult || screen == ScreenID::SeasonPrize) {
      // In this order: the running season gets its standing and prizes, and then the one that
      // waits at the end of the list becomes active. Both screens are about a season that is over.
      show->mServer->FinishSeason();
      show->mServer->StartNextSeason();
    }
  }
  Showcase::Leaving.Add(show, &ScreenShow::Leave);
  show->StartRoutine(show->Open());
  SceneLoadManager::BeginInFrontend();
  return true;
}

Routine ScreenShow::Open() {
  co_await Until(
      [] { return GameSystems::SystemsReady && SceneLoadManager::IsIn(SceneLoadManager::Scene::Frontend); });
  MakeOldHand();
  if (mShown == ScreenID::Splash) co_return;  // which leads on by itself
  const Ref screens = VexaScreenManager::Instance();
  screens->PushScreen(ScreenID::Home);
  // Home has to be the current screen before anything is put on top of it.
  co_await Until([=] { return screens->CurrentScreen() == ScreenID::Home; });
  if (mServer) {
    // Asks at once instead of waiting for the next regular poll, as the online screens read the
    // season's status and standings when they open.
    NetworkStatusManager::Instance().ForcePollServer();
    co_await Until([] { return SeasonServerDatabase::DoWeHaveStatusAndStandings(); });
  }
  // Comes after the profile and the server's data, which some entries build on, and before the
  // screen is pushed, so that it finds everything in place.
  if (const auto left = kLeftForIt.find(mShown); left != kLeftForIt.end()) left->second();

  if (mShown == ScreenID::CrewProgression) {
    CrewProgressionSetup::Tell([](auto& screen) { screen.SetupRaceAgainstLeader(0, 0); }, StoryEnd::Back);
  } else if (mShown == ScreenID::ShowroomFreeCam) {
    // The free camera belongs to the showroom's room. The manager is asked for with IfThere, since
    // it comes with that room, and the switch waits for the front camera to be enabled.
    screens->PushScreen(ScreenID::Showroom);
    co_await Until([] {
      const Ref cameras = ShowroomCameraManager::IfThere();
      return cameras && cameras->IsFrontCamEnabled();
    });
    ShowroomCameraManager::Instance()->SwitchToZoomed();
  } else if (mShown == ScreenID::Pause) {
    // The event has to be filled in before the start button, which leads into the race that it
    // describes.
    RaceEventInfo::Instance().PopulateFromRaceEvent(LadderRace(eCarTier::TIER_2));
    SceneManagerFrontend::ButtonStart();
    co_await Until([] {
      const Ref race = RaceController::IfThere();
      // Each condition lets the next one be asked: the controller is there, it has its inputs, and
      // its state machine has got as far as precountdown. Pausing waits for all three.
      return race && race->Inputs && !race->Machine().StateBefore(RaceStateEnum::precountdown);
    });
    PauseGame::Pause();
  } else if (mShown != ScreenID::Home) {
    std::vector<ScreenKey> below;
    // Going back from the screen leads to the workshop. The workshop itself gets an empty history,
    // or it would lie beneath itself.
    if (mShown != ScreenID::Workshop) below.push_back(ScreenID::Workshop);
    screens->PushScreenWithFakedHistory(mShown, below);
  }
}

// The screen stack outlives the rooms that its screens look into.
void ScreenShow::Leave() {
  if (const Ref screens = VexaScreenManager::IfThere()) {
    screens->PushScreen(ScreenID::Dummy);
    // Carries out the change to the dummy screen now, so that the old screens let go of their
    // rooms before these disappear.
    screens->UpdateImmediately();
  }
  DestroyNow(Owner());
}

// Nothing that the game has to say by itself stands between him and the screen.
void ScreenShow::OnFrame() {
  // Once set it stays set. A pop-up that is open in the frame of the first input is therefore left
  // alone, like those after it.
  mHasInput = mHasInput || !Input::Touches().empty() || !Input::PressedKeys().empty();
  if (mHasInput || !PopUpManager::HasPopUp()) return;
  // A question is declined where it can be, so that closing it agrees to nothing; a plain notice
  // has just its confirm button. One pop-up is handled in a frame.
  if (const Ref popUp = PopUpManager::Instance()->PopUpScreenInstance())
    popUp->HasCancelButton() ? popUp->OnCancel() : popUp->OnConfirm();
}
