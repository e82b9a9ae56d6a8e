// The game's log by channels: numbered blocks with a call stack, for channels that are switched on, and for
// all warnings and errors. The calls spread over the game are switched off in this edition and cost nothing.
#pragma once

#include <initializer_list>
#include <set>
#include <string>
#include <string_view>

#include "core/vexa_log_channel.h"
#include "engine/base/text.h"

class VexaDebug {
 public:
  CLASS_ENUM(LogLevel, Info, Warning, Error)

  // (pattern, values...), (channel, pattern, values...) or (channel, object it is about, pattern, values...)
  template <class... Values>
  static void Log(const Values&...) {}
  template <class... Values>
  static void LogIf(const Values&...) {}
  template <class... Values>
  static void LogWarning(const Values&...) {}
  template <class... Values>
  static void LogWarnIf(const Values&...) {}
  template <class... Values>
  static void LogError(const Values&...) {}
  template <class... Values>
  static void LogErrorIf(const Values&...) {}

  // What would write them: these do, when the channel or the level is let through.
  template <class... Values>
  static void LogInternal(VexaLogChannel channel, std::string_view pattern, const Values&... values) {
    if (ChannelIsActive(channel)) Format(channel, LogLevel::Info, pattern, {FormatValue(values)...});
  }
  template <class... Values>
  static void LogWarningInternal(VexaLogChannel channel, std::string_view pattern, const Values&... values) {
    if (LogAllWarnings || ChannelIsActive(channel))
      Format(channel, LogLevel::Warning, pattern, {FormatValue(values)...});
  }
  template <class... Values>
  static void LogErrorInternal(VexaLogChannel channel, std::string_view pattern, const Values&... values) {
    if (LogAllErrors || ChannelIsActive(channel))
      Format(channel, LogLevel::Error, pattern, {FormatValue(values)...});
  }

  static bool ChannelIsActive(VexaLogChannel channel) { return ActiveChannels().contains(channel); }
  static void ActivateChannel(VexaLogChannel channel) { ActiveChannels().insert(channel); }
  static void RemoveChannel(VexaLogChannel channel) { ActiveChannels().erase(channel); }
  static std::set<VexaLogChannel>& ActiveChannels();

  // Kept for the debug menu; no log file is written.
  static bool ChannelIsLoggingToFile(VexaLogChannel channel) {
    return ActiveLogToFileChannels().contains(channel);
  }
  static void ActivateChannelLogToFile(VexaLogChannel channel) { ActiveLogToFileChannels().insert(channel); }
  static void RemoveChannelLogToFile(VexaLogChannel channel) { ActiveLogToFileChannels().erase(channel); }
  static std::set<VexaLogChannel>& ActiveLogToFileChannels();

  static inline bool LogAllWarnings = true;
  static inline bool LogAllErrors = true;

  static void BeginStopwatch(VexaLogChannel) {}
  static void LogStopwatch(VexaLogChannel, std::string_view) {}

  // Stops in the debugger, when there is one.
  static void Break();

 private:
  static void Format(VexaLogChannel channel, LogLevel level, std::string_view pattern,
                     std::initializer_list<FormatValue> values);
};
