// A shader file, taken apart into its parameters, passes and states.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/draw/shading/shader.h"

enum class Blend { Off, Alpha, Add, Multiply, Premultiplied, Screen };
enum class Cull { Off, Back, Front };

struct PassState {
  Blend Blending = Blend::Off;
  Cull Culling = Cull::Back;
  bool DepthTest = true, DepthWrite = true;
  float Offset = 0;

  bool operator==(const PassState&) const = default;
};

struct ShaderSource {
  struct Pass {
    std::string Name;
    PassState State;
    int FromDetail = 0;
    std::string Both, Vertex, Fragment;
  };
  static constexpr int kLinesInFile = 100000;
  struct Fault {
    int File = 0, Line = 0;
    std::string Text;
  };

  // Takes the text apart. Code is marked with the lines from which it came; their numbers begin with the
  // file's, since drivers mix up files that are named separately.
  static ShaderSource Read(const std::string& path, std::string_view text);
  std::string Describe(const Fault& fault) const;  // "shaders/Road.glsl:12: ..."

  std::vector<std::string> Files;  // its own, then those that it takes in
  int Queue = DrawQueue::Opaque;
  std::vector<ShaderParameter> Parameters;
  std::vector<std::pair<std::string, std::string>> Tags;
  std::vector<int> Details;  // the finest first
  std::vector<ShaderName> Features;
  std::string Common;
  std::vector<Pass> Passes;
  std::vector<Fault> Faults;
};
