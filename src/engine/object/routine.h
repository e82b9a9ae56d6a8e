// Routines: work that goes on over many frames and reads from top to bottom.
//
//   Routine Splash::ShowLogos() {
//     for (Ref<Sprite> logo : Logos) {
//       co_await FadeIn(logo);          // another routine, to its end
//       co_await Seconds(HoldTime);
//     }
//   }
//   ...
//   StartRoutine(ShowLogos());
//
// A routine runs to its first wait inside the call that starts it, and belongs to the component on which it
// is started: it ends when that component is destroyed or its object becomes inactive. Take arguments by
// value: a reference would outlive what it names.
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/object/object.h"

class Component;
class RoutineRun;

// The waits. None ends in the pass in which it began, except that Until doesn't wait when its condition holds
// already.
struct Seconds {  // of the game's time, which stands still while the game is paused
  float Length;
};
struct RealSeconds {  // of the time that always goes on
  float Length;
};
struct NextFrame {};
struct FixedStep {};
struct EndOfFrame {};  // after the drawing
struct Until {
  std::function<bool()> Condition;
};

// A routine that was started. Wait for it with co_await, or stop it.
class RunningRoutine {
 public:
  RunningRoutine() = default;
  explicit RunningRoutine(std::shared_ptr<RoutineRun> run) : mRun(std::move(run)) {}
  bool IsRunning() const;
  void Stop();

 private:
  std::shared_ptr<RoutineRun> mRun;
};

class Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  Routine(Routine&& other) noexcept : mHandle(std::exchange(other.mHandle, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(mHandle, other.mHandle);
    return *this;
  }
  ~Routine() {
    if (mHandle) mHandle.destroy();
  }

 private:
  friend class RoutineRun;
  explicit Routine(Handle handle) : mHandle(handle) {}

  Handle mHandle;
};

struct Routine::promise_type {
  // Suspends the routine with a wait that the run remembers.
  struct Suspend {
    bool Ready = false;
    bool await_ready() const { return Ready; }
    void await_suspend(Handle) const {}
    void await_resume() const {}
  };
  // Runs another routine inside this one.
  struct Nested {
    Routine Child;
    bool await_ready() const { return !Child.mHandle; }
    Handle await_suspend(Handle parent);
    void await_resume() const;
  };
  struct Final {
    bool await_ready() const noexcept { return false; }
    std::coroutine_handle<> await_suspend(Handle handle) const noexcept;
    void await_resume() const noexcept {}
  };

  // A routine that is a method keeps the memory of its object, on whichever component it runs. That of a
  // PlainObject ends with it.
  promise_type() = default;
  template <std::derived_from<Object> T, class... Values>
  promise_type(const T& object, const Values&...) {
    BelongTo(object);
  }
  promise_type(const promise_type&) = delete;
  ~promise_type();
  void BelongTo(const Object& object);

  Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
  std::suspend_always initial_suspend() const noexcept { return {}; }
  Final final_suspend() const noexcept { return {}; }
  void return_void() const {}
  void unhandled_exception() { Error = std::current_exception(); }

  Suspend await_transform(Seconds wait);
  Suspend await_transform(RealSeconds wait);
  Suspend await_transform(NextFrame wait);
  Suspend await_transform(FixedStep wait);
  Suspend await_transform(EndOfFrame wait);
  Suspend await_transform(Until wait);
  Suspend await_transform(RunningRoutine other);
  Nested await_transform(Routine routine) { return {std::move(routine)}; }
  // Whatever says when it is done: a load, a request.
  template <class T>
    requires requires(const T& work) {
      { work.IsDone() } -> std::convertible_to<bool>;
    }
  Suspend await_transform(T work) {
    return await_transform(Until{[work] { return static_cast<bool>(work.IsDone()); }});
  }

  RoutineRun* Run = nullptr;
  Handle Parent;  // the routine that waits for this one
  std::exception_ptr Error;
  const Object* Held = nullptr;
  std::optional<RefBase> Plain;
};

// One started routine with the routines inside it, innermost last.
class RoutineRun : public std::enable_shared_from_this<RoutineRun> {
 public:
  enum class Pass { Frame, FixedStep, EndOfFrame };

  static std::shared_ptr<RoutineRun> Start(Component* owner, Routine routine, std::string name);
  // Goes on with every routine whose wait is over, in the order in which they were started.
  static void RunPass(Pass pass);
  static void StopAll(const Component* owner);
  static void StopNamed(const Component* owner, std::string_view name);

  bool IsRunning() const { return !mStopped && !mFinished; }
  void Stop();

 private:
  friend struct Routine::promise_type;
  struct Wait {
    Pass On = Pass::Frame;
    double Until = 0;  // game time or real time
    bool RealTime = false;
    uint64_t NotInFrame = 0;  // the frame in which it began, where the next one is meant
    std::function<bool()> Condition;
  };

  RoutineRun(Component* owner, Routine routine, std::string name);
  void WaitFor(Wait wait);
  bool IsOver(Pass pass) const;
  bool HasLostObject() const;
  void Resume();
  void End();

  Component* mOwner;
  std::string mName;
  Routine mRoutine;
  Routine::Handle mCurrent;
  Wait mWait;
  uint64_t mBeganInPass = 0;
  bool mInside = false, mStopped = false, mFinished = false;
};
