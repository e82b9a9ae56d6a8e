// A line of the HUD that speaks about gear changes. The clips of the Animation on its object move it and fade its text.
#pragma once

#include "cars/physics/gear_change_logic.h"
#include "engine/object/component.h"
#include "race_scene/hud/messages/race_hud_message_color.h"

class Sprite;
class TextSprite;

class RaceMessageArea : public Component {
 public:
  void Reset(bool showsCoaching);  // of the two areas, one says when to shift
  void ResetText();
  virtual void HookupGearEvents(GearChangeLogic& logic);  // once, however often it is called
  const std::string& Text() const;

 protected:
  using eName = RaceHUDMessageColor::eName;

  void OnLateFrame() override;
  virtual void OnRegion(RPMRegion region, bool isRacing) = 0;
  // Says to get ready, to shift, or that it is late. False for a region of which there is nothing to say.
  bool Coach(RPMRegion region, std::string_view clipIn, std::string_view clipOut);
  void Show(std::string_view textId, eName colour, std::string_view clip);
  static Colour PlainColour(eName name);

 private:
  Ref<TextSprite> gearMessageText;
  Ref<Sprite> Plate;  // behind the text
  float PlateMargin = 0.5f;
  eName ColorMessageGetReady = eName::White, ColorMessageShiftNow = eName::Green,
        ColorMessageLate = eName::Red;

  bool mShowsCoaching = false;

  FIELDS(Component, gearMessageText, Plate, PlateMargin, ColorMessageGetReady, ColorMessageShiftNow,
         ColorMessageLate)
};

// Just above the gear lights.
class RaceBottomMessaging : public RaceMessageArea {
 public:
  void HookupGearEvents(GearChangeLogic& logic) override;

 private:
  void OnGearUp(GearChangeRating) { ResetText(); }
  void OnRegion(RPMRegion region, bool isRacing) override;
};
