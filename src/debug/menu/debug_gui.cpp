/*
 * Wraps Dear ImGui so that panels can be written with plain rectangles and values. A pass feeds
 * the input to the library, opens one borderless window over the area and runs the caller's
 * function, whose controls go through a common wrapper for place, zoom, tint and identity. Ending
 * the pass renders into the library's draw lists, which Show later turns into meshes. The pass
 * must therefore come before Show, and controls are reachable just while the pass runs.
 */
#include "debug/menu/debug_gui.h"

#include <imgui/imgui.h>

#include <cstring>

#include "engine/app/screen.h"
#include "engine/base/text.h"
#include "engine/draw/draw.h"
#include "engine/draw/pictures/texture.h"
#include "engine/draw/shading/material.h"
#include "engine/input/input.h"
#include "engine/object/content.h"
#include "engine/object/time.h"

namespace {

constexpr float kFontSize = GuiStyle{}.FontSize;
constexpr std::pair<ImGuiKey, Key> kEditingKeys[] = {
    {ImGuiKey_LeftArrow, Key::LeftArrow}, {ImGuiKey_RightArrow, Key::RightArrow},
    {ImGuiKey_Home, Key::Home},           {ImGuiKey_End, Key::End},
    {ImGuiKey_Delete, Key::Delete},       {ImGuiKey_Backspace, Key::Backspace},
    {ImGuiKey_Enter, Key::Return}};

// Set while a pass runs its function and null otherwise, which is how Current() tells a misplaced
// call.
DebugGui* gCurrent = nullptr;

ImVec4 ToGui(const Colour& colour) {
  return {colour.R, colour.G, colour.B, colour.A};
}

Vector2 ScreenSize() {
  return Vector2(Screen::Width(), Screen::Height()) / DebugGui::kPixelsPerGuiUnit;
}

// The game's own typeface, as finely as the window shows it.
Asset<Texture> MakeFont() {
  ImGuiIO& io = ImGui::GetIO();
  // Glyphs are made at twice the density of the window and scaled back. With a window scale of 2
  // the fineness is 2.4, the letters are 76.8 pixels high, and the global scale of 1/4.8 brings
  // them to 16 GUI units again.
  const float fineness = DebugGui::kPixelsPerGuiUnit * std::max(1.0f, Screen::Scale());
  if (const std::optional<std::string> file = Content::Read("fonts/RobotoCondensed-Regular.ttf")) {
    void* copy = std::memcpy(IM_ALLOC(file->size()), file->data(), file->size());  // the atlas frees it
    io.Fonts->AddFontFromMemoryTTF(copy, static_cast<int>(file->size()), kFontSize * fineness * 2);
    io.FontGlobalScale = 1 / (fineness * 2);
  }
  Image image;
  unsigned char* pixels = nullptr;
  // Builds the atlas if that has not been done; without the font file the library falls back on
  // its built-in font.
  io.Fonts->GetTexDataAsRGBA32(&pixels, &image.Width, &image.Height);
  // Copied, four bytes a pixel, because the atlas keeps ownership of its own pixels.
  image.Pixels.assign(pixels, pixels + image.Width * image.Height * 4);
  return std::make_shared<Texture>(std::move(image), "Debug font");
}

// Orange can be pressed, blue informs.
void SetLook(ImGuiStyle& style) {
  style.WindowPadding = {0, 0};
  style.FramePadding = {4, 1};
  style.ItemInnerSpacing = {0, 0};
  style.WindowBorderSize = 0;
  style.FrameRounding = style.GrabRounding = 3;
  style.ScrollbarRounding = 6;
  style.Colors[ImGuiCol_ScrollbarBg] = {0, 0, 0, 0.25f};
  style.Colors[ImGuiCol_FrameBg] = {0.25f, 0.28f, 0.34f, 1};
  for (ImGuiCol part : {ImGuiCol_Button, ImGuiCol_SliderGrab}) style.Colors[part] = {0.85f, 0.42f, 0.08f, 1};
  for (ImGuiCol part :
       {ImGuiCol_ButtonHovered, ImGuiCol_ButtonActive, ImGuiCol_SliderGrabActive, ImGuiCol_CheckMark})
    style.Colors[part] = {1, 0.6f, 0.15f, 1};
  for (ImGuiCol part : {ImGuiCol_ScrollbarGrab, ImGuiCol_ScrollbarGrabHovered, ImGuiCol_ScrollbarGrabActive})
    style.Colors[part] = {0.21f, 0.68f, 0.95f, 0.6f};
}

// Calls the function when the scope ends, also by an error: what was begun in the library must be ended.
template <class Function>
struct AtEnd {
  Function End;
  ~AtEnd() { End(); }
};

}  // namespace

DebugGui::DebugGui() : mContext(ImGui::CreateContext()), mMaterial(Material::Make("Debug/Panel")) {
  // The library works on one current context, and creating a second does not switch to it. The
  // font and the look below would otherwise land in another context.
  ImGui::SetCurrentContext(mContext);
  ImGuiIO& io = ImGui::GetIO();
  // Without file names the library writes neither settings nor a log to disk.
  io.IniFilename = io.LogFilename = nullptr;
  // Tells the library at which index of KeysDown to find each editing key; ReadInput fills those
  // same indices.
  for (const auto& [theirs, ours] : kEditingKeys) io.KeyMap[theirs] = static_cast<int>(ours);
  mMaterial->SetMainTexture(MakeFont());
  SetLook(ImGui::GetStyle());
}

DebugGui::~DebugGui() {
  ImGui::DestroyContext(mContext);
}

DebugGui& DebugGui::Current() {
  if (!gCurrent) throw std::logic_error("a debug panel is drawn outside its pass");
  return *gCurrent;
}

// ---- A pass

void DebugGui::ReadInput(const Rect& area) {
  ImGuiIO& io = ImGui::GetIO();
  // The first finger takes precedence over the mouse. A touch that has just ended still gives its
  // place, so the release falls on the control beneath it.
  const Touch* finger = Input::Touches().empty() ? nullptr : &Input::Touches().front();
  const Vector2 pixels = finger ? finger->Position : Input::MousePosition();
  // Input counts pixels from the bottom, the GUI units from the top: on a screen 720 pixels high,
  // that is 600 units, pixel 120 becomes 600 - 100 = 500.
  const Vector2 place{pixels.x / kPixelsPerGuiUnit, ScreenSize().y - pixels.y / kPixelsPerGuiUnit};
  io.MousePos = {place.x, place.y};
  io.MouseDown[0] = finger && finger->Phase != TouchPhase::Ended && finger->Phase != TouchPhase::Canceled;
  io.MouseWheel = area.Contains(place) ? Input::Wheel() : 0;
  for (const auto& [theirs, ours] : kEditingKeys) io.KeysDown[static_cast<int>(ours)] = Input::IsHeld(ours);
  // Control characters are left out; Enter and Backspace reach the library through KeysDown.
  for (char32_t typed : ToCharacters(Input::Text()))
    if (typed >= U' ') io.AddInputCharacter(typed);
}

void DebugGui::Pass(const Rect& area, float scrollbarWidth, const std::function<void()>& draw) {
  ImGui::SetCurrentContext(mContext);
  ImGui::GetIO().DisplaySize = {ScreenSize().x, ScreenSize().y};
  // The library demands a time step above zero, even when no time has passed.
  ImGui::GetIO().DeltaTime = std::max(Time::RealDelta(), 0.001f);
  ImGui::GetStyle().ScrollbarSize = scrollbarWidth;
  // Must precede NewFrame, which evaluates the input for the whole pass.
  ReadInput(area);
  ImGui::NewFrame();
  ImGui::SetNextWindowPos({area.X, area.Y});
  ImGui::SetNextWindowSize({area.Width, area.Height});
  ImGui::Begin("Area", nullptr,
               ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoBackground | ImGuiWindowFlags_NoMove |
                   ImGuiWindowFlags_NoScrollWithMouse);
  gCurrent = this;
  // Numbering starts anew, so that controls drawn in the same order keep their identity from pass
  // to pass.
  mControls = 0;
  mHasPicture = true;
  const AtEnd end{[] {
    gCurrent = nullptr;
    ImGui::End();
    ImGui::Render();
  }};
  draw();
}

void DebugGui::Show() {
  // The flag is cleared before the other checks, so a picture that can't be drawn now is dropped,
  // not kept for later.
  if (!std::exchange(mHasPicture, false) || !Draw::IsRunning() || !Draw::IsWatched()) return;
  ImGui::SetCurrentContext(mContext);
  const ImDrawData& picture = *ImGui::GetDrawData();
  const Vector2 size = ScreenSize();
  // Maps GUI units to the range from -1 to 1 and turns y upwards: the upper left corner goes to
  // (-1, 1), the lower right to (1, -1).
  const Matrix4 toScreen = MatrixOf({-1, 1, 0}, Quaternion(1, 0, 0, 0), {2 / size.x, -2 / size.y, 1});
  for (const ImDrawList* list : std::span(picture.CmdLists, static_cast<size_t>(picture.CmdListsCount))) {
    MeshData shapes;
    for (const ImDrawVert& corner : list->VtxBuffer) {
      const ImVec4 tint = ImGui::ColorConvertU32ToFloat4(corner.col);
      shapes.Positions.emplace_back(corner.pos.x, corner.pos.y, 0);
      shapes.Uv.emplace_back(corner.uv.x, corner.uv.y);
      shapes.Colours.emplace_back(tint.x, tint.y, tint.z, tint.w);
    }
    mMesh.SetData(std::move(shapes));
    for (const ImDrawCmd& command : list->CmdBuffer) {
      if (command.ElemCount == 0) continue;
      const ImDrawIdx* first = list->IdxBuffer.Data + command.IdxOffset;
      // The corners are set once per list; each command swaps in just its own range of indices,
      // which count from the start of that list.
      mMesh.Change().Parts = {std::vector<uint32_t>(first, first + command.ElemCount)};
      // Left, top, right and bottom of the visible part in GUI units.
      const ImVec4& window = command.ClipRect;
      mMaterial->SetVector("_Window", {window.x, window.y, window.z, window.w});
      Draw::NowUnprojected(mMesh, toScreen, *mMaterial);
    }
  }
}

// ---- Controls

bool DebugGui::Control(const Rect& cell, const std::function<bool()>& draw) {
  ImGui::SetCursorPos({cell.X * Zoom, cell.Y * Zoom});
  // Zero and negative widths have special meanings in the library, so at least 1 is passed.
  ImGui::SetNextItemWidth(std::max(1.0f, cell.Width * Zoom));
  ImGui::SetWindowFontScale(Zoom);
  // Identity is the running number, and labels count too. A control that appears or vanishes
  // shifts those after it, which can cost a text field its focus.
  ImGui::PushID(mControls++);
  ImGui::PushStyleColor(ImGuiCol_Text, ToGui(Tint));
  ImGui::BeginDisabled(!Enabled);
  const bool wasUsed = draw();
  ImGui::EndDisabled();
  ImGui::PopStyleColor();
  ImGui::PopID();
  ImGui::SetWindowFontScale(1);
  return wasUsed;
}

void DebugGui::Label(const Rect& cell, const std::string& text, const GuiStyle& style) {
  Control(cell, [&] {
    const ImVec2 corner = ImGui::GetCursorScreenPos();
    const Vector2 room = Vector2(cell.Width, cell.Height) * Zoom;
    const ImVec4 edges{corner.x, corner.y, corner.x + room.x, corner.y + room.y};
    const float letters = style.FontSize * Zoom, wrapAt = style.WordWrap ? room.x : 0;
    const ImVec2 size = ImGui::GetFont()->CalcTextSizeA(letters, FLT_MAX, wrapAt, text.c_str());
    const int anchor = static_cast<int>(style.Alignment);  // three in a row
    // Column and row of the anchor are 0, 1 or 2, and half of that is the share of the spare room.
    // Anchor 5 is column 2, row 1: text of 40 by 16 in a cell of 100 by 20 is moved by (60, 2).
    const Vector2 indent = (room - Vector2(size.x, size.y)) * Vector2(anchor % 3, anchor / 3) / 2.0f;

    ImDrawList& list = *ImGui::GetWindowDrawList();
    list.AddRectFilled(corner, {edges.z, edges.w}, ImGui::GetColorU32(ToGui(style.Background)));
    list.AddText(ImGui::GetFont(), letters, {corner.x + indent.x, corner.y + indent.y},
                 ImGui::GetColorU32(ImGuiCol_Text), text.c_str(), nullptr, wrapAt,
                 style.Overflows ? nullptr : &edges);
    return false;
  });
}

// The library takes the identity from "###" onwards, so a caption may change while the button is
// held.
bool DebugGui::Button(const Rect& cell, const std::string& text) {
  return Control(
      cell, [&] { return ImGui::Button((text + "###").c_str(), {cell.Width * Zoom, cell.Height * Zoom}); });
}

bool DebugGui::Toggle(const Rect& cell, bool isOn, const std::string& text) {
  Control(cell, [&] { return ImGui::Checkbox((text + "###").c_str(), &isOn); });
  return isOn;
}

float DebugGui::Slider(const Rect& cell, float value, float least, float most) {
  Control(cell, [&] {
    return ImGui::SliderFloat("##", &value, least, most, "", ImGuiSliderFlags_NoRoundToFormat);
  });
  return value;
}

// The library edits in place, so the buffer gets 256 spare bytes, one of them for the closing
// zero. The result is cut at the first zero; the caller keeps it and passes it in again next time.
std::string DebugGui::TextField(const Rect& cell, std::string text) {
  constexpr size_t kRoomToType = 256;
  text.resize(text.size() + kRoomToType);
  Control(cell, [&] { return ImGui::InputText("##", text.data(), text.size()); });
  return text.c_str();
}

// The position must stay at the same address between passes, since the address is the view's
// identity. When the view appears, it scrolls to the caller's position; afterwards the library's
// scroll is written back, which overrides changes made by the caller. The content height is given
// beforehand because the controls are placed freely.
void DebugGui::ScrollView(const Rect& window, Vector2& position, float contentHeight,
                          const std::function<void()>& draw) {
  ImGui::SetCursorPos({window.X * Zoom, window.Y * Zoom});
  ImGui::SetNextWindowContentSize({0, contentHeight * Zoom});
  // Known by whose position it is, so that each panel has its own.
  ImGui::BeginChild(ImGui::GetID(&position), {window.Width * Zoom, window.Height * Zoom});
  const AtEnd end{[] { ImGui::EndChild(); }};
  if (ImGui::IsWindowAppearing())
    ImGui::SetScrollY(position.y);
  else
    position.y = ImGui::GetScrollY();
  draw();
}

// Measured at the default letter size without wrapping, and in units before Zoom is applied.
float DebugGui::WidthOf(const std::string& text) const {
  return ImGui::GetFont()->CalcTextSizeA(kFontSize, FLT_MAX, 0, text.c_str()).x;
}
