// Controls that exist only for the call that draws them, on Dear ImGui. Between Begin and End, whoever draws a
// panel reaches them through Current().
//
// Places are in GUI units from the upper left corner of the area, or of the scroll view that is open.
#pragma once

#include <functional>
#include <string>

#include "engine/base/colour.h"
#include "engine/draw/mesh.h"
#include "engine/kit/anchor_point.h"

class Material;
struct ImGuiContext;

struct GuiStyle {
  AnchorPoint Alignment = AnchorPoint::UpperLeft;
  float FontSize = 16;
  bool WordWrap = true;
  bool Overflows = false;  // otherwise the text is cut at the edges of its cell
  Colour Background = Colours::Clear;
};

class DebugGui {
 public:
  static constexpr float kPixelsPerGuiUnit = 1.2f;

  DebugGui();
  ~DebugGui();
  DebugGui(const DebugGui&) = delete;
  DebugGui& operator=(const DebugGui&) = delete;

  static DebugGui& Current();  // throws outside a pass

  // One pass: reads the mouse and the keys, and lets the function draw into this part of the screen.
  void Pass(const Rect& area, float scrollbarWidth, const std::function<void()>& draw);
  void Show();  // what the last pass has drawn, once, into the present target

  void Label(const Rect& cell, const std::string& text, const GuiStyle& style = {});
  bool Button(const Rect& cell, const std::string& text);
  bool Toggle(const Rect& cell, bool isOn, const std::string& text);
  float Slider(const Rect& cell, float value, float least, float most);
  std::string TextField(const Rect& cell, std::string text);
  void ScrollView(const Rect& window, Vector2& position, float contentHeight,
                  const std::function<void()>& draw);
  float WidthOf(const std::string& text) const;

  Colour Tint = Colours::White;
  bool Enabled = true;
  float Zoom = 1;  // of places, sizes and letters alike

 private:
  void ReadInput(const Rect& area);
  bool Control(const Rect& cell, const std::function<bool()>& draw);

  ImGuiContext* mContext;
  Asset<Material> mMaterial;
  Mesh mMesh;
  int mControls = 0;  // of this pass so far: each is known by its number
  bool mHasPicture = false;
};
