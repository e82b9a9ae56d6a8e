// After the race for a boss's car: he hands it over, or takes the gold.
#include "cars/car_database.h"
#include "engine/kit/text_sprite.h"
#include "handover/story.h"
#include "profile/player_profile.h"
#include "screens/story/rematch/high_stakes_screen.h"
#include "texts/localisation_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

class HighStakesFinishedScreen : public HighStakesScreen {
 public:
  void OnActivate(bool) override {
    const bool hasWon = Handover::Story.HasWonChallenge;
    hasWon ? ShowBoss("TEXT_HIGHSTAKES_PLAYERWON_TITLE", 5) : ShowBoss("TEXT_HIGHSTAKES_PLAYERLOST_TITLE", 7);
    // It may have fewer parts than the one that he came in.
    const std::string car = CarDatabase::Instance().GetCarShortName(Player().CurrentlySelectedCarDBKey());
    NowDriving->Text = hasWon ? LocalisationManager::Format("TEXT_HIGHSTAKES_NOW_DRIVING", car) : "";
    CommonUI::Instance()->GetCashStats()->GoldLockedState(true);  // it falls when he has read why
    Player().RacesDoneForPostSuperNitrousDeal = 0;
  }

  void OnDeactivate() override { CommonUI::Instance()->GetCashStats()->GoldLockedState(false); }

  void OnBlueButton() {
    VexaScreenManager::Instance()->FlushInstancesOf(ScreenID::HighStakesChallenge);
    VexaScreenManager::Instance()->PopScreen();
    GoOnWithStory();
  }

  METHODS(HighStakesScreen, OnBlueButton)

 private:
  Ref<TextSprite> NowDriving;

  FIELDS(HighStakesScreen, NowDriving)
};
COMPONENT(HighStakesFinishedScreen)
