// Which screen of the frontend. Their names stand by topic in screens/, so that a new one costs few files a
// compilation. The template of a screen is "Screens/" + its name there + "Screen".
#pragma once

#include "engine/base/reflect.h"

enum class ScreenKey : int {};
const EnumInfo& InfoOf(ScreenKey);

// Declares the names of a topic's table: SCREEN(name, number). Numbers may be in older players' records: give a new
// screen the next one that is free.
#define SCREEN_NAME(name, number) constexpr ScreenKey name{number};
#define SCREEN_NAMES(TABLE) \
  namespace ScreenID {      \
  TABLE(SCREEN_NAME)        \
  }
