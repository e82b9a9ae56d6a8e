// Draws number plates, with a camera of its own, and keeps those of the player and the opponent. It is made
// at the start and outlives scenes. Callbacks come after the frame's drawing, also where nothing is drawn.
#pragma once

#include <optional>

#include "core/singleton.h"
#include "engine/draw/shading/material.h"
#include "profile/number_plate.h"

class TextSprite;

class NumberPlateManager : public Singleton<NumberPlateManager> {
 public:
  static constexpr int kWidth = 128, kHeight = 64;  // to the game; pictures are stored more finely

  Asset<Texture> RenderImmediate(const NumberPlateLook& plate);

  // They render it anew, whatever picture it has.
  void RenderPlayerNumberPlate(NumberPlateRendered callback = {});  // of his current car
  void RenderPlayerNumberPlate(NumberPlate& plate, NumberPlateRendered callback = {});
  void RenderOpponentNumberPlate(NumberPlate& plate, NumberPlateRendered callback = {});
  void DestroyOpponentNumberPlate() { OpponentNumPlate.reset(); }

  std::optional<NumberPlate> PlayerNumPlate, OpponentNumPlate;  // copies of the last that were rendered
  Asset<Texture> DefaultNumberPlateTexture;                     // for the dealer's cars

 private:
  using Kept = std::optional<NumberPlate> NumberPlateManager::*;

  void OnCreate() override;
  void Render(Kept kept, NumberPlate& plate, const NumberPlateRendered& callback);
  void Keep(Kept kept, NumberPlate& plate);
  void DrawText(const NumberPlateLook& plate, const Asset<class RenderTarget>& target);

  Asset<Shader> BackgroundShader, BorderShader;
  Asset<Texture> BorderTexture;
  Ref<Camera> PlateCamera;
  Ref<TextSprite> PlateText;
  float TextWidth = 1;  // longer texts are made narrower

  Asset<Material> mBackground, mBorder;
  Vector3 mTextScale{1};

  FIELDS(Component, DefaultNumberPlateTexture, BackgroundShader, BorderShader, BorderTexture, PlateCamera,
         PlateText, TextWidth)
};
