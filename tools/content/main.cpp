// Makes what the game loads out of the files in content/, and checks all of them.
#include <sys/file.h>
#include <unistd.h>

#include <fcntl.h>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <thread>

#include "content/builder.h"
#include "engine/base/file.h"

namespace {

constexpr const char* kHelp = R"(content [--source content] [--out build/content] [FILE...]
  Makes what the game loads out of the files that people write, and checks all of them. With files, or
  patterns such as "cars/*", only those. Each mistake is one line, and the exit code is 1 when there is any,
  or 2 when nothing can be made. What it makes goes into a new folder, an empty one, or one that it has made.
  JOBS=N      with N threads instead of one for each core
)";

// One builder at a time works on a folder; the next one waits.
void LockFolder(const std::string& folder) {
  // The folder has to be there before it can be opened and locked.
  MakeFolder(folder);
  // The descriptor stays open on purpose: the lock lasts until the process ends. With O_CLOEXEC no
  // program started from here can hold it any longer.
  const int file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (file >= 0) flock(file, LOCK_EX);
}

}  // namespace

int main(int count, char** arguments) {
  Builder::Settings settings;
  const char* jobs = std::getenv("JOBS");
  settings.Threads = jobs ? std::atoi(jobs) : static_cast<int>(std::thread::hardware_concurrency());
  Strings files;
  for (int i = 1; i < count; ++i) {
    const std::string argument = arguments[i];
    // An option that comes last, without its value, falls through to the branch for unknown ones:
    // help on stderr and exit code 2.
    if (argument == "--source" && i + 1 < count) {
      settings.Source = arguments[++i];
    } else if (argument == "--out" && i + 1 < count) {
      settings.Out = arguments[++i];
    } else if (argument.starts_with("--")) {
      std::fputs(kHelp, argument == "--help" ? stdout : stderr);
      return argument == "--help" ? 0 : 2;
    } else {
      files.push_back(argument);
    }
  }
  // Done after all arguments are read, as --source may stand behind the files. With the source
  // "content", "content/cars/A.json" becomes "cars/A.json", the form that paths of items have;
  // others are taken as they are.
  for (const std::string& file : files)
    settings.Only.push_back(file.starts_with(settings.Source + "/") ? file.substr(settings.Source.size() + 1)
                                                                    : file);

  if (!FolderExists(settings.Source)) {
    std::fprintf(stderr, "content: there is no folder %s\n", settings.Source.c_str());
    return 2;
  }
  // The lock is taken before the builder is made, so that nothing it does overlaps with another
  // one's work on the same folder. A source that isn't there has ended the program by now, without
  // making the folder.
  LockFolder(settings.Out);
  Builder builder(settings);
  std::vector<Mistake> mistakes;
  try {
    mistakes = builder.Run();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "content: %s\n", error.what());
    return 2;
  }
  for (const Mistake& mistake : mistakes) std::fprintf(stderr, "%s\n", builder.LineOf(mistake).c_str());
  if (!mistakes.empty()) std::fprintf(stderr, "content: %zu mistakes\n", mistakes.size());
  return mistakes.empty() ? 0 : 1;
}
