/*
 * Works out from the profile which objective is current, in the career and online, and passes on
 * to it what happens on the screens. The objectives are made once and looked up by number. The
 * rest turns on two current numbers and on the profile's list of completed UIDs: after that list
 * has been added to, UpdateCurrentObjectives looks for the first open rule of each kind and begins
 * it if it is a new one. Beginning an objective can complete it, so these calls may nest.
 */
#include "guidance/objective_manager.h"

#include <algorithm>

#include "data/kill_switch_database.h"
#include "guidance/objective.h"
#include "handover/offers.h"
#include "handover/online.h"
#include "online/multiplayer_utils.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "ui/attention.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(ObjectiveManager)

namespace {

using State = eObjectiveState;

Ref<ObjectiveManager> gObjectiveManager;

// One that the profile can't tell of is done when the milestones on both sides of it are.
bool LiesBetweenCompleteMilestones(std::span<const State> states, size_t place) {
  // NotComplete and Disabled count as milestones too, so either of them beside an unknown
  // objective keeps it open.
  const auto isMilestone = [](State state) { return state != State::Unknown; };
  const auto before = states.first(place), after = states.subspan(place + 1);
  const auto previous = std::find_if(before.rbegin(), before.rend(), isMilestone);
  const auto next = std::ranges::find_if(after, isMilestone);
  // The two ends differ: with no milestone before it an objective can still be done, with none
  // after it it can't. In Complete, Unknown, Unknown, NotComplete both unknowns stay open; if the
  // last were Complete, both would be done.
  return next != after.end() && *next == State::Complete &&
         (previous == before.rend() || *previous == State::Complete);
}

void Record(int uid) {
  // FindCompletedObjectives comes here again for what it recorded earlier, so a UID that is
  // already listed must not be added twice.
  if (std::ranges::count(Player().ObjectivesCompleted, uid)) return;
  Player().ObjectivesCompleted.push_back(uid);
}

}  // namespace

// The rules also run without the game around them: nobody is guided then.
AT_START {
  Ask::CurrentObjective.AnswerWith([] {
    return gObjectiveManager ? gObjectiveManager->CurrentSinglePlayerObjectiveEnum()
                             : ObjectiveEnum::Finished;
  });
  Ask::IsBeforeFirstOnlineRace.AnswerWith([] {
    return gObjectiveManager && gObjectiveManager->CurrentMultiplayerObjective() &&
           gObjectiveManager->CurrentMultiplayerObjectiveEnum() < ObjectiveEnum::CompleteMultiplayerRace;
  });
  Ask::IsObjectiveComplete.AnswerWith(&ObjectiveManager::IsObjectiveComplete);
  Ask::HasOnlineObjective.AnswerWith(
      [] { return gObjectiveManager && gObjectiveManager->CurrentMultiplayerObjective(); });
  ScreenManager::ScreenActivated.Add(+[](ScreenKey id) {
    if (gObjectiveManager) gObjectiveManager->ScreenHasChanged(id);
  });
}

Ref<ObjectiveManager> ObjectiveManager::Instance() {
  if (!gObjectiveManager) {
    auto* object = new SceneObject("ObjectiveManager");
    object->KeepAcrossScenes();
    // The field starts as NewPlayer, which would make the first objective current; Finished keeps
    // CurrentSinglePlayerObjective null until a search finds an open one.
    object->Add<ObjectiveManager>()->mSinglePlayer = ObjectiveEnum::Finished;
  }
  return gObjectiveManager;
}

void ObjectiveManager::OnCreate() {
  // A further component makes no objectives and leaves the first one in charge.
  if (gObjectiveManager) return;
  gObjectiveManager = this;
  // They are made in the order of the table, because At uses an objective's number as its index.
  for (const ObjectiveRule& rule : ObjectiveChain::Rules())
    mObjectives.emplace_back(rule.Make(*Owner()))->SetRule(rule);
}

// ---- Where the player stands

Objective* ObjectiveManager::CurrentSinglePlayerObjective() const {
  // Finished has an object of its own, which At still reaches; only here does it read as none.
  return mSinglePlayer == ObjectiveEnum::Finished ? nullptr : At(mSinglePlayer);
}

Objective* ObjectiveManager::CurrentMultiplayerObjective() const {
  // This is tested anew on each call, so mMultiplayer keeps its place while online play is off.
  // The range check also turns away NewPlayer, the starting value, and Finished, which means that
  // no online objective is open.
  if (KillSwitchDatabase::Instance().IsSwitchedOffAtRuntime(KillSwitchDatabase::KS_MULTIPLAYER) ||
      !MultiplayerUtils::IsMultiplayerUnlocked() || !IsMultiplayerObjective(mMultiplayer))
    return nullptr;
  return At(mMultiplayer);
}

bool ObjectiveManager::IsObjectiveComplete(ObjectiveEnum objective) {
  return PlayerProfile::Active() && ObjectiveChain::Of(objective).IsRecorded();
}

bool ObjectiveManager::IsMultiplayerObjective(ObjectiveEnum objective) {
  // This relies on the online objectives standing side by side in the enum.
  return objective >= ObjectiveEnum::PressOnlineWorld && objective <= ObjectiveEnum::WinMultiplayerRace;
}

std::string ObjectiveManager::GetCurrentObjectiveDescription() const {
  const Objective* online = CurrentMultiplayerObjective();
  return (online ? online : At(mSinglePlayer))->Description();
}

// ---- Moving on

void ObjectiveManager::FindCompletedObjectives() {
  const std::span<const ObjectiveRule> rules = ObjectiveChain::Rules();
  // The states are gathered before the loop that records, since an unknown objective is judged by
  // those after it as well as those before.
  std::vector<State> states;
  for (const ObjectiveRule& rule : rules) states.push_back(rule.MasterCompletionState());
  for (size_t i = 0; i < rules.size(); ++i)
    if (states[i] == State::Complete ||
        (states[i] == State::Unknown && LiesBetweenCompleteMilestones(states, i)))
      Record(rules[i].UID);
  UpdateCurrentObjectives();
}

// A Disabled career objective is passed over without being recorded, so a later search can still
// return to it. With DeliverFirstCar disabled and those before it recorded, IntroduceGarage is
// next if it is open. Online objectives are not asked for that state.
static ObjectiveEnum FirstOpenObjective(bool online) {
  for (const ObjectiveRule& rule : ObjectiveChain::Rules())
    if (ObjectiveManager::IsMultiplayerObjective(rule.Number) == online && !rule.IsRecorded() &&
        (online || rule.MasterCompletionState() != State::Disabled))
      return rule.Number;
  return ObjectiveEnum::Finished;
}

void ObjectiveManager::UpdateCurrentObjectives() {
  // The new number is stored before Begin runs, because the objective may complete at once and
  // call this method again. Stored afterwards, it would overwrite what the inner call had found.
  // An unchanged number begins nothing, so a running objective isn't reset.
  if (const ObjectiveEnum next = FirstOpenObjective(false); std::exchange(mSinglePlayer, next) != next)
    Begin(CurrentSinglePlayerObjective());
  if (const ObjectiveEnum next = FirstOpenObjective(true); std::exchange(mMultiplayer, next) != next)
    Begin(CurrentMultiplayerObjective());
}

void ObjectiveManager::Begin(Objective* objective) {
  // Null comes when nothing is left, but also when an online number was found while online play is
  // off or locked.
  if (!objective) return;
  objective->Reset();
  const Ref screens = VexaScreenManager::IfThere();
  // The screen is already open and won't be announced again, so the objective is told of it here,
  // after its reset.
  objective->ScreenHasChanged(screens ? screens->CurrentScreen() : ScreenID::Invalid);
}

void ObjectiveManager::OnObjectiveCompleted(int uid) {
  Record(uid);
  ObjectiveEnum completed = ObjectiveEnum::Finished;
  // The completed one must be identified before the update below replaces the current ones. A UID
  // that belongs to neither leaves Finished.
  for (const Objective* current : {CurrentSinglePlayerObjective(), CurrentMultiplayerObjective()})
    if (current && current->Rule().UID == uid) completed = current->Rule().Number;
  UpdateCurrentObjectives();
  // If the next objective completes during the update, its event is logged before this one, and
  // QStrt already names the objective that was reached in the end.
  Log::AnEvent(Events::CompleteQuest, {{Parameters::QStrt, EnumName(mSinglePlayer)},
                                       {Parameters::QCmp, EnumName(completed)},
                                       {Parameters::QNam, EnumName(completed)}});
}

void ObjectiveManager::ScreenHasChanged(ScreenKey newScreen) {
  // Only this route leaves these two out; Begin passes on whichever screen is current.
  if (newScreen == ScreenID::Splash || newScreen == ScreenID::Dummy) return;
  if (Objective* online = CurrentMultiplayerObjective()) online->ScreenHasChanged(newScreen);
  At(mSinglePlayer)->ScreenHasChanged(newScreen);
}

// ---- What the screens tell and ask. When none is left, the last objective answers: it allows everything.

bool ObjectiveManager::OnHomeScreenNextOverride() {
  return PlayerProfile::Active() && At(mSinglePlayer)->OnHomeScreenNextOverride();
}
bool ObjectiveManager::ShowroomCanLeaveScreen() {
  return At(mSinglePlayer)->ShowroomCanLeaveScreen();
}
bool ObjectiveManager::ShowroomTutorialOverride(int goldDeliveryCost) {
  return At(mSinglePlayer)->ShowroomTutorialOverride(goldDeliveryCost);
}
bool ObjectiveManager::ShowroomTutorialOverrideDelivery() {
  return At(mSinglePlayer)->ShowroomTutorialOverrideDelivery();
}
bool ObjectiveManager::GarageCanLeaveScreen() {
  return At(mSinglePlayer)->GarageCanLeaveScreen();
}
bool ObjectiveManager::OnCarSelectCarTapOverride() {
  return At(mSinglePlayer)->OnCarSelectCarTapOverride();
}
void ObjectiveManager::ShowFreeLiveryAreYouSurePopup(Callback<> onDecline) {
  At(mSinglePlayer)->ShowAreYouSurePopUp(std::move(onDecline));
}
void ObjectiveManager::CompleteCurrentObjective() {
  // The null check matters here: through At, the last objective would be told to complete.
  if (Objective* current = CurrentSinglePlayerObjective()) current->CompleteNow();
}
bool ObjectiveManager::UpgradeCanLeaveScreen() {
  return At(mSinglePlayer)->UpgradeCanLeaveScreen();
}
void ObjectiveManager::AnUpgradeHasBeenPurchased() {
  At(mSinglePlayer)->UpgradeTutorialOverride();
  if (Objective* online = CurrentMultiplayerObjective()) online->UpgradeTutorialOverride();
}
void ObjectiveManager::MoveCurrentMessage(Vector3 position) {
  At(mSinglePlayer)->PositionMessage(position);
}
void ObjectiveManager::OnMapScreenPaneSelected(int paneIndex) {
  At(mSinglePlayer)->OnMapScreenPaneSelected(paneIndex);
}
void ObjectiveManager::RaceResultCheck(bool didWin, bool isOnlineRace) {
  // A result reaches one chain only, so an online win doesn't count for the career's objective.
  if (Objective* current = isOnlineRace ? CurrentMultiplayerObjective() : CurrentSinglePlayerObjective())
    current->RaceResultCheck(didWin);
}
bool ObjectiveManager::OnReceivedPlayerList() {
  Objective* online = CurrentMultiplayerObjective();
  return online && online->OnReceivedPlayerList();
}

// The latest first: only the first pin that is made can be the one that the map opens on.
void ObjectiveManager::PopulateMapPins(CareerModeMapEventSelect& eventSelect, eCarTier tier) {
  // It counts by number, not by what is recorded: from IntroduceGarage it asks 3, 2, 1 and 0. The
  // counter is signed so that it can fall below 0 and end the loop.
  for (int number = static_cast<int>(mSinglePlayer); number >= 0; --number)
    At(static_cast<ObjectiveEnum>(number))->PopulateMapPins(eventSelect, tier);
}

// ---- Somebody who needs no more introductions

void ObjectiveManager::ProgressTutorialSkipSet() {
  constexpr ObjectiveEnum kLastIntroduction = ObjectiveEnum::CrewRaces;
  // CrewRaces is itself on the list of introductions, so its answer depends only on whether the
  // second crew race is won.
  if (mSinglePlayer > kLastIntroduction || !ObjectiveChain::Of(kLastIntroduction).ShouldForceCompletion())
    return;
  Player().Seen().ShouldShowSkipTo2ndCrewMemberPopup = true;
  // BuyFirstBodyUpgrade and FacebookSignIn aren't forced, but if both are Unknown they are
  // recorded too, as DailyBattleRaces and IntroduceCarDealer around them are then Complete.
  FindCompletedObjectives();
}

void ObjectiveManager::ProgressTutorialSkipCheck() {
  // Reading the flag also clears it, so one skip is announced once.
  if (std::exchange(Player().Seen().ShouldShowSkipTo2ndCrewMemberPopup, false))
    Attention::Await({.Says = PopUp::Named("Objectives/Skipped")});
}
