/*
 * Follows includes from a set of files to the code that they depend on, working off a list of
 * files still to be read. Each header leads to the sources that fill it, which are read in turn.
 * Texts and includes are kept after the first reading, so one object shows the files as they were
 * then, even if they change later.
 */
#include "content/code_files.h"

#include <algorithm>

#include "engine/base/file.h"
#include "engine/base/text.h"

// What only reads, writes and reports changes nothing of what is made.
static bool IsMessenger(const std::string& header) {
  static const std::set<std::string> kMessengers = {"digest.h", "field_limits.h", "file.h",
                                                    "json.h",   "json_record.h",  "lists.h",
                                                    "log.h",    "reflect.h",      "text.h"};
  constexpr std::string_view kBase = "src/engine/base/";
  // The start is tested first, as substr throws for a path shorter than the base.
  return header == "tools/content/kind.h" || header == "src/engine/object/content.h" ||
         (header.starts_with(kBase) && kMessengers.contains(header.substr(kBase.size())));
}

const std::string& CodeFiles::Text(const std::string& path) {
  const auto [text, isNew] = mTexts.try_emplace(path);
  // A missing file is kept as "" too, and so isn't looked for again.
  if (isNew) text->second = ReadFile(mTop + "/" + path).value_or("");
  return text->second;
}

const std::vector<std::string>& CodeFiles::Includes(const std::string& path) {
  const auto [known, isNew] = mIncludes.try_emplace(path);
  std::vector<std::string>& included = known->second;
  if (!isNew) return included;
  constexpr std::string_view kStart = "#include \"";
  for (const std::string& line : Split(Text(path), "\n")) {
    if (!line.starts_with(kStart)) continue;
    const std::string name = line.substr(kStart.size(), line.rfind('"') - kStart.size());
    // An include doesn't tell its root, so both are tried. Those found in neither, or empty, are
    // left out.
    for (const char* root : {"tools/", "src/"})
      if (!Text(root + name).empty()) included.push_back(root + name);
  }
  return included;
}

// A source names the header that it fills before all others. Some headers have several.
std::vector<std::string> CodeFiles::SourcesOf(const std::string& header) {
  const std::string folder = header.substr(0, header.rfind('/') + 1);
  const std::string line = "#include \"" + header.substr(header.find('/') + 1) + "\"";
  std::vector<std::string> sources;
  for (const std::string& name : ListFiles(mTop + "/" + folder)) {
    if (!name.ends_with(".cpp")) continue;
    // The added line break lets an include on the very first line be found like any other.
    const std::string text = "\n" + Text(folder + name);
    const size_t first = text.find("\n#include ");
    if (first != std::string::npos && text.compare(first + 1, line.size(), line) == 0)
      sources.push_back(folder + name);
  }
  return sources;
}

std::set<std::string> CodeFiles::WithIncluded(std::set<std::string> files) {
  std::vector<std::string> left(files.begin(), files.end());
  while (!left.empty()) {
    const std::string file = left.back();
    left.pop_back();
    for (const std::string& header : Includes(file)) {
      if (IsMessenger(header) || files.contains(header)) continue;
      std::vector<std::string> found = SourcesOf(header);
      // A header of the game that has a source ends the way here, unless a tool includes it.
      if (!file.starts_with("tools/") && !found.empty()) continue;
      found.push_back(header);
      for (const std::string& each : found)
        if (files.insert(each).second) left.push_back(each);
    }
  }
  return files;
}
