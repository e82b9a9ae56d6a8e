// What is read while a scene loads: the race that is coming with its prize, or only a word; and a tip.
#pragma once

#include "engine/object/component.h"
#include "texts/localisation_manager.h"
#include "widgets/texts/loading_pips_timer.h"

class CustomPin;
class RaceEventData;
class Sprite;
class TextSprite;
class WindowPaneBatched;

class LoadingPanel : public Component {
 public:
  void SetUpForRaceEvent(const RaceEventData& event, bool multiplayerEvent);
  void SetUpForSmall(const TextId& text, bool multiplayerEvent);
  void ResetLoading(const TextId& text);
  void SetLoadingText(const std::string& text);  // as it is
  const std::string& Tip() const;
  void SetTip(const std::string& tip);

 private:
  struct Layout {
    Vector2 Window;
    float Top, SpinnerY, TipY;
  };

  void OnFrame() override;
  void LayOut(const Layout& layout, bool multiplayerEvent);
  void ShowWindow(bool show);
  void ShowMechanic();
  void ShowSummary(const RaceEventData& event);

  Ref<SceneObject> Bay, Airfield;  // behind it is the strip of the race that is coming, or is over
  Ref<WindowPaneBatched> Background;
  Ref<SceneObject> LoadingDevice, StuffForRaceEvent;
  Ref<CustomPin> MechanicPin;
  Ref<Sprite> DifficultyGraphic;
  Ref<TextSprite> DifficultyTitle, CashValueText, GoldValueText, LoadingText, LoadingPips, TipText;
  Ref<TextSprite> EventTitle, EventBody;

  bool mIsInSmallMode = false;
  LoadingPipsTimer mPips;

  FIELDS(Component, Bay, Airfield, Background, LoadingDevice, StuffForRaceEvent, MechanicPin,
         DifficultyGraphic, DifficultyTitle, CashValueText, GoldValueText, LoadingText, LoadingPips, TipText,
         EventTitle, EventBody)
};
