/*
 * Builds the list and number selectors for their placeholders. Each ForceAwake builds its template
 * once through Build, which adds the click sound, and then hands the runtime control the target,
 * method, width and values from the placeholder's fields.
 */
#include "ui/controls/dummy_value_selectors.h"

#include "audio/audio_manager.h"
#include "engine/kit/button.h"
#include "engine/object/template.h"
#include "ui/controls/value_selectors.h"

COMPONENT(DummyValueSelector)
COMPONENT(DummyTextListButton)
COMPONENT(DummyNumberChangerButton)

SceneObject* DummyValueSelector::Build(const char* path) {
  const Ref<SceneObject> built = BuildTemplate(path);
  if (!built) return nullptr;
  Adopt(built);
  // Each button found below the copy gets the sound, not just those that act as arrows.
  for (Button* arrow : built->GetAllBelow<Button>(true))
    arrow->Clicked.Add(this, &DummyValueSelector::PlayClick);
  return built;
}

void DummyValueSelector::PlayClick() {
  AudioManager::PlaySound(AudioEvent::Frontend_Forward);
}

void DummyTextListButton::ForceAwake() {
  DummyValueSelector::ForceAwake();
  if (mRuntime) return;
  const SceneObject* built = Build("RuntimeButtons/TextListButton");
  // mRuntime stays null after a failed build, so a later ForceAwake tries again and users of
  // Runtime() have to expect null.
  if (!built) return;
  mRuntime = built->Get<RuntimeTextListButton>();
  mRuntime->Init(ScriptWithMethodToInvoke, IndexChangedMethodToInvoke, Width, ListValues);
}

void DummyNumberChangerButton::ForceAwake() {
  DummyValueSelector::ForceAwake();
  if (mRuntime) return;
  const SceneObject* built = Build("RuntimeButtons/NumberChangerButton");
  if (!built) return;
  mRuntime = built->Get<RuntimeNumberChangerButton>();
  mRuntime->Init(ScriptWithMethodToInvoke, ValueChangedMethodToInvoke, Width, MinValue, MaxValue,
                 DecimalPlaces);
}
