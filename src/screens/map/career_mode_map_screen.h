// The map of the career, from which every race of it is started: a city of five districts, each under a panel with
// the pins of one tier and the pane of the chosen event.
#pragma once

#include "cars/physics/e_car_tier.h"
#include "guidance/screen_conditionals.h"
#include "ui/input/generic_touch.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/vexa_screen.h"
#include "widgets/pins/custom_pin.h"

class AssetBundle;
class Camera;
class CareerModeMapEventSelect;
class CareerPagination;
class EventPane;
class MapPinSelected;
class MapTitleGraphic;
class Template;
struct RaceEventGroup;

class CareerModeMapScreen : public VexaScreen {
 public:
  using CustomType = CustomPin::CustomType;
  static constexpr int kOnlinePanel = -1, kLastPanel = 4;

  // The pane writes them when its button is pressed; the map opens on that race. They last for the run.
  static inline bool LastRaceWasRegulation = false, LastRaceWasFeatureCar = false;
  static inline eCarTier LastRaceTier = eCarTier::TIER_1;
  static inline std::string LastRaceCarUsed;
  static inline Asset<Texture> FeatureCarPinTexture;  // none until it is loaded for the panel

  ScreenKey ID() const override { return ScreenID::CareerModeMap; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;

  // ---- Panels
  static int mapPaneSelected() { return sPanel; }
  static eCarTier carTierSelected() { return static_cast<eCarTier>(Clamp(sPanel, 0, kLastPanel)); }
  static Vector3 GetPanelPositionOffset(int panel);
  void OnPanelSelected(int panel);
  void OnTierSelected(eCarTier tier) { OnPanelSelected(static_cast<int>(tier)); }
  void GoToTier1() { OnPanelSelected(0); }
  void GoToCarTier();
  void OnPreviousTier() { TurnPanel(-1); }  // both stay among the tiers
  void OnNextTier() { TurnPanel(1); }
  static std::string GetObjectiveText();

  // ---- Choosing (career_mode_map_screen_selection.cpp)
  void OnEventSelected(const RaceEventData& event, bool isAutoSelect = false,
                       CustomType customType = CustomType::None);
  void OnGroupSelected(const RaceEventGroup& group);
  void OnCustomSelected(CustomType type);
  void PickSelectedPin(bool isTierLocked = false);

  // ---- Into the race (career_mode_map_screen_start.cpp)
  void OnEventStart(const RaceEventData* event);
  void OnAutoCompletePress(const RaceEventData& event);  // for testing: counts it as won, too
  void FitUpgradesNow();                                 // to the tuning instead, at the body
  bool GoToRaceAnimating() const { return mGoToRaceAnimating; }

  Ref<EventPane> eventPane() const { return mEventPane; }
  Ref<MapPinSelected> PinSelected() const { return mPinSelected; }
  Ref<CareerModeMapEventSelect> EventSelect;

 private:
  void OnFixedStep() override;
  void OnFrame() override;
  void OnResized();
  void ShowPanelAnew();  // with the same choice, while its pin stands there

  void AttachCity();
  void MakePaneAndMarker();
  void FitToScreen();
  static int EntryPanel();
  static void SelectPanel(int panel);
  void TurnPanel(int by);
  void SingleplayerPanelSetup();
  void PlacePins(bool isLocked);
  void FixPins();
  void ShowTitles(bool isLocked);
  void PlacePane();
  void RequestFeatureCarIcon();
  void FeatureCarPinTextureLoaded(const std::string& assetID, const std::shared_ptr<AssetBundle>& bundle);

  void MapUpdate(Vector3 position);
  void SetupMesh();
  void OnDragUpdate(GenericTouch touch);
  void OnDragEnd() { mIsDragging = false; }
  void OnFlick(GenericTouch touch);
  Routine ListenToRaceOnceSeen();
  Routine EaseMapRoutine();
  Routine EasePinsRoutine();
  Routine RemoveOldPins();
  void SetAlphaOfPins(float alpha);
  void TellAboutFuel();

  bool CouldSelectFeatureCarPin() const;
  const RaceEventData* EventToGoOnWith() const;
  void AutoSelectGroupOrEvent();
  void AutoSelectFromTier();

  void OnConfirmedEventStart(const RaceEventData& event);
  void HandleGoToRaceAnimation();
  void ShowGoToRace(float share);
  void GoToRaceAnimationFinished();

  // ---- Online (career_mode_map_screen_online.cpp)
  static bool OpensOnline();
  void MultiplayerPanelSetup();
  bool ExplainWhyOffline();
  void GreetOnline();
  void AutoSelectMultiplayerPin(bool forceRPInfo);
  static bool MultiplayerBloggerTutorialRPInfo();
  static void DisplayMultiplayerRespectBubble();
  void MultiplayerRaceTeamUpsell();
  void OnConsumablesUpsellDismissed();
  void StartOnlineEvent(const RaceEventData& event);
  void GoRaceOrGetCashZIZ();

  static inline int sPanel = 0;  // for the run

  Asset<Template> EventPaneTemplate;
  Ref<SceneObject> MapParent, BottomOffset, StopUserInput, PreviousTier, NextTier;
  Ref<Camera> GUIPerspectiveCamera;
  Ref<MapTitleGraphic> Title;
  Ref<TextSprite> DistrictText;
  Ref<CareerPagination> Pagination;
  float MultiplayerMapOffset = -4;
  Colour MultiplayerMapTint = Colours::White, CareerMapTint = Colours::White;

  Ref<EventPane> mEventPane;
  Ref<MapPinSelected> mPinSelected;
  Ref<SceneObject> mRestingMap;  // where the city comes to rest, while that is still on its way
  Vector3 mTierPosition{0}, mTargetTierPosition{0}, mDragOffset{0};
  Vector3 mPositionBeforeStep{0};
  double mStepTime = 0;
  bool mIsDragging = false, mIsEntering = true, mHasToldAboutFuel = false;
  // For which the pins were placed.
  std::string mObjective;
  int mDailyBattles = 0;
  MapScreenConditional mScreenConditional;
  bool mGoToRaceAnimating = false, mLeavesForLeague = false;
  float mGoToRaceAnimationTimer = 0;
  Vector3 mDiveFrom{0}, mPaneFrom{0};

  FIELDS(VexaScreen, EventSelect, EventPaneTemplate, MapParent, BottomOffset, StopUserInput, PreviousTier,
         NextTier, GUIPerspectiveCamera, Title, DistrictText, Pagination, MultiplayerMapOffset,
         MultiplayerMapTint, CareerMapTint)
  METHODS(VexaScreen, OnPreviousTier, OnNextTier)
};
