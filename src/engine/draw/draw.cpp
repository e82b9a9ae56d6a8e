/*
 * Runs the screen from start to stop and draws single things at once. Pictures go into a screen
 * target of the engine's own, and Present copies that into the window's framebuffer. Start has to
 * come before any drawing; without it the drawing methods return early. The drawing methods choose
 * material and pass through DrawState first, then the object's values, then draw. Settings are
 * kept apart from the card, so they can be made before Start and outlast Stop.
 */
#include "engine/draw/draw.h"

#include <epoxy/gl.h>

#include "engine/base/log.h"
#include "engine/draw/draw_state.h"
#include "engine/draw/quad_buffer.h"
#include "engine/draw/same_picture.h"
#include "engine/draw/screen_size.h"

namespace {

struct Drawing {
  bool Watched = true;
  int Samples = -1;  // until somebody chooses: as many as the card does easily
  std::unique_ptr<QuadBuffer> Quads;
};

// Never torn down: the context is gone by then.
Drawing& The() {
  static auto* drawing = new Drawing;
  return *drawing;
}

// The new target starts out black. Setting the present target once more isn't idle: it binds again
// and takes the area from the new size.
void MakeScreen() {
  CurrentTarget::SetScreen(
      std::make_shared<RenderTarget>(Screen::DrawnWidth(), Screen::DrawnHeight(),
                                     TargetFormat{PixelFormat::Rgba8, true, The().Samples}, "screen"));
  Draw::ScreenTarget()->SetSize(Screen::Width(), Screen::Height());
  Draw::SetTarget(Draw::Target());
  Draw::Clear(Colours::Black);
}

bool HasSize(const RenderTarget& target, int width, int height) {
  return target.PixelWidth() == width && target.PixelHeight() == height;
}

// Where they are of one size and sort.
bool CopyPixels(const Asset<Texture>& source, RenderTarget& target) {
  // A null source, or a texture that isn't a target, gives null here, and Blit then draws instead
  // of copying.
  const auto* from = dynamic_cast<const RenderTarget*>(source.Get());
  if (!from || !HasSize(*from, target.PixelWidth(), target.PixelHeight()) ||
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
    // Starts from default values and keeps just the target's size and the clock. The destructor
    // brings the camera's view back, also when the drawing throws.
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

// ---- The window

void Draw::Start() {
  // The version is ten times the major number plus the minor one: 3.2 gives 32 and is refused, 4.1
  // gives 41.
  if (epoxy_gl_version() < 33)
    throw std::runtime_error("The game needs a graphics driver with OpenGL 3.3, and this one has " +
                             std::string(reinterpret_cast<const char*>(glGetString(GL_VERSION))));
  const std::string_view card = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  LogInfo("drawing with {0}", card);
  GraphicsCard::Start();
  // A number chosen before the start is kept, and so is the one from an earlier start.
  if (The().Samples < 0) The().Samples = IsInSoftware() ? 0 : 4;
  DrawState::Forget();
  MakeScreen();
}

void Draw::Resize() {
  // Compares pixels, so that a call without a real change keeps the picture that is there.
  if (IsRunning() && !HasSize(*ScreenTarget(), Screen::DrawnWidth(), Screen::DrawnHeight())) MakeScreen();
}

void Draw::Present() {
  if (!IsRunning()) return;
  const RenderTarget& screen = *ScreenTarget();
  const int width = Screen::WindowWidth(), height = Screen::WindowHeight();
  glBindFramebuffer(GL_READ_FRAMEBUFFER, screen.ReadBuffer());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  // The scissor cuts blits and clears as well, and would leave parts of the window as they were.
  glDisable(GL_SCISSOR_TEST);
  const int bar = Screen::BarHeight();
  if (bar > 0) {
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
  }
  // The picture is moved up by the bar: with a bar of 40 and a height of 1000 it fills rows 40 to
  // 1039. The clear above has made the rest black.
  glBlitFramebuffer(0, 0, screen.PixelWidth(), screen.PixelHeight(), 0, bar, width, bar + height,
                    GL_COLOR_BUFFER_BIT, HasSize(screen, width, height) ? GL_NEAREST : GL_LINEAR);
  CurrentTarget::Restore();
}

void Draw::SetWatched(bool watched) {
  The().Watched = watched;
}
bool Draw::IsWatched() {
  return The().Watched;
}

// The order matters. What lives on the card is let go while the card still runs, and the target is
// reset before the screen goes, because setting it reads the screen's size.
void Draw::Stop() {
  if (!IsRunning()) return;
  RenderTarget::EmptyPool();
  The().Quads.reset();
  SetTarget(nullptr);
  CurrentTarget::SetScreen(nullptr);
  GraphicsCard::Stop();
}

Draw::Card Draw::GetCard() {
  if (!IsRunning()) return {};
  const auto text = [](GLenum what) { return std::string(reinterpret_cast<const char*>(glGetString(what))); };
  return {text(GL_RENDERER), text(GL_VENDOR), text(GL_VERSION)};
}

void Draw::SetSamples(int samples) {
  if (samples == The().Samples) return;
  The().Samples = samples;
  // The number of samples is fixed when a target is made, so a change needs a new screen, and what
  // was drawn on the old one is lost.
  if (IsRunning()) MakeScreen();
}

int Draw::Samples() {
  return The().Samples;
}

Image Draw::Capture() {
  if (!IsRunning()) return Image(Screen::Width(), Screen::Height());
  const int width = Screen::WindowWidth(), height = Screen::WindowHeight();
  // Read straight from the screen where the sizes agree. Otherwise Blit, finding two different
  // sizes, draws it stretched into a borrowed target.
  if (HasSize(*ScreenTarget(), width, height)) return ScreenTarget()->Read();
  const Asset<RenderTarget> stretched = RenderTarget::Borrow(width, height);
  Blit(ScreenTarget(), stretched.Get());
  return stretched->Read();
}

// ---- Values and features for all shaders

void Draw::SetGlobalMatrix(ShaderName name, const Matrix4& value) {
  GlobalValues::Change(name).Matrix = std::make_shared<const Matrix4>(value);
}
Vector4 Draw::GlobalVector(ShaderName name) {
  const GlobalValue* global = GlobalValues::Find(name);
  // A name that was never set reads as zeros.
  return global ? global->Vector : Vector4(0);
}

// ---- Drawing at once

void Draw::Clear(Colour colour) {
  if (IsRunning()) CurrentTarget::Clear(&colour);
}

void Draw::ClearDepth() {
  if (IsRunning()) CurrentTarget::Clear(nullptr);
}

void Draw::Now(const Mesh& mesh, const Matrix4& place, const Material& material, int pass) {
  // When Use refuses the material or pass, nothing is drawn.
  if (!IsRunning() || !DrawState::Use(material, pass)) return;
  SamePicture::TakesScreen();
  ObjectValues object;
  object.World = place;
  DrawState::SetObject(object);
  for (size_t part = 0; part < mesh.Data().Parts.size(); ++part) DrawState::DrawPart(mesh, part);
}

void Draw::Now(const std::vector<QuadVertex>& quads, const Material& material, int pass) {
  // Four corners make a quad. Fewer draw nothing, and a remainder is left out: 10 corners draw 2
  // quads.
  if (quads.size() < 4 || !IsRunning()) return;
  std::unique_ptr<QuadBuffer>& buffer = The().Quads;
  if (!buffer) buffer = std::make_unique<QuadBuffer>();
  SamePicture::TakesScreen();
  // The sum stands for the corners. When it is taken, the buffer is left unfilled.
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
  // Twice the unit quad reaches from -1 to 1 each way, which is the whole target under the default
  // matrices of Unprojected.
  object.World = MatrixOf(Vector3(0), Quaternion(1, 0, 0, 0), Vector3(2));
  DrawState::SetObject(object);
  DrawState::DrawPart(*Mesh::UnitQuad(), 0);
}

void Draw::Blit(const Asset<Texture>& source, RenderTarget* target, Material* material, int pass) {
  if (!IsRunning()) return;
  // Bound for this call; the former target comes back on each way out.
  const TargetScope scope(target);
  if (!material && target && CopyPixels(source, *target)) return;
  Material& with = material ? *material : DrawState::CopyMaterial();
  // Without a source the material draws with the main texture it has.
  if (!source) return Full(with, pass);
  // The source must not be held on to: it may be a borrowed target.
  const Asset<Texture> former = with.MainTexture();
  // The caller's own material is changed for the one drawing and put back after it.
  with.SetMainTexture(source);
  Full(with, pass);
  with.SetMainTexture(former);
}

void Draw::CopyPart(const RenderTarget& source, RenderTarget& target, const Rect& part) {
  if (!IsRunning()) return;
  const TargetScope scope(&target);
  SamePicture::TakesScreen();
  if (SamePicture::Takes(&source, static_cast<const RenderTarget*>(&target), part)) return;
  // Both are asked for before either is bound, so that a buffer bound during these calls can't
  // displace the two below.
  const unsigned read = source.ReadBuffer(), drawn = target.Buffer();
  glBindFramebuffer(GL_READ_FRAMEBUFFER, read);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, drawn);
  glDisable(GL_SCISSOR_TEST);
  // The scope has made target the current one, so for the screen this yields the places with
  // something new, and for others the whole part. Each piece keeps its place, which is why both
  // targets must be of one size.
  for (const Rect& piece : CurrentTarget::PartsToDraw(part)) {
    const auto left = static_cast<GLint>(piece.X), bottom = static_cast<GLint>(piece.Y),
               right = static_cast<GLint>(piece.X + piece.Width),
               top = static_cast<GLint>(piece.Y + piece.Height);
    glBlitFramebuffer(left, bottom, right, top, left, bottom, right, top, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  }
  CurrentTarget::Restore();
}
