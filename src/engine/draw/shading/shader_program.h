// One pass of a shader, compiled for a level of detail and a choice of features, with the places of its
// values.
#pragma once

#include <string>
#include <vector>

#include "engine/draw/shading/shader_source.h"

class ShaderProgram {
 public:
  struct Value {
    ShaderName Name;
    int Place;
    unsigned Type;      // OpenGL's
    int Unit = -1;      // of a texture
    ShaderName Of{""};  // for _MainTex_Place: _MainTex
    bool PlacesTexture = false;
  };

  // `features` has a bit for each of the source's. Mistakes of the code are added to `faults`.
  ShaderProgram(const ShaderSource& source, size_t pass, int detail, uint32_t features,
                std::vector<ShaderSource::Fault>& faults);
  ~ShaderProgram();
  ShaderProgram(const ShaderProgram&) = delete;
  ShaderProgram& operator=(const ShaderProgram&) = delete;

  static int CountCompiled();  // since the start

  bool Works() const { return mHandle != 0; }
  unsigned Handle() const { return mHandle; }
  const std::vector<Value>& Values() const { return mValues; }
  const std::vector<ShaderName>& Features() const { return mFeatures; }          // that are on
  const std::vector<ShaderName>& TextureNames() const { return mTextureNames; }  // by their units

  // Places of what differs for each object; -1 when the code doesn't read it.
  int WorldMatrix = -1, ObjectTint = -1, LightmapTexture = -1, LightmapPlace = -1, LightPlaces = -1,
      LightColours = -1, LightDirections = -1;
  int LightmapUnit = -1;
  Vector4 ClockRead{0};  // 1 for each of the clock's times that its code reads
  // The state of a material, and of the values for all shaders, that it was last given.
  mutable uint64_t MaterialVersion = 0, GlobalVersion = 0;

 private:
  void FindValues(const ShaderSource& source);

  unsigned mHandle = 0;
  std::vector<Value> mValues;
  std::vector<ShaderName> mFeatures, mTextureNames;
};
