// What the rules ask of the objectives and the lessons.
#pragma once

#include "core/question.h"
#include "engine/base/reflect.h"

// In the order of the chain; the last one also stands for none.
ENUM(ObjectiveEnum, NewPlayer, BuyFirstCar, DeliverFirstCar, IntroduceGarage, OfferFreeLivery,
     ExplainLiveryUnlock, IntroduceMap, RegulationRaces, FirstCrewRace, FirstCrewRaceResult, FirstLadderRace,
     IntroduceMechanic, SecondLadderRace, BuyFirstUpgrade, DailyBattleRaces, BuyFirstBodyUpgrade,
     FacebookSignIn, IntroduceCarDealer, CrewRaces, CrewRaceFirst, UnlockMultiplayer, PressOnlineWorld,
     PressOnlineNext, CompleteMultiplayerRace, WinMultiplayerRace, CrewRaceSecond, UnlockPro, EnterTier2,
     BuyTier2Car, DoRacesTier2, CompleteRestrictionEvent, EnterTier3, DoRacesTier3, CompleteCarSpecificEvent,
     EnterTier4, DoRacesTier4, CompleteManufacturerEvent, EnterTier5, BeatTier5, Finished)

namespace Ask {
QUESTION(IsInLesson, bool());
QUESTION(CurrentObjective, ObjectiveEnum());  // of the career
QUESTION(IsObjectiveComplete, bool(ObjectiveEnum));
}  // namespace Ask
