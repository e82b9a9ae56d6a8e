// Work that runs beside the game, on other threads. Its result is asked for, frame by frame:
//
//   mRead = Background<std::string>([path] { return ReadFile(path).value_or(""); });
//   ...
//   if (mRead.IsDone()) Show(mRead.Result());
//
// Headless runs and most tests do such work at once, so that they always go the same way.
#pragma once

#include <atomic>
#include <exception>
#include <functional>
#include <memory>
#include <optional>

// An error ends the work, and is logged.
void RunBeside(std::function<void()> work);
// On threads of their own: saving and loading never stand in line behind a server.
void WaitForNetworkBeside(std::function<void()> work);
void DoBackgroundWorkAtOnce(bool atOnce);
void FinishBackgroundWork();  // waits until there is none
bool IsProgramEnding();       // long work looks at this and gives up

template <class T>
class Background {
 public:
  Background() = default;
  explicit Background(std::function<T()> work) : mState(std::make_shared<State>()) {
    RunBeside([state = mState, work = std::move(work)] {
      try {
        state->Result = work();
      } catch (...) {
        state->Error = std::current_exception();
      }
      state->Done.store(true, std::memory_order_release);
    });
  }

  bool IsStarted() const { return mState != nullptr; }
  bool IsDone() const { return mState && mState->Done.load(std::memory_order_acquire); }
  // Once it is done. Throws what the work threw.
  T& Result() const {
    if (mState->Error) std::rethrow_exception(mState->Error);
    return *mState->Result;
  }

 private:
  struct State {
    std::atomic<bool> Done{false};
    std::optional<T> Result;
    std::exception_ptr Error;
  };
  std::shared_ptr<State> mState;
};
