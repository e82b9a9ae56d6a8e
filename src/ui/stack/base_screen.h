// What every screen is. The screen stack builds it from its template, activates it, and destroys it when another one
// comes; see screen_manager.h.
#pragma once

#include "engine/draw/shading/material.h"
#include "engine/object/component.h"
#include "ui/backgrounds/background_type.h"
#include "ui/stack/screen_key.h"

class BaseScreen : public Component {
 public:
  virtual ScreenKey ID() const = 0;
  std::string Name() const;  // "HOME"

  // ---- Hooks of the screen's own. What every screen needs happens without them.
  // After the screen was built, before any of its first frame hooks. `alreadyOnStack`: it is returned to.
  virtual void OnActivate(bool /*alreadyOnStack*/) {}
  virtual void OnDeactivate() {}  // before it is destroyed

  // What a class that others derive from does in each frame. It comes before their OnFrame, whatever that calls.
  virtual void Update() {}
  void ListenForBackKey();  // once all hooks of the frame have run

  virtual void RequestBackup();  // the player wants to go back
  virtual bool HasBackButton() const { return true; }
  virtual bool IsShow() const { return false; }  // a film or a celebration: what can wait does
  virtual void OnAndroidBackButton();
  static void QuitAppPopup();   // asks before the game ends
  static void OnAndroidQuit();  // ends it

  BackgroundType ScreenBackground = BackgroundType::None;
  Asset<Material> TiledBackgroundMaterial, TiledBackgroundMaterialRight;
  float WorldSpaceSplitFromRight = 0;

 protected:
  // Requests to the screen stack that are made while the screen activates would wait for the next one: this makes them
  // a moment later, still in front of the player's next click.
  void AfterActivation(Callback<> request) { CallAfter(0, std::move(request)); }

  void OnFrame() override {}  // runs once before the screen is first drawn, too
  bool mFirstUpdate = true;   // in that run

  bool isAndroidBackButtonIgnored = false;
  OptionalRef<SceneObject> Center;  // for what the screen places in its middle

 private:
  void OnStart() final;

  FIELDS(Component, isAndroidBackButtonIgnored, Center, ScreenBackground, TiledBackgroundMaterial,
         TiledBackgroundMaterialRight, WorldSpaceSplitFromRight)
};
