#include "support/played_garage.h"

#include "profile/player_profile.h"
#include "screens/garage/scene_manager_garage.h"
#include "screens/garage/tuning_screen.h"
#include "ui/cameras/gui_camera.h"
#include "ui/lists/base_list.h"
#include "ui/lists/list_item.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/vexa_screen_manager.h"

template <class Screen>
static Screen& Active() {
  return dynamic_cast<Screen&>(*VexaScreenManager::Instance()->ActiveScreen());
}

void PlayedGarage::StorePlayer(Computer& computer, const std::function<void(PlayerProfile&)>& change) {
  computer.StoreCareerUntil([&](PlayerProfile& player) {
    if (change) change(player);
    return true;
  });
}

bool PlayedGarage::Enter() {
  if (!mGame.Reach(ScreenID::Home)) return false;
  mGame.CloseNotices();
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
  for (int i = 0; i < CarUpgradeData::NUM_UPGRADETYPES && Active<TuningScreen>().CurrentType() != type; ++i)
    mGame.Press(Active<TuningScreen>().CurrentType() < type ? "RightArrow" : "LeftArrow");
  mGame.Wait(0.5f);
  return Active<TuningScreen>().CurrentType() == type;
}

void PlayedGarage::PressTile(WorkshopScreen::MenuItems tile) {
  const PopUp* said = PopUpManager::Instance()->GetCurrentPopUp();
  if (said && said->Title == PopUp::Named("Agent/UpgradeAffordable").Title) mGame.CloseNotices();
  const ListItem* item = Active<WorkshopScreen>().CarouselList()->GetItem(static_cast<int>(tile));
  const Vector2 place = GUICamera::Instance()->WorldToScreenSpace(item->Owner()->Position());
  mGame.Tap(Format("{0},{1}", RoundToInt(place.x), RoundToInt(place.y)));
}
