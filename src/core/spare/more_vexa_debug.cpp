// Writes the blocks of the log.
// Would be used by an edition whose log is switched on, by the functions that end in "Internal".
#include "core/vexa_debug.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <atomic>
#include <csignal>
#include <cstdlib>
#include <memory>
#include <mutex>

#include "engine/base/file.h"
#include "engine/base/log.h"

namespace {

// Indexed by VexaDebug::LogLevel, so the order must be that of Info, Warning, Error.
constexpr const char* kLevelMarks[] = {"LOG", "WAR", "ERR"};

std::mutex gOutputLock;  // the lines of one block stay together
// Atomic because it is counted before gOutputLock is taken; blocks of several threads may
// therefore appear out of order.
std::atomic<int> gMessageNumber{0};

void Print(std::string_view line) {
  WriteLog(::LogLevel::Info, "| " + std::string(line));
}

// "FuelManager:Spend(int)" from "FuelManager::Spend(int)".
std::string ReadableName(const char* symbol) {
  int status = 0;
  // The demangler allocates its result with malloc, so it has to go back through free.
  const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(symbol, nullptr, nullptr, &status),
                                                    std::free);
  // A symbol that isn't mangled, such as "main", gives a status other than 0 and is used as it
  // stands.
  std::string text = status == 0 ? name.get() : symbol;
  const size_t parameters = text.find('(');
  // Searches backwards from the parenthesis, so that colons in parameter types stay:
  // "A::B::Run(C::D)" becomes "A::B:Run(C::D)".
  const size_t colons = text.rfind("::", parameters);
  if (colons != std::string::npos) text.replace(colons, 2, ":");
  return parameters == std::string::npos ? text + "()" : text;
}

// The game's own functions that led here, without those of the log.
void PrintCallStack() {
  void* frames[64];
  const int count = backtrace(frames, 64);
  // Frames come innermost first. Those before and within VexaDebug are passed over, and printing
  // starts with its caller.
  bool seenLog = false;
  for (int i = 0; i < count; ++i) {
    Dl_info info{};
    const bool known = dladdr(frames[i], &info) && info.dli_fname;
    // An address without a known module counts as a system one, and the first of these ends the
    // walk.
    const std::string_view module = known ? info.dli_fname : "/usr/";
    if (module.starts_with("/usr/") || module.starts_with("/lib")) return;
    const std::string name = info.dli_sname ? ReadableName(info.dli_sname) : "?()";
    if (name.starts_with("VexaDebug:")) {
      seenLog = true;
    } else if (seenLog) {
      Print(name + " (at ?:0)");
    }
  }
}

}  // namespace

std::set<VexaLogChannel>& VexaDebug::ActiveLogToFileChannels() {
  static std::set<VexaLogChannel> channels;
  return channels;
}

void VexaDebug::Format(VexaLogChannel channel, LogLevel level, std::string_view pattern,
                       std::initializer_list<FormatValue> values) {
  const std::string prefix =
      ::Format("f:{0}::{1}:{2}", gMessageNumber++, kLevelMarks[static_cast<int>(level)], EnumName(channel));
  // Without values the pattern is written as it is, braces included.
  std::string text(pattern);
  try {
    if (values.size() > 0) text = FormatWith({}, pattern, {values.begin(), values.size()});
  } catch (const FormatError&) {
    // The block is dropped, but its number is already spent.
    return;
  }
  const std::vector<std::string> lines = Split(text, "\n");
  const std::lock_guard lock(gOutputLock);
  WriteLog(::LogLevel::Info, "," + std::string(79, '-'));
  // Two lines come out as "| [f:3::ERR:UI; first" and "| ;f:3::ERR:UI] second".
  for (size_t i = 0; i < lines.size(); ++i)
    Print((i == 0 ? "[" : ";") + prefix + (i + 1 == lines.size() ? "] " : "; ") + lines[i]);
  PrintCallStack();
  WriteLog(::LogLevel::Info, "`" + std::string(79, '-'));
}

void VexaDebug::Break() {
  WriteLog(::LogLevel::Info, "Stopping for the debugger");
  const std::string status = ReadFile("/proc/self/status").value_or("");
  const size_t tracer = status.find("TracerPid:\t");
  // The label has 11 characters, so this is the first digit of the tracer's process id, which is 0
  // without a debugger. Raised then, SIGTRAP would end the game.
  if (tracer != std::string::npos && status[tracer + 11] != '0') std::raise(SIGTRAP);
}
