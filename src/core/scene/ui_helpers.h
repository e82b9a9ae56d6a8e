// Small helpers for the look of screens.
#pragma once

class Component;
class SceneObject;

namespace UIHelpers {

// Of the renderer on the component's object; nothing when it has none, or one without a tint.
void SetAlpha(const Component* component, float alpha);
void SetAlphaOfPieces(const SceneObject& whole, float alpha);  // of all in it, shown or not

}  // namespace UIHelpers
