// How a surface is drawn: one file with all its passes, content/shaders/Vexa/CarBody.glsl for "Vexa/CarBody".
//
//   @queue Transparent          Background, Opaque, Cutout, Transparent or Overlay; "Transparent+10" is later
//   @tag Reflection Car         for drawing with a replaced shader
//   @detail 600 400             levels of detail; code asks with #if DETAIL >= 600
//   @feature TINT FADE          compiled when a material, or everything, switches them on: #if TINT
//                               The parameters right below it, up to a blank line, are its own: a material that
//                               is given a value for one switches the feature on.
//   @texture _MainTex white     parameters and defaults: float, vector, colour, matrix, texture, cubemap.
//   @colour _Tint 1 1 1 1       Textures start white, black, grey or as a flat "normal".
//   @float _Power 2             Place(uv, _MainTex_Place) gives a texture's own place to an uv.
//
//   passed vec2 Uv;             from the vertices to the fragments
//
//   @pass Body                  a pass: its states, then its code up to the next pass
//   @blend alpha                off, alpha, add, multiply, premultiplied or screen
//   @depth test write           either, both, "off", or "always write"
//   @cull back                  back, front or off
//   @offset -1                  nearer, for what lies flat on something else
//   @from 600                   drawn only at this detail and finer
//   @vertex
//   void main() { Uv = VertexUv; gl_Position = ToScreen(ToWorld(VertexPosition)); }
//   @fragment
//   void main() { Output = texture(_MainTex, Uv) * _Tint; }
//
// Code before the first pass belongs to every pass, code before @vertex to both halves of its pass. `@include
// Common/Fog` takes in another file. What code finds there without a declaration is listed in
// shader_program.cpp. A faulty shader is reported with file, line and fault, and a plain one draws in its
// place.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/maths.h"
#include "engine/object/asset.h"

class Texture;
struct ShaderCode;

// The name of a shader's parameter or a feature, as a number that is quick to compare. Made from any text;
// keep a static one where thousands are set in a frame.
class ShaderName {
 public:
  ShaderName(const char* name) : ShaderName(std::string_view(name)) {}
  ShaderName(const std::string& name) : ShaderName(std::string_view(name)) {}
  ShaderName(std::string_view name);
  const std::string& Text() const;
  int Number() const { return mNumber; }
  bool operator==(const ShaderName&) const = default;

 private:
  int mNumber;
};

enum class ParameterKind { Float, Vector, Colour, Matrix, Texture, Cubemap };

struct ShaderParameter {
  ShaderName Name;
  ParameterKind Kind;
  Vector4 Default{0};
  Asset<Texture> DefaultTexture;
  std::vector<ShaderName> Features;  // that a value for it switches on
};

// Where a draw stands in the order of its camera. Higher is later; from Transparent on, far comes before
// near.
namespace DrawQueue {
inline constexpr int Background = 1000, Opaque = 2000, Cutout = 2450, Transparent = 3000, Overlay = 4000;
}

class Shader : public Resource {
 public:
  ~Shader() override;
  static Asset<Shader> Load(std::string_view path) { return Assets::Load<Shader>(path); }
  // From text; mistakes name `path`. Never none: a faulty one draws plainly.
  static Asset<Shader> Compile(std::string path, std::string_view source);
  static const Asset<Shader>& Plain();  // the stand-in

  const std::string& Name() const { return mName; }  // its path
  uint32_t Number() const { return mNumber; }        // by which shaders are told apart quickly
  int Queue() const { return mQueue; }
  std::string_view Tag(std::string_view name) const;  // empty when it has none
  const std::vector<ShaderParameter>& Parameters() const;
  const ShaderParameter* Find(ShaderName name) const;
  static bool AnyKnows(ShaderName parameter);  // of all shaders, loaded or not
  int PassCount() const;
  int FindPass(std::string_view name) const;       // -1 when there is none
  const std::vector<std::string>& Faults() const;  // found so far: "shaders/Road.glsl:12: ..."

  // The finest level at or below both ceilings is drawn; the coarsest when all are above.
  int Detail() const;
  int DetailCeiling() const { return mDetailCeiling; }
  void SetDetailCeiling(int ceiling) { mDetailCeiling = ceiling; }
  static int GlobalDetailCeiling();
  static void SetGlobalDetailCeiling(int ceiling);

  // Compiles all that the file can become, each feature by itself and all together, to find its faults.
  const std::vector<std::string>& CompileAll();

 private:
  friend class DrawState;
  Shader();

  std::string mName;
  int mQueue = DrawQueue::Opaque, mDetailCeiling = 0x7fffffff;
  uint32_t mNumber;
  std::unique_ptr<ShaderCode> mCode;
};
