/*
 * Puts logoTexture on the sign's own material when the sign is created.
 */
#include "screens/showroom/room/showroom_manufacturer_logo.h"

#include "engine/draw/mesh_renderer.h"

COMPONENT(ShowroomManufacturerLogo)

void ShowroomManufacturerLogo::OnCreate() {
  Get<MeshRenderer>()->OwnMaterial()->SetMainTexture(logoTexture);
}
