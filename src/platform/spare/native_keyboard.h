// A keyboard that the device draws itself. On one that has it, TouchKeyboardHelper would show it and read its text, in
// place of what the engine hears.
#pragma once

#include <functional>
#include <string>

namespace AndroidSpecific {

inline std::function<bool()> UseNativeKeyboard = [] { return false; };
inline std::function<bool()> IsKeyboardActive = [] { return false; };
inline std::function<void()> ShowKeyboard = [] {};
inline std::function<void()> HideKeyboard = [] {};
inline std::function<void(std::string text)> SetKeyboardText = [](auto&&) {};
inline std::function<std::string()> GetKeyboardText = [] { return ""; };

}  // namespace AndroidSpecific
