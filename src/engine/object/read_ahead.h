// Files that are decoded on another thread before their assets are asked for, so that loading those costs the
// frame next to nothing. The loader of a kind says how, and looks here first:
//
//   READ_AHEAD(Mesh, "mesh", [](const std::string& path) { return std::any(DecodeMesh(path)); })
//   if (std::optional<MeshData> data = ReadAhead::Take<MeshData>("mesh", path)) ...
#pragma once

#include <any>
#include <map>
#include <optional>
#include <string>
#include <string_view>

class ReadAhead {
 public:
  using Decoder =
      std::any (*)(const std::string& path);  // empty for what can't be had; the loader reports that
  static bool AddKind(const char* kind, Decoder decoder);

  ReadAhead() = default;
  ReadAhead(const ReadAhead&) = delete;
  ReadAhead& operator=(const ReadAhead&) = delete;
  ~ReadAhead();

  void Decode(const std::string& kind, const std::string& path);  // on any thread, before it is offered
  void Offer();  // from now on loaders find it, for as long as this lives; on the main thread

  template <class T>
  static std::optional<T> Take(std::string_view kind, std::string_view path) {
    std::any taken = TakeAny(kind, path);
    return taken.has_value() ? std::optional(std::any_cast<T>(std::move(taken))) : std::nullopt;
  }

 private:
  static std::any TakeAny(std::string_view kind, std::string_view path);

  std::map<std::pair<std::string, std::string>, std::any> mDecoded;
};

#define READ_AHEAD(Type, kind, decoder) \
  static const bool k##Type##IsReadAhead = ReadAhead::AddKind(kind, decoder);
