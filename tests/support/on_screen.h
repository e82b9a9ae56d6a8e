// What a test reads off the screen of the played game.
#pragma once

#include <optional>

#include "engine/kit/button.h"
#include "ui/popups/pop_up.h"
#include "ui/stack/base_screen.h"
#include "ui/stack/vexa_screen_manager.h"

// ---- The popup that is shown, or waits to be

const PopUp* CurrentPopUp();  // null without one
bool HasPopUp();
std::string PopUpTitle();  // "" without one
std::string PopUpBody();
bool IsNagged();  // by the agent, about an upgrade that he could afford: to confirm it leads away

// ---- The screen on top

template <class Screen>
Screen& Live() {
  return dynamic_cast<Screen&>(*VexaScreenManager::Instance()->ActiveScreen());
}
SceneObject& LiveScreen();

std::optional<Vector2> PlaceOf(const Button& button);  // of its middle; none unless that can be clicked

// ---- Objects, by name or path

bool IsShown(std::string_view object);
std::string TextOf(std::string_view object);                          // of one that is shown
std::string TextOf(const SceneObject& whole, std::string_view part);  // shown or not
