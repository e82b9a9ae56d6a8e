// For tests that look at pictures: a hidden window, and short ways to put something in front of its camera.
#pragma once

#include <epoxy/gl.h>
#include <gmock/gmock.h>

#include "engine/app/window.h"
#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/object/frame.h"
#include "engine/object/world.h"

class Drawing : public testing::Test {
 protected:
  static constexpr int kWidth = 320, kHeight = 180;

  Drawing() {
    Draw::Start();
    // One unit is 10 pixels; the middle of the picture is the origin.
    Eye = (new SceneObject("Camera"))->Add<Camera>();
    Eye->Owner()->SetPosition({0, 0, -10});
    Eye->Owner()->SetTag("MainCamera");
    Eye->Orthographic = true;
    Eye->Size = 9;
    Eye->Near = 0;
    Eye->Far = 100;
  }
  ~Drawing() override {
    EXPECT_EQ(glGetError(), static_cast<GLenum>(GL_NO_ERROR));
    World::Clear();
    Draw::Stop();
  }

  static Image DrawFrame() {
    Frame::Run(1.0 / 60);
    return Draw::Capture();
  }
  // The picture's colour at a place in the world.
  Colour SeenAt(const Image& picture, Vector3 place) const {
    const Vector3 seen = Eye->WorldToView(place);
    return picture.At(static_cast<int>(seen.x * static_cast<float>(picture.Width)),
                      static_cast<int>(seen.y * static_cast<float>(picture.Height)));
  }

  static Asset<Material> Plain(Colour colour) {
    auto material = std::make_shared<Material>(Shader::Plain());
    material->SetColour("_Color", colour);
    return material;
  }
  // A square in one colour, two units wide.
  static MeshRenderer* AddSquare(Vector3 place, Asset<Material> material) {
    auto* object = new SceneObject("Square");
    object->SetPosition(place);
    object->SetLocalScale(2);
    auto* renderer = object->Add<MeshRenderer>();
    renderer->Shape = Mesh::UnitQuad();
    renderer->Materials = {std::move(material)};
    return renderer;
  }
  static MeshRenderer* AddSquare(Vector3 place, Colour colour) { return AddSquare(place, Plain(colour)); }

  Camera* Eye;

 private:
  const Window mWindow{Window::Kind::Hidden, kWidth, kHeight};
};

// Colours that differ by rounding only.
inline testing::AssertionResult Same(Colour seen, Colour wanted, float allowed = 0.02f) {
  const Colour off = seen - wanted;
  if (std::max({std::abs(off.R), std::abs(off.G), std::abs(off.B)}) <= allowed)
    return testing::AssertionSuccess();
  return testing::AssertionFailure() << "saw (" << seen.R << ", " << seen.G << ", " << seen.B << "), wanted ("
                                     << wanted.R << ", " << wanted.G << ", " << wanted.B << ")";
}
