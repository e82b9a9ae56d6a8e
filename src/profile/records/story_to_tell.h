// The scene with which the crews' story goes on. It stays until he has seen it to its end, also when the game is closed
// before that.
#pragma once

#include "engine/base/reflect.h"

ENUM(StoryScene, None, RaceWon, NewTier, RematchSettled, LastPicture)

struct StoryToTell {
  StoryScene Scene = StoryScene::None;
  int Race = 0;  // the event that has led to it

  void VisitFields(FieldVisitor& fields) { fields("stsc", Scene)("strc", Race); }
};
