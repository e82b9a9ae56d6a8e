// The pins of the map's online panel. Those beside the race appear as the player learns what they are for.
#include "guidance/objective_manager.h"
#include "online/seasons/season_server_database.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "race/race_event_database.h"
#include "screens/map/career_mode_map_event_select.h"
#include "ui/controls/ui_cache_manager.h"
#include "ui/popups/bubble_manager.h"

using Pins = CareerModeMapEventSelect;
using Type = CustomPin::CustomType;

// Makes the service pins without asking what the player has learnt. PopulateMultiplayer then finds
// them by type and hides some, so it has to run after this.
void Pins::PopulateMultiplayerPins() {
  const std::pair<Type, Vector2> services[] = {{Type::Leaderboards, MultiLeaderboards},
                                               {Type::PrizeList, MultiPrizeList},
                                               {Type::Consumables, MultiConsumables},
                                               {Type::SeasonInfo, MultiSeasonInfo},
                                               {Type::RPInfo, MultiRPInfo}};
  for (const auto& [type, place] : services) CreateCustomPin(type, ConvertUIPinPosition(place), 0, 1, 1);

  // Only the first race of the first group gets a pin. Without one, the service pins made above
  // still stand.
  const RaceEventGroup* races = RaceEventDatabase::Instance().EventData()->ZaduVadOvuzaEvents.FirstGroup();
  if (!races || races->RaceEvents.empty()) return;
  const Ref pin = CreatePin(races->RaceEvents.front());
  pin->Setup(races->RaceEvents.front());
  pin->Owner()->SetLocalScale({MultiRacePinScale, MultiRacePinScale, 1});
  Adopt(pin, false);
}

void Pins::PopulateMultiplayer() {
  PlayerProfile* player = PlayerProfile::Active();
  if (!player) return;
  // This gates the whole table below, even the entry that says true. Before his first online race
  // no service pin shows. After it, with standings out of date, RPInfo shows while SeasonInfo and
  // Leaderboards stay hidden.
  const bool hasRaced = ObjectiveManager::IsObjectiveComplete(ObjectiveEnum::CompleteMultiplayerRace);
  const bool knowsSeasons = SeasonServerDatabase::AreStandingsUpToDate();
  const std::pair<Type, bool> shown[] = {
      {Type::Consumables, player->Seen().MultiplayerTutorial_VersusRaceTeamCompleted},
      {Type::PrizeList, player->Seen().MultiplayerTutorial_CardsButNoCarPartCompleted},
      {Type::Leaderboards, player->Seen().MultiplayerTutorial_HasSeenRespectScreen && knowsSeasons},
      {Type::SeasonInfo, knowsSeasons},
      {Type::RPInfo, true}};
  for (const auto& [type, isShown] : shown)
    if (const Ref pin = GetPinFor(type)) pin->Owner()->SetActive(hasRaced && isShown);

  const Ref team = GetPinFor(Type::Consumables);
  // Read after the loop, which has just set the pin's active flag. The tutorial counts as done if
  // he has consumables running or the bubble really appeared. If ShowRaceTeamBubble returns false,
  // the flag stays unset and the next call tries again.
  if (team && team->Owner()->ActiveFlag() && !player->Seen().MultiplayerTutorial_MapRaceTeamCompleted)
    player->Seen().MultiplayerTutorial_MapRaceTeamCompleted =
        player->AnyConsumablesActive() || ShowRaceTeamBubble("TEXT_TUTORIAL_MESSAGE_HIRE_TEAM_MAP");
}

void Pins::DisplayMultiplayerDisabledPins(std::span<const Ref<BasePin>> pins) {
  // The list is emptied as its padlocks go back to the cache, so a repeated call neither releases
  // one twice nor stacks new ones on the old.
  for (SceneObject* padlock : std::exchange(mDisabledPins, {}))
    UICacheManager::Instance()->ReleaseItem(padlock);
  for (const Ref<BasePin>& pin : pins) {
    if (pin->Owner()->ActiveFlag()) continue;
    mDisabledPins.push_back(PlacePin("Career/Pins/DisabledPinPlaceholder", {0, 0}));
    // The place given to PlacePin is a dummy. The padlock takes the hidden pin's own position,
    // which is already final.
    mDisabledPins.back()->SetPosition(pin->Owner()->Position());
  }
}

bool Pins::ShowRaceTeamBubble(const std::string& textID) {
  const Ref pin = GetPinFor(Type::Consumables);
  if (!pin || mRaceTeamBubble) return false;
  mRaceTeamBubble = BubbleManager::Instance()->ShowMessage(textID, false, Vector3(0), false, 0.5f, 0.16f);
  // Parent first, then position: the offset is meant relative to the pin, and replaces the zero
  // position the message was made with.
  mRaceTeamBubble->GetParentTransform()->SetParent(pin->Owner());
  mRaceTeamBubble->GetParentTransform()->SetLocalPosition(0, -0.36f, -1);
  return true;
}

void Pins::KillTutorialMultiplayerPinBubbles() {
  KillHint(mRaceTeamBubble);
}
