// A button of the debug menu: where it is listed, when, and what it does or shows. A panel is written as a row of
// calls that each take the next cell of the line, so that it needs no places of its own:
//
//   SetTitle("Fuel");
//   AddText(0.5f, "{0} pips", pips);
//   if (AddButton("Fill")) Fill();  // the rest of the line
#pragma once

#include <memory>
#include <vector>

#include "cars/physics/e_car_tier.h"
#include "debug/menu/debug_gui.h"
#include "debug/menu/fancy_debug_button_filter.h"
#include "engine/base/log.h"
#include "engine/object/object.h"

class FancyDebugButtonBase {
 public:
  explicit FancyDebugButtonBase(std::string text) : buttonText(std::move(text)) {}
  virtual ~FancyDebugButtonBase() = default;

  const std::string& GetButtonText() const { return buttonText; }
  virtual void OnPressed() {}

  Ref<FancyDebugScreen> MyScreen;

 private:
  std::string buttonText;
};

// Lives only in the action list.
class FancyDebugActionButton : public FancyDebugButtonBase {
 public:
  using FancyDebugButtonBase::FancyDebugButtonBase;
};

class FancyDebugButton : public FancyDebugButtonBase {
 public:
  using Directories = std::vector<std::string>;  // from the root
  using Filters = std::vector<std::shared_ptr<const FancyDebugButtonFilter>>;

  FancyDebugButton(std::string text, Directories directories, Filters filters = {})
      : FancyDebugButtonBase(std::move(text)),
        DirectoryList(std::move(directories)),
        FilterList(std::move(filters)) {}

  const Directories DirectoryList;
  const Filters FilterList;
  std::string Directory() const;  // "Profile/Fuel"
  std::string Path() const;       // "Profile/Fuel/Fill Tank"
  bool IsVisible() const;

  // True keeps the button selected. The second is asked only when the first says no.
  virtual bool DrawPanel() { return false; }
  virtual bool DrawPanel(GuiStyle /*style*/) { return false; }

  // ---- The cursor. It counts in the units of the default scale; a larger one makes letters and lines larger.
  static constexpr int LineHeight = 22;
  float CurrentX = 0, CurrentY = 0, CurrentScale = DebugGui::kPixelsPerGuiUnit;

  void Reset();  // below the title
  void SetScale(float scale);
  float ScaledLineHeight() const { return LineHeight * CurrentScale / DebugGui::kPixelsPerGuiUnit; }
  Rect GetRect(float width) const;
  Rect NextRect(float fraction);  // of the area's width; below 0, the rest of the line, which ends with it
  void EndLine() { RestartLine(), AddLine(); }
  void RestartLine() { CurrentX = 0; }
  void AddLine() { CurrentY += ScaledLineHeight(); }
  int LinesRemaining() const;

  // ---- Drawing. A width is a fraction, as for NextRect. Without values, braces stand for themselves.
  void SetTitle(const std::string& title) const;

  void AddLine(std::string_view format, const auto&... values) {
    AddLine(AnchorPoint::UpperLeft, format, values...);
  }
  void AddLine(AnchorPoint anchor, std::string_view format, const auto&... values) {
    Gui().Label(NextRect(kRest), LogText(format, values...), {.Alignment = anchor, .Overflows = true});
  }
  void AddLine(Colour colour, std::string_view format, const auto&... values) {
    const GuiColourer tinted = GuiColor(colour);
    AddLine(format, values...);
  }

  void AddText(float width, std::string_view format, const auto&... values) {
    AddText(width, AnchorPoint::UpperLeft, format, values...);
  }
  void AddText(float width, AnchorPoint anchor, std::string_view format, const auto&... values) {
    Gui().Label(NextRect(width), LogText(format, values...), {.Alignment = anchor});
  }
  void AddText(float width, Colour colour, std::string_view format, const auto&... values) {
    const GuiColourer tinted = GuiColor(colour);
    AddText(width, format, values...);
  }

  bool AddToggle(std::same_as<float> auto width, bool isOn, std::string_view format, const auto&... values) {
    return Gui().Toggle(NextRect(width), isOn, " " + Format(format, values...));
  }
  bool AddToggle(bool isOn, std::string_view format, const auto&... values) {
    return AddToggle(kRest, isOn, format, values...);
  }
  void AddToggle(bool* isOn, std::string_view format, const auto&... values) {
    *isOn = AddToggle(*isOn, format, values...);
  }

  bool AddButton(float width, std::string_view format, const auto&... values) {
    return Gui().Button(NextRect(width), LogText(format, values...));
  }
  bool AddButton(std::string_view format, const auto&... values) {
    return AddButton(kRest, format, values...);
  }

  void AddSlider(float& value, float least, float most, float width);
  void AddSlider(int& value, int least, int most, float width);
  void AddBox(float width, Colour colour) {
    Gui().Label(NextRect(width), "", GetBackgroundColourStyle(colour));
  }
  std::string AddTextField(float width, const std::string& text) {
    return Gui().TextField(NextRect(width), text);
  }
  std::string AddLineWithTextField(const std::string& label, const std::string& text, float margin,
                                   Colour colour = Colours::White);

  static GuiStyle GetBackgroundColourStyle(Colour colour) { return {.Background = colour}; }

  // ---- For all that is drawn while the answer lives
  struct [[nodiscard]] GuiColourer {
    Colour PreviousColour;
    ~GuiColourer() { Gui().Tint = PreviousColour; }
  };
  struct [[nodiscard]] GuiEnabler {
    bool WasEnabled;
    ~GuiEnabler() { Gui().Enabled = WasEnabled; }
  };
  static GuiColourer GuiColor(Colour colour) { return {std::exchange(Gui().Tint, colour)}; }
  static GuiEnabler GUIEnabled(bool enabled) {
    return {std::exchange(Gui().Enabled, Gui().Enabled && enabled)};
  }

  // ---- Cars. A popup says why one can't be given.
  static bool CheckCarTier(const std::string& carName, const std::string& which, eCarTier tier);
  static void GiveTierCar(eCarTier tier);

 protected:
  static constexpr float kRest = -1;
  static DebugGui& Gui() { return DebugGui::Current(); }
  const Rect& Area() const;
};

// Stays selected while one is in it.
class FancyDebugButtonDirectory : public FancyDebugButton {
 public:
  FancyDebugButtonDirectory(std::string name, Directories above)
      : FancyDebugButton(std::move(name), std::move(above)) {}
  bool DrawPanel() override { return true; }
};
