// The end of all hires.
// Would be used by a shop that takes back what was paid for.
#include "economy/consumables_manager.h"
#include "profile/player_profile.h"

void ConsumablesManager::RevokeWholeTeamConsumable() {
  using enum eCarConsumables;
  for (const eCarConsumables type : {EngineTune, Nitrous, Tyre, PRAgent, WholeTeam})
    Player().ResetConsumable(type);
  CancelLocalNotification();
}
