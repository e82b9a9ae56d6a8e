/*
 * Copies the light's direction and colour into CarMaterial each frame, so that changes to the
 * light show; without either it does nothing.
 */
#include "visuals/car/car_lighting.h"

#include "engine/draw/shading/light.h"
#include "engine/draw/shading/material.h"

COMPONENT(CarLighting)

void CarLighting::OnFrame() {
  if (!mLight) mLight = Get<Light>();
  if (!mLight || !CarMaterial) return;
  CarMaterial->SetVector("_LightDir", Vector4(-mLight->Direction(), 0));
  CarMaterial->SetColour("_LightColor", mLight->Tint * mLight->Intensity);
}
