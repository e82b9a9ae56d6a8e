/*
 * Checks helpers that act on scene objects: playing or holding an animation clip, turning a mesh
 * inside out and fading a renderer. The first two show their effect after Frame::Run, the fade at
 * once.
 */
#include <gtest/gtest.h>

#include "core/scene/animation_utils.h"
#include "core/scene/ui_helpers.h"
#include "core/spare/c_normal_flip.h"
#include "engine/draw/clips/animation.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/kit/sprite.h"
#include "engine/object/frame.h"

namespace {

TEST(AnimationUtils, RestsOnTheFirstAndTheLastFrame) {
  auto* object = new SceneObject("Coin");
  auto* animation = object->Add<Animation>();
  // x goes from 1 to 5 in two seconds, so one second of play ends at 3.
  animation->AddClip(
      Clip::Read(R"({ "Tracks": [ { "Field": "position.x", "Keys": [[0, 1], [2, 5]] } ] })", {}), "Move");
  const auto xAfterASecond = [&] {
    for (int i = 0; i < 10; ++i) Frame::Run(0.1);
    return object->LocalPosition().x;
  };
  AnimationUtils::PlayLastFrame(animation, "Move");
  EXPECT_FLOAT_EQ(xAfterASecond(), 5);
  // Resting on the last frame keeps the clip enabled; a clip that had ended would let go of the
  // object.
  EXPECT_TRUE(animation->Find("Move")->Enabled);
  AnimationUtils::PlayFirstFrame(animation, "Move");
  EXPECT_FLOAT_EQ(xAfterASecond(), 1);
  AnimationUtils::PlayAnim(animation, "Move");
  EXPECT_NEAR(xAfterASecond(), 3, 0.01f);
}

TEST(NormalFlip, TurnsItsOwnMeshInsideOut) {
  auto* object = new SceneObject("Room");
  auto* renderer = object->Add<MeshRenderer>();
  MeshData quad;
  quad.Positions.resize(4);
  quad.Parts = {{0, 1, 2, 2, 3, 0}};
  const auto shared = std::make_shared<Mesh>(quad);
  renderer->Shape = shared;
  object->Add<cNormalFlip>();
  Frame::Run(0.01);
  // The last two corners of each triangle change places, which reverses its winding. The renderer
  // gets a mesh of its own, so others that use the shared one aren't turned.
  EXPECT_EQ(renderer->Shape->Data().Parts[0], (std::vector<uint32_t>{0, 2, 1, 2, 0, 3}));
  EXPECT_EQ(shared->Data().Parts[0], quad.Parts[0]);
}

TEST(UIHelpers, FadesTheRendererOfAnObject) {
  auto* object = new SceneObject("Icon");
  auto* sprite = object->Add<Sprite>();
  // The tint has three different channels, so a fade that touched more than alpha would show.
  sprite->OwnMaterial()->SetColour("_Tint", {0.5f, 0.25f, 1});
  UIHelpers::SetAlpha(sprite, 0.5f);
  EXPECT_EQ(sprite->SharedMaterial()->GetColour("_Tint"), Colour(0.5f, 0.25f, 1, 0.5f));
  UIHelpers::SetAlpha((new SceneObject("Empty"))->Add<cNormalFlip>(), 0.5f);  // there is nothing to fade
}

}  // namespace
