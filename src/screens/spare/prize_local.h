// A bar with a cash prize that bursts open, with a glow, sparks and a flare. Template: "Prizes/PrizeLocal".
// Would be used by a screen that pays out a streak.
#pragma once

#include "engine/object/component.h"
#include "ui/cameras/own_camera_shake.h"

class FlareManager;
class ParticleSystem;
class Sprite;
class TextSprite;

class PrizeLocal : public Component {
 public:
  void SetPrize(int cash);
  void SetWidth(float width);

  void Anim_Initialize();
  void Anim_Particles();
  void Anim_BankParticles();
  void Anim_EnableLensFlare();
  void Anim_DisableLensFlare();
  void Anim_DoCameraShake();
  void Anim_Finish();

 private:
  void OnStart() override { OnChanged(); }
  void OnChanged() override;

  Ref<Sprite> LeftBarEnd, RightBarEnd, MidBar, Glow;
  Ref<ParticleSystem> Particles;
  OptionalRef<ParticleSystem> BankParticles;
  Ref<TextSprite> PrizeText;
  Ref<FlareManager> PrizeFlare;
  float AdditionalWidth = 0, LensFlareStartX = -1, LensFlareEndX = 1;
  Curve CameraShakeCurve;
  float MasterAlpha = 1, GlowAlpha = 0, LensFlareAlpha = 0, LensFlareLerp = 0;  // its clip moves them

  OwnCameraShake mShake;

  FIELDS(Component, LeftBarEnd, RightBarEnd, MidBar, Glow, Particles, BankParticles, PrizeText, PrizeFlare,
         AdditionalWidth, LensFlareStartX, LensFlareEndX, CameraShakeCurve, MasterAlpha, GlowAlpha,
         LensFlareAlpha, LensFlareLerp)
  METHODS(Component, Anim_Particles, Anim_BankParticles, Anim_EnableLensFlare, Anim_DisableLensFlare,
          Anim_DoCameraShake, Anim_Finish)
};
