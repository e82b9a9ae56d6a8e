// A UI without a game around it: the camera, the fingers and the screen stack, and templates that a test writes itself.
#pragma once

#include <gtest/gtest.h>

#include "engine/app/app.h"
#include "engine/base/file.h"
#include "engine/draw/camera.h"
#include "engine/object/content.h"
#include "support/test_game.h"
#include "ui/cameras/gui_camera.h"
#include "ui/input/gesture_event_system.h"
#include "ui/input/touch_manager.h"
#include "ui/stack/vexa_screen_manager.h"

class UiFixture : public testing::Test {
 protected:
  UiFixture() {
    Content::SetFolder(DataFolder() + "/content");
    auto* camera = new SceneObject("GUICamera");
    camera->SetLocalPosition(0, 0, -10);
    camera->Add<Camera>();
    camera->Add<GUICamera>();
    auto* touches = new SceneObject("Touches");
    touches->Add<TouchManager>();
    touches->Add<GestureEventSystem>();
    mScreens = (new SceneObject("Screens"))->Add<VexaScreenManager>();
  }
  void WriteTemplate(const std::string& path, const std::string& text) {
    ASSERT_TRUE(WriteFile(Content::Folder() + "/templates/" + path + ".json", text));
  }

  TestGame mGame;
  VexaScreenManager* mScreens;
};
