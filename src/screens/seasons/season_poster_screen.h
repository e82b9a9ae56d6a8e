// A screen that shows the running season's first prize: the car with its name and its maker, in the season's colours.
#pragma once

#include "screens/seasons/season_parts.h"
#include "ui/cameras/own_camera_shake.h"
#include "ui/stack/vexa_screen.h"

class AssetTextureProvider;
class FullScreenFlash;
class Sprite;
class TextSprite;
struct SeasonIntroConfiguration;
struct SeasonConfiguration;

class SeasonPosterScreen : public VexaScreen {
 public:
  bool HasBackButton() const override { return false; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;

 protected:
  virtual void OnLayoutLoaded(const SeasonConfiguration& layout) = 0;
  virtual void Leave() = 0;

  Routine LoadLayout(int eventID);  // it leaves when there is none
  // Empty when the band has none; nothing when one of its prizes isn't known here.
  static std::optional<std::string> PrizeCarOf(int leaderboardID, int band);
  void ShowCar(const std::string& carDBKey, const SeasonIntroConfiguration& layout, Callback<> whenPictured);
  TimedMove LandBackground(std::vector<Ref<Sprite>> sprites);
  void Shake();
  void Play(std::vector<TimedMove> states);
  void Update() override;

  Ref<SceneObject> Stage, CarNameBar;
  Ref<TextSprite> TitleText, CarNameText;
  Ref<Sprite> CarNameBarSprite, CarSprite, CarManufacturerLogo, Background, BackgroundMask;
  Ref<DummyTextButton> ContinueButton;
  float BACKGROUND_SCALE_START = 2, BACKGROUND_SCALE_DOWN_DURATION = 0.2f, TITLE_SCALE_START = 1.5f;

 private:
  Ref<FullScreenFlash> Flash;
  Curve CameraShakeCurve;
  float CameraShakeDuration = 0;

  std::shared_ptr<AssetTextureProvider> mBadge;
  TweenStates mEntrance;
  OwnCameraShake mShake;

  FIELDS(VexaScreen, Stage, CarNameBar, TitleText, CarNameText, CarNameBarSprite, CarSprite,
         CarManufacturerLogo, Background, BackgroundMask, ContinueButton, BACKGROUND_SCALE_START,
         BACKGROUND_SCALE_DOWN_DURATION, TITLE_SCALE_START, Flash, CameraShakeCurve, CameraShakeDuration)
};
