/*
 * Checks that settings are read from a file in the data folder, and that changes reach it only
 * when they are saved.
 */
#include "engine/app/settings.h"

#include <gtest/gtest.h>

#include "engine/base/file.h"
#include "engine/base/json.h"
#include "support/test_game.h"

namespace {

TEST(Settings, OutliveTheRunOnceTheyAreSaved) {
  const TestGame game;
  const std::string file = DataFolder() + "/settings.json";
  WriteFile(file, R"({"km_pause":27,"name":"Ann"})");  // as an earlier run left it
  EXPECT_EQ(Settings::GetInt("km_pause"), 27);
  // The stored value is text, so the default is given instead.
  EXPECT_EQ(Settings::GetInt("name", 5), 5);
  EXPECT_EQ(Settings::GetInt("other", 5), 5);

  Settings::Set("km_pause", 112);
  JsonDict stored;
  stored.Read(*ReadFile(file));
  EXPECT_EQ(stored.GetInt("km_pause"), 27);
  EXPECT_TRUE(Settings::Save());
  stored.Read(*ReadFile(file));
  EXPECT_EQ(stored.GetInt("km_pause"), 112);
  // Saving keeps the entries that this run didn't change.
  EXPECT_EQ(stored.GetString("name"), "Ann");
}

}  // namespace
