// Makes and keeps the pins of the panel that the map shows, and turns their presses into choices on the map. The
// objectives say which pins there are.
#pragma once

#include <span>

#include "cars/physics/e_car_tier.h"
#include "core/singleton.h"
#include "screens/map/pins/event_pin.h"
#include "widgets/pins/custom_pin.h"

class BubbleMessage;
class FeatureCarConfig;
struct BaseCarTierEvents;

class CareerModeMapEventSelect : public LastMade<CareerModeMapEventSelect> {
 public:
  // ---- Placing pins. Null when the tier has no event of the kind.
  void PopulateMainEvents(eCarTier tier, bool shouldHighlight);  // the crew's battles
  Ref<EventPin> PopulateLadderRaces(eCarTier tier);
  Ref<EventPin> PopulateRestrictionRaces(eCarTier tier);
  Ref<EventPin> PopulateCarSpecificEvents(eCarTier tier);
  Ref<EventPin> PopulateManufacturerSpecificEvents(eCarTier tier);
  Ref<EventPin> PopulateDriverBattle(eCarTier tier);
  void PopulateCustomCarRaces(eCarTier tier);  // the regulation races
  void CreateCustomPin(CustomPin::CustomType type, Vector2 position, float overlayOffset, float overlayScale,
                       float barScale);
  void FixPinsToMap(const SceneObject& restingMap);
  void SetAlphaOnPins(float alpha);

  // ---- Taking them away. Without `deleteAll` they stay, deaf, until the old ones are removed.
  void RemoveAll(bool deleteAll);
  void RemoveOld();

  // ---- The pin with which the map's own choice begins
  void RemoveHighlight();  // only the next pin that is made can become it
  void HighlightPin(EventPin* pin) { mHighlightedPin = pin; }
  Ref<EventPin> HighlightedPin() const { return mHighlightedPin; }

  // ---- Finding them; null when there is none
  Ref<EventPin> GetPinFor(const RaceEventGroup& group) const;
  Ref<EventPin> GetPinFor(const RaceEventData& event) const;
  Ref<CustomPin> GetPinFor(CustomPin::CustomType type) const;
  Ref<EventPin> GetRRPin() const;
  Ref<EventPin> GetFeatureCarPin() const;
  const std::vector<Ref<EventPin>>& EventPins() const { return mEventPins; }  // with those of groups
  Vector3 GetMechanicPinPosition() const { return {CustomPinMechanic, 1}; }
  static Vector2 ConvertUIPinPosition(Vector2 position);  // from -1 to 1 across a panel, to UI units

  // ---- The feature car (career_mode_map_event_select_feature_car.cpp)
  void PopulateFeatureCarPin();
  void CloseTooltip();

  // ---- Online (career_mode_map_event_select_online.cpp)
  void PopulateMultiplayerPins();
  void PopulateMultiplayer();                          // hides those of them that are of no use to him yet
  bool ShowRaceTeamBubble(const std::string& textID);  // false without that pin, or while it has one
  void KillTutorialMultiplayerPinBubbles();
  void DisplayMultiplayerDisabledPins(std::span<const Ref<BasePin>> pins);  // a padlock for each hidden one

  Ref<CareerModeMapScreen> MapScreen;
  Vector2 CustomPinMechanic{0.6f, -1};  // in UI units, unlike the other places

 private:
  using GetRaceEvent = const RaceEventData* (*)(const BaseCarTierEvents&, bool forceFirstEvent);

  Ref<EventPin> CreateEventPin(GetRaceEvent getRaceEvent, eCarTier tier, bool shouldHighlight = false);
  Ref<EventPin> CreatePin(const RaceEventData& event);
  void Adopt(EventPin* pin, bool shouldHighlight);
  Ref<SceneObject> PlacePin(const char* path, Vector2 position);
  Vector2 GetPositionOfEvent(const RaceEventData& event) const;
  void OnEventPress(EventPin* pin);
  void OnCustomPress(CustomPin* pin);

  BasePin* CreateFeatureEventPin(FeatureCarConfig& feature, Vector2 position);
  void OnFeatureCarPressed();

  Vector2 RegulationRace{0.25f, 0.5f}, DailyBattle{-0.3f, -0.25f}, LadderRace{-0.4f, 0.4f},
      RestrictionRace{-0.8f, 0.6f}, CarSpecific{-0.7f, -0.1f}, Challenge{-0.1f, 0.7f}, CrewRace{0, 0};
  Vector2 MultiZaduVadOvuza{-0.28f, 0.42f}, MultiLeaderboards{-0.64f, 0.45f}, MultiPrizeList{-0.8f, 0},
      MultiConsumables{0.14f, 0.02f}, MultiSeasonInfo{0.08f, 0.52f}, MultiRPInfo{-0.6f, -0.3f};
  float MultiRacePinScale = 1.3f;

  std::vector<Ref<EventPin>> mEventPins;
  std::vector<Ref<CustomPin>> mCustomPins;
  std::vector<Ref<BasePin>> mOldPins;
  std::vector<Ref<SceneObject>> mDisabledPins;
  Ref<EventPin> mHighlightedPin;
  bool mHighlightNextPopulatedEvent = false;
  Ref<BubbleMessage> mFeatureCarPinTooltip, mRaceTeamBubble;

  FIELDS(Component, MapScreen, RegulationRace, DailyBattle, LadderRace, RestrictionRace, CarSpecific,
         Challenge, CrewRace, CustomPinMechanic, MultiZaduVadOvuza, MultiLeaderboards, MultiPrizeList,
         MultiConsumables, MultiSeasonInfo, MultiRPInfo, MultiRacePinScale)
};
