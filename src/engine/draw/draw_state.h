// What the graphics card is set to, so that nothing is set twice. Everything that talks to it goes through
// here.
#pragma once

#include "engine/draw/draw.h"
#include "engine/draw/mesh.h"
#include "engine/draw/shading/material.h"
#include "engine/draw/shading/shader_source.h"

// What shaders read of the camera; laid out as in their block ViewValues.
struct ViewValues {
  Matrix4 View{1}, Projection{1}, ViewProjection{1};
  Vector4 CameraPlace{0, 0, 0, 1}, CameraForward{0, 0, 1, 1}, TargetSize{1}, Clock{0};
};

// What differs for each object.
struct ObjectValues {
  Matrix4 World{1};
  Colour Tint = Colours::White;
  const Texture* Lightmap = nullptr;
  Vector4 LightmapPlace{1, 1, 0, 0};
  Bounds Area;  // in the world
};

class ShaderProgram;

class DrawState {
 public:
  static DrawCounts& Counts();  // of this frame so far
  static void Forget();         // a new context, or something else has used it

  static void SetView(const ViewValues& view);
  static const ViewValues& View();
  static void SetMirrored(bool mirrored);  // the view turns triangles inside out

  // Readies a pass of a material, or of the shader that replaces its own. False when there is nothing to draw
  // with.
  static bool Use(const Material& material, int pass, const Shader* replacement = nullptr);
  static Material& CopyMaterial();  // that of Draw::Blit
  static void IgnoreDepth();        // for what was readied last
  static void SetObject(const ObjectValues& object);
  static void ReplaceTexture(ShaderName name, const Texture& texture);  // after that, for one draw
  static void DrawPart(const Mesh& mesh, size_t part);
  // Quads from the bound buffer, four vertices each.
  static void DrawQuads(size_t first, size_t count);
  static void BindQuadIndices(size_t quads);  // makes as many as needed, for the bound array

  static constexpr int kUnits = 16, kSpareUnit = kUnits - 1;  // the last is for changing textures
  struct Readied {
    const Shader* Source = nullptr;
    const ShaderProgram* Program = nullptr;
    int Pass = 0;
    bool IgnoresDepth = false;
    const Texture* Textures[kUnits] = {};
  };
  static const Readied& LastReadied();  // good until its draw is over

  static unsigned StoredFormat(PixelFormat format);  // as OpenGL calls it
  static void BindTexture(int unit, unsigned target, unsigned handle);
  static void DeleteTexture(unsigned handle);
  static void Sharpen(unsigned target);  // textures seen at a flat angle, where that costs little
  static void UseProgram(unsigned handle);
  static void BindArray(unsigned handle);

  static void BindBuffer(unsigned handle);
  static void DeleteBuffer(unsigned handle);
  static void RestoreTarget();  // after other buffers were bound: Draw::Target() again
  static void SetArea(int x, int y, int width, int height);  // in pixels of the target
  static const Rect& Area();
  static void Clear(const Colour* colour, bool depth);

  // ---- Values for all shaders
  struct Global {
    bool IsSet = false, IsOn = false;
    Vector4 Vector{0};
    Asset<Texture> Picture;
    std::shared_ptr<const Matrix4> Matrix;
  };
  static const Global* FindGlobal(ShaderName name);  // null when it was never set
  static Global& ChangeGlobal(ShaderName name);

 private:
  static void GiveValues(const ShaderProgram& program, const Material& material, const Shader& shader);
};
