// Marks out work for timing. In this edition nothing is measured: brackets do nothing, and Time runs its work
// and gives back the result. Callers do put real work inside it.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <utility>

#include "engine/base/text.h"

class Profiler {
 public:
  static bool Running() { return false; }
  static void Start() {}
  static void Stop() {}
  static void Push(std::string_view) {}
  static void Pop(std::string_view) {}

  // A line of a report: ">>> " and the message, which is left as it is when there are no values for it.
  template <class... Values>
  static std::string Format(std::string_view message, const Values&... values) {
    return ">>> " + (sizeof...(values) > 0 ? ::Format(message, values...) : std::string(message));
  }

  // Time(work, arguments...) is work(arguments...), whatever it gives: a picture, a text, nothing.
  template <class Work, class... Arguments>
  static decltype(auto) Time(Work&& work, Arguments&&... arguments) {
    return std::invoke(std::forward<Work>(work), std::forward<Arguments>(arguments)...);
  }
};
