// The bands behind the menus' tiles: a lower one, and an upper one for a second row. Online they look
// different, and so do the tiles on them.
#pragma once

#include "engine/draw/shading/material.h"
#include "engine/object/component.h"
#include "ui/stack/i_persistant_ui.h"

class Sprite;

class MenuBackground : public Component, public IPersistantUI {
 public:
  void OnScreenChanged(ScreenKey newScreen) override;
  void Show(bool show) override;

  // The way of the carousels when they slide away.
  void SetAnimOffsetPosition(Vector3 offset) { AnimOffset->SetLocalPosition(offset); }
  void SetUpperHideAmount(float amount);  // 1: behind the lower band
  static constexpr Vector3 UpperHideOffset{0, -0.51f, 0};

  // From the look that it has at this moment. The last one that was asked for counts.
  void DoTransition(bool toCareer, float seconds);

 private:
  void OnCreate() override;
  void FitToScreen();
  void SetOnline(float amount);
  Routine Change(float toOnline, float seconds);

  Ref<Sprite> Lower, Upper;
  Ref<SceneObject> AnimOffset;
  Colour CarouselTintCareer = Colours::White, CarouselTintMulti = Colours::White;
  Asset<Material> CarouselClipMaterial, CarouselSpacerMaterial;  // of the tiles' lights and dividers

  float mOnline = 0;  // 0 the career's look, 1 the other

  FIELDS(Component, Lower, Upper, AnimOffset, CarouselTintCareer, CarouselTintMulti, CarouselClipMaterial,
         CarouselSpacerMaterial)
};
