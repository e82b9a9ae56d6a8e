#include "engine/base/background.h"

#include <openssl/crypto.h>

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/base/log.h"

namespace {

std::atomic<bool> gAtOnce{false};
std::atomic<bool> gEnding{false};

using Work = std::function<void()>;

void Do(const Work& work) {
  try {
    work();
  } catch (...) {
    LogCaught("work in the background");
  }
}

// What work holds may add more when it goes: it never goes while the lock is held.
class Workers {
 public:
  void Add(Work work) {
    const std::lock_guard lock(mLock);
    if (gEnding) return;
    mWaiting.push_back(std::move(work));
    constexpr size_t kMost = 4;
    if (mIdle < mWaiting.size() && mWorkers.size() < kMost) {
      mWorkers.emplace_back([this] { Run(); });
    } else {
      mWake.notify_one();
    }
  }

  void Finish() {
    std::unique_lock lock(mLock);
    mRest.wait(lock, [this] { return mWaiting.empty() && mIdle == mWorkers.size(); });
  }

  // Once the program is ending. What hasn't begun is dropped.
  void End() {
    std::deque<Work> dropped;
    {
      const std::lock_guard lock(mLock);
      dropped.swap(mWaiting);
    }
    mWake.notify_all();
    for (std::thread& worker : mWorkers) worker.join();
  }

 private:
  void Run() {
    std::unique_lock lock(mLock);
    while (!gEnding) {
      if (mWaiting.empty()) {
        if (++mIdle == mWorkers.size()) mRest.notify_all();
        mWake.wait(lock);
        --mIdle;
        continue;
      }
      Work work = std::move(mWaiting.front());
      mWaiting.pop_front();
      lock.unlock();
      Do(work);
      work = nullptr;
      lock.lock();
    }
  }

  std::mutex mLock;
  std::condition_variable mWake, mRest;
  std::deque<Work> mWaiting;
  std::vector<std::thread> mWorkers;
  size_t mIdle = 0;
};

struct AllWorkers {
  Workers Usual, ForNetwork;
};

// Never torn down: whatever ends last may still add work, which is dropped.
AllWorkers& The() {
  static auto* workers = new AllWorkers;
  // What begins first ends last: no worker may sign or encrypt with a library that is gone.
  static const int hasCryptoBegun = OPENSSL_init_crypto(OPENSSL_INIT_LOAD_CONFIG, nullptr);
  (void)hasCryptoBegun;
  static const struct AtEnd {
    ~AtEnd() {
      gEnding = true;
      workers->Usual.End();
      workers->ForNetwork.End();
    }
  } atEnd;
  return *workers;
}

}  // namespace

void RunBeside(std::function<void()> work) {
  gAtOnce ? Do(work) : The().Usual.Add(std::move(work));
}

void WaitForNetworkBeside(std::function<void()> work) {
  gAtOnce ? Do(work) : The().ForNetwork.Add(std::move(work));
}

void DoBackgroundWorkAtOnce(bool atOnce) {
  gAtOnce = atOnce;
}
void FinishBackgroundWork() {
  The().Usual.Finish();
  The().ForNetwork.Finish();
}
bool IsProgramEnding() {
  return gEnding;
}
