// A box of the desktop's own, for what the game's picture can't show: because there is none yet, or none any more, or
// because it isn't the game that speaks. Everything waits until the player has answered.
#pragma once

#include <string>
#include <vector>

namespace MessageBox {

void Tell(const std::string& text);

// The number of his answer. Enter and Escape choose the first one. -1 when he has closed the box, and when nobody could see
// it, as in a headless run.
int Ask(const std::string& text, const std::vector<std::string>& answers);

}  // namespace MessageBox
