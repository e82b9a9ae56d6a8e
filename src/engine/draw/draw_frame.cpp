// What Draw does in each frame: the cameras in their order, then the work for after them.
#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/draw/draw_state.h"
#include "engine/draw/same_picture.h"
#include "engine/object/frame.h"

namespace {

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
    if (Draw::IsWatched()) Draw::ScreenTarget()->ResumeSamples();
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

struct Work {
  std::string Id;
  Callback<> Run;
};
std::vector<Work>& WaitingWork() {
  static auto* waiting = new std::vector<Work>;
  return *waiting;
}

DrawCounts gLastFrame;

void RunWork() {
  for (const Work& work : std::exchange(WaitingWork(), {})) {
    work.Run();
    if (Draw::IsRunning()) Draw::SetTarget(nullptr);
  }
  if (Draw::IsRunning()) gLastFrame = DrawState::Counts();
}

const bool kSubscribed = [] {
  Frame::Draw.Add(Callback<>(&DrawFrame));
  Frame::AfterDraw.Add(Callback<>(&RunWork));
  return true;
}();

}  // namespace

void Draw::AddWork(std::string id, Callback<> work) {
  if (!HasWork(id)) WaitingWork().push_back({std::move(id), std::move(work)});
}

bool Draw::HasWork(std::string_view id) {
  return std::any_of(WaitingWork().begin(), WaitingWork().end(),
                     [&](const Work& work) { return work.Id == id; });
}

const DrawCounts& Draw::LastFrame() {
  return gLastFrame;
}
