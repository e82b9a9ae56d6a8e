// Leads the player along the chain of objectives (objective_chain.cpp). One objective of the career is
// current at a time, and one of online play. They hear what happens on the screens, and may answer with a popup, a
// bubble or another screen. One that is completed makes the next one current at once, inside the same call.
#pragma once

#include "cars/physics/e_car_tier.h"
#include "engine/base/maths.h"
#include "engine/object/component.h"
#include "handover/guidance.h"
#include "ui/stack/screen_key.h"

class CareerModeMapEventSelect;
class Objective;

class ObjectiveManager : public Component {
 public:
  // Without the boot, one is made that guides nobody until it hears of a player.
  static Ref<ObjectiveManager> Instance();

  // ---- Where the player stands. `Finished` and null stand for none.
  ObjectiveEnum CurrentSinglePlayerObjectiveEnum() const { return mSinglePlayer; }
  ObjectiveEnum CurrentMultiplayerObjectiveEnum() const { return mMultiplayer; }
  Objective* CurrentSinglePlayerObjective() const;
  Objective* CurrentMultiplayerObjective() const;  // null, too, while online play is off or locked
  static bool IsObjectiveComplete(ObjectiveEnum objective);
  static bool IsMultiplayerObjective(ObjectiveEnum objective);
  bool ShouldUnlockAllPins() const { return mSinglePlayer == ObjectiveEnum::Finished; }
  std::string GetCurrentObjectiveDescription() const;  // translated

  // ---- Moving on
  void OnProfileChanged() { FindCompletedObjectives(); }
  void FindCompletedObjectives();  // records what the profile shows to be done
  void UpdateCurrentObjectives();
  void OnObjectiveCompleted(int uid);
  void ScreenHasChanged(ScreenKey newScreen);

  // ---- At home
  bool OnHomeScreenNextOverride();  // an objective leads on instead of the button

  // ---- At the dealer's
  bool ShowroomCanLeaveScreen();
  bool ShowroomTutorialOverride(int goldDeliveryCost);  // an objective sees to the delivery
  bool ShowroomTutorialOverrideDelivery();

  // ---- Among his own cars
  bool GarageCanLeaveScreen();
  bool OnCarSelectCarTapOverride();

  // ---- While the free livery is on offer. The action runs when he declines it.
  void ShowFreeLiveryAreYouSurePopup(Callback<> onDecline = {});
  void CompleteCurrentObjective();  // he has taken it; or he has found the body's upgrades

  // ---- At the upgrades
  bool UpgradeCanLeaveScreen();
  void AnUpgradeHasBeenPurchased();
  void MoveCurrentMessage(Vector3 position);

  // ---- On the map
  void PopulateMapPins(CareerModeMapEventSelect& eventSelect, eCarTier tier);  // of all that he has reached
  void OnMapScreenPaneSelected(int paneIndex);

  // ---- After a race
  void RaceResultCheck(bool didWin, bool isOnlineRace);
  void ProgressTutorialSkipSet();    // a crew race was won: the second one ends the introductions
  void ProgressTutorialSkipCheck();  // back in the workshop, he is told so

  // ---- Online
  bool OnReceivedPlayerList();  // an objective has spoken, so the list keeps quiet

 private:
  void OnCreate() override;
  Objective* At(ObjectiveEnum objective) const { return mObjectives.at(static_cast<size_t>(objective)); }
  static void Begin(Objective* objective);

  std::vector<Ref<Objective>> mObjectives;  // by their numbers
  ObjectiveEnum mSinglePlayer = ObjectiveEnum::NewPlayer, mMultiplayer = ObjectiveEnum::NewPlayer;
};
