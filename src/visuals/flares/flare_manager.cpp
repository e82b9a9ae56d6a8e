/*
 * Places every group's elements along mLine, which UpdateLine derives from the light and the
 * centre. OnStart needs its order: the line first, then the colours, then LayOut, which places the
 * elements by that line. Later updates move the elements and then renew the line.
 */
#include "visuals/flares/flare_manager.h"

#include "engine/base/log.h"
#include "ui/cameras/gui_camera.h"
#include "visuals/flares/flare_element.h"
#include "visuals/flares/flare_group.h"

COMPONENT(FlareManager)

void FlareManager::OnCreate() {
  for (FlareGroup* group : Owner()->GetAllBelow<FlareGroup>(true)) {
    mGroups.emplace_back(group);
    // Saved before any fade, so that InitialiseColor can bring this alpha back.
    group->SaveAlpha();
  }
}

void FlareManager::OnStart() {
  UpdateLine();
  UpdateColors();
  LayOut();
}

void FlareManager::InitialiseAnimation(float startingX, float y) {
  Position = {startingX, y};
  LayOut();
  for (FlareGroup* group : mGroups) group->InitialiseColor();
  UpdateColors();
}

void FlareManager::UpdateAnimation(float x) {
  Position.x = x;
  MoveElements(true);
  UpdateLine();
}

void FlareManager::UpdateAnimation(float x, float y) {
  Position = {x, y};
  MoveElements(false);
  UpdateLine();
}

void FlareManager::FadeColorsDelta(float less) {
  for (FlareGroup* group : mGroups) group->FadeColorDelta(less);
}
void FlareManager::FadeColorsMultiply(float factor) {
  for (FlareGroup* group : mGroups) group->FadeColorMultiply(factor);
}
void FlareManager::UpdateColors() {
  for (FlareGroup* group : mGroups) group->UpdateColor();
}

void FlareManager::UpdateLine() {
  Vector2 towardsCentre = CentrePosition - Position;
  // A vector of no length can't be normalised, so the line falls back to running along x.
  if (glm::length(towardsCentre) < 0.01f) {
    LogError("Lens Flare position is centre of screen : this is bad");
    towardsCentre = {1, 0};
  }
  // With the centre at 0, the light at (3, 4), a width of 10 and Length 1, the line is (-6, -8).
  mLine = glm::normalize(towardsCentre) * GUICamera::ScreenWorldWidth() * Length;
}

// Notes each height, which moves along x alone then keep.
void FlareManager::LayOut() {
  MoveElements(false);
  for (FlareGroup* group : mGroups)
    for (FlareElement* element : group->Elements)
      element->yAxisPosition = element->Owner()->LocalPosition().y;
}

void FlareManager::MoveElements(bool alongXOnly) {
  for (FlareGroup* group : mGroups)
    for (FlareElement* element : group->Elements) element->PlaceOn(mLine, alongXOnly);
}
