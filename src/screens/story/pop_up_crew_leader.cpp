// The portrait and the name of the leader who speaks in a popup.
#include "engine/kit/text_sprite.h"
#include "race_scene/states/crew_chatter.h"
#include "screens/story/crew_leader_graphic.h"
#include "ui/popups/pop_up_dialogue.h"

class PopUpCrewLeader : public PopUpPart {
 public:
  void Setup(const PopUp& popUp) override {
    LeaderGraphic->LoadPortrait(popUp.Graphic, nullptr);
    LeaderGraphic->Owner()->FindBelow("Name")->Get<TextSprite>()->Text =
        ToUpper(CrewChatter::GetLeaderName(popUp.BossTier));
  }

 private:
  Ref<CrewLeaderGraphic> LeaderGraphic;

  FIELDS(PopUpPart, LeaderGraphic)
};
COMPONENT(PopUpCrewLeader)
