// Whether the device's quality is at least this.
#pragma once

#include "engine/draw/shading/shader.h"
#include "platform/car_quality_settings.h"

inline bool IsDetailAllowed(EnvShaderLOD least) {
  return Shader::GlobalDetailCeiling() >= static_cast<int>(least);
}
