/*
 * Turns a camera's place and lens into matrices, converts points between world and screen with
 * them, and draws what the camera sees. Active cameras stand in a shared list, which All and Main
 * read. Draw sets the view from MakeView as drawing state, lets a DrawList collect and draw, and
 * then puts the former state back, because one camera may draw within another's handlers. Points
 * on the screen carry their depth along the camera's forward direction as z.
 */
#include "engine/draw/camera.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/draw/draw.h"
#include "engine/draw/draw_list.h"
#include "engine/draw/frustum.h"
#include "engine/draw/quad_buffer.h"
#include "engine/draw/screen_size.h"
#include "engine/object/time.h"
#include "engine/object/world.h"

COMPONENT(Camera)

namespace {

std::vector<Camera*>& ActiveCameras() {
  // Never freed, so cameras that go at the very end of the program can still take themselves out.
  static auto* cameras = new std::vector<Camera*>;
  return *cameras;
}

Camera* gDrawing = nullptr;

uint32_t MaskOf(const std::vector<std::string>& layers) {
  uint32_t mask = 0;
  for (const std::string& layer : layers) {
    if (layer == "Everything") return ~0u;
    mask |= 1u << Layers::Named(layer);
  }
  return mask;
}

// What shaders move jumps once an hour. After days, a float would let it move in steps all the time.
float InHour(double seconds) {
  // The remainder is taken in double. Just below 3600 a float steps by 1/4096 second; after three
  // days it would step by 1/64.
  return static_cast<float>(std::fmod(seconds, 3600));
}

}  // namespace

struct Camera::Buffers {
  QuadBuffer Quads;
  uint64_t Contents = 0;
};

Camera::Camera() = default;
Camera::~Camera() = default;

void Camera::ActivityChanged() {
  // Leaving first keeps a camera from being listed twice and puts one that is active again at the
  // end. The list is thus in order of activation, which decides between equal depths in All and
  // between several tagged cameras in Main.
  std::erase(ActiveCameras(), this);
  if (!IsDestroyed() && IsActive()) ActiveCameras().push_back(this);
}

std::vector<Camera*> Camera::All() {
  std::vector<Camera*> cameras = ActiveCameras();
  std::stable_sort(cameras.begin(), cameras.end(),
                   [](const Camera* a, const Camera* b) { return a->Depth < b->Depth; });
  return cameras;
}

Camera* Camera::Main() {
  for (Camera* camera : ActiveCameras())
    if (camera->Owner()->Tag() == "MainCamera") return camera;
  return nullptr;
}

bool Camera::SeesLayer(int layer) const {
  return MaskOf(Layers) >> layer & 1u;
}

Camera* Camera::Drawing() {
  return gDrawing;
}

// ---- Matrices

Matrix4 Camera::ViewMatrix() const {
  if (mView) return *mView;
  // The inverse of the camera's place: for a unit quaternion the conjugate is the turn back.
  // Points are moved first and then turned, as translate multiplies from the right.
  const Matrix4 turn = glm::mat4_cast(glm::conjugate(glm::normalize(Owner()->Rotation())));
  return glm::translate(turn, -Owner()->Position());
}

Matrix4 Camera::ProjectionMatrix() const {
  if (mProjection) return *mProjection;
  const float aspect = Aspect();
  // Size is half the height: 5 with an aspect of 2 shows x from -10 to 10.
  if (Orthographic) return glm::orthoLH_NO(-Size * aspect, Size * aspect, -Size, Size, Near, Far);
  return glm::perspectiveLH_NO(FieldOfView * kDegrees, aspect, Near, Far);
}

// Puts the given plane, in camera space, in place of the near one. It is scaled so that z + w is 0
// on the plane and 2 at the far corner, where w is 1, which fits a depth from -1 to 1. Only the
// third row changes, so points keep their place on the screen.
Matrix4 Camera::ObliqueProjection(Vector4 plane) const {
  Matrix4 projection = ProjectionMatrix();
  const auto sign = [](float value) { return value > 0 ? 1.0f : value < 0 ? -1.0f : 0.0f; };
  const Vector4 corner = glm::inverse(projection) * Vector4(sign(plane.x), sign(plane.y), 1, 1);
  const Vector4 scaled = plane * (2.0f / glm::dot(plane, corner));
  for (int column = 0; column < 4; ++column) projection[column][2] = scaled[column] - projection[column][3];
  return projection;
}

// ---- Between the world and the screen

Rect Camera::PixelArea() const {
  const auto width = static_cast<float>(Target ? Target->Width() : Screen::Width());
  const auto height = static_cast<float>(Target ? Target->Height() : Screen::Height());
  return {View.X * width, View.Y * height, View.Width * width, View.Height * height};
}

float Camera::Aspect() const {
  const Rect area = PixelArea();
  // An empty area has no shape; 1 keeps this division and the projection finite.
  return area.Height > 0 && area.Width > 0 ? area.Width / area.Height : 1;
}

Vector3 Camera::WorldToView(Vector3 point) const {
  const Vector4 inCamera = ViewMatrix() * Vector4(point, 1);
  const Vector4 clip = ProjectionMatrix() * inCamera;
  // In perspective, w is 0 for a point level with the camera. Behind it w is negative, which
  // mirrors x and y, so callers have to look at z.
  const float w = clip.w == 0.0f ? 1e-6f : clip.w;
  return {clip.x / w * 0.5f + 0.5f, clip.y / w * 0.5f + 0.5f, inCamera.z};
}

Vector3 Camera::ViewToWorld(Vector3 point) const {
  const Matrix4 projection = ProjectionMatrix();
  // How deep the point lies, in the projection's own measure; then all of it back.
  const Vector4 depth = projection * Vector4(0, 0, point.z, 1);
  const Vector4 clip((point.x * 2 - 1) * depth.w, (point.y * 2 - 1) * depth.w, depth.z, depth.w);
  const Vector4 inCamera = glm::inverse(projection) * clip;
  return Vector3(glm::inverse(ViewMatrix()) * Vector4(Vector3(inCamera) / inCamera.w, 1));
}

Vector3 Camera::WorldToScreen(Vector3 point) const {
  const Rect area = PixelArea();
  const Vector3 place = WorldToView(point);
  return {area.X + place.x * area.Width, area.Y + place.y * area.Height, place.z};
}

Vector3 Camera::ScreenToWorld(Vector3 point) const {
  const Rect area = PixelArea();
  return ViewToWorld({(point.x - area.X) / area.Width, (point.y - area.Y) / area.Height, point.z});
}

Ray Camera::ScreenRay(Vector2 point) const {
  // Two depths under one pixel give the direction for both projections: rays that spread in
  // perspective, parallel ones in orthographic view.
  const Vector3 start = ScreenToWorld({point, Near}), end = ScreenToWorld({point, Near + 1});
  return {start, glm::normalize(end - start)};
}

bool Camera::Sees(const Renderer& renderer) const {
  return SeesLayer(renderer.Owner()->Layer()) &&
         Frustum(ProjectionMatrix() * ViewMatrix()).Sees(renderer.WorldBounds());
}

// ---- Drawing

void Camera::Draw() {
  Draw(nullptr);
}

void Camera::Draw(const Asset<Shader>& replacement, std::string_view tag) {
  // What the hooks and handlers draw with cameras of their own comes first.
  BeforeDraw(*this);
  World::CallDrawHooks(*this);
  if (!Draw::IsRunning() || (!Target && !Draw::IsWatched())) {
    // Called also when nothing is drawn, so BeforeDraw still gets its counterpart.
    AfterDraw(*this);
    return;
  }
  Camera* const former = std::exchange(gDrawing, this);
  const ViewValues formerView = DrawState::View();
  {
    const TargetScope scope(Target.Get());
    const RenderTarget& target = Target ? *Target : *Draw::ScreenTarget();
    const auto width = static_cast<float>(target.PixelWidth()),
               height = static_cast<float>(target.PixelHeight());
    // Edges are rounded, not sizes, so two views that share an edge leave neither gap nor overlap.
    const int left = RoundToInt(View.X * width), bottom = RoundToInt(View.Y * height);
    const int right = RoundToInt((View.X + View.Width) * width),
              top = RoundToInt((View.Y + View.Height) * height);
    CurrentTarget::SetArea(left, bottom, std::max(right - left, 0), std::max(top - bottom, 0));
    if (Clear != ClearMode::Nothing) CurrentTarget::Clear(Clear == ClearMode::Colour ? &Background : nullptr);

    DrawState::SetView(MakeView(right - left, top - bottom));
    DrawState::SetMirrored(mMirrored);
    // A camera may draw while another one does, from a handler of that one.
    static std::vector<std::unique_ptr<DrawList>> sSpare;
    // The list is out of sSpare while in use, so a nested camera takes another one.
    std::unique_ptr<DrawList> list = sSpare.empty() ? std::make_unique<DrawList>() : std::move(sSpare.back());
    if (!sSpare.empty()) sSpare.pop_back();
    list->Collect(*this, MaskOf(Layers), replacement.Get(), tag);
    if (!mBuffers) mBuffers = std::make_unique<Buffers>();
    list->Draw(mBuffers->Quads, mBuffers->Contents);
    sSpare.push_back(std::move(list));
    ++DrawState::Counts().Cameras;
    AfterDraw(*this);
  }
  DrawState::SetView(formerView);
  DrawState::SetMirrored(former && former->mMirrored);
  gDrawing = former;
}

ViewValues Camera::MakeView(int width, int height) const {
  ViewValues view;
  view.View = ViewMatrix();
  view.Projection = ProjectionMatrix();
  view.ViewProjection = view.Projection * view.View;
  // Read from the matrix and not from the owner, so a view given by mView counts as well.
  const Matrix4 place = glm::inverse(view.View);
  view.CameraPlace = Vector4(Vector3(place[3]), Orthographic ? 1 : 0);
  view.CameraForward = Vector4(glm::normalize(Vector3(place[2])), Far);
  const Vector2 size(std::max(width, 1), std::max(height, 1));
  view.TargetSize = {size.x, size.y, 1 / size.x, 1 / size.y};
  view.Clock = {InHour(Time::Now()), InHour(Time::RealNow()), Time::Delta(), 0};
  return view;
}
