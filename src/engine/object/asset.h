// Things loaded by path and shared: textures, templates, materials, clips, sounds.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/reflect.h"

class Resource {
 public:
  virtual ~Resource() = default;
  const std::string& Path() const { return mPath; }  // empty for one that code made

 private:
  friend class Assets;
  std::string mPath;
};

class AssetBase {
 public:
  const std::shared_ptr<Resource>& Shared() const { return mResource; }
  void SetShared(std::shared_ptr<Resource> resource) { mResource = std::move(resource); }

 protected:
  [[noreturn]] static void ThrowEmpty();

  std::shared_ptr<Resource> mResource;
};

// Keeps what it names loaded; it goes with its last holder. T need not be known here: Resource is its first base.
template <class T>
class Asset : public AssetBase {
 public:
  Asset() = default;
  Asset(std::nullptr_t) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Asset(std::shared_ptr<U> resource) {
    static_assert(kBeginsWith<T, Resource>, "Resource must be the first base");
    mResource = std::move(resource);
  }
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Asset(const Asset<U>& other) {
    mResource = other.Shared();
  }

  T* Get() const { return static_cast<T*>(static_cast<void*>(mResource.get())); }
  T* operator->() const {  // throws when it is empty
    if (!mResource) ThrowEmpty();
    return Get();
  }
  T& operator*() const { return *operator->(); }
  explicit operator bool() const { return mResource != nullptr; }
  bool operator==(const Asset& other) const { return mResource == other.mResource; }
};

template <class T>
struct CustomField<Asset<T>> : std::true_type {
  static constexpr void Fill(FieldType& type) {
    type.Kind = FieldKind::Asset;
    type.Target = KeyOf<T>();
  }
};

class Assets {
 public:
  // Null when there is no such thing; what is broken is reported once and stands in for itself.
  template <class T>
  static Asset<T> Load(std::string_view path) {
    Asset<T> asset;
    asset.SetShared(Load(KeyOf<T>(), path));
    return asset;
  }
  static std::shared_ptr<Resource> Load(TypeKey kind, std::string_view path);
  static bool IsLoaded(TypeKey kind, std::string_view path);
  // The next request reads the file again; those who hold the old one keep it.
  static void Forget(std::string_view path);
  static void ForgetAll();

  using Loader = std::shared_ptr<Resource> (*)(const std::string& path);
  static bool AddKind(TypeKey kind, const char* name, Loader loader);
  static const char* KindName(TypeKey kind);  // "texture"; null for a kind that nothing loads
  // What templates get in place of one that they name and that isn't there; null for most kinds.
  static std::shared_ptr<Resource> StandIn(TypeKey kind);
  static bool SetStandIn(TypeKey kind, std::shared_ptr<Resource> (*standIn)());
};

// In the .cpp of a class that can be loaded by path: ASSET_KIND(Texture, "texture", LoadTexture)
#define ASSET_KIND(Type, name, loader) \
  static const bool k##Type##IsAsset = Assets::AddKind(KeyOf<Type>(), name, loader);
