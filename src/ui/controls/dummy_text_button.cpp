/*
 * Builds the real button for a placeholder and passes on what the screen asks of it. ForceAwake
 * takes a copy from the UI cache or builds one, adopts it and hands over the fields; after that
 * the setters act on the built button. Clicks reach the method through the button, Enter through
 * OnFrame and Press.
 */
#include "ui/controls/dummy_text_button.h"

#include "audio/audio_manager.h"
#include "engine/kit/button.h"
#include "engine/object/template.h"
#include "ui/controls/runtime_text_button.h"
#include "ui/controls/ui_cache_manager.h"
#include "ui/input/desk_keys.h"

COMPONENT(DummyTextButton)

void DummyTextButton::ForceAwake() {
  BaseDummyControl::ForceAwake();
  // A second call would otherwise take another copy and hook up the sound twice.
  if (mRuntime) return;
  const std::string path = "RuntimeButtons/" + ButtonManager::GetTemplatePath(ButtonType);
  SceneObject* built = UseCacheSystem ? UICacheManager::Instance()->GetItem(path) : BuildTemplate(path);
  if (!built) return;
  Adopt(built);
  mRuntime = built->Get<RuntimeButton>();
  mRuntimeText = built->Get<RuntimeTextButton>();
  if (mRuntimeText)
    mRuntimeText->Init(Text, Width, ScriptWithMethodToInvoke, MethodToInvoke, extraStuff, DebugButton);
  else
    mRuntime->Init(Width, ScriptWithMethodToInvoke, MethodToInvoke, extraStuff);
  mRuntime->UIButton()->Clicked.Add(this, &DummyTextButton::PlayClick);
}

void DummyTextButton::OnFrame() {
  if (!PressedByEnter || !mRuntime || !mRuntime->UIButton()->IsActive()) return;
  if (DeskKeys::TakeEnter(WhoHasInput(*this))) Press();
}

void DummyTextButton::Press() {
  // OnPress doesn't raise Clicked, so the sound that a click gets by the listener has to be played
  // here.
  PlayClick();
  mRuntime->OnPress();
}

void DummyTextButton::PlayClick() {
  if (ButtonType == VexaButtonType::Back) return;  // going back has a sound of its own
  if (IsActive()) AudioManager::PlaySound(AudioEvent::Frontend_Forward);
}

TextSprite* DummyTextButton::GetTextSprite() const {
  return mRuntimeText ? mRuntimeText->GetTextSprite() : nullptr;
}

void DummyTextButton::SetText(const std::string& text, bool alreadyTranslated, bool makeUpper) {
  // Before the button is built this has no effect, and the label starts from the Text field.
  if (mRuntimeText) mRuntimeText->SetText(text, alreadyTranslated, makeUpper);
}

void DummyTextButton::SetCallback(Component* target, const std::string& method) {
  // Kept in the fields as well, so a callback set early is the one ForceAwake hands to Init.
  ScriptWithMethodToInvoke = target;
  MethodToInvoke = method;
  if (mRuntime) mRuntime->SetCallback(target, method);
}

void DummyTextButton::SetCurrentState(BaseRuntimeControl::State state) {
  // Needs the button to be built, unlike the other setters here.
  mRuntime->SetCurrentState(state);
}

void DummyTextButton::Show(bool show) {
  Owner()->SetActive(show);
  if (mRuntime) mRuntime->Show(show);
}
