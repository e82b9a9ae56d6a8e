// The drawing layer as a whole: the screen, values for all shaders, drawing at once, and work for after the
// drawing.
//
// Without a window all of this may be called. Nothing is drawn then, and pictures that are read back are
// empty.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/current_target.h"
#include "engine/draw/graphics_card.h"
#include "engine/draw/mesh.h"
#include "engine/draw/quad_renderer.h"
#include "engine/draw/shading/global_values.h"
#include "engine/draw/shading/material.h"
#include "engine/object/event.h"

class Draw {
 public:
  // ---- For the owner of the window. A context (OpenGL 3.3 core) is current, and stays so.
  static void Start();
  static void Resize();   // the window has another size
  static void Present();  // puts the finished picture into the window; then its buffers can be swapped
  static void Stop();     // while the context is still current
  static bool IsRunning() { return GraphicsCard::IsRunning(); }
  // While nobody watches, cameras leave out what they would draw on the screen. Other targets get theirs.
  static void SetWatched(bool watched);
  static bool IsWatched();
  struct Card {
    std::string Name, Maker, Version;
  };
  static Card GetCard();  // what draws; empty without a window
  static bool IsInSoftware() { return GraphicsCard::IsInSoftware(); }
  // Edges are smoothed with this many samples; 0 for none.
  static void SetSamples(int samples);
  static int Samples();

  // ---- The picture on the screen
  // All that has been drawn so far.
  static const Asset<RenderTarget>& ScreenTarget() { return CurrentTarget::Screen(); }
  static Image Capture();  // as large as the window shows it

  // Some drivers lose what was drawn into targets while the computer sleeps, though no pixels that a texture was given.
  // Raised between two frames: whoever doesn't draw his target in each frame draws it anew.
  static constinit inline Event<> TargetsLost;

  // ---- Values and features for all shaders; a material's own come first.
  static void SetGlobalFloat(ShaderName name, float value) { SetGlobalVector(name, {value, 0, 0, 0}); }
  static void SetGlobalVector(ShaderName name, Vector4 value) { GlobalValues::Change(name).Vector = value; }
  static void SetGlobalColour(ShaderName name, Colour value) { SetGlobalVector(name, value.ToVector()); }
  static void SetGlobalMatrix(ShaderName name, const Matrix4& value);
  static void SetGlobalTexture(ShaderName name, Asset<Texture> texture) {
    GlobalValues::Change(name).Picture = std::move(texture);
  }
  static Vector4 GlobalVector(ShaderName name);
  static void SetGlobalFeature(ShaderName name, bool on) { GlobalValues::Change(name).IsOn = on; }

  // ---- Drawing at once, into the present target
  static RenderTarget* Target() { return CurrentTarget::Get(); }  // null is the screen
  static void SetTarget(RenderTarget* target) { CurrentTarget::Set(target); }
  static void Clear(Colour colour);
  static void ClearDepth();
  // From the drawing camera, or with matrices of your own: `place` then goes straight to the screen's -1 to
  // 1.
  static void Now(const Mesh& mesh, const Matrix4& place, const Material& material, int pass = 0);
  static void Now(const std::vector<QuadVertex>& quads, const Material& material, int pass = 0);
  static void NowUnprojected(const Mesh& mesh, const Matrix4& place, const Material& material, int pass = 0);
  // Over the whole target, with texture coordinates from 0 to 1.
  static void Full(const Material& material, int pass = 0);
  // Copies, through a material that reads the source as "_MainTex" where one is given. A null target is the
  // screen.
  static void Blit(const Asset<Texture>& source, RenderTarget* target, Material* material = nullptr,
                   int pass = 0);
  // Copies this part, in pixels, between two targets of the same size and sort. In software, many times as fast as
  // drawing it.
  static void CopyPart(const RenderTarget& source, RenderTarget& target, const Rect& part);

  // ---- Work for after the drawing. It runs once, whatever the cameras do, and outlives scenes. An id that
  // already waits is ignored; what is added while the work runs waits for the next frame.
  static void AddWork(std::string id, Callback<> work);
  static bool HasWork(std::string_view id);

  // ---- What the last frame took
  static const DrawCounts& LastFrame();
};
