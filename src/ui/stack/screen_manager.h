// The stack of screens: which one is shown, and where going back leads.
//
// Requests only change the stack. The switch itself comes once a frame, after gestures and clicks, or at once when
// asked for: the live screen is destroyed and the new one built from its template. Only the live screen exists as an
// object, so what must survive lives in the subsystem's own record.
//
// A request made while a new screen activates waits for the next one; BaseScreen::AfterActivation helps there.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/object/component.h"
#include "engine/object/template.h"
#include "ui/stack/screen_id.h"

class BaseScreen;

class ScreenManager : public Component {
 public:
  CLASS_ENUM(State, IDLE, SCREEN_WILL_CHANGE)

  // ---- The moments of a switch, in their order
  static inline Event<ScreenID, ScreenID> ScreenClosed;  // the old one is gone; and which comes next
  static inline Event<BaseScreen*> ScreenOpening;        // built, and about to be activated
  static inline Event<ScreenID> ScreenActivated;         // for the objectives, which hear of it first
  Event<ScreenID> ScreenChanged;                         // for everybody else

  // ---- Requests
  virtual void PushScreen(ScreenID id);
  // Below the new screen, so that going back walks through it from its last entry to its first.
  virtual void PushScreenWithFakedHistory(ScreenID id, std::span<const ScreenID> history);
  virtual void PushSingletonScreen(ScreenID id);  // takes it off the stack first, wherever it is
  virtual void PushScreenFromSceneObject(BaseScreen* screen, ScreenID id);  // one that exists already
  virtual void SwapScreen(ScreenID id);
  virtual void PopToScreen(ScreenID id);  // nothing when it is on top, or nowhere
  virtual void PopScreen();
  void RefreshTopScreen();  // builds the live screen anew
  void FlushInstancesOf(ScreenID id);
  void RemoveScreenFromStack(ScreenID id);  // not the live one
  void UpdateImmediately();                 // makes the switch now, if one is pending
  void ScreenStackHasChanged(bool isPop, bool fromSceneObject = false, BaseScreen* screen = nullptr);

  // ---- What is shown
  ScreenID CurrentScreen() const;  // Invalid before the first switch
  BaseScreen* ActiveScreen() const { return mActiveScreen; }
  State CurrentState() const { return mCurrentState; }
  ScreenID PeekScreen() const;  // throws on an empty stack, as popping does
  bool IsScreenOnStack(ScreenID id) const;
  bool IsNominalPreviousScreen(ScreenID id) const;
  ScreenID NominalNextScreen() const;
  int NumScreensOnStack() const { return static_cast<int>(mStack.size()); }
  static constexpr ScreenID InitialScreen = ScreenID::Splash;
  std::string DumpStack() const;

  // Builds the screen's object without showing it. Null when its template is missing.
  BaseScreen* CreateScreenGO(ScreenID id);

 protected:
  virtual Asset<Template> GetScreenTemplate(ScreenID id) = 0;
  virtual void SetupCurrentScreen(bool alreadyOnStack);
  void OnCreate() override;

 private:
  void ShutDownActiveScreen(ScreenID next);
  void Announce();

  State mCurrentState = State::IDLE;
  int mRequests = 0;
  bool mLastInstructionWasPop = false, mLastInstructionUseSceneObject = false;
  Ref<BaseScreen> mInstructionScreen, mActiveScreen;
  std::vector<ScreenID> mStack;       // the last one is on top
  std::vector<ScreenID> mShownStack;  // as it was at the last switch
};
