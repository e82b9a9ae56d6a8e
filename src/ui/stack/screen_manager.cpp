/*
 * Keeps a stack of screen keys and shows the screen on top. Requests such as PushScreen and
 * PopScreen only edit mStack and mark a change; UpdateImmediately, hooked to the frame's
 * ScreenChange, then makes a single switch for all of them. It closes the old screen, activates or
 * builds the next, runs its hooks and tells the listeners. mShownStack is the stack as of the last
 * switch, to return to when the next screen has no template.
 */
#include "ui/stack/screen_manager.h"

#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/object/frame.h"
#include "engine/object/world.h"
#include "ui/controls/base_dummy_control.h"
#include "ui/controls/base_runtime_control.h"
#include "ui/controls/ui_cache_manager.h"
#include "ui/stack/base_screen.h"
#include "ui/stack/screens/system_screens.h"

COMPONENT(ScreenManager)

namespace {

// One with an error must not leave the player between two screens, nor without a way back.
template <class T, class... Values>
void Tell(T* part, void (T::*hook)(Values...), Values... values) {
  try {
    (part->*hook)(values...);
  } catch (...) {
    ReportError(part, "called by the screen stack");
  }
}

}  // namespace

void ScreenManager::OnCreate() {
  // The only screens are the ones that are built here.
  for (BaseScreen* screen : World::FindAll<BaseScreen>(true)) DestroyNow(screen->Owner());
  Frame::Gestures.Add(this, &ScreenManager::PassOnBackKey);  // after all who want it for themselves
  Frame::ScreenChange.Add(this, &ScreenManager::UpdateImmediately);
}

void ScreenManager::OnFrame() {
  if (mActiveScreen && mActiveScreen->IsActive()) Tell(mActiveScreen.Get(), &BaseScreen::Update);
}
void ScreenManager::PassOnBackKey() {
  if (mActiveScreen && mActiveScreen->IsActive()) Tell(mActiveScreen.Get(), &BaseScreen::ListenForBackKey);
}

// ---- Requests

void ScreenManager::ScreenStackHasChanged(bool isPop, bool fromSceneObject, BaseScreen* screen) {
  // The last request before the switch decides: its flags replace the earlier ones, and a screen
  // object handed over earlier is forgotten.
  mCurrentState = State::SCREEN_WILL_CHANGE;
  // Counted, so that UpdateImmediately notices a request made while it sets up the new screen.
  ++mRequests;
  mLastInstructionWasPop = isPop;
  mLastInstructionUseSceneObject = fromSceneObject;
  mInstructionScreen = fromSceneObject ? screen : nullptr;
}

void ScreenManager::PushScreen(ScreenKey id) {
  mStack.push_back(id);
  ScreenStackHasChanged(false);
}

void ScreenManager::PushScreenWithFakedHistory(ScreenKey id, std::span<const ScreenKey> history) {
  // The history is only keys and none of it is built now. From [Home], a history of [Shop] and the
  // id Tuning make [Home, Shop, Tuning], and going back opens Shop.
  mStack.insert(mStack.end(), history.begin(), history.end());
  mStack.push_back(id);
  ScreenStackHasChanged(false);
}

void ScreenManager::PushSingletonScreen(ScreenKey id) {
  // Older entries go first, so the key stands on the stack once, at the top.
  FlushInstancesOf(id);
  mStack.push_back(id);
  ScreenStackHasChanged(false);
}

void ScreenManager::PushScreenFromSceneObject(BaseScreen* screen, ScreenKey id) {
  mStack.push_back(id);
  ScreenStackHasChanged(false, true, screen);
}

void ScreenManager::SwapScreen(ScreenKey id) {
  // Both requests fall into one switch, and the push comes last, so the new screen isn't told that
  // it was returned to.
  PopScreen();
  PushScreen(id);
}

void ScreenManager::PopScreen() {
  // Called for its exception: pop_back on an empty vector is undefined. Popping the last key is
  // allowed, and InitialScreen comes next.
  PeekScreen();
  mStack.pop_back();
  ScreenStackHasChanged(true);
}

void ScreenManager::PopToScreen(ScreenKey id) {
  // A key that isn't on the stack must stop here, or the loop would throw away all but the bottom
  // one.
  if (PeekScreen() == id || !IsScreenOnStack(id)) return;
  while (mStack.size() > 1 && mStack.back() != id) mStack.pop_back();
  ScreenStackHasChanged(true);
}

void ScreenManager::RefreshTopScreen() {
  // The key goes off and on again, which marks a change, so the screen is built anew although its
  // key is the same.
  const ScreenKey id = mActiveScreen->ID();
  PopScreen();
  PushScreen(id);
}

void ScreenManager::FlushInstancesOf(ScreenKey id) {
  std::erase(mStack, id);
}

void ScreenManager::RemoveScreenFromStack(ScreenKey id) {
  if (id == CurrentScreen()) return LogError("Can't remove the active screen!");
  FlushInstancesOf(id);
  // Taken out of the shown stack, too, or a switch that fails for want of a template would bring
  // it back. No switch is requested, since the active screen stays.
  std::erase(mShownStack, id);
}

// ---- What is shown

ScreenKey ScreenManager::CurrentScreen() const {
  // Between a request and its switch this is still the old screen, while PeekScreen already gives
  // the new key.
  return mActiveScreen ? mActiveScreen->ID() : ScreenID::Invalid;
}

ScreenKey ScreenManager::PeekScreen() const {
  if (mStack.empty()) throw std::logic_error("the screen stack is empty");
  return mStack.back();
}

bool ScreenManager::IsScreenOnStack(ScreenKey id) const {
  return IsAmong(id, mStack);
}

bool ScreenManager::IsNominalPreviousScreen(ScreenKey id) const {
  return mStack.size() >= 2 && mStack[mStack.size() - 2] == id;
}

ScreenKey ScreenManager::NominalNextScreen() const {
  if (mLastInstructionUseSceneObject && mInstructionScreen) return mInstructionScreen->ID();
  return mStack.empty() ? InitialScreen : mStack.back();
}

std::string ScreenManager::DumpStack() const {
  std::string text;
  // From the top down: [Home, Shop] gives "::Shop::Home".
  for (auto id = mStack.rbegin(); id != mStack.rend(); ++id) text += "::" + EnumName(*id);
  return text;
}

// ---- The switch

void ScreenManager::UpdateImmediately() {
  if (mCurrentState != State::SCREEN_WILL_CHANGE) return;
  const ScreenKey next = mStack.empty() ? InitialScreen : mStack.back();
  BaseScreen* ready = mLastInstructionUseSceneObject ? mInstructionScreen.Get() : nullptr;

  // Held until the screen is built: it and its pictures are read once.
  const Asset<Template> found = ready ? nullptr : GetScreenTemplate(next);
  // Settled before the old screen is shut down, so that it can stay. All requests since the last
  // switch are undone with the stack.
  if (!ready && !found) {
    LogError("The screen {0} has no template; {1} stays", EnumName(next), EnumName(CurrentScreen()));
    mStack = mShownStack;
    mCurrentState = State::IDLE;
    return;
  }

  if (mActiveScreen) ShutDownActiveScreen(next);
  // Asked only now, because shutting down the old screen destroys its object and could take the
  // waiting one along; then the template is built instead.
  if (ready && !ready->IsDestroyed())
    ready->Owner()->SetActive(true);
  else
    ready = CreateScreenGO(next);
  mInstructionScreen = nullptr;
  if (!ready) {
    mCurrentState = State::IDLE;
    return;
  }
  mActiveScreen = ready;
  // Copied before the new screen's hooks run, so it doesn't contain what they push or pop.
  mShownStack = mStack;
  const int requests = mRequests;
  SetupCurrentScreen(mLastInstructionWasPop);
  if (mRequests != requests)
    LogWarning(
        "The screen {0} changed the stack while it was activated: nothing switches until the next request. "
        "AfterActivation is the way to leave at once",
        EnumName(next));
  // Idle comes before Announce: a request by a listener stays marked for the next switch, while
  // the mark of one made during the setup is wiped here.
  mCurrentState = State::IDLE;
  Announce();
}

void ScreenManager::ShutDownActiveScreen(ScreenKey next) {
  // The key is kept in a local, because the screen no longer exists when ScreenClosed needs it.
  const ScreenKey old = mPreviousScreen = mActiveScreen->ID();
  SceneObject* object = mActiveScreen->Owner();
  ScreenClosing();
  Tell(mActiveScreen.Get(), &BaseScreen::OnDeactivate);
  for (BaseRuntimeControl* control : object->GetAllBelow<BaseRuntimeControl>(true))
    Tell(control, &BaseRuntimeControl::OnDeactivate);
  UICacheManager::Instance()->ReleaseAutoItems();
  // Destroyed at once, after the hooks that still need it and before the next screen is built.
  DestroyNow(object);
  mActiveScreen = nullptr;
  ScreenClosed(old, next);
}

BaseScreen* ScreenManager::CreateScreenGO(ScreenKey id) {
  const Asset<Template> found = GetScreenTemplate(id);
  SceneObject* object = found ? found->Build(Owner()) : nullptr;
  if (!object) return nullptr;
  object->SetName(EnumName(id) + "Screen");
  // The hooks and the active reference need a BaseScreen, so an object without one is destroyed
  // again and the caller gets null.
  const Ref screen = object->Get<BaseScreen>();
  if (!screen) {
    LogError("The template of the screen {0} has no screen component", EnumName(id));
    DestroyNow(object);
  }
  return screen;
}

void ScreenManager::SetupCurrentScreen(bool alreadyOnStack) {
  SceneObject* object = mActiveScreen->Owner();
  ScreenOpening(mActiveScreen);
  for (BaseDummyControl* placeholder : object->GetAllBelow<BaseDummyControl>())
    Tell(placeholder, &BaseDummyControl::ForceAwake);
  // Gathered after the placeholders were woken, so controls that appear through them are activated
  // as well. The screen's own hook comes last and finds its controls ready.
  for (BaseRuntimeControl* control : object->GetAllBelow<BaseRuntimeControl>())
    Tell(control, &BaseRuntimeControl::OnActivate);
  Tell(mActiveScreen.Get(), &BaseScreen::OnActivate, alreadyOnStack);
}

void ScreenManager::Announce() {
  const ScreenKey id = CurrentScreen();
  // Listeners of ScreenActivated hear of the screen before those of ScreenChanged, both with the
  // same key.
  ScreenActivated(id);
  ScreenChanged(id);
}
