#include "boot/warm_up_shaders.h"

#include "boot/vexa_initialisation.h"

COMPONENT(WarmUpShaders)

void WarmUpShaders::OnStart() {
  StartRoutine(CompileAll());
}

Routine WarmUpShaders::CompileAll() {
  for (const Asset<Shader>& shader : Shaders) {
    while (!VexaInitialisation::Instance().okToGoBig) co_await NextFrame();
    if (shader) shader->WarmUp();
    co_await NextFrame();
  }
}
