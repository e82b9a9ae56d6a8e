// A tile with a figure, its name and its sign, as a racer's card has them.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"

class PlayerInfo;
class Sprite;
class TextSprite;

class StatBox : public Component {
 public:
  CLASS_ENUM(StatType, WorldRank, Onlinewinlossratio, MultiplayerRP, HalfMileBestTime, QuarterMileBestTime,
             TotalDistance, TotalTime, Level, TotalCashEver, TotalGoldEver, Numberofcarsowned, Empty)

  static constexpr float kMetresInMile = 1609.344f;

  static bool MayShow(StatType type, const PlayerInfo& card);
  void SetStat(StatType type, const PlayerInfo& card, const Colour& colour);
  void SetValue(const std::string& text);  // in other words than its own
  // Any other figure. The sign is a template's name, and answered as it was built.
  Ref<SceneObject> Show(const std::string& name, const std::string& value, const char* sign,
                        const Colour& colour);

  StatType Stat = StatType::Empty;

 private:
  Ref<TextSprite> HeaderText, ValueText;
  Ref<SceneObject> Icon;
  std::vector<Ref<Sprite>> StatBoxBgComponents;  // they take the card's colour

  FIELDS(Component, HeaderText, ValueText, Icon, StatBoxBgComponents)
};
