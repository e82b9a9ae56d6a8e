/*
 * Opens the show scene, runs a few frames and checks that three differently painted cars stand
 * there with a running engine sound, and that the camera glides from one view to the next.
 */
#include "debug/car_show.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/draw/camera.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/object/frame.h"
#include "engine/object/scenes.h"
#include "engine/object/world.h"
#include "engine/sound/sound.h"

namespace {

TEST(CarShow, TheStartSceneShowsPaintedCarsWithTheirEnginesRunning) {
  const LogCapture log;
  Scenes::Open("CarShow");
  for (int i = 0; i < 3; ++i) Frame::Run(0.1);
  for (const LogCapture::Line& line : log.Lines()) EXPECT_NE(line.Level, LogLevel::Error) << line.Text;

  const Ref<CarShow> show = World::FindFirst<CarShow>();
  ASSERT_TRUE(show);
  ASSERT_EQ(show->Owner()->Children().size(), 3u);
  std::set<const Texture*> paints;
  // Children and Cars are read with the same index, so the scene must keep both in the same order.
  for (size_t i = 0; i < 3; ++i) {
    SceneObject* car = show->Owner()->Children()[i];
    EXPECT_EQ(Sound::CountPlaying(show->Cars[i].Engine, car), 1);
    const Ref<SceneObject> shell = car->Child("Body/BodyShell");
    ASSERT_TRUE(shell);
    // The set holds addresses of textures, so two cars sharing one would leave fewer than three
    // entries.
    paints.insert(shell->Get<MeshRenderer>()->SharedMaterial()->MainTexture().Get());
    EXPECT_GT(shell->Get<MeshRenderer>()->WorldBounds().Size().z, 3.0f);
  }
  EXPECT_EQ(paints.size(), 3u);

  // The camera glides, and looks at the next thing when its time is over.
  const Vector3 place = Camera::Main()->Owner()->Position();
  Frame::Run(0.3);
  const float moved = glm::distance(Camera::Main()->Owner()->Position(), place);
  EXPECT_GT(moved, 0);
  EXPECT_LT(moved, 1);
  // 25 frames of 0.3 seconds make 7.5, enough for the camera to turn to its next subject.
  for (int i = 0; i < 25; ++i) Frame::Run(0.3);
  EXPECT_GT(glm::distance(Camera::Main()->Owner()->Position(), place), 5);
}

}  // namespace
