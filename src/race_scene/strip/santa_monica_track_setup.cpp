/*
 * Gives the water's shared material the light's place in the water's own space, once, at the
 * start: later moves of either are not followed.
 */
#include "race_scene/strip/santa_monica_track_setup.h"

#include "engine/draw/renderer.h"

COMPONENT(SantaMonicaTrackSetup)

void SantaMonicaTrackSetup::OnStart() {
  const Vector3 light = WaterPlane->ToLocal(SunLight->Owner()->Position());
  WaterPlane->Get<Renderer>()->SharedMaterial()->SetVector("_ObjectLightPos", Vector4(light, 0));
}
