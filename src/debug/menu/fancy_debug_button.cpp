/*
 * Places a panel's cells one after another: each request for a rectangle moves the cursor on, and
 * a negative fraction takes the rest and ends the line. Cursor and zoom change together through
 * SetScale.
 */
#include "debug/menu/fancy_debug_button.h"

#include "debug/menu/fancy_debug_screen.h"

std::string FancyDebugButton::Directory() const {
  return Join(DirectoryList, "/");
}

std::string FancyDebugButton::Path() const {
  return DirectoryList.empty() ? GetButtonText() : Directory() + "/" + GetButtonText();
}

bool FancyDebugButton::IsVisible() const {
  // A button without filters is always visible.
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
  // Undoes the zoom that DebugGui applies later. At twice the default scale, x = 100 is handed
  // over as 50 and drawn at 100, while the line height of 22 isn't shrunk and comes out as 44.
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

// ---- Drawing

void FancyDebugButton::SetTitle(const std::string& title) const {
  const std::string dashes(270, '-');  // enough for the widest window
  for (float y : {-10.0f, 24.0f}) Gui().Label({0, y, Area().Width, 20}, dashes, {.WordWrap = false});
  Gui().Label({0, 2, Area().Width, 38}, title,
              {.Alignment = AnchorPoint::UpperCentre, .FontSize = 25, .WordWrap = false, .Overflows = true});
}
