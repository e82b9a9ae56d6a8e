// What the player presses in a race, and the key that leads back, which serves every screen.
#pragma once

// Whether that key went down in this frame. The first caller in a frame takes it.
bool BackButtonPressed();
