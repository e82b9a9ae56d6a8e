// Draws what its layers hold, as seen from its object looking along +z. Fields count from the next drawing
// on.
//
// Places on the screen are in the game's pixels, from the lower left corner: 720 from bottom to top, whatever
// the window. With a target of its own they are that target's pixels.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/colour.h"
#include "engine/draw/render_target.h"
#include "engine/object/component.h"

class Renderer;
class Shader;
struct ViewValues;

ENUM(ClearMode, Colour, Depth, Nothing)

class Camera : public Component {
 public:
  static Camera* Main();              // the first active one on an object tagged "MainCamera"
  static Camera* Drawing();           // the one that draws at this moment, or null
  static std::vector<Camera*> All();  // the active ones, in the order in which they draw

  bool Orthographic = false;
  float Size = 1.8f;       // orthographic: half the height that it sees, in units
  float FieldOfView = 60;  // from bottom to top, in degrees
  float Near = 0.3f, Far = 1000;
  float Depth = 0;  // lower ones draw first
  ClearMode Clear = ClearMode::Colour;
  Colour Background = Colours::Black;
  std::vector<std::string> Layers{"Everything"};  // those that it sees; none at all when empty
  Rect View{0, 0, 1, 1};                          // its part of the window or target, from 0 to 1
  Asset<RenderTarget> Target;                     // the window when empty

  bool SeesLayer(int layer) const;

  // Draws now: what a camera that is switched off is there for.
  void Draw();
  // With another shader for everything. With a tag, only what has the tag, with a pass of the same tag value.
  void Draw(const Asset<Shader>& replacement, std::string_view tag = {});

  // Just before it draws, after which nothing may move; and when it has drawn, while its target and matrices
  // still hold, for drawing on top at once.
  Event<Camera&> BeforeDraw, AfterDraw;

  // ---- Matrices, which may be replaced, and follow the fields again when reset with none.
  Matrix4 ViewMatrix() const;  // from the world to the camera's space: x right, y up, z away
  Matrix4 ProjectionMatrix() const;
  void SetViewMatrix(std::optional<Matrix4> matrix) { mView = matrix; }
  void SetProjectionMatrix(std::optional<Matrix4> matrix) { mProjection = matrix; }
  // Its projection with the near plane turned into this one, given in the camera's space: for mirrors.
  Matrix4 ObliqueProjection(Vector4 plane) const;
  void SetMirrored(bool mirrored) { mMirrored = mirrored; }  // when its matrices turn triangles inside out

  // ---- Between the world and the screen. z is the distance in front of the camera.
  Rect PixelArea() const;  // its part of the screen
  float Aspect() const;
  Vector3 WorldToScreen(Vector3 point) const;
  Vector3 ScreenToWorld(Vector3 point) const;
  Vector3 WorldToView(Vector3 point) const;  // 0 to 1 across its part of the screen
  Vector3 ViewToWorld(Vector3 point) const;
  Ray ScreenRay(Vector2 point) const;  // starts at the near plane
  // Whether it would draw this, but for the renderer's own switches.
  bool Sees(const Renderer& renderer) const;

 private:
  template <class T, auto VisitFields, auto... Hooks>
  friend struct ComponentClass;
  struct Buffers;
  Camera();
  ~Camera() override;
  void ActivityChanged() override;
  ViewValues MakeView(int width, int height) const;

  std::optional<Matrix4> mView, mProjection;
  bool mMirrored = false;
  std::unique_ptr<Buffers> mBuffers;

  FIELDS(Component, Orthographic, Size, FieldOfView, Near, Far, Depth, Clear, Background, Layers, View,
         Target)
};
