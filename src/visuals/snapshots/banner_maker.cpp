/*
 * Lays a banner together on the CPU, pixel by pixel. The backdrop's alpha mixes two colours, the
 * watermark and the dirts are blended over that, and the mask then cuts into the alpha. A layer is
 * a list of the banner's full size or an empty one, and an empty watermark, dirt or mask changes
 * nothing. Recipes are looked up by object names from the owner down, while the banner is made
 * from the recipe alone.
 */
#include "visuals/snapshots/banner_maker.h"

COMPONENT(BannerMaker)

namespace {

using Pixels = BannerMaker::Pixels;
constexpr int kWidth = BannerMaker::Width, kHeight = BannerMaker::Height;

// The column or row of the picture that is seen at this one of the banner.
int SourceOf(int place, int offset, bool flip, int length) {
  // The inner remainder keeps its sign, so the length is added and the remainder taken again. With
  // length 806, place 0 and offset 10, -10 becomes 796.
  return ((flip ? offset - place : place - offset) % length + length) % length;
}

Pixels LoadPixels(const std::string& folder, const ImageConfig& config) {
  const std::optional<Image> image = Image::Load("Banners/" + folder + "/Banner" + config.Name);
  Pixels pixels;
  // A picture of another size counts as missing, since layers are matched to the banner by index
  // alone.
  if (!image || image->Width != kWidth || image->Height != kHeight) return pixels;
  pixels.reserve(kWidth * kHeight);
  for (int y = 0; y < kHeight; ++y)
    for (int x = 0; x < kWidth; ++x)
      pixels.push_back(image->At(SourceOf(x, config.OffsetX, config.FlipX, kWidth),
                                 SourceOf(y, config.OffsetY, config.FlipY, kHeight)));
  return pixels;
}

Pixels BackdropPixels(const BannerConfig& config) {
  Pixels pixels = LoadPixels("Backdrops", config.Backdrop);
  pixels.resize(kWidth * kHeight, Colours::Clear);  // without its picture it is all background
  for (Colour& pixel : pixels) pixel = Lerp(config.BackdropBackground, config.BackdropForeground, pixel.A);
  return pixels;
}

Pixels WatermarkPixels(const BannerConfig& config) {
  Pixels pixels = LoadPixels("Watermarks", config.Watermark);
  const Colour tint = config.WatermarkTint;
  // An empty list stays empty, so a missing watermark adds no tint even when inverted.
  for (Colour& pixel : pixels)
    pixel = tint.WithAlpha(tint.A * (config.WatermarkInvert ? 1 - pixel.A : pixel.A));
  return pixels;
}

void Blend(Pixels& banner, const Pixels& layer, float opacity = 1) {
  // The layer's alpha serves as weight, and the colour mixed in is opaque, so a layer doesn't thin
  // the banner. Alpha 0.5 at opacity 0.5 mixes in a quarter.
  for (size_t i = 0; i < layer.size(); ++i)
    banner[i] = Lerp(banner[i], layer[i].WithAlpha(1), layer[i].A * opacity);
}

void Mask(Pixels& banner, const BannerConfig& config) {
  const Pixels mask = LoadPixels("Masks", config.Mask);
  const float low = Clamp01(config.MaskThreshold - config.MaskDropoff);
  const float high = Clamp01(config.MaskThreshold + config.MaskDropoff);
  // With the defaults low is 0.4 and high 0.6, so a mask alpha of 0.45 keeps a quarter of the
  // banner's. From high upwards nothing is cut.
  for (size_t i = 0; i < mask.size(); ++i)
    if (mask[i].A < high) banner[i].A *= InverseLerp(low, high, mask[i].A);
}

}  // namespace

Ref<SceneObject> BannerMaker::GetDescendantObject(const Names& path) const {
  Ref<SceneObject> object = Owner();
  // An empty path gives the owner itself, and one unknown name makes the result null.
  for (const std::string& name : path)
    if (object) object = object->FindBelow(name);
  return object;
}

BannerMaker::Names BannerMaker::GetDescendantObjectNames(const Names& path) const {
  Names names;
  if (const Ref<SceneObject> object = GetDescendantObject(path))
    for (const SceneObject* child : object->Children()) names.push_back(child->Name());
  return names;
}

std::vector<BannerConfig*> BannerMaker::GetConfigs(const Names& path) const {
  const Ref<SceneObject> object = GetDescendantObject(path);
  return object ? object->GetAll<BannerConfig>() : std::vector<BannerConfig*>();
}

Ref<BannerConfig> BannerMaker::GetConfig(const Names& path, int index) const {
  const std::vector<BannerConfig*> configs = GetConfigs(path);
  return index >= 0 && index < std::ssize(configs) ? configs[index] : nullptr;
}

Pixels BannerMaker::CreatePixels(const BannerConfig& config) {
  Pixels banner = BackdropPixels(config);
  Blend(banner, WatermarkPixels(config));
  Blend(banner, LoadPixels("Dirts", config.Dirt1), config.Dirt1Opacity);
  Blend(banner, LoadPixels("Dirts", config.Dirt2), config.Dirt2Opacity);
  Blend(banner, LoadPixels("Dirts", config.Dirt3), config.Dirt3Opacity);
  // The mask comes last: Blend raises alpha again and would fill in what was cut.
  Mask(banner, config);
  return banner;
}

Asset<Texture> BannerMaker::Create(const BannerConfig& config) {
  const Pixels pixels = CreatePixels(config);
  Image image(Width, Height);
  for (int y = 0; y < Height; ++y)
    for (int x = 0; x < Width; ++x) image.Set(x, y, pixels[y * Width + x]);
  const Asset<Texture> texture = std::make_shared<Texture>(std::move(image), "Banner");
  texture->SetFilter(TextureFilter::Mipmaps);
  return texture;
}
