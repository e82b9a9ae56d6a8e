#include "engine/draw/draw.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <array>

#include "engine/base/log.h"
#include "engine/draw/camera.h"
#include "engine/draw/draw_state.h"
#include "engine/draw/quad_buffer.h"
#include "engine/draw/same_picture.h"
#include "engine/draw/screen_size.h"
#include "engine/object/frame.h"

namespace {

struct Drawing {
  bool Running = false, Watched = true;
  int Samples = -1;  // until somebody chooses: as many as the card does easily
  Asset<RenderTarget> Screen;
  RenderTarget* Target = nullptr;
  std::unique_ptr<QuadBuffer> Quads;
  DrawCounts LastFrame;
};

// Never torn down: the context is gone by then.
Drawing& The() {
  static auto* drawing = new Drawing;
  return *drawing;
}

void MakeScreen(int width, int height) {
  The().Screen = std::make_shared<RenderTarget>(
      width, height, TargetFormat{PixelFormat::Rgba8, true, The().Samples}, "screen");
  The().Screen->SetSize(Screen::Width(), Screen::Height());
  Draw::SetTarget(Draw::Target());
  Draw::Clear(Colours::Black);
}

// Whether the picture of the last frame would show through.
bool NobodyClears(const std::vector<Camera*>& cameras) {
  for (const Camera* camera : cameras)
    if (!camera->Target) return camera->Clear != ClearMode::Colour || camera->View != Rect{0, 0, 1, 1};
  return true;
}

void DrawCameras() {
  const std::vector<Camera*> cameras = Camera::All();
  if (Draw::IsRunning()) {
    DrawState::Counts() = {};
    Draw::SetTarget(nullptr);
    if (Draw::IsWatched()) The().Screen->ResumeSamples();
    if (Draw::IsWatched() && NobodyClears(cameras)) Draw::Clear(Colours::Black);
  }
  for (Camera* camera : cameras) {
    if (camera->IsDestroyed() || !camera->IsActive()) continue;  // a handler of another one did that
    SamePicture::BeginCamera(*camera);
    try {
      camera->Draw();
    } catch (...) {
      ReportError(camera, "drawing");
    }
  }
}

void DrawFrame() {
  SamePicture::DrawFrame(&DrawCameras);
  // Reckoning has left the card alone, and not what this layer thinks of it.
  if (Draw::IsRunning()) Draw::SetTarget(nullptr);
}

// ---- Work for after the drawing

struct Work {
  std::string Id;
  Callback<> Run;
};
std::vector<Work>& WaitingWork() {
  static auto* waiting = new std::vector<Work>;
  return *waiting;
}

void RunWork() {
  for (const Work& work : std::exchange(WaitingWork(), {})) {
    work.Run();
    if (Draw::IsRunning()) Draw::SetTarget(nullptr);
  }
  if (Draw::IsRunning()) The().LastFrame = DrawState::Counts();
}

const bool kSubscribed = [] {
  Frame::Draw.Add(Callback<>(&DrawFrame));
  Frame::AfterDraw.Add(Callback<>(&RunWork));
  return true;
}();

constexpr const char* kCopyShader = R"(
@texture _MainTex black
passed vec2 Uv;
@pass Copy
@depth off
@cull off
@vertex
void main() { Uv = VertexUv; gl_Position = vec4(VertexPosition.xy * 2.0, 0.0, 1.0); }
@fragment
void main() { Output = texture(_MainTex, Uv); }
)";

// Where they are of one size and sort.
bool CopyPixels(const Asset<Texture>& source, RenderTarget& target) {
  const auto* from = dynamic_cast<const RenderTarget*>(source.Get());
  if (!from || from->PixelWidth() != target.PixelWidth() || from->PixelHeight() != target.PixelHeight() ||
      from->Format() != target.Format() || target.Settings().Samples > 1)
    return false;
  Draw::CopyPart(*from, target,
                 {0, 0, static_cast<float>(target.PixelWidth()), static_cast<float>(target.PixelHeight())});
  return true;
}

// Drawing at once with matrices that lead straight to the target.
class Unprojected {
 public:
  Unprojected() : mFormer(DrawState::View()) {
    ViewValues view;
    view.TargetSize = mFormer.TargetSize;
    view.Clock = mFormer.Clock;
    DrawState::SetView(view);
  }
  ~Unprojected() { DrawState::SetView(mFormer); }
  Unprojected(const Unprojected&) = delete;
  Unprojected& operator=(const Unprojected&) = delete;

 private:
  ViewValues mFormer;
};

}  // namespace

Material& DrawState::CopyMaterial() {
  static auto* copy = new Material(Shader::Compile("Copy", kCopyShader));
  return *copy;
}

// ---- The window

void Draw::Start(int pixelWidth, int pixelHeight) {
  if (epoxy_gl_version() < 33)
    throw std::runtime_error("The game needs a graphics driver with OpenGL 3.3, and this one has " +
                             std::string(reinterpret_cast<const char*>(glGetString(GL_VERSION))));
  const std::string_view card = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  LogInfo("drawing with {0}", card);
  The().Running = true;
  if (The().Samples < 0) The().Samples = IsInSoftware() ? 0 : 4;
  DrawState::Forget();
  MakeScreen(pixelWidth, pixelHeight);
}

void Draw::Resize(int pixelWidth, int pixelHeight) {
  const RenderTarget* screen = The().Screen.Get();
  if (screen && (screen->PixelWidth() != pixelWidth || screen->PixelHeight() != pixelHeight))
    MakeScreen(pixelWidth, pixelHeight);
}

void Draw::Present() {
  if (!IsRunning()) return;
  const RenderTarget& screen = *ScreenTarget();
  const int width = screen.PixelWidth(), height = screen.PixelHeight();
  glBindFramebuffer(GL_READ_FRAMEBUFFER, screen.ReadBuffer());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glDisable(GL_SCISSOR_TEST);
  const int bar = Screen::BarHeight();
  if (bar > 0) {
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
  }
  glBlitFramebuffer(0, 0, width, height, 0, bar, width, bar + height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  DrawState::RestoreTarget();
}

void Draw::SetWatched(bool watched) {
  The().Watched = watched;
}
bool Draw::IsWatched() {
  return The().Watched;
}

void Draw::Stop() {
  if (!IsRunning()) return;
  RenderTarget::EmptyPool();
  The().Quads.reset();
  The().Screen = nullptr;
  The().Target = nullptr;
  The().Running = false;
}

bool Draw::IsInSoftware() {
  const std::string card = GetCard().Name;
  return std::ranges::any_of(std::array{"llvmpipe", "softpipe", "swrast", "lavapipe", "Software"},
                             [&](const char* name) { return card.find(name) != std::string::npos; });
}

Draw::Card Draw::GetCard() {
  if (!IsRunning()) return {};
  const auto text = [](GLenum what) { return std::string(reinterpret_cast<const char*>(glGetString(what))); };
  return {text(GL_RENDERER), text(GL_VENDOR), text(GL_VERSION)};
}

bool Draw::IsRunning() {
  return The().Running;
}

void Draw::SetSamples(int samples) {
  if (samples == The().Samples) return;
  The().Samples = samples;
  if (IsRunning()) MakeScreen(ScreenTarget()->PixelWidth(), ScreenTarget()->PixelHeight());
}

int Draw::Samples() {
  return The().Samples;
}

const Asset<RenderTarget>& Draw::ScreenTarget() {
  return The().Screen;
}
Image Draw::Capture() {
  return IsRunning() ? ScreenTarget()->Read() : Image(Screen::Width(), Screen::Height());
}
const DrawCounts& Draw::LastFrame() {
  return The().LastFrame;
}

// ---- Values and features for all shaders

void Draw::SetGlobalVector(ShaderName name, Vector4 value) {
  DrawState::ChangeGlobal(name).Vector = value;
}
void Draw::SetGlobalMatrix(ShaderName name, const Matrix4& value) {
  DrawState::ChangeGlobal(name).Matrix = std::make_shared<const Matrix4>(value);
}
void Draw::SetGlobalTexture(ShaderName name, Asset<Texture> texture) {
  DrawState::ChangeGlobal(name).Picture = std::move(texture);
}
Vector4 Draw::GlobalVector(ShaderName name) {
  const DrawState::Global* global = DrawState::FindGlobal(name);
  return global ? global->Vector : Vector4(0);
}
void Draw::SetGlobalFeature(ShaderName name, bool on) {
  DrawState::ChangeGlobal(name).IsOn = on;
}

// ---- Drawing at once

RenderTarget* Draw::Target() {
  return The().Target;
}

void Draw::SetTarget(RenderTarget* target) {
  The().Target = target;
  if (!IsRunning()) return;
  DrawState::RestoreTarget();
  const RenderTarget& now = target ? *target : *ScreenTarget();
  DrawState::SetArea(0, 0, now.PixelWidth(), now.PixelHeight());
}

void Draw::Clear(Colour colour) {
  if (IsRunning()) DrawState::Clear(&colour, true);
}

void Draw::ClearDepth() {
  if (IsRunning()) DrawState::Clear(nullptr, true);
}

void Draw::Now(const Mesh& mesh, const Matrix4& place, const Material& material, int pass) {
  if (!IsRunning() || !DrawState::Use(material, pass)) return;
  SamePicture::TakesScreen();
  ObjectValues object;
  object.World = place;
  DrawState::SetObject(object);
  for (size_t part = 0; part < mesh.Data().Parts.size(); ++part) DrawState::DrawPart(mesh, part);
}

void Draw::Now(const std::vector<QuadVertex>& quads, const Material& material, int pass) {
  if (quads.size() < 4 || !IsRunning()) return;
  std::unique_ptr<QuadBuffer>& buffer = The().Quads;
  if (!buffer) buffer = std::make_unique<QuadBuffer>();
  SamePicture::TakesScreen();
  if (!SamePicture::Takes(SamePicture::SumOf(quads.data(), quads.size() * sizeof(QuadVertex)))) {
    if (QuadVertex* to = buffer->Open(quads.size())) std::copy(quads.begin(), quads.end(), to);
    buffer->Close();
  }
  if (!DrawState::Use(material, pass)) return;
  DrawState::SetObject({});
  buffer->Draw(0, quads.size() / 4);
}

void Draw::NowUnprojected(const Mesh& mesh, const Matrix4& place, const Material& material, int pass) {
  if (!IsRunning()) return;
  const Unprojected scope;
  Now(mesh, place, material, pass);
}

void Draw::Full(const Material& material, int pass) {
  if (!IsRunning()) return;
  const Unprojected scope;
  if (!DrawState::Use(material, pass)) return;
  SamePicture::TakesScreen();
  DrawState::IgnoreDepth();
  ObjectValues object;
  object.World = MatrixOf(Vector3(0), Quaternion(1, 0, 0, 0), Vector3(2));
  DrawState::SetObject(object);
  DrawState::DrawPart(*Mesh::UnitQuad(), 0);
}

void Draw::Blit(const Asset<Texture>& source, RenderTarget* target, Material* material, int pass) {
  if (!IsRunning()) return;
  const TargetScope scope(target);
  if (!material && target && CopyPixels(source, *target)) return;
  Material& with = material ? *material : DrawState::CopyMaterial();
  if (!source) return Full(with, pass);
  // The source must not be held on to: it may be a borrowed target.
  const Asset<Texture> former = with.MainTexture();
  with.SetMainTexture(source);
  Full(with, pass);
  with.SetMainTexture(former);
}

void Draw::CopyPart(const RenderTarget& source, RenderTarget& target, const Rect& part) {
  if (!IsRunning()) return;
  const TargetScope scope(&target);
  SamePicture::TakesScreen();
  if (SamePicture::Takes(&source, static_cast<const RenderTarget*>(&target), part)) return;
  const unsigned read = source.ReadBuffer(), drawn = target.Buffer();
  glBindFramebuffer(GL_READ_FRAMEBUFFER, read);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, drawn);
  glDisable(GL_SCISSOR_TEST);
  for (const Rect& piece : SamePicture::PartsToDraw(part)) {
    const auto left = static_cast<GLint>(piece.X), bottom = static_cast<GLint>(piece.Y),
               right = static_cast<GLint>(piece.X + piece.Width),
               top = static_cast<GLint>(piece.Y + piece.Height);
    glBlitFramebuffer(left, bottom, right, top, left, bottom, right, top, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  }
  DrawState::RestoreTarget();
}

// ---- Work for after the drawing

void Draw::AddWork(std::string id, Callback<> work) {
  if (!HasWork(id)) WaitingWork().push_back({std::move(id), std::move(work)});
}

bool Draw::HasWork(std::string_view id) {
  return std::any_of(WaitingWork().begin(), WaitingWork().end(),
                     [&](const Work& work) { return work.Id == id; });
}
