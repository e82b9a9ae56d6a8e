// More words for the scripts of the crews' story (crew_states.h).
// Would be used by scripts of the story in which a stranger brings something.
#pragma once

#include "screens/story/states/base_crew_state.h"

// ---- A stranger's card, from a template with a NitroContainer
CrewState CrewStateCreateCardShark(std::string container, std::string picture);
CrewState CrewStateCreateMysteryDonor(std::string container, std::string picture);
CrewState CrewStateMysteryDonorFadeIn(float time);
CrewState CrewStateMysteryDonorFadeOut(float time, bool changeName);
CrewState CrewStateNitroFadeOut(float time);

// ---- Done at once
CrewState CrewStateDeactivateCrew(int crew);  // all but its leader
CrewState CrewStateRemoveLogo();              // the last crew's

// ---- The rest
CrewState CrewStateSwapStoryGraphic(std::string picture);
CrewState CrewStateDerevADurad();  // to the prize cards
