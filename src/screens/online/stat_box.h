// The tiles and the list in which a player's profile shows his figures.
//
// STAND-IN: they remember what they were told, and show nothing.
#pragma once

#include "engine/object/component.h"

class StatBox : public Component {
 public:
  CLASS_ENUM(StatType, Empty = 11)

  void SetStat(StatType type) { Type = type; }

  StatType Type = StatType::Empty;
};

class StatList : public Component {
 public:
  void SetTitle(const std::string& /*title*/) {}
  void SetEntryCount(int /*count*/) {}
  void SetEntry(int /*index*/, const std::string& /*left*/, const std::string& /*right*/) {}
  float CentreVertically(float /*y*/) { return 0; }  // answers its height
};
