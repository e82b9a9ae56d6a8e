// What the player presses in a race, and the key that leads back, which serves every screen.
//
// STAND-IN: only the key that leads back. What the player presses in a race is missing.
#pragma once

// Whether that key went down in this frame. The first caller in a frame takes it.
bool BackButtonPressed();
