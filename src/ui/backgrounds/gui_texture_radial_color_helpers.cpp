/*
 * Tells a material where on the screen its radial light lies, by projecting world positions
 * through the GUI camera. The values are a snapshot: after a move or a resize it has to be called
 * again.
 */
#include "ui/backgrounds/gui_texture_radial_color_helpers.h"

#include "engine/draw/shading/material.h"
#include "ui/cameras/gui_camera.h"

void GUITextureRadialColorHelpers::SetupRadialColor(AnchorPoint anchor, Material& material, Vector3 position,
                                                    Vector2 size, Vector2 lightSize) {
  const Ref<GUICamera> camera = GUICamera::IfThere();
  if (!camera || !material.Has("_CentreX")) return;
  // Goes back from the anchor to the middle of the picture.
  const Vector3 centre = position - Vector3(FromMiddle(anchor) * size, 0);
  const auto onScreen = [&](Vector3 place) {
    return GUICamera::PixelToHomScreenCoords(camera->WorldToScreenSpace(place));
  };
  // The radius is the distance between two projected points, the middle and one half the light's
  // size away on both axes.
  const Vector2 middle = onScreen(centre), radius = onScreen(centre + Vector3(lightSize / 2.0f, 0)) - middle;
  material.SetFloat("_CentreX", middle.x);
  material.SetFloat("_CentreY", middle.y);
  material.SetFloat("_RadiusX", radius.x);
  material.SetFloat("_RadiusY", radius.y);
}

void GUITextureRadialColorHelpers::SetupRadialColor(AnchorPoint anchor, Material& material, Vector3 position,
                                                    Vector2 size) {
  SetupRadialColor(anchor, material, position, size, size);
}
