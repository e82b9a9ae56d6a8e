// The scene's lights and reflections, as values of the car's materials.
#include "engine/draw/shading/light.h"
#include "engine/draw/shading/material.h"
#include "platform/car_quality_settings.h"
#include "visuals/car/car_visuals.h"

namespace {

Colour ShineOf(const Ref<Light>& light, Colour otherwise) {
  return light ? light->Tint * light->Intensity : otherwise;
}

// The weights add up to 1, so white stays white, while pure red becomes a grey of 0.299. The alpha
// of the given colour is not carried over.
Colour GreyOf(Colour colour) {
  const float grey = 0.299f * colour.R + 0.587f * colour.G + 0.114f * colour.B;
  return {grey, grey, grey};
}

// Materials without the name are passed over, so one set can hold different shaders.
void SetWhereKnown(const CarVisuals::MaterialSet& materials, ShaderName name, const Asset<Texture>& texture) {
  for (const Asset<Material>& material : materials)
    if (material->Has(name)) material->SetTexture(name, texture);
}

}  // namespace

// Besides the lights this reads the rim and flake colours of the current paint, so its result
// depends on the colour index too.
void CarVisuals::UpdateLighting() {
  static const ShaderName kDirection("_DirectionalLightDir"), kMain("_DirectionalLightColor"),
      kAmbient("_AmbientLightColor"), kMid("_MidLightColor"), kRim("_RimLightColor"), kSpec("_BaseSpecColor");
  const Vector3 direction = DirectionalLight ? -DirectionalLight->Direction() : Vector3(0, -1, 0);
  const Colour rim = CurrentRimLightColor(), spec = CurrentBaseSpecColor();
  for (const Asset<Material>& material : LitMaterials) {
    material->SetVector(kDirection, Vector4(direction, 0));
    material->SetColour(kMain, ShineOf(DirectionalLight, Colours::White));
    material->SetColour(kAmbient, ShineOf(AmbientLight, Colours::Black));
    material->SetColour(kMid, ShineOf(MidLight, Colours::Grey));
    material->SetColour(kRim, GreyOf(rim));
    material->SetColour(kSpec, spec);
  }
  // The bake gets the rim colour in full, alpha included, where the lit materials got only its
  // grey. Nothing here marks the bake dirty.
  for (const Asset<Material>& paint : BakeMaterials) paint->SetColour(kRim, rim);
  UpdateDynamicLighting();
}

void CarVisuals::UpdateDynamicLighting() {
  static const ShaderName kDirection("_DirectionalLightDir2"), kColour("_DirectionalLightColor2"),
      kSpecDirection("_SpecLightDir2"), kCoat("_CoatSpecColor");
  const Colour coat = SpecLight ? SpecLight->Tint.WithAlpha(SpecLight->Intensity) : Colours::White;
  for (const Asset<Material>& material : LitMaterials) material->SetColour(kCoat, coat);
  // The coat colour above is set even without a second light; the values below then keep what was
  // last written.
  if (!DirectionalLight2) return;
  const Vector3 direction = -DirectionalLight2->Direction(), aside = direction + Vector3(-1, 0, 0);
  // A direction of (1, 0, 0) is cancelled to zero by the lean to the left, and a zero vector can't
  // be normalized, so the plain direction stands in. From (0, 1, 0) comes about (-0.71, 0.71, 0).
  const Vector3 specular = glm::length(aside) > 1e-5f ? glm::normalize(aside) : direction;
  for (const Asset<Material>& material : LitMaterials) {
    material->SetVector(kDirection, Vector4(direction, 0));
    material->SetColour(kColour, ShineOf(DirectionalLight2, Colours::Black));
    material->SetVector(kSpecDirection, Vector4(specular, 0));
  }
}

// ---- Reflections

CarReflectionTechnique CarVisuals::ReflectionTechnique() {
  const CarShaderLod lod = CurrentShaderLod();
  if (lod == CarShaderLod::RaceSuper) return CarReflectionTechnique::Paraboloid;
  // Relies on the order of the enumerators: levels from RaceLow to RaceHigh add the scrolling
  // lamps, and the rest use the cubemap alone.
  const bool isRace = lod >= CarShaderLod::RaceLow && lod <= CarShaderLod::RaceHigh;
  return isRace ? CarReflectionTechnique::CubeMapPlusScroll : CarReflectionTechnique::CubeMap;
}

void CarVisuals::SetReflectionCubemap(const Asset<Texture>& cubemap) {
  SetWhereKnown(ReflectiveMaterials, "_Cube", cubemap);
}

void CarVisuals::SetScrollTexture(const Asset<Texture>& lamps) {
  SetWhereKnown(ScrollTexMaterials, "_ScrollTex", lamps);
}

void CarVisuals::SetParaboloids(const Asset<Texture>& front, const Asset<Texture>& rear) {
  SetWhereKnown(ReflectiveMaterials, "_FrontParaboloid", front);
  SetWhereKnown(ReflectiveMaterials, "_RearParaboloid", rear);
  // One missing picture switches the feature off for the whole set, which is how
  // ClearReflectionTextures ends it.
  for (const Asset<Material>& material : ReflectiveMaterials)
    material->SetFeature("PARABOLOID", front && rear);
}

void CarVisuals::ClearReflectionTextures() {
  SetReflectionCubemap(nullptr);
  SetParaboloids(nullptr, nullptr);
  SetScrollTexture(nullptr);
}
