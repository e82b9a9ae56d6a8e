// After the race for a boss's car: he hands it over, or takes the gold.
#include "handover/story.h"
#include "profile/player_profile.h"
#include "screens/story/rematch/high_stakes_screen.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

class HighStakesFinishedScreen : public HighStakesScreen {
 public:
  void OnActivate(bool alreadyOnStack) override {
    HighStakesScreen::OnActivate(alreadyOnStack);
    if (Handover::Story.HasWonChallenge)
      ShowBoss("TEXT_HIGHSTAKES_PLAYERWON_TITLE", 5);
    else
      ShowBoss("TEXT_HIGHSTAKES_PLAYERLOST_TITLE", 7);
    EnableFuelButton(false);
    CommonUI::Instance()->GetCashStats()->GoldLockedState(true);  // it falls when he has read why
    Player().RacesDoneForPostSuperNitrousDeal = 0;
  }

  void OnDeactivate() override {
    HighStakesScreen::OnDeactivate();
    CommonUI::Instance()->GetCashStats()->GoldLockedState(false);
  }

  void OnBlueButton() {
    EnableFuelButton(true);
    VexaScreenManager::Instance()->FlushInstancesOf(ScreenID::HighStakesChallenge);
    VexaScreenManager::Instance()->PopScreen();
    GoOnWithStory();
  }

  METHODS(HighStakesScreen, OnBlueButton)
};
COMPONENT(HighStakesFinishedScreen)
