// The files that the game is given, as the content builder made them. Paths count from the top of their
// folder: "templates/Screens/HomeScreen.json".
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Content {
 public:
  // The folder that the builder wrote. Without a call: "content" beside the program's folder.
  static void SetFolder(std::string folder);
  static const std::string& Folder();

  static std::optional<std::string> Read(std::string_view path);
  static bool Exists(std::string_view path);
};
