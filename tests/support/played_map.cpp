/*
 * Stores a career that fits a tier, and works the career map by tapping where its pins and buttons
 * are seen. Enter comes first and goes by way of the workshop; Pick then opens an event in the
 * pane, and PressRace starts whatever the pane shows. The map's objects are looked up afresh at
 * each call, so a map that has closed is seen as gone.
 */
#include "support/played_map.h"

#include "economy/fuel_manager.h"
#include "profile/player_profile.h"
#include "support/played_garage.h"
#include "ui/cameras/gui_camera.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/garage_screens.h"

Computer& PlayedMap::StorePlayer(Computer& computer, eCarTier tier,
                                 const std::function<void(PlayerProfile&)>& change) {
  return computer.StoreCareerUntil([&](PlayerProfile& player) {
    if (player.GetCurrentCar()->GetBaseCarTier() < tier) return false;
    // Only the bosses below the given tier are beaten: for a tier with value 2 these are 0 and 1,
    // and its own boss is still to come.
    for (int beaten = 0; beaten < static_cast<int>(tier); ++beaten)
      player.SetBossChallengeState(static_cast<eCarTier>(beaten), BossChallengeStateEnum::FINISHED);
    FuelManager::Instance().FillTank(FuelAnimationLockAction::DONTCARE);
    if (change) change(player);
    return true;
  });
}

Ref<CareerModeMapScreen> PlayedMap::Screen() {
  const Ref pins = CareerModeMapEventSelect::IfThere();
  return pins ? pins->MapScreen : nullptr;
}

Ref<EventPin> PlayedMap::Pin(eRaceEventKind kind) {
  if (!Screen()) return nullptr;
  for (const Ref<EventPin>& pin : Screen()->EventSelect->EventPins())
    if (pin->EventData()->Kind == kind) return pin;
  return nullptr;
}

bool PlayedMap::Enter() {
  PlayedGarage garage(mGame);
  if (PlayedGame::CurrentScreen() == ScreenID::Workshop ? !garage.ReachWorkshop() : !garage.Enter())
    return false;
  garage.PressTile(WorkshopScreen::MenuItems::Race);
  if (!mGame.Reach(ScreenID::CareerModeMap)) return false;
  mGame.Wait(1.5f);
  mGame.CloseNotices();
  return static_cast<bool>(Screen());
}

bool PlayedMap::TurnTo(eCarTier tier) {
  // Four turns lead from the first of five tiers to the last. The direction is chosen anew before
  // each tap.
  for (int turns = 0; turns < 4 && CareerModeMapScreen::carTierSelected() != tier; ++turns)
    mGame.Tap(CareerModeMapScreen::carTierSelected() < tier ? "NextTier" : "PreviousTier");
  mGame.Wait(0.6f);
  return CareerModeMapScreen::carTierSelected() == tier;
}

void PlayedMap::Tap(const SceneObject& object) {
  const Vector2 place = GUICamera::Instance()->WorldToScreenSpace(object.Position());
  mGame.Play(Format("tap {0},{1}", RoundToInt(place.x), RoundToInt(place.y)));
  mGame.Wait(0.5f);
}

bool PlayedMap::Pick(eRaceEventKind kind) {
  const Ref pin = Pin(kind);
  if (!pin) return false;
  Tap(*pin->Owner());
  mGame.CloseNotices();
  // The tap may have hit something else, so the pane's event decides, not the tap.
  return Pane()->SelectedRaceEvent()->Kind == kind;
}

bool PlayedMap::PressRace() {
  if (!Pane()->RaceButton->IsActive()) return false;
  Tap(*Pane()->RaceButton->Owner());
  // Right after the tap the map must still be there with its way out under way. A map that shows
  // no such animation fails at once instead of being waited for.
  return Screen() && Screen()->GoToRaceAnimating() && mGame.StepUntil([] { return !Screen(); }, 180);
}
