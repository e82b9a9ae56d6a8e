// Assets packed into one file, so that a car or a table of data comes, and can be replaced, as a whole.
//
//   mLoad = BundleLoad(address, version);
//   while (!mLoad.IsDone()) co_await FixedStep();
//   if (mLoad.Bundle()) mCar = mLoad.Bundle()->Load<Template>();
//
// As long as somebody holds the bundle, its files lie over those of the built content. What was loaded from
// it lives on by itself.
#pragma once

#include <string>
#include <vector>

#include "engine/object/asset.h"
#include "engine/object/content.h"
#include "engine/object/read_ahead.h"

class AssetBundle {
 public:
  struct Entry {
    std::string Kind, Name;  // "texture" "Cars/Falcon/Icon"; a "text" is named by its file
  };

  // In the order in which the bundle's description lists them.
  const std::vector<Entry>& Entries() const { return mEntries; }
  // Null when there is none at this place, or it is of another kind.
  template <class T>
  Asset<T> Load(size_t index = 0) const {
    Asset<T> asset;
    asset.SetShared(Load(KeyOf<T>(), index));
    return asset;
  }
  std::shared_ptr<Resource> Load(TypeKey kind, size_t index) const;
  std::optional<std::string> Text(size_t index = 0) const;

  // The bundle as a file, and back. Damaged ones throw std::runtime_error.
  // What the game has already, and the bundle's assets will ask for, is listed `ahead`: it is decoded while
  // the bundle is unpacked.
  static std::string Pack(const std::vector<Entry>& entries, const Content::Files& files,
                          const std::vector<Entry>& ahead = {});
  static std::shared_ptr<AssetBundle> Unpack(std::string_view file);

 private:
  friend class BundleLoad;
  void Open();

  std::vector<Entry> mEntries;
  std::shared_ptr<Content::Files> mFiles = std::make_shared<Content::Files>();
  std::vector<std::string> mNews;  // files that differ from what the game had
  ReadAhead mAhead;
};

// Bundles that came from a server, by file name and version.
class BundleCache {
 public:
  static bool Has(std::string_view name, int version);
  static void Clear();

 private:
  friend class BundleLoad;
  static std::string PathOf(std::string_view name, int version);  // empty for a name that can't be one
};

// A bundle on its way. It is never there within the fixed step in which it was asked for.
class BundleLoad {
 public:
  BundleLoad() = default;
  // The address is a path, with "jar:file://" before it or not; the bare name of a cached bundle; or one on
  // the web, whose last part is the name under which the bundle is cached.
  BundleLoad(std::string address, int version);

  bool IsStarted() const { return mState != nullptr; }
  bool IsDone() const;
  const std::shared_ptr<AssetBundle>& Bundle() const;  // once done; null when it failed
  const std::string& Error() const;

 private:
  struct State;
  std::shared_ptr<State> mState;
};
