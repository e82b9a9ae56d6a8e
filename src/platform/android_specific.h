// The device's own services, by name.
#pragma once

namespace AndroidSpecific {
inline void Quit() {}
}  // namespace AndroidSpecific
