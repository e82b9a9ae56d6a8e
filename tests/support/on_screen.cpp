/*
 * Answers a test's questions about popup, top screen and objects from the live game, anew at each
 * call. Most are short lookups; PlaceOf does the real work of turning a button into a point that
 * the mouse can hit.
 */
#include "support/on_screen.h"

#include "engine/app/screen.h"
#include "engine/draw/camera.h"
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
  // Compares the title alone, whatever the body says.
  return CurrentPopUp() && CurrentPopUp()->Title == PopUp::Named("Agent/UpgradeAffordable").Title;
}

SceneObject& LiveScreen() {
  return *Live<BaseScreen>().Owner();
}

std::optional<Vector2> PlaceOf(const Button& button) {
  const Vector3 middle = button.Owner()->ToWorld(Vector3(button.Area().Centre(), 0));
  const std::vector<Camera*> cameras = Camera::All();
  // Goes from the last camera to the first, past those that draw into a target or don't see the
  // button's layer.
  for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
    if ((*camera)->Target || !(*camera)->SeesLayer(button.Owner()->Layer())) continue;
    const Vector2 place((*camera)->WorldToScreen(middle));
    // Leaves out a border of 8 pixels: at a width of 800, x may run from 8 to 792. A point outside
    // it lets the next camera try.
    const Rect screen{8, 8, static_cast<float>(Screen::Width()) - 16,
                      static_cast<float>(Screen::Height()) - 16};
    if (screen.Contains(place)) return place;
  }
  return std::nullopt;
}

bool IsShown(std::string_view object) {
  return World::Find(object) != nullptr;
}

std::string TextOf(std::string_view object) {
  // The object must exist and carry a text, as both are dereferenced; ask IsShown first if in
  // doubt.
  return World::Find(object)->Get<TextSprite>()->Text;
}

std::string TextOf(const SceneObject& whole, std::string_view part) {
  return whole.FindBelow(part)->Get<TextSprite>()->Text;
}
