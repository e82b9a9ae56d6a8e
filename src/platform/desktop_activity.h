// What the desktop itself answers, by the name of the question. All answers stand in one table; tests put
// their own in place of them.
//
//   int state = DesktopActivity::Call<int>("getReachability");
//   DesktopActivity::Answer("getReachability", [] { return 0; });
#pragma once

#include <any>
#include <functional>
#include <stdexcept>
#include <string>

class DesktopActivity {
 public:
  // Throws std::logic_error for a question that the table doesn't have with these very types.
  template <class Result = void, class... Arguments>
  static Result Call(const std::string& method, Arguments... arguments) {
    const auto* answer = std::any_cast<std::function<Result(Arguments...)>>(&Find(method));
    if (!answer) throw std::logic_error("The desktop answers " + method + " with other types");
    return (*answer)(std::move(arguments)...);
  }

  template <class Function>
  static void Answer(const std::string& method, Function answer) {
    Find(method) = std::function(std::move(answer));
  }

 private:
  static std::any& Find(const std::string& method);
};
