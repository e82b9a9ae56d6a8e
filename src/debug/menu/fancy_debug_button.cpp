#include "debug/menu/fancy_debug_button.h"

#include "cars/car_database.h"
#include "debug/menu/fancy_debug_screen.h"
#include "profile/player_profile.h"
#include "ui/popups/pop_up_manager.h"

std::string FancyDebugButton::Directory() const {
  return Join(DirectoryList, "/");
}

std::string FancyDebugButton::Path() const {
  return DirectoryList.empty() ? GetButtonText() : Directory() + "/" + GetButtonText();
}

bool FancyDebugButton::IsVisible() const {
  return std::ranges::all_of(FilterList, [](const auto& filter) { return filter->PassesFilter(); });
}

// ---- The cursor

const Rect& FancyDebugButton::Area() const {
  return MyScreen->DebugArea;
}

void FancyDebugButton::Reset() {
  CurrentX = 0;
  CurrentY = 2 * LineHeight;
  SetScale(FancyDebugScreen::DefaultScale);
}

void FancyDebugButton::SetScale(float scale) {
  CurrentScale = scale;
  Gui().Zoom = scale / FancyDebugScreen::DefaultScale;
}

Rect FancyDebugButton::GetRect(float width) const {
  const float shrink = FancyDebugScreen::DefaultScale / CurrentScale;
  return {CurrentX * shrink, CurrentY * shrink, width * shrink, LineHeight};
}

Rect FancyDebugButton::NextRect(float fraction) {
  const float width = fraction < 0 ? Area().Width - CurrentX : fraction * Area().Width;
  const Rect cell = GetRect(width);
  CurrentX += width;
  if (fraction < 0) EndLine();
  return cell;
}

int FancyDebugButton::LinesRemaining() const {
  return TruncateToInt((Area().Height - CurrentY) / ScaledLineHeight());
}

// ---- Drawing

void FancyDebugButton::SetTitle(const std::string& title) const {
  const std::string dashes(270, '-');  // enough for the widest window
  for (float y : {-10.0f, 24.0f}) Gui().Label({0, y, Area().Width, 20}, dashes, {.WordWrap = false});
  Gui().Label({0, 2, Area().Width, 38}, title,
              {.Alignment = AnchorPoint::UpperCentre, .FontSize = 25, .WordWrap = false, .Overflows = true});
}

void FancyDebugButton::AddSlider(float& value, float least, float most, float width) {
  value = Gui().Slider(NextRect(width), value, least, most);
  EndLine();
}

void FancyDebugButton::AddSlider(int& value, int least, int most, float width) {
  float exact = static_cast<float>(value);
  AddSlider(exact, static_cast<float>(least), static_cast<float>(most), width);
  value = TruncateToInt(exact);
}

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

// ---- Cars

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

void FancyDebugButton::GiveTierCar(eCarTier tier) {
  const std::string key = CarDatabase::GetDefaultCarForTier(tier);
  if (!CheckCarTier(key, "default", tier)) return;
  Player().GiveCar(key, 0, 0, false, false);
  Player().UpdateCurrentPhysicsSetup();
}
