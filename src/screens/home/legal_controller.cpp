#include "screens/home/legal_controller.h"

#include <algorithm>

#include "core/text/localisation_manager.h"

COMPONENT(LegalController)

namespace {

constexpr int kLines = 65;
// Their first lines, below a gap.
constexpr int kSections[] = {3, 5, 8, 13, 18, 20, 25, 31, 35, 48, 50, 55, 60, 62, 65};

}  // namespace

void LegalController::SetupVariables() {
  startOffset = -1.4f;
  textItemGap = 0.25f;
  topVisible = 4;
  bottomVisible = -2.5f;
}

void LegalController::SetupTextItems() {
  for (int line = 1; line <= kLines; ++line) {
    if (std::ranges::binary_search(kSections, line)) textItems.emplace_back();
    textItems.push_back(LocalisationManager::Translate("TEXT_LEGAL_CONTROLLER_" + std::to_string(line)));
  }
}
