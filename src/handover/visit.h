// What screens and rules leave for each other belongs to one player's visit.
#pragma once

namespace Handover {

// Puts the records that outlive a screen back as they were at first. The profile's manager does it when the
// player changes.
void ForgetVisit();

}  // namespace Handover
