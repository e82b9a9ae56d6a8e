// Small helpers for the look of screens.
#pragma once

class Component;

namespace UIHelpers {

// Of the renderer on the component's object; nothing when it has none, or one without a tint.
void SetAlpha(const Component* component, float alpha);

}  // namespace UIHelpers
