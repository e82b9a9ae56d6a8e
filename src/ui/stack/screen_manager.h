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
#include "ui/stack/screen_key.h"
#include "ui/stack/screens/system_screens.h"

class BaseScreen;

class ScreenManager : public Component {
 public:
  CLASS_ENUM(State, IDLE, SCREEN_WILL_CHANGE)

  // ---- The moments of a switch, in their order
  static inline Event<> ScreenClosing;                     // the live one is about to go
  static inline Event<ScreenKey, ScreenKey> ScreenClosed;  // the old one is gone; and which comes next
  static inline Event<BaseScreen*> ScreenOpening;          // built, and about to be activated
  static inline Event<ScreenKey> ScreenActivated;          // for the objectives, which hear of it first
  Event<ScreenKey> ScreenChanged;                          // for everybody else

  // ---- Requests
  virtual void PushScreen(ScreenKey id);
  // Below the new screen, so that going back walks through it from its last entry to its first.
  virtual void PushScreenWithFakedHistory(ScreenKey id, std::span<const ScreenKey> history);
  virtual void PushSingletonScreen(ScreenKey id);  // takes it off the stack first, wherever it is
  virtual void PushScreenFromSceneObject(BaseScreen* screen, ScreenKey id);  // one that exists already
  virtual void SwapScreen(ScreenKey id);
  virtual void PopToScreen(ScreenKey id);  // nothing when it is on top, or nowhere
  virtual void PopScreen();
  void RefreshTopScreen();  // builds the live screen anew
  void FlushInstancesOf(ScreenKey id);
  void RemoveScreenFromStack(ScreenKey id);  // not the live one
  void UpdateImmediately();                  // makes the switch now, if one is pending
  void ScreenStackHasChanged(bool isPop, bool fromSceneObject = false, BaseScreen* screen = nullptr);

  // ---- What is shown
  ScreenKey CurrentScreen() const;                              // Invalid before the first switch
  ScreenKey PreviousScreen() const { return mPreviousScreen; }  // that was shown before it
  BaseScreen* ActiveScreen() const { return mActiveScreen; }
  State CurrentState() const { return mCurrentState; }
  ScreenKey PeekScreen() const;  // throws on an empty stack, as popping does
  bool IsScreenOnStack(ScreenKey id) const;
  bool IsNominalPreviousScreen(ScreenKey id) const;
  ScreenKey NominalNextScreen() const;
  int NumScreensOnStack() const { return static_cast<int>(mStack.size()); }
  static constexpr ScreenKey InitialScreen = ScreenID::Splash;
  std::string DumpStack() const;

  // Builds the screen's object without showing it. Null when its template is missing.
  BaseScreen* CreateScreenGO(ScreenKey id);

 protected:
  virtual Asset<Template> GetScreenTemplate(ScreenKey id) = 0;
  virtual void SetupCurrentScreen(bool alreadyOnStack);
  void OnCreate() override;

 private:
  void OnFrame() override;
  void PassOnBackKey();
  void ShutDownActiveScreen(ScreenKey next);
  void Announce();

  State mCurrentState = State::IDLE;
  int mRequests = 0;
  bool mLastInstructionWasPop = false, mLastInstructionUseSceneObject = false;
  Ref<BaseScreen> mInstructionScreen, mActiveScreen;
  ScreenKey mPreviousScreen = ScreenID::Invalid;
  std::vector<ScreenKey> mStack;       // the last one is on top
  std::vector<ScreenKey> mShownStack;  // as it was at the last switch
};
