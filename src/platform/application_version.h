// Versions as dotted numbers: 1.10 is newer than 1.9, and 1.2 is 1.2.0.
#pragma once

#include <string>
#include <string_view>

namespace ApplicationVersion {

constexpr const char* kBuilt = "1.0.0";  // of this source

std::string Current();  // of the running application

bool ValidVersion(std::string_view text);
// 1, 0 or -1. Without a valid first version it is -1; a valid one is above anything that isn't.
int Compare(std::string_view inVersion, std::string_view againstVersion);
bool IsEqual(std::string_view testVersion, std::string_view againstVersion);
bool IsEqualToCurrent(std::string_view testVersion);
bool IsGreater(std::string_view testVersion, std::string_view againstVersion);
bool IsGreaterThanCurrent(std::string_view inVersion);

}  // namespace ApplicationVersion
