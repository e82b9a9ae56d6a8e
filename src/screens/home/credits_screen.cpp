// Who made the game. After the career's last stake it begins with the story's last picture; who looks among the options
// isn't told how the story ends.
#include "engine/object/template.h"
#include "handover/story.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "screens/home/credits_controller.h"
#include "screens/story/last_picture.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

class CreditsScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::Credits; }
  bool IsShow() const override { return true; }

  // All but the way back, which the change of screen brings again.
  void OnActivate(bool) override {
    CommonUI::Instance()->HideAll();
    if (Player().Seen().StoryToTell.Scene == StoryScene::LastPicture) StartRoutine(BeginWithLastPicture());
  }

  void OnDeactivate() override { CommonUI::Instance()->ShowAll(); }

  void RequestBackup() override {
    EndStory();
    if (!std::exchange(Handover::Story.OnBackDoChallenge, false)) return VexaScreen::RequestBackup();
    VexaScreenManager::Instance()->SwapScreen(ScreenID::HighStakesChallenge);
  }

 private:
  Routine BeginWithLastPicture() {
    const Ref names = Owner()->GetBelow<CreditsController>();
    names->SetEnabled(false);
    co_await BuildTemplate("CharacterCards/Crew/LastPicture", Owner())->Get<LastPicture>()->Take();
    EndStory();
    names->SetEnabled(true);
  }

  // He has seen it, or has had enough.
  static void EndStory() {
    StoryToTell& story = Player().Seen().StoryToTell;
    if (story.Scene == StoryScene::LastPicture) story = {};
  }
};
COMPONENT(CreditsScreen)
