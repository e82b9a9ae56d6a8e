/*
 * Rehearses the draws named in a list, a few per frame, so that they don't stall later. Each
 * component runs its own list, and sBusy counts those still at work.
 */
#include "boot/warm_up_shaders.h"

#include "boot/vexa_initialisation.h"
#include "engine/app/app.h"
#include "engine/base/clock.h"
#include "engine/base/json.h"
#include "engine/base/text.h"
#include "engine/draw/draw.h"
#include "engine/draw/shading/draw_setup.h"
#include "engine/object/content.h"
#include "engine/object/time.h"
#include "platform/car_quality_settings.h"

COMPONENT(WarmUpShaders)

// All lists share it. With the draw that is under way, a frame stays short enough for the logos to keep their time.
static bool HasTimeLeft() {
  constexpr double kWorkInAFrame = 0.016;  // seconds
  static uint64_t sFrame = 0;
  static double sUntil = 0;
  // The first call in a frame sets the limit, and the others in that frame share it: asked first
  // at 10.000 seconds, all lists stop at 10.016.
  if (std::exchange(sFrame, Time::FrameCount()) != Time::FrameCount())
    sUntil = SecondsSinceStart() + kWorkInAFrame;
  return SecondsSinceStart() < sUntil;
}

std::string WarmUpShaders::ListFile() {
  return Format("settings/FirstDraws/{0}.json",
                EnumName(static_cast<EnvShaderLOD>(Shader::GlobalDetailCeiling())));
}

bool WarmUpShaders::IsWanted() {
  return Draw::IsRunning() && (AlsoWhenHeadless || !App::IsHeadless());
}

void WarmUpShaders::OnCreate() {
  if (IsWanted()) StartRoutine(DrawAll());
}

Routine WarmUpShaders::DrawAll() {
  std::vector<std::string> setups;
  // Without a list file or a fitting entry, setups stays empty and the routine ends at once.
  if (const JsonDictPtr lists = Content::ReadObject(ListFile())) lists->TryGetValue(List, setups);
  ++sBusy;
  for (const std::string& setup : setups) {
    while (!VexaInitialisation::Instance().okToGoBig || !HasTimeLeft()) co_await NextFrame();
    DrawSetup::Rehearse(setup);
  }
  --sBusy;
}
