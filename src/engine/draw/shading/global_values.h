// Values and features for all shaders; a material's own come first.
#pragma once

#include <cstdint>
#include <memory>

#include "engine/draw/pictures/texture.h"
#include "engine/draw/shading/shader.h"

struct GlobalValue {
  bool IsSet = false, IsOn = false;
  Vector4 Vector{0};
  Asset<Texture> Picture;
  std::shared_ptr<const Matrix4> Matrix;
};

class GlobalValues {
 public:
  static const GlobalValue* Find(ShaderName name);  // null when it was never set
  static GlobalValue& Change(ShaderName name);
  static uint64_t Version() { return sVersion; }  // goes up with every change

 private:
  static inline uint64_t sVersion = 1;
};
