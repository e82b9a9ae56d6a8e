/*
 * Moves through the garage as a player does, from the home screen to the workshop and on to its
 * tiles and upgrades. Methods that wait for a screen return false if it doesn't come. PressTile
 * and TurnTo read the live screen, so the workshop or the tuning screen must already be up.
 */
#include "support/played_garage.h"

#include "profile/player_profile.h"
#include "screens/garage/scene_manager_garage.h"
#include "screens/garage/upgrades/tuning_screen.h"
#include "support/on_screen.h"
#include "ui/cameras/gui_camera.h"
#include "ui/lists/base_list.h"
#include "ui/lists/list_item.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_screen_manager.h"

Computer& PlayedGarage::StorePlayer(Computer& computer, const std::function<void(PlayerProfile&)>& change) {
  return computer.StoreCareerUntil([&](PlayerProfile& player) {
    // The change is made when the condition is first asked, and true ends the career before any
    // race.
    if (change) change(player);
    return true;
  });
}

bool PlayedGarage::Enter() {
  if (!mGame.ReachHome()) return false;
  mGame.Press("Return");
  return ReachWorkshop();
}

bool PlayedGarage::ReachWorkshop() {
  if (!mGame.Reach(ScreenID::Workshop) ||
      !mGame.StepUntil([] { return SceneManagerGarage::Instance()->CarIsLoaded(); }))
    return false;
  mGame.CloseNotices();
  mGame.Wait(0.5f);
  return true;
}

bool PlayedGarage::EnterUpgrades(eUpgradeType type) {
  PressTile(WorkshopScreen::MenuItems::Tuning);
  return mGame.Reach(ScreenID::Tuning) && TurnTo(type);
}

bool PlayedGarage::TurnTo(eUpgradeType type) {
  // The order of the enum decides the direction, and the number of types limits the presses.
  for (int i = 0; i < CarUpgradeData::NUM_UPGRADETYPES && Live<TuningScreen>().CurrentType() != type; ++i)
    mGame.Press(Live<TuningScreen>().CurrentType() < type ? "RightArrow" : "LeftArrow");
  mGame.Wait(0.5f);
  return Live<TuningScreen>().CurrentType() == type;
}

void PlayedGarage::PressTile(WorkshopScreen::MenuItems tile) {
  if (IsNagged()) mGame.CloseNotices();
  // The enum's value is the index in the carousel, so both must keep the same order.
  const ListItem* item = Live<WorkshopScreen>().CarouselList()->GetItem(static_cast<int>(tile));
  const Vector2 place = GUICamera::Instance()->WorldToScreenSpace(item->Owner()->Position());
  mGame.Tap(Format("{0},{1}", RoundToInt(place.x), RoundToInt(place.y)));
}
