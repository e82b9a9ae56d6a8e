#include "engine/app/working_memory.h"

#include <malloc.h>
#include <unistd.h>

#include <atomic>
#include <cstdint>
#include <cstdlib>
#include <mutex>

#include "engine/base/background.h"
#include "engine/object/frame.h"

namespace {

constexpr uintptr_t kPage = 4096, kMegabyte = 1 << 20;
// What is larger comes from the system and goes back there, and had better be made behind a loading screen.
constexpr int kLargestBlock = 12 * kMegabyte;
constexpr size_t kBlocksInReserve = 3;  // a room, or two cars

bool gIsStarted = false;
std::atomic<bool> gIsKept = false;
std::mutex gShrinking;
uintptr_t gReserveStart = 0, gTouchedUpTo = 0;

uintptr_t HeapEnd() {
  return reinterpret_cast<uintptr_t>(sbrk(0)) / kPage * kPage;
}

// By a write that changes no byte, so that the game may be using the pages meanwhile. Asking the system to do it
// wouldn't reach a virtual machine's host.
void Touch(uintptr_t from, uintptr_t to) {
  for (; from < to && !IsProgramEnding(); from += kPage) {
    const std::lock_guard lock(gShrinking);
    if (!gIsKept || from >= HeapEnd()) return;
    char zero = 0;
    std::atomic_ref(*reinterpret_cast<char*>(from)).compare_exchange_strong(zero, 0);
  }
}

void TopUp() {
  void* volatile blocks[kBlocksInReserve];  // the heap grows when it has no room for them
  for (void* volatile& block : blocks) block = std::malloc(kLargestBlock - kMegabyte);
  for (void* block : blocks) std::free(block);
  const uintptr_t end = HeapEnd();
  if (end > gTouchedUpTo) RunBeside([from = std::exchange(gTouchedUpTo, end), end] { Touch(from, end); });
}

}  // namespace

void WorkingMemory::Start() {
  // One heap for all threads, which doesn't shrink by itself.
  gIsStarted =
      mallopt(M_ARENA_MAX, 1) && mallopt(M_MMAP_THRESHOLD, kLargestBlock) && mallopt(M_TRIM_THRESHOLD, -1);
}

void WorkingMemory::KeepReserve() {
  if (!gIsStarted || gIsKept.exchange(true)) return;
  // Below lies what the graphics driver has taken for the shaders, and most of that it never touches.
  if (!gReserveStart) gReserveStart = HeapEnd();
  gTouchedUpTo = gReserveStart;
  Frame::Ended.Add(&TopUp);
  TopUp();
}

void WorkingMemory::GiveBack() {
  Frame::Ended.Remove(&TopUp);
  gIsKept = false;
  const std::lock_guard lock(gShrinking);
  malloc_trim(0);
}
