/*
 * Sends each line to one place: the innermost living LogCapture if there is one, otherwise stderr,
 * with errors going to the listeners first. One mutex guards the capture chain, the listener list
 * and the set of texts already written. It is not recursive, so nothing that runs under it may
 * log.
 */
#include "engine/base/log.h"

#include <algorithm>
#include <cstdio>
#include <mutex>
#include <unordered_set>

namespace {

// Never destroyed: whatever ends last may still log.
std::mutex& Lock() {
  static auto* lock = new std::mutex;
  return *lock;
}

LogCapture* gCapture = nullptr;

std::vector<const ErrorListener*>& Listeners() {
  static auto* listeners = new std::vector<const ErrorListener*>;
  return *listeners;
}

}  // namespace

void WriteLog(LogLevel level, std::string_view text) {
  const std::lock_guard guard(Lock());
  if (gCapture) {
    gCapture->mLines.push_back({level, std::string(text)});
    return;
  }
  if (level == LogLevel::Error)
    for (const ErrorListener* listener : Listeners()) listener->mHear(text);
  constexpr const char* kMarks[] = {"", "warning: ", "error: "};
  std::fprintf(stderr, "%s%.*s\n", kMarks[static_cast<int>(level)], static_cast<int>(text.size()),
               text.data());
}

void WriteLogOnce(LogLevel level, std::string_view text) {
  {
    // The text alone is the key, so the same words at another level count as written. The inner
    // block gives the lock back before WriteLog takes it again.
    static auto* written = new std::unordered_set<std::string>;
    const std::lock_guard guard(Lock());
    if (!written->emplace(text).second) return;
  }
  WriteLog(level, text);
}

void LogCaught(std::string_view during) {
  std::string what;
  try {
    // Rethrows the exception in flight to learn its type, so this may be called only while one is
    // being handled; otherwise the program ends here.
    throw;
  } catch (const std::exception& error) {
    what = error.what();
  } catch (...) {
    what = "an unknown error";
  }
  LogError("{0}: {1}", during, what);
}

std::string FillLogText(std::string_view pattern, std::span<const FormatValue> values) {
  try {
    return values.empty() ? std::string(pattern) : FormatWith({}, pattern, values);
  } catch (const FormatError&) {
    return std::string(pattern);
  }
}

ErrorListener::ErrorListener(std::function<void(std::string_view)> hear) : mHear(std::move(hear)) {
  const std::lock_guard guard(Lock());
  Listeners().push_back(this);
}

ErrorListener::~ErrorListener() {
  const std::lock_guard guard(Lock());
  std::erase(Listeners(), this);
}

LogCapture::LogCapture() {
  const std::lock_guard guard(Lock());
  mOuter = gCapture;
  gCapture = this;
}

LogCapture::~LogCapture() {
  const std::lock_guard guard(Lock());
  // Captures must end in the reverse order of their making, or gCapture would be left pointing to
  // a dead one.
  gCapture = mOuter;
}

std::vector<LogCapture::Line> LogCapture::Lines() const {
  const std::lock_guard guard(Lock());
  return mLines;
}

bool LogCapture::Contains(std::string_view part) const {
  const std::lock_guard guard(Lock());
  return std::any_of(mLines.begin(), mLines.end(),
                     [part](const Line& line) { return line.Text.find(part) != std::string::npos; });
}
