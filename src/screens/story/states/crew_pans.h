// The states of the crews' story that move the strip, bring somebody in from the edge, or catch him as he passes.
#pragma once

#include "screens/story/states/base_crew_state.h"

class ConsumableItemBox;

CrewState CrewStateIntroductionPan();      // slowly along each crew, and fast to the next
CrewState CrewStateIntroductionPanBack();  // and back to before the first

// The crew comes in from the right and leaves on the left. No other is loaded, but for the next where that is asked.
CrewState CrewStatePanCrew(int crew, bool loadNextCrew, bool fadeInBackdrop);
// The agent comes in with the crew's place, and a picture or somebody else.
CrewState CrewStatePanAgent(int crew, std::string picture);
CrewState CrewStatePanAgent(int crew, Portrait other);
// One backdrop of the race team wipes the other away, with a card where there is one.
CrewState CrewStatePanConsumable(int fromBackdrop, int toBackdrop, Ref<ConsumableItemBox> card);

CrewState CrewStateLeaderCenter(int crew, bool useAgentInstead = false, bool unloadCrew = false);
// Two take their places at the edges, from wherever they are.
CrewState CrewStateBanter(Portrait left, Portrait right);
CrewState CrewStateBossBanter(int leftCrew, int rightCrew);

// Done when they have passed their edge, where they stay.
CrewState CrewStateHoldBoss(int crew, BaseCrewState::eSide side);
CrewState CrewStateHoldBossAndMember(int crew, int member, bool backwards = false);
