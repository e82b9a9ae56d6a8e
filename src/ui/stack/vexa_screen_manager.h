// The game's screen stack: knows the templates, and puts the background that a screen asks for behind it.
#pragma once

#include "core/singleton.h"
#include "engine/draw/shading/material.h"
#include "ui/backgrounds/background_type.h"
#include "ui/stack/screen_manager.h"
#include "ui/stack/screens/system_screens.h"

class MenuGradientBackground;
class Sprite;
class TemplatePlaceholder;
class TiledBackground;
class VexaScreen;

class VexaScreenManager : public LastMade<VexaScreenManager, ScreenManager> {
 public:
  // The live screen if it is of this class; otherwise null, also while there is no stack.
  template <class Screen>
  static Screen* Live() {
    return IfThere() ? dynamic_cast<Screen*>(Instance()->ActiveScreen()) : nullptr;
  }
  // The debug menu has opened the live screen only to be looked at.
  static bool IsPreview() { return Instance()->IsScreenOnStack(ScreenID::FancyDebug); }

  void PopToOrPushScreen(ScreenKey id) { IsScreenOnStack(id) ? PopToScreen(id) : PushScreen(id); }
  void PopToWorkshop();     // or home, while he has none
  void LeaveForWorkshop();  // which takes the place of this screen, unless it is on the stack already

  // On top of the workshop, when the player comes back from the next race.
  static inline ScreenKey ScreenToPushWhenInFrontend = ScreenID::Invalid;

  VexaScreen* ActiveVexaScreen() const;
  // Of the live screen's carousels while they are fully shown; the sum, or the biggest only.
  float GetHeightOfCurrentScreensUI(bool biggestOnly) const;
  void SetupBackground(BackgroundType type, const Asset<Material>& tiledMaterial, float splitFromRight,
                       const Asset<Material>& tiledMaterialRight);
  const Ref<TiledBackground>& GetTiledBackground() const { return TiledBackgroundSprites; }

 protected:
  Asset<Template> GetScreenTemplate(ScreenKey id) override;
  void SetupCurrentScreen(bool alreadyOnStack) override;

 private:
  Ref<MenuGradientBackground> CheckerGradientBackground;
  Ref<TiledBackground> TiledBackgroundSprites;
  Ref<Sprite> BlackBackground;
  Ref<TemplatePlaceholder> SmokeBackgroundPlaceholder;

  FIELDS(ScreenManager, CheckerGradientBackground, TiledBackgroundSprites, BlackBackground,
         SmokeBackgroundPlaceholder)
};
