#include "engine/base/background.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

namespace {

std::atomic<bool> gAtOnce{false};
std::atomic<bool> gEnding{false};

class Workers {
 public:
  ~Workers() {
    gEnding = true;
    {
      const std::lock_guard lock(mLock);
      mWaiting.clear();
    }
    mWake.notify_all();
    for (std::thread& worker : mWorkers) worker.join();
  }

  void Add(std::function<void()> work) {
    const std::lock_guard lock(mLock);
    mWaiting.push_back(std::move(work));
    constexpr size_t kMost = 4;
    if (mIdle < mWaiting.size() && mWorkers.size() < kMost) {
      mWorkers.emplace_back([this] { Run(); });
    } else {
      mWake.notify_one();
    }
  }

 private:
  void Run() {
    std::unique_lock lock(mLock);
    while (!gEnding) {
      if (mWaiting.empty()) {
        ++mIdle;
        mWake.wait(lock);
        --mIdle;
        continue;
      }
      const std::function<void()> work = std::move(mWaiting.front());
      mWaiting.pop_front();
      lock.unlock();
      work();
      lock.lock();
    }
  }

  std::mutex mLock;
  std::condition_variable mWake;
  std::deque<std::function<void()>> mWaiting;
  std::vector<std::thread> mWorkers;
  size_t mIdle = 0;
};

}  // namespace

void RunBeside(std::function<void()> work) {
  if (gAtOnce) return work();
  static Workers workers;
  workers.Add(std::move(work));
}

void WaitForNetworkBeside(std::function<void()> work) {
  if (gAtOnce) return work();
  static Workers workers;
  workers.Add(std::move(work));
}

void DoBackgroundWorkAtOnce(bool atOnce) {
  gAtOnce = atOnce;
}
bool IsProgramEnding() {
  return gEnding;
}
