/*
 * Compares dotted versions number by number. Compare() turns both texts into lists of ints through
 * Parts(), and the tests for equal and greater rest on its sign. Those against the current version
 * ask the active platform for it.
 */
#include "platform/application_version.h"

#include "engine/base/text.h"
#include "platform/base_platform.h"

namespace {

// Empty when it isn't a version.
std::vector<int> Parts(std::string_view version) {
  std::vector<int> parts;
  for (const std::string& part : Split(version, ".")) {
    const std::optional<int> number = ParseInt(part);
    // One bad part spoils the whole text: 1.x.2 gives an empty list, not 1 and 2.
    if (!number) return {};
    parts.push_back(*number);
  }
  return parts;
}

}  // namespace

std::string ApplicationVersion::Current() {
  return BasePlatform::ActivePlatform().GetApplicationVersion();
}
bool ApplicationVersion::ValidVersion(std::string_view text) {
  return !Parts(text).empty();
}

int ApplicationVersion::Compare(std::string_view inVersion, std::string_view againstVersion) {
  std::vector<int> in = Parts(inVersion), against = Parts(againstVersion);
  // This also holds when both are invalid, so an invalid text doesn't even equal itself.
  if (in.empty()) return -1;
  if (against.empty()) return 1;
  const size_t length = std::max(in.size(), against.size());
  // Zeros fill the shorter list: 1.2 becomes 1, 2, 0 and equals 1.2.0, where bare vectors would
  // put it below.
  in.resize(length);
  against.resize(length);
  return in < against ? -1 : in > against ? 1 : 0;
}
bool ApplicationVersion::IsEqual(std::string_view testVersion, std::string_view againstVersion) {
  return Compare(testVersion, againstVersion) == 0;
}
bool ApplicationVersion::IsEqualToCurrent(std::string_view testVersion) {
  return IsEqual(testVersion, Current());
}
bool ApplicationVersion::IsGreater(std::string_view testVersion, std::string_view againstVersion) {
  return Compare(testVersion, againstVersion) > 0;
}
bool ApplicationVersion::IsGreaterThanCurrent(std::string_view inVersion) {
  return IsGreater(inVersion, Current());
}
