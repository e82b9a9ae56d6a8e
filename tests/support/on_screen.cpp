#include "support/on_screen.h"

#include "engine/kit/text_sprite.h"
#include "engine/object/world.h"
#include "ui/popups/pop_up_manager.h"

const PopUp* CurrentPopUp() {
  return PopUpManager::Instance()->GetCurrentPopUp();
}

bool HasPopUp() {
  return PopUpManager::Instance()->isShowingPopUp();
}

std::string PopUpTitle() {
  return CurrentPopUp() ? std::string(CurrentPopUp()->Title) : "";
}

std::string PopUpBody() {
  return CurrentPopUp() ? std::string(CurrentPopUp()->BodyText) : "";
}

bool IsNagged() {
  return CurrentPopUp() && CurrentPopUp()->Title == PopUp::Named("Agent/UpgradeAffordable").Title;
}

SceneObject& LiveScreen() {
  return *Live<BaseScreen>().Owner();
}

bool IsShown(std::string_view object) {
  return World::Find(object) != nullptr;
}

std::string TextOf(std::string_view object) {
  return World::Find(object)->Get<TextSprite>()->Text;
}

std::string TextOf(const SceneObject& whole, std::string_view part) {
  return whole.FindBelow(part)->Get<TextSprite>()->Text;
}
