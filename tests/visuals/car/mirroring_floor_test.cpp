/*
 * An image of a car in the road is shown while a mirroring floor is active in the scene and hidden
 * otherwise, and it takes the texture that the car's shell has at that moment.
 */
#include "visuals/car/mirroring_floor.h"

#include <gtest/gtest.h>

#include "engine/draw/mesh_renderer.h"
#include "engine/object/frame.h"

namespace {

TEST(MirroredInFloor, ShowsTheCarsPresentPaintOnlyWhereThereIsSuchAFloor) {
  auto* car = new SceneObject("Car");
  auto* shell = (new SceneObject("BodyShell", car))->Add<MeshRenderer>();
  shell->Materials = {std::make_shared<Material>(Shader::Plain())};
  auto* image = (new SceneObject("ImageInRoad", car))->Add<MeshRenderer>();
  // Held here so that the end can tell the handed-in material from the one the image wears.
  const Asset<Material> shared = std::make_shared<Material>(Shader::Plain());
  image->Materials = {shared};
  image->Owner()->Add<MirroredInFloor>();

  Frame::Run(0.02);
  EXPECT_FALSE(image->IsShown());

  auto* floor = new SceneObject("Floor");
  floor->Add<MirroringFloor>();
  const Asset<Texture> red = std::make_shared<Texture>(Image(2, 2, Colours::Red));
  shell->OwnMaterial()->SetMainTexture(red);
  Frame::Run(0.02);
  EXPECT_TRUE(image->IsShown());
  EXPECT_EQ(image->SharedMaterial()->MainTexture(), red);
  EXPECT_NE(shared->MainTexture(), red) << "other cars keep theirs";

  floor->SetActive(false);
  Frame::Run(0.02);
  EXPECT_FALSE(image->IsShown());
}

}  // namespace
