// The pane at the right of the map: the chosen event with its picture, difficulty, prize and fuel, and either the
// button that starts it or the reasons why the player can't.
#pragma once

#include "engine/base/colour.h"
#include "engine/base/curve.h"
#include "screens/map/pane/go_race_button.h"
#include "widgets/pins/custom_pin.h"

class BubbleMessage;
class DummyTextButton;
class ParticleSystem;
class RaceEventRestriction;
struct RaceEventGroup;

class EventPane : public Component {
 public:
  static inline int RaceGroupSelected = 0;  // easy, normal or hard: as last chosen in this run

  Event<const RaceEventData*> OnRacePressed;
  Callback<> OnCustomPressTop, OnCustomPressBot;

  // ---- What it shows. One event fades out before the next fades in.
  void OnEventSelected(const RaceEventData& event);
  void OnGroupSelected(const RaceEventGroup& group);
  void SetUpForOnlineEvent(CustomPin::CustomType type);
  void OnTierLocked(int tier);  // from 0
  void OnTierDisabled(int tier, const std::string& name, const std::string& description);
  void OnMultiplayerLocked();
  void RepositionForMultiplayer();  // only picture, texts and the button
  void SkipAnimationIn();
  void ActivateAll();
  void DeactivateAll();  // the next event comes without a fade

  const RaceEventData* SelectedRaceEvent() const { return mEvent; }
  float PaneWidth() const;
  Ref<BubbleMessage> RestrictionMessageBox() const { return mBubble; }

  void StartRace();

  Ref<GoRaceButton> RaceButton;

 private:
  CLASS_ENUM(AlphaState, Hide, Show, Stop)
  // What keeps the player from racing.
  struct Obstacle {
    Ref<Sprite> Icon;
    std::string Text;
  };

  void OnCreate() override;
  void OnFrame() override;
  void OnDisable() override;
  void OnDestroy() override;

  void Select(const RaceEventData& event, const RaceEventGroup* group);
  void ShowEvent();
  void ShowGroupButtons();
  void ShowPicture();
  Routine WaitForFeatureCarPinTexture();
  void ShowGlow(int tier);
  void ShowFuelCost();
  void ShowTexts(const std::string& name, const std::string& description);
  void ShowOfferSticker();
  void ShowOnlineButtons();
  void SetActiveStateForItems(bool active);
  bool IsFeatureExpiredTimerVisible() const;
  void UpdateCountdowns();
  void Fade();
  void ChangeAllAlphas(float alpha);
  void OnFuelReplenish();

  // ---- What stands in the way (event_pane_obstacles.cpp)
  void MakeBubble();
  bool IsFuelEnough() const;
  bool IsCarAllowed() const;
  void FindObstacles();
  void AddObstacle(Sprite* icon, const std::string& picture, std::string text);
  void ShowObstacles();
  void Explain(size_t obstacle);
  void ExplainInTurn();

  // ---- Where things stand (event_pane_layout.cpp)
  void SetBackgroundSize();
  void SetClipPosition();
  float LayOutHead();  // answers how far down that reaches
  void LayOutEvent();
  void LayOutGroupButtons(float y);
  void LayOutFoot();
  void MoveEventSprite(float share);

  // ---- Presses
  void OnRacePress();
  void OnEasyButton() { ChooseFromGroup(0); }
  void OnNormalButton() { ChooseFromGroup(1); }
  void OnHardButton() { ChooseFromGroup(2); }
  void ChooseFromGroup(int index);
  void OnAltButtonPressTop() { OnCustomPressTop(); }
  void OnAltButtonPressBottom() { OnCustomPressBot(); }
  void OnNoFuelTap();

  Ref<Sprite> EventSprite, EventSpriteOverlay, EventSpriteBoss, EventSpriteBossFrame, EventGlow;
  Ref<ParticleSystem> GlowParticles;
  Ref<TextSprite> NameSpriteT, DescriptionSpriteT, DifficultySpriteT, FuelCostNumber, CashValueSpriteT,
      GoldValueSpriteT, FeatureExpiredText, TimerText;
  Ref<Sprite> FuelCost, IconFuel, Restriction1Graphic, Restriction2Graphic, DifficultyGraphic;
  Ref<Sprite> BackgroundLeftSprite, BackgroundMiddleSprite;
  Ref<SceneObject> RestrictionIcons, RewardObjects, TimerParent, BottomAlignedNode;
  Ref<DummyTextButton> EasyButton, NormalButton, HardButton, CustomButtonT, CustomButtonB;
  float YClipPosition = -1,
        YClipPositionBoss = -1.4f;  // where the picture ends: of an event, of a locked tier
  float MarginUp = 0, MarginUpBoss = 0, SpaceBetweenSprites = 0.03f, NameSize = 0.2f;
  Curve AlphaFadingCurve;
  std::vector<Colour> TierColors;

  const RaceEventData* mEvent = nullptr;
  const RaceEventGroup* mGroup = nullptr;  // whose events the three buttons choose
  bool mIsFirstSelection = true, mIsLocked = false;
  AlphaState mAlphaState = AlphaState::Stop;
  float mFadeTime = 0, mPictureY = 0;
  std::vector<Obstacle> mObstacles;
  Ref<BubbleMessage> mBubble;
  size_t mExplained = 0;
  float mExplainedFor = 0;

  FIELDS(Component, RaceButton, EventSprite, EventSpriteOverlay, EventSpriteBoss, EventSpriteBossFrame,
         EventGlow, GlowParticles, NameSpriteT, DescriptionSpriteT, DifficultySpriteT, FuelCostNumber,
         CashValueSpriteT, GoldValueSpriteT, FeatureExpiredText, TimerText, FuelCost, IconFuel,
         Restriction1Graphic, Restriction2Graphic, DifficultyGraphic, BackgroundLeftSprite,
         BackgroundMiddleSprite, RestrictionIcons, RewardObjects, TimerParent, BottomAlignedNode, EasyButton,
         NormalButton, HardButton, CustomButtonT, CustomButtonB, YClipPosition, YClipPositionBoss, MarginUp,
         MarginUpBoss, SpaceBetweenSprites, NameSize, AlphaFadingCurve, TierColors)
  METHODS(Component, OnRacePress, OnEasyButton, OnNormalButton, OnHardButton, OnAltButtonPressTop,
          OnAltButtonPressBottom, OnNoFuelTap)
};
