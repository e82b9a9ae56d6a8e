// What the agent says about a feature car that the player looks at in the showroom: each thing once in a run.
#pragma once

#include <string>

namespace FeatureCarExplanations {
void ShowFeatureCarPopups(const std::string& carKey);  // nothing while another popup is there
}
