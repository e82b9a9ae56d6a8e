/*
 * Gives a car's body a texture in one colour, darkened by the alpha of its original picture. If
 * the shell, its renderer, the material or the picture is missing, the car stays as it is.
 */
#include "debug/plain_paint.h"

#include "engine/draw/mesh_renderer.h"

// The picture that a car comes with holds no colours yet, but shut lines and shade in its alpha.
void PaintPlainly(const SceneObject& car, Colour colour) {
  const Ref<SceneObject> shell = car.FindBelow("BodyShell");
  const Ref renderer = shell ? shell->Get<MeshRenderer>() : nullptr;
  const Asset<Material> shared = renderer ? renderer->SharedMaterial() : nullptr;
  if (!shared || !shared->MainTexture()) return;
  std::optional<Image> picture = Image::Load(shared->MainTexture()->Path());
  if (!picture) return;
  std::array<std::array<uint8_t, 4>, 256> shades;
  // One shade per alpha value, worked out once: a channel of 0.5 at light 128 gives 64.
  for (size_t light = 0; light < shades.size(); ++light) {
    const Colour shade = colour * (static_cast<float>(light) / 255.0f);
    for (size_t i = 0; i < 3; ++i)
      shades[light][i] = static_cast<uint8_t>(Clamp01((&shade.R)[i]) * 255.0f + 0.5f);
    shades[light][3] = 255;
  }
  // Four bytes per pixel; the alpha is read before the shade overwrites it.
  for (size_t i = 0; i < picture->Pixels.size(); i += 4)
    std::ranges::copy(shades[picture->Pixels[i + 3]], picture->Pixels.begin() + static_cast<long>(i));
  const Asset<Texture> paint = std::make_shared<Texture>(*std::move(picture), "plain paint");
  paint->SetFilter(TextureFilter::Mipmaps);
  renderer->OwnMaterial()->SetMainTexture(paint);
}
