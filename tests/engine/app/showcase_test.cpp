#include "engine/app/showcase.h"

#include <gtest/gtest.h>

#include "engine/base/file.h"
#include "engine/draw/animation.h"
#include "engine/kit/sprite.h"
#include "engine/object/content.h"
#include "engine/object/world.h"
#include "support/test_game.h"

TEST(Showcase, ShowsAClipOnWhatItMoves) {
  TestGame game;
  Content::SetFolder(DataFolder() + "/content");
  const auto write = [](const std::string& path, const std::string& text) {
    ASSERT_TRUE(WriteFile(Content::Folder() + path, text));
  };
  write("/templates/Showcase.json", "{}");
  write("/templates/Signs/Arrow.json", R"({ "children": [ { "name": "Tip", "active": false, "components": [
    { "Sprite": { "Picture": "Signs/Gone" } }, { "Animation": { "Clips": ["Signs/Turn"] } } ] } ] })");
  write("/clips/Signs/Turn.json", R"({ "Tracks": [ { "Field": "position.x", "Keys": [[0, 1], [1, 2]] } ] })");

  Showcase::Show("Signs/Turn");
  game.Step(100);
  const SceneObject* tip = World::Find("Tip");
  ASSERT_TRUE(tip);
  EXPECT_TRUE(tip->Get<Animation>()->IsPlaying()) << "again and again";
  EXPECT_GT(tip->LocalPosition().x, 1);
  EXPECT_EQ(tip->Get<Sprite>()->Picture, Texture::Missing()) << "a missing picture shows";
  EXPECT_THROW(Showcase::Show("Signs/Nothing"), std::runtime_error);
}
