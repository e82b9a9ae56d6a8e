/*
 * Fills the scrolling column with the translated legal lines and sets its measures.
 */
#include "screens/home/legal_controller.h"

#include <algorithm>

#include "texts/localisation_manager.h"

COMPONENT(LegalController)

namespace {

constexpr int kLines = 65;
// Lines that the next one follows without a gap: headings, and lists.
constexpr int kJoined[] = {1, 3, 5, 8, 13, 18, 20, 25, 31, 32, 33, 39, 42, 46, 48, 50, 55, 60};

}  // namespace

void LegalController::SetupVariables() {
  startOffset = -1.4f;
  textItemGap = 0.25f;
  topVisible = 4;
  bottomVisible = -2.5f;
}

void LegalController::SetupTextItems() {
  for (int line = 1; line <= kLines; ++line) {
    textItems.push_back(LocalisationManager::Translate("TEXT_LEGAL_CONTROLLER_" + std::to_string(line)));
    if (!std::binary_search(std::begin(kJoined), std::end(kJoined), line)) textItems.emplace_back();
  }
}
