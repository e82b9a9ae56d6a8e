// Where in the chain of objectives a test's player stands.
//
//   PlayedGarage::StorePlayer(computer, [](PlayerProfile& player) {
//     PlayedObjectives::StartAt(player, ObjectiveEnum::OfferFreeLivery);
//   });
#pragma once

#include "handover/guidance.h"

class PlayerProfile;

namespace PlayedObjectives {

// All before it are completed. The game may find more of them done when it starts.
void StartAt(PlayerProfile& player, ObjectiveEnum objective);
// He has been shown everything of the tiers that are open to him. What is left only waits for him to win.
void SkipIntroductions(PlayerProfile& player);
void SkipThemForNewPlayers();  // whenever one comes to a screen, from now on

}  // namespace PlayedObjectives
