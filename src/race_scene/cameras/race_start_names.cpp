#include "race_scene/cameras/race_start_names.h"

// STAND-IN: there are no panes yet.
namespace {
Ref<RaceStartNames> gInstance;
}
Ref<RaceStartNames> RaceStartNames::Instance() {
  return gInstance;
}
void RaceStartNames::GridSideView() {}
void RaceStartNames::OnCreate() {}
void RaceStartNames::OnStart() {}
void RaceStartNames::OnFrame() {}
