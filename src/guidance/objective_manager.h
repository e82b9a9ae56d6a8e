// The chain of objectives that guides a new player.
#pragma once

#include "ui/screen_id.h"

// In the order of the chain; the last one also stands for none.
ENUM(ObjectiveEnum, NewPlayer, BuyFirstCar, DeliverFirstCar, IntroduceGarage, OfferFreeLivery,
     ExplainLiveryUnlock, IntroduceMap, RegulationRaces, FirstCrewRace, FirstCrewRaceResult, FirstLadderRace,
     IntroduceMechanic, SecondLadderRace, BuyFirstUpgrade, DailyBattleRaces, BuyFirstBodyUpgrade,
     FacebookSignIn, IntroduceCarDealer, CrewRaces, CrewRaceFirst, UnlockMultiplayer, PressOnlineWorld,
     PressOnlineNext, CompleteMultiplayerRace, WinMultiplayerRace, CrewRaceSecond, UnlockPro, EnterTier2,
     BuyTier2Car, DoRacesTier2, CompleteRestrictionEvent, EnterTier3, DoRacesTier3, CompleteCarSpecificEvent,
     EnterTier4, DoRacesTier4, CompleteManufacturerEvent, EnterTier5, BeatTier5, Finished)

class ObjectiveManager {
 public:
  static ObjectiveManager* Instance() {
    static ObjectiveManager manager;
    return &manager;
  }
  void ScreenHasChanged(ScreenID /*id*/) {}
  void OnProfileChanged() {}
  bool IsNewPlayer() const { return false; }  // still at the first objective
  ObjectiveEnum CurrentSinglePlayerObjectiveEnum() const { return ObjectiveEnum::Finished; }
  bool IsObjectiveComplete(ObjectiveEnum /*objective*/) const { return false; }
  bool OnHomeScreenNextOverride() { return false; }  // an objective leads on instead of the button
};
