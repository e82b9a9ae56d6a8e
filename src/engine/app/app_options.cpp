/*
 * Turns the program's arguments into an AppOptions, from left to right, so that of an option given
 * twice the last one counts. Options that need a value take the next argument through one local
 * function, and numbers and sizes are checked as they are read. Whatever can't be understood
 * throws a std::runtime_error, and then no options come back at all.
 */
#include <stdexcept>

#include "engine/app/app.h"
#include "engine/base/text.h"

static void ReadSize(const std::string& size, AppOptions& options) {
  const std::vector<std::string> sides = Split(size, "x");
  // "1920" is one part, first and last at once, and "1x2x3" would pass as 1 by 3, so the number of
  // parts is checked, too.
  const std::optional<int> width = ParseInt(sides.front()), height = ParseInt(sides.back());
  if (sides.size() != 2 || !width || !height || *width < 1 || *height < 1)
    throw std::runtime_error(Format("--size needs a size such as 1920x1080, not \"{0}\"", size));
  options.Width = *width;
  options.Height = *height;
  options.FitsDesktop = false;
}

static int ReadNumber(std::string_view name, const std::string& text, int least) {
  const std::optional<int> number = ParseInt(text);
  if (!number || *number < least)
    throw std::runtime_error(Format("{0} needs a number, not \"{1}\"", name, text));
  return *number;
}

AppOptions AppOptions::Read(int count, char** arguments) {
  AppOptions options;
  for (int i = 1; i < count; ++i) {
    const std::string_view name = arguments[i];
    // Moves `i` on to the value, so that the loop doesn't take it for an option. Each option may
    // call this only once.
    const auto value = [&]() -> std::string {
      // Another option in its place would be taken for the name of a folder or file.
      if (++i < count && !std::string_view(arguments[i]).starts_with("--")) return arguments[i];
      throw std::runtime_error(Format("{0} needs a value", name));
    };
    if (name == "--headless") {
      options.Headless = options.OnlyScreenshots = true;
    } else if (name == "--debug") {
      options.Debug = true;
    } else if (name == "--frames") {
      // 0 would mean no end, so it is refused here. As a seed it counts, since an unset Seed is
      // empty.
      options.Frames = ReadNumber(name, value(), 1);
    } else if (name == "--seed") {
      options.Seed = ReadNumber(name, value(), 0);
    } else if (name == "--input") {
      options.InputFile = value();
    } else if (name == "--screenshot") {
      options.ScreenshotFile = value();
    } else if (name == "--data") {
      options.DataFolder = value();
    } else if (name == "--show") {
      options.Show = value();
    } else if (name == "--notice") {
      options.Notice = value();
    } else if (name == "--quality") {
      options.Quality = value();
      if (options.Quality != "low" && options.Quality != "medium" && options.Quality != "high")
        throw std::runtime_error(Format("--quality needs low, medium or high, not \"{0}\"", options.Quality));
    } else if (name == "--size") {
      ReadSize(value(), options);
    } else {
      throw std::runtime_error(Format("unknown option {0} (./play --help lists them)", name));
    }
  }
  return options;
}
