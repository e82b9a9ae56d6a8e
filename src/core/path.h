// Joins parts of paths with "/", and takes them apart.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>

class Path {
 public:
  static constexpr char DirectorySeparatorChar = '/';

  // Nothing but the separators is added, and none is left out: Combine("a", "") is "a/".
  template <class... Parts>
  static std::string Combine(std::string_view first, const Parts&... others) {
    std::string path(first);
    ((path += DirectorySeparatorChar, path += others), ...);
    return path;
  }
  static std::string GetFileName(const std::string& path) { return std::filesystem::path(path).filename(); }
  static std::string GetFileNameWithoutExtension(const std::string& path) {
    return std::filesystem::path(path).stem();
  }
  static std::string GetDirectoryName(const std::string& path) {
    return std::filesystem::path(path).parent_path();
  }
  static std::string GetExtension(const std::string& path) { return std::filesystem::path(path).extension(); }
  static std::string GetFullPath(const std::string& path) {
    return std::filesystem::absolute(path).lexically_normal();
  }
};
