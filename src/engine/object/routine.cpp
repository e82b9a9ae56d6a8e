/*
 * Runs coroutines that wait for times, frames, steps or conditions. Start runs a routine up to its
 * first wait; each co_await stores a Wait in the run, and RunPass later resumes the runs whose
 * wait is over. Nested routines share one run, whose mCurrent is the innermost coroutine, the one
 * to resume. Stopping may happen from inside the routine itself, so a coroutine is freed only when
 * none of its code is executing.
 */
#include "engine/object/routine.h"

#include <algorithm>
#include <vector>

#include "engine/object/component.h"
#include "engine/object/time.h"

namespace {

std::vector<std::shared_ptr<RoutineRun>> gRuns;  // in the order in which they were started
uint64_t gPass = 1;                              // counts passes of every kind
bool gInPass = false;

}  // namespace

using Promise = Routine::promise_type;

void Promise::BelongTo(const Object& object) {
  // An object that can be held keeps its memory until the promise is destroyed. Any other is only
  // watched through a reference, and RunPass stops the run once that reads as null.
  if (object.CanBeHeld())
    (Held = &object)->Hold();
  else
    Plain.emplace().SetTarget(const_cast<Object*>(&object));
}

Routine::promise_type::~promise_type() {
  if (Held) Held->Release();
}

// ---- Waits

Promise::Suspend Promise::await_transform(Seconds wait) {
  Run->WaitFor({.Until = Time::Now() + static_cast<double>(wait.Length)});
  return {};
}
Promise::Suspend Promise::await_transform(RealSeconds wait) {
  Run->WaitFor({.Until = Time::RealNow() + static_cast<double>(wait.Length), .RealTime = true});
  return {};
}
Promise::Suspend Promise::await_transform(NextFrame) {
  Run->WaitFor({.NotInFrame = Time::FrameCount()});
  return {};
}
Promise::Suspend Promise::await_transform(FixedStep) {
  Run->WaitFor({.On = RoutineRun::Pass::FixedStep});
  return {};
}
Promise::Suspend Promise::await_transform(EndOfFrame) {
  Run->WaitFor({.On = RoutineRun::Pass::EndOfFrame});
  return {};
}
Promise::Suspend Promise::await_transform(Until wait) {
  // A condition that already holds sets no wait.
  if (wait.Condition()) return {.Ready = true};
  Run->WaitFor({.Condition = std::move(wait.Condition)});
  return {};
}
Promise::Suspend Promise::await_transform(RunningRoutine other) {
  return await_transform(Until{[other] { return !other.IsRunning(); }});
}

// ---- One routine inside another

Routine::Handle Promise::Nested::await_suspend(Handle parent) {
  Promise& child = Child.mHandle.promise();
  // The child gets the run of its parent, so its waits land in the same mWait. Returning its
  // handle starts it at once.
  child.Run = parent.promise().Run;
  child.Parent = parent;
  child.Run->mCurrent = Child.mHandle;
  return Child.mHandle;
}

void Promise::Nested::await_resume() const {
  // An error of the child is thrown again in the parent, at its co_await, where it can be caught.
  if (Child.mHandle && Child.mHandle.promise().Error) std::rethrow_exception(Child.mHandle.promise().Error);
}

std::coroutine_handle<> Promise::Final::await_suspend(Handle handle) const noexcept {
  Promise& promise = handle.promise();
  // The parent goes on directly. For the outermost routine mCurrent becomes null, by which Resume
  // knows that the run has finished.
  promise.Run->mCurrent = promise.Parent;
  if (promise.Parent) return promise.Parent;
  return std::noop_coroutine();
}

// ---- Runs

RoutineRun::RoutineRun(Component* owner, Routine routine, std::string name)
    : mOwner(owner), mName(std::move(name)), mRoutine(std::move(routine)), mCurrent(mRoutine.mHandle) {
  mCurrent.promise().Run = this;
}

std::shared_ptr<RoutineRun> RoutineRun::Start(Component* owner, Routine routine, std::string name) {
  std::shared_ptr<RoutineRun> run(new RoutineRun(owner, std::move(routine), std::move(name)));
  // Listed before it first runs, so that StopAll and StopNamed find it even when its own first
  // part calls them.
  gRuns.push_back(run);
  run->Resume();
  return run;
}

void RoutineRun::WaitFor(Wait wait) {
  mWait = std::move(wait);
  // 0 means outside a pass, and never equals gPass, which starts at 1.
  mBeganInPass = gInPass ? gPass : 0;
}

bool RoutineRun::IsOver(Pass pass) const {
  // A wait that began in this pass can't end in it. One that a frame hook began can end in the
  // same frame's pass: zero seconds do, but NextFrame begun in frame 5 holds until frame 6.
  if (mWait.On != pass || mBeganInPass == gPass) return false;
  if (mWait.Condition) return mWait.Condition();
  if (mWait.NotInFrame) return Time::FrameCount() != mWait.NotInFrame;
  return pass != Pass::Frame || (mWait.RealTime ? Time::RealNow() : Time::Now()) >= mWait.Until;
}

bool RoutineRun::HasLostObject() const {
  // From the innermost routine outwards: one lost object is enough to end the whole run.
  for (Routine::Handle inner = mCurrent; inner; inner = inner.promise().Parent)
    if (inner.promise().Plain && !inner.promise().Plain->Target()) return true;
  return false;
}

void RoutineRun::Resume() {
  const std::shared_ptr<RoutineRun> alive = shared_from_this();
  // While this is set, End does nothing: destroying a coroutine that is executing is undefined. A
  // stop from inside only sets mStopped, and the last line here does the freeing.
  mInside = true;
  mCurrent.resume();
  mInside = false;
  if (!mCurrent) {
    mFinished = true;
    if (const std::exception_ptr error = mRoutine.mHandle.promise().Error) {
      try {
        std::rethrow_exception(error);
      } catch (...) {
        ReportError(mOwner, mName.empty() ? "routine" : "routine " + mName);
      }
    }
  }
  if (mFinished || mStopped) End();
}

// Frees what the routine holds. One that stops itself ends at its next wait.
void RoutineRun::End() {
  if (mInside || !mRoutine.mHandle) return;
  mWait.Condition = nullptr;
  const Routine gone = std::move(mRoutine);
}

void RoutineRun::Stop() {
  mStopped = true;
  const std::shared_ptr<RoutineRun> alive = shared_from_this();
  End();
}

void RoutineRun::RunPass(Pass pass) {
  ++gPass;
  gInPass = true;
  // Runs started during the pass are appended behind this count and wait for a later pass.
  const size_t count = gRuns.size();
  for (size_t i = 0; i < count; ++i) {
    // A copy, since a routine that starts another may make the vector move its elements.
    const std::shared_ptr<RoutineRun> run = gRuns[i];
    if (run->IsRunning() && run->HasLostObject()) run->Stop();
    if (!run->IsRunning()) continue;
    bool over = false;
    run->mInside = true;  // the condition may stop it
    try {
      over = run->IsOver(pass);
    } catch (...) {
      ReportError(run->mOwner, "the condition of a wait");
      // mInside is still set, so this only marks the run; the End below frees it.
      run->Stop();
    }
    run->mInside = false;
    if (!run->IsRunning())
      run->End();
    else if (over)
      run->Resume();
  }
  gInPass = false;
  std::erase_if(gRuns, [](const std::shared_ptr<RoutineRun>& run) { return !run->IsRunning(); });
}

void RoutineRun::StopAll(const Component* owner) {
  // By index, with the size read anew: stopping destroys the routine's locals, and their
  // destructors may start routines and so grow the list.
  for (size_t i = 0; i < gRuns.size(); ++i)
    if (gRuns[i]->mOwner == owner && gRuns[i]->IsRunning()) std::shared_ptr<RoutineRun>(gRuns[i])->Stop();
}

void RoutineRun::StopNamed(const Component* owner, std::string_view name) {
  for (size_t i = 0; i < gRuns.size(); ++i)
    if (gRuns[i]->mOwner == owner && gRuns[i]->mName == name && gRuns[i]->IsRunning())
      std::shared_ptr<RoutineRun>(gRuns[i])->Stop();
}

bool RunningRoutine::IsRunning() const {
  return mRun && mRun->IsRunning();
}

void RunningRoutine::Stop() {
  if (mRun && mRun->IsRunning()) mRun->Stop();
}
