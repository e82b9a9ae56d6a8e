// The only way in for calls from outside the game, as the library of a store or of a social network would make
// them: a fixed table of targets, named "Class:Method". Arguments are texts; "1" is true. Any thread may call: what
// the target does happens at the start of the next frame.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class NativeToCSCallback {
 public:
  // Does nothing for a name that isn't in the table, and for arguments that don't fit.
  static void EntrypointCallback(std::string_view classAndMethod,
                                 const std::vector<std::string>& arguments = {});
};
