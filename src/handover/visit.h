// What screens and rules leave for each other belongs to one player's visit.
#pragma once

namespace Handover {

// Puts every record of this folder back as it was at the start. The profile's manager does it when the
// player changes.
void ForgetVisit();

}  // namespace Handover
