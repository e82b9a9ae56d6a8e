/*
 * Sets up the material of a burst of rays once at start, then switches its object on and off as
 * the element's state changes. OnStart writes the aspect into the renderer's own material and
 * hands it to SetConstants, which leaves out what a variable on the same object animates. Where
 * the detail level isn't allowed, the target is switched off before any material is touched.
 */
#include "ui/spare/star_shader_element.h"

#include <algorithm>

#include "engine/draw/renderer.h"
#include "platform/detail_allowed.h"
#include "ui/cameras/gui_camera.h"
#include "ui/spare/more_anim_variables.h"

COMPONENT(StarShaderElement)

void StarShaderElement::OnStart() {
  if (!GetTarget()) return;
  if (!IsDetailAllowed(MinLodAllowed)) return GetTarget()->SetActive(false);
  Material& material = *GetTargetComponent<Renderer>()->OwnMaterial();
  material.SetFloat("_Aspect", GUICamera::ScreenWorldWidth() / GUICamera::ScreenWorldHeight());
  SetConstants(material);
}

template <class Variable>
bool StarShaderElement::IsAnimated(std::string_view parameter) const {
  // Matches by the exact parameter name, and only among variables of the one type asked for.
  return std::ranges::any_of(Owner()->GetAll<Variable>(),
                             [&](const Variable* variable) { return variable->Parameter == parameter; });
}

void StarShaderElement::SetConstants(Material& material) {
  const Vector2 centre = Centre();
  const std::pair<const char*, float> numbers[] = {
      {"_CentreX", centre.x}, {"_CentreY", centre.y}, {"_Points", static_cast<float>(Points)},
      {"_Opacity", Opacity},  {"_Depth", Depth},      {"_Thickness", Thickness},
      {"_Power", Power}};
  // A number that a variable drives is skipped, so the fixed field can't overwrite the animated
  // value.
  for (const auto& [name, value] : numbers)
    if (!IsAnimated<VariableShaderFloat>(name)) material.SetFloat(name, value);
  for (const auto& [name, value] : {std::pair("_Background", Background), std::pair("_Color", Foreground)})
    if (!IsAnimated<VariableShaderColor>(name)) material.SetColour(name, value);
}

Vector2 StarShaderElement::Centre() const {
  const Ref<SceneObject> object = FindInHost(CentreOn);
  if (!object) return {0, 0};
  return GUICamera::PixelToHomScreenCoords(GUICamera::Instance()->WorldToScreenSpace(object->Position()));
}

void StarShaderElement::SetState(PlayableState state) {
  SpriteElement::SetState(state);
  // When DisableOnIdle is false, Idle matches neither branch below, so the target stays as the
  // last state left it.
  const bool isOff = (state == PlayableState::Idle && DisableOnIdle) ||
                     (state == PlayableState::Finished && DisableOnFinished) ||
                     !IsDetailAllowed(MinLodAllowed);
  if (isOff)
    GetTarget()->SetActive(false);
  else if (state == PlayableState::Playing || state == PlayableState::Paused)
    GetTarget()->SetActive(true);
}
