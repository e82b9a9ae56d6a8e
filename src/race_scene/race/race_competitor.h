// The race's handle on one car: its parts, the card of its driver, and what drives it in each state.
#pragma once

#include <memory>

#include "engine/object/object.h"
#include "online/replays/player_info.h"

class CarPhysics;
class CarVisuals;
class NetworkReplay;
class RaceCar;
class RaceCarAudio;
class SceneObject;

ENUM(eRaceCompetitorType, LOCAL_COMPETITOR, AI_COMPETITOR, NETWORK_COMPETITOR)

class RaceCompetitor : public PlainObject {
 public:
  ~RaceCompetitor() override;

  virtual void SetupRaceEvents() {}
  virtual void RemoveRaceEvents() {}
  // One of these runs in each fixed step, by the state of the race.
  virtual void UpdateEnterStateFixedUpdate() {}
  virtual void UpdatePreCountDownFixedUpdate();
  virtual void UpdateGridFixedUpdate() {}
  virtual void UpdateRaceFixedUpdate() {}
  virtual void UpdatePostRaceFixedUpdate();
  virtual void SetUpObjectReferences(::SceneObject& car);
  virtual void ResetDriver() {}  // its car was put on the line
  virtual void Destroy();        // what the race has added to the car

  const eRaceCompetitorType CompetitorType;
  std::shared_ptr<::PlayerInfo> PlayerInfo = std::make_shared<::PlayerInfo>();
  std::unique_ptr<NetworkReplay> RecordableReplayData;  // null for one whose run isn't recorded

  // All null until the set-up state has loaded the car. The physics lasts as long as car or competitor.
  ::CarPhysics* CarPhysics = nullptr;
  Ref<::SceneObject> SceneObject;
  Ref<::CarVisuals> CarVisuals;
  Ref<::RaceCar> RaceCar;
  Ref<::RaceCarAudio> RaceCarAudio;

 protected:
  explicit RaceCompetitor(eRaceCompetitorType type);

 private:
  std::shared_ptr<::CarPhysics> mKeptPhysics;
};
