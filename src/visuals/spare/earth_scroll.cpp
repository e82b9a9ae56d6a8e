/*
 * Lowers a texture offset each frame, wrapped at 1, and turns the particles by the same share of a
 * circle: an offset of 0.25 is 90 degrees.
 */
#include "visuals/spare/earth_scroll.h"

#include "engine/draw/renderer.h"
#include "engine/object/time.h"

COMPONENT(EarthScroll)

void EarthScroll::OnFrame() {
  mOffset = Repeat(mOffset - Time::Delta() * scrollSpeed, 1);
  Get<Renderer>()->OwnMaterial()->SetTextureOffset("_MainTex", {mOffset, 0});
  if (particles) particles->SetLocalEuler({0, mOffset * 360, 0});
}
