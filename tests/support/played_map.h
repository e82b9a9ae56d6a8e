// Somebody on the map of the real game.
//
//   PlayedGame game(computer);                               // with a player who has a car
//   PlayedMap map(game);
//   ASSERT_TRUE(map.Enter());                                // from the start of the game, or from the workshop
//   ASSERT_TRUE(map.StartRace(eRaceEventKind::Ladder));      // its pin, then the button
//   ASSERT_TRUE(PlayedRace(game).DriveToResult());
#pragma once

#include "race/race_event_data.h"
#include "screens/map/career_mode_map_event_select.h"
#include "screens/map/career_mode_map_screen.h"
#include "screens/map/pane/event_pane.h"
#include "support/played_game.h"

class PlayedMap {
 public:
  explicit PlayedMap(PlayedGame& game) : mGame(game) {}

  // One who has just got his first car of this tier, and whom nobody waits for; as the function leaves him.
  static Computer& StorePlayer(Computer& computer, eCarTier tier,
                               const std::function<void(PlayerProfile&)>& change = {});

  // ---- False when it doesn't come about. He confirms whatever he is told on the way.
  bool Enter();
  bool TurnTo(eCarTier tier);
  bool Pick(eRaceEventKind kind);  // the pane shows its event
  bool PressRace();                // the map has gone: to the race, or to the crew's story
  bool StartRace(eRaceEventKind kind) { return Pick(kind) && PressRace(); }

  void Tap(const SceneObject& object);  // where it is seen

  // ---- Null while there is no map, or no such pin
  static Ref<CareerModeMapScreen> Screen();
  static Ref<EventPane> Pane() { return Screen()->eventPane(); }
  static Ref<EventPin> Pin(eRaceEventKind kind);

 private:
  PlayedGame& mGame;
};
