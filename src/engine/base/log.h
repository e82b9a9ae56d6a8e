// The engine's log: one line for each thing that somebody should know. Any thread may write.
//
//   LogWarning("{0} has no picture {1}", name, path);
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/text.h"

enum class LogLevel { Info, Warning, Error };

void WriteLog(LogLevel level, std::string_view text);
void WriteLogOnce(LogLevel level, std::string_view text);  // nothing when the same text was written before

// Without values, braces in the text stand for themselves. Never throws: a bad pattern is logged as it
// stands.
std::string FillLogText(std::string_view pattern, std::span<const FormatValue> values);

template <class... Values>
std::string LogText(std::string_view pattern, const Values&... values) {
  const std::initializer_list<FormatValue> list{FormatValue(values)...};
  return FillLogText(pattern, {list.begin(), list.size()});
}
template <class... Values>
void LogInfo(std::string_view pattern, const Values&... values) {
  WriteLog(LogLevel::Info, LogText(pattern, values...));
}
template <class... Values>
void LogWarning(std::string_view pattern, const Values&... values) {
  WriteLog(LogLevel::Warning, LogText(pattern, values...));
}
template <class... Values>
void LogError(std::string_view pattern, const Values&... values) {
  WriteLog(LogLevel::Error, LogText(pattern, values...));
}
template <class... Values>
void LogWarningOnce(std::string_view pattern, const Values&... values) {
  WriteLogOnce(LogLevel::Warning, LogText(pattern, values...));
}
template <class... Values>
void LogErrorOnce(std::string_view pattern, const Values&... values) {
  WriteLogOnce(LogLevel::Error, LogText(pattern, values...));
}

// The exception that is being handled, as an error: "opening the door: it is locked".
void LogCaught(std::string_view during);

// Hears of every error while it lives, on the thread that logs it, except those that a LogCapture takes.
class ErrorListener {
 public:
  explicit ErrorListener(std::function<void(std::string_view)> hear);
  ~ErrorListener();
  ErrorListener(const ErrorListener&) = delete;
  ErrorListener& operator=(const ErrorListener&) = delete;

 private:
  friend void WriteLog(LogLevel, std::string_view);

  std::function<void(std::string_view)> mHear;  // it must not log
};

// Collects what is logged while it lives, in place of printing it. Captures may be nested.
class LogCapture {
 public:
  struct Line {
    LogLevel Level;
    std::string Text;
  };

  LogCapture();
  ~LogCapture();
  LogCapture(const LogCapture&) = delete;
  LogCapture& operator=(const LogCapture&) = delete;

  std::vector<Line> Lines() const;
  bool Contains(std::string_view part) const;  // whether any line has this text in it

 private:
  friend void WriteLog(LogLevel, std::string_view);

  std::vector<Line> mLines;
  LogCapture* mOuter;
};
