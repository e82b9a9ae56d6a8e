// Announces a feature car with its picture and its maker's logo, or a maker's series with the logo alone. It stays
// out of sight until these are there, and then makes an entrance.
#pragma once

#include "assets/cached_loader.h"
#include "ui/popups/pop_up_dialogue.h"

class FeatureCarConfig;

class PopUpFeatureCar : public PopUpDialogue {
 public:
  static bool GraphicsAvailableLocally();  // both pictures: nothing has to be drawn or fetched first

  void Setup(std::shared_ptr<const PopUp> popUp) override;

 private:
  void OnFrame() override;
  void OnDestroy() override;
  void AdjustForBig();
  void RequestLogo(const FeatureCarConfig& feature);
  void LogoLoaded(const std::string& id, const BundlePtr& bundle);
  void ShowCar();
  void ShowWindow(bool show);
  Routine Enter();

  Ref<Sprite> Car, Logo, Background;  // a maker's series has no car
  Ref<SceneObject> Showcase, Emblem;
  Vector2 BigWindowSize{0};
  float LogoScale = 0.3f, CarScale = 1;

  const FeatureCarConfig* mFeature = nullptr;
  std::string mLogoAsset;  // as it was asked for: by the end, another car may be featured
  bool mIsLoadingLogo = false, mIsHidden = true;

  FIELDS(PopUpDialogue, Car, Logo, Background, Showcase, Emblem, BigWindowSize, LogoScale, CarScale)
};
