// The files that the game is given, as the content builder made them. Paths count from the top of their
// folder: "templates/Screens/HomeScreen.json". Any thread may read.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

class JsonDict;

class Content {
 public:
  // The folder that the builder wrote. Without a call: "content" beside the program's folder.
  static void SetFolder(std::string folder);
  static const std::string& Folder();

  static std::optional<std::string> Read(std::string_view path);
  static std::string ReadHead(std::string_view path, size_t length);  // of a long file; "" when it is shorter
  // A JSON file with comments. None when it isn't there, or holds no object, which is then reported.
  static std::shared_ptr<JsonDict> ReadObject(std::string_view path);
  static bool Exists(std::string_view path);
  // A file that tells builds apart: it stays the same for as long as nothing changes from which they are made.
  static constexpr const char* kBuild = "build";

  // Files by their paths that lie over those of the folder for as long as somebody keeps them. Later ones lie
  // on top.
  using Files = std::map<std::string, std::string, std::less<>>;
  static void LayOver(const std::shared_ptr<const Files>& files);
};
