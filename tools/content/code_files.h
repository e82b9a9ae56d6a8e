// The code that makes some content, found by its includes: when any of it changes, the content is made anew.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

class CodeFiles {
 public:
  explicit CodeFiles(std::string top) : mTop(std::move(top)) {}  // the folder in which tools/ and src/ stand

  // Adds the headers that these files include, and the sources of those headers. Those of tools/ lead on. The game's own lead
  // only to headers without a source, which are a part of whoever includes them; otherwise nearly everything would be among
  // them.
  std::set<std::string> WithIncluded(std::set<std::string> files);
  const std::string& Text(const std::string& path);  // "" for a missing file

 private:
  const std::vector<std::string>& Includes(const std::string& path);  // from the top, in their order
  std::vector<std::string> SourcesOf(const std::string& header);

  std::string mTop;
  std::map<std::string, std::string> mTexts;
  std::map<std::string, std::vector<std::string>> mIncludes;
};
