/*
 * Keeps a registry of gradient colours by name, filled as each component is created, from which a
 * material gets its three tints.
 */
#include "race_scene/hud/messages/race_hud_message_color.h"

#include <map>

#include "engine/draw/shading/material.h"

COMPONENT(RaceHUDMessageColor)

namespace {
std::map<RaceHUDMessageColor::eName, Ref<RaceHUDMessageColor>> gInstances;
}

void RaceHUDMessageColor::OnCreate() {
  gInstances[Name] = this;
}

Ref<RaceHUDMessageColor> RaceHUDMessageColor::Named(eName name) {
  // Looking up an unknown name adds a null entry, which a later OnCreate overwrites.
  return gInstances[name];
}

void RaceHUDMessageColor::SetColor(Material* material, eName name) {
  const Ref<RaceHUDMessageColor> colour = Named(name);
  if (!colour) return;
  material->SetColour("_TintHigh", colour->TintHigh);
  material->SetColour("_TintMid", colour->TintMid);
  material->SetColour("_TintLow", colour->TintLow);
}
