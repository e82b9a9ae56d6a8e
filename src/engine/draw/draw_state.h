// Readies the graphics card for what cameras draw: the view, a material's pass, an object's own values. Then it draws
// shapes with that.
#pragma once

#include "engine/draw/graphics_card.h"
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
  static void Forget();         // what it knows of a former context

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

  struct Readied {
    const Shader* Source = nullptr;
    const ShaderProgram* Program = nullptr;
    int Pass = 0;
    bool IgnoresDepth = false;
    const Texture* Textures[GraphicsCard::kUnits] = {};
  };
  static const Readied& LastReadied();                   // good until its draw is over
  static inline void (*OnDraw)(bool ofQuads) = nullptr;  // called then, if somebody watches

 private:
  static void GiveValues(const ShaderProgram& program, const Material& material, const Shader& shader);
};
