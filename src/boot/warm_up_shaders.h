// Has shaders compiled while the game boots, so that nothing stutters when a car or a race is first seen: one
// in a frame, and only while no logo moves.
#pragma once

#include "engine/draw/shading/shader.h"
#include "engine/object/component.h"

class WarmUpShaders : public Component {
 private:
  void OnStart() override;
  Routine CompileAll();

  std::vector<Asset<Shader>> Shaders;

  FIELDS(Component, Shaders)
};
