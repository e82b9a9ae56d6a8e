#include "boot/warm_up_shaders.h"

#include "boot/vexa_initialisation.h"
#include "engine/app/app.h"
#include "engine/base/clock.h"
#include "engine/base/json.h"
#include "engine/base/text.h"
#include "engine/draw/draw.h"
#include "engine/draw/shading/draw_setup.h"
#include "engine/object/content.h"
#include "platform/car_quality_settings.h"

COMPONENT(WarmUpShaders)

static constexpr double kWorkInAFrame = 0.012;  // seconds; then the last draw is finished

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
  if (const JsonDictPtr lists = Content::ReadObject(ListFile())) lists->TryGetValue(List, setups);
  ++sBusy;
  double until = 0;
  for (const std::string& setup : setups) {
    if (SecondsSinceStart() > until) {
      do co_await NextFrame();
      while (!VexaInitialisation::Instance().okToGoBig);
      until = SecondsSinceStart() + kWorkInAFrame;
    }
    DrawSetup::Rehearse(setup);
  }
  --sBusy;
}
