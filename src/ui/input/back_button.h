// The key that leads back, which serves every screen.
#pragma once

// Whether it went down in this frame. The first caller in a frame takes it.
bool BackButtonPressed();
