/*
 * Drives Showcase::Show through the frame loop: a clip's name leads to an object from a template
 * that lists this clip, and a template's name to the template itself. Both cases first lay out a
 * small content folder, since Show and the frames after it read from there. The second one also
 * saves sources while the builder works, and polls until a frame shows the last of them.
 */
#include "engine/app/showcase.h"

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/base/file.h"
#include "engine/draw/clips/animation.h"
#include "engine/kit/sprite.h"
#include "engine/object/content.h"
#include "engine/object/frame.h"
#include "engine/object/world.h"
#include "support/test_game.h"

TEST(Showcase, ShowsAClipOnWhatItMoves) {
  TestGame game;
  const LogCapture log;  // of all else that this small tree lacks
  Content::SetFolder(DataFolder() + "/content");
  const auto write = [](const std::string& path, const std::string& text) {
    ASSERT_TRUE(WriteFile(Content::Folder() + path, text));
  };
  write("/templates/Showcase.json", "{}");
  // Tip starts inactive and its picture does not exist; the clip must play on it all the same.
  write("/templates/Signs/Arrow.json", R"({ "children": [ { "name": "Tip", "active": false, "components": [
    { "Sprite": { "Picture": "Signs/Gone" } }, { "Animation": { "Clips": ["Signs/Turn"] } } ] } ] })");
  write("/clips/Signs/Turn.json", R"({ "Tracks": [ { "Field": "position.x", "Keys": [[0, 1], [1, 2]] } ] })");

  Showcase::Show("Signs/Turn");
  game.Step(100);
  const Ref<SceneObject> tip = World::Find("Tip");
  ASSERT_TRUE(tip);
  EXPECT_TRUE(tip->Get<Animation>()->IsPlaying()) << "again and again";
  // Key 0 holds 1 and key 1 holds 2, so more than 1 means that time has moved the clip on.
  EXPECT_GT(tip->LocalPosition().x, 1);
  EXPECT_EQ(tip->Get<Sprite>()->Picture, Texture::Missing()) << "a missing picture shows";
  EXPECT_THROW(Showcase::Show("Signs/Nothing"), std::runtime_error);
}

// The real builder works on a tree of its own here.
TEST(Showcase, ShowsAlsoWhatWasSavedDuringABuild) {
  const std::string tree = testing::TempDir() + "showcase_test_" + std::to_string(getpid());
  Content::SetFolder(tree + "/build/content");
  const auto save = [&](const std::string& child) {
    std::this_thread::sleep_for(std::chrono::milliseconds(20));  // so that the files' times differ
    const std::string text = R"({ "children": [ { "name": ")" + child + R"(" } ] })";
    ASSERT_TRUE(WriteFile(tree + "/content/templates/Sign.json", text));
  };
  // However busy the machine is. One that never comes ends with the test's time.
  const auto waitFor = [](const std::function<bool()>& condition) {
    while (!condition()) std::this_thread::sleep_for(std::chrono::milliseconds(20));
  };
  const auto isShown = [](const char* child) {
    Frame::Run(0.01);
    return World::Find(child) != nullptr;
  };
  save("First");
  ASSERT_TRUE(WriteFile(tree + "/content/templates/Showcase.json", "{}"));
  // The built copies start as empty objects, so a later "Second" in them can only come from the
  // builder.
  for (const char* name : {"Sign", "Showcase"})
    ASSERT_TRUE(WriteFile(Content::Folder() + "/templates/" + name + ".json", "{}"));
  ASSERT_TRUE(MakeFolder(Content::Folder() + "/.kept"));  // or the builder takes it for somebody else's

  Showcase::Show("Sign");
  save("Second");
  const std::string built = Content::Folder() + "/templates/Sign.json";
  // This reads the file and runs no frame, so Third is saved before a frame can take up the build
  // of Second.
  waitFor([&] { return ReadFile(built).value_or("").find("Second") != std::string::npos; });
  save("Third");
  waitFor([&] { return isShown("Third"); });
  std::filesystem::remove_all(tree);
}
