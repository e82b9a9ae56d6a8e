// What a shader keeps of its file, and the programs that were needed so far.
#pragma once

#include <memory>
#include <unordered_map>

#include "engine/draw/shading/shader_program.h"

struct ShaderCode {
  // Null when it can't be compiled, which is reported once.
  const ShaderProgram* Find(size_t pass, int detail, uint32_t features);
  void Report(const std::vector<ShaderSource::Fault>& faults);

  ShaderSource Source;
  std::vector<std::string> Faults;
  std::unordered_map<uint64_t, std::unique_ptr<ShaderProgram>> Programs;
};
