// What happens to the application as a whole, for everybody who wants to know.
#pragma once

namespace iOSEvents {
inline void PauseApp() {}
}  // namespace iOSEvents
