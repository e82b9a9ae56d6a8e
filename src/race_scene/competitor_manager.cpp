// Who takes part in the next race.
#include "handover/race.h"

// STAND-IN: there is no list of competitors yet, so nobody listens to Handover::CompetitorsNeeded, and an
// online rival has no name.
AT_START {
  Ask::OnlineRivalName.AnswerWith([] { return std::string("Error"); });
}
