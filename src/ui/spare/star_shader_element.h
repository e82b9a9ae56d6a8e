// An element whose target is a burst of rays: a sprite with the material "UI/StarBurst". It is there only while the
// element plays. What its variables don't change is set once, from its fields.
// Would be used by timelines in templates.
#pragma once

#include "engine/base/colour.h"
#include "platform/car_quality_settings.h"
#include "ui/timelines/anim_element.h"

class Material;

class StarShaderElement : public SpriteElement {
 public:
  void SetState(PlayableState state) override;

 private:
  void OnStart() override;
  void SetConstants(Material& material);
  Vector2 Centre() const;  // from -1 to 1 across the screen
  template <class Variable>
  bool IsAnimated(std::string_view parameter) const;

  std::string CentreOn;  // an object below the host; the screen's middle when there is none
  Colour Background = Colours::Black, Foreground = Colours::White;
  int Points = 24;
  float Opacity = 0.75f, Depth = 0.4f, Thickness = 0.2f, Power = 1.5f;
  bool DisableOnIdle = true, DisableOnFinished = true;
  EnvShaderLOD MinLodAllowed = EnvShaderLOD::Low;

  FIELDS(SpriteElement, CentreOn, Background, Foreground, Points, Opacity, Depth, Thickness, Power,
         DisableOnIdle, DisableOnFinished, MinLodAllowed)
};
