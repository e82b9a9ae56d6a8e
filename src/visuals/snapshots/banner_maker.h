// Makes the title banners of the feature car's races from a few pictures. The recipes stand on the objects
// below it: content/templates/Race/BannerMaker.json.
#pragma once

#include "core/singleton.h"
#include "engine/draw/pictures/texture.h"
#include "visuals/snapshots/banner_config.h"

class BannerMaker : public Singleton<BannerMaker> {
 public:
  static constexpr int Width = 806, Height = 126;
  using Names = std::vector<std::string>;  // of objects, each anywhere below the one before
  using Pixels = std::vector<Colour>;      // rows from the bottom; empty for a layer that isn't there

  Ref<BannerConfig> GetConfig(const Names& path, int index) const;  // null when there is none
  std::vector<BannerConfig*> GetConfigs(const Names& path) const;
  Ref<SceneObject> GetDescendantObject(const Names& path) const;
  Names GetDescendantObjectNames(const Names& path) const;  // of its children
  BannerConfig* AddConfig(const Names& path) const { return GetDescendantObject(path)->Add<BannerConfig>(); }

  static Asset<Texture> Create(const BannerConfig& config);
  static Pixels CreatePixels(const BannerConfig& config);
};
