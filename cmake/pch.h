// What nearly every source includes, compiled once. Of our own only headers that hardly ever change: whoever changes
// one, or what it includes, compiles everything anew.
#pragma once
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <cstring>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/base/json_record.h"
#include "engine/base/text.h"
#include "engine/draw/quad_renderer.h"
#include "engine/object/component.h"
