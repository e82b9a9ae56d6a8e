// All waits from their beginning.
// Would be used by whoever tries deliveries out, such as the debug menu.
#include "economy/arrival_manager.h"
#include "profile/player_profile.h"

void ArrivalManager::ResetAllArrivals() {
  for (const Arrival& arrival : Arrivals(PlayerProfile::Active()->ArrivalQueue)) {
    RemoveArrival(arrival);
    AddArrival(arrival);
  }
}
