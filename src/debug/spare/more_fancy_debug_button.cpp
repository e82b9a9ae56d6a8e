// More rows for a button's panel, and cars to give away.
// Would be used by new panels of the debug menu.
#include "debug/menu/fancy_debug_button.h"

#include "cars/car_database.h"
#include "debug/menu/debug_gui.h"
#include "engine/base/text.h"
#include "profile/player_profile.h"
#include "ui/popups/pop_up_manager.h"

// The label and the field share one cell. The field starts where the label's measured width plus
// the margin ends, and loses that much width, so that its right edge stays put: an indent of 90 in
// a cell 300 wide leaves 210. The label is drawn before the colour is set.
std::string FancyDebugButton::AddLineWithTextField(const std::string& label, const std::string& text,
                                                   float margin, Colour colour) {
  Rect cell = NextRect(kRest);
  Gui().Label(cell, label);
  const float indent = Gui().WidthOf(label) + margin;
  cell.X += indent;
  cell.Width -= indent;
  const GuiColourer tinted = GuiColor(colour);
  return Gui().TextField(cell, text);
}

void FancyDebugButton::AddSlider(float& value, float least, float most, float width) {
  value = Gui().Slider(NextRect(width), value, least, most);
  EndLine();
}

// Works through the float version and cuts the result off, so with a range of 0 to 3 a slider at
// 2.9 still gives 2.
void FancyDebugButton::AddSlider(int& value, int least, int most, float width) {
  float exact = static_cast<float>(value);
  AddSlider(exact, static_cast<float>(least), static_cast<float>(most), width);
  value = TruncateToInt(exact);
}

// Counts whole lines only: 100 left at 30 a line gives 3.
int FancyDebugButton::LinesRemaining() const {
  return TruncateToInt((Area().Height - CurrentY) / ScaledLineHeight());
}

void FancyDebugButton::GiveTierCar(eCarTier tier) {
  const std::string key = CarDatabase::GetDefaultCarForTier(tier);
  if (!CheckCarTier(key, "default", tier)) return;
  Player().GiveCar(key, 0, 0, false, false);
  Player().UpdateCurrentPhysicsSetup();
}

// True only for a car that is in the database and not yet owned. Otherwise a pop-up gives the
// reason. By then a car that exists can only be an owned one, so that one flag picks the wording.
bool FancyDebugButton::CheckCarTier(const std::string& carName, const std::string& which, eCarTier tier) {
  const bool exists = CarDatabase::Instance().GetCar(carName, true);
  if (exists && !Player().IsCarOwned(carName)) return true;

  PopUp popUp;
  popUp.Title = exists ? "Already Got That :X" : "Bad Car Name :X";
  popUp.BodyText = Format("The {0} car for {1} is \"{2}\", but {3}", which, EnumName(tier), carName,
                          exists ? "you've already got that" : "that's not in the car database");
  popUp.ConfirmText = exists ? "Righto!" : "Oh, Bugger";
  popUp.TitleAlreadyTranslated = popUp.BodyAlreadyTranslated = popUp.ConfirmTextAlreadyTranslated = true;
  PopUpManager::Instance()->TryShowPopUp(popUp);
  return false;
}
