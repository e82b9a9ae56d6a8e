// Something that happens, and those who want to know.
#pragma once

#include "engine/object/callback.h"

// Handlers run in the order in which they were added, over a copy of the list: they may add and remove while
// the event is being raised. A subscription ends with its owner.
//
//   ScreenManager::ScreenChanged.Add(this, &HomeScreen::OnScreenChanged);
template <class... Args>
class Event {
 public:
  template <class T, class Method>
  void Add(T* object, Method method) {
    Add(Callback<Args...>(object, method));
  }
  void Add(Callback<Args...> handler) {
    Forget();
    if (handler) mHandlers.push_back(std::move(handler));
  }
  template <class T, class Method>
  void Remove(T* object, Method method) {
    Remove(Callback<Args...>(object, method));
  }
  // The last one that was added and equals this; nothing when there is none.
  void Remove(const Callback<Args...>& handler) {
    for (size_t i = mHandlers.size(); i-- > 0;)
      if (mHandlers[i] == handler) {
        mHandlers.erase(mHandlers.begin() + static_cast<std::ptrdiff_t>(i));
        return;
      }
  }
  void Clear() { mHandlers.clear(); }
  bool Empty() const {
    for (const auto& handler : mHandlers)
      if (!Ended(handler)) return false;
    return true;
  }

  void operator()(Args... args) {
    if (mHandlers.empty()) return;
    const std::vector<Callback<Args...>> handlers = mHandlers;
    for (const auto& handler : handlers)
      if (!Ended(handler)) handler(args...);
  }

 private:
  static bool Ended(const Callback<Args...>& handler) {
    return handler.Owner() && handler.Owner()->IsDestroyed();
  }
  void Forget() { std::erase_if(mHandlers, Ended); }

  std::vector<Callback<Args...>> mHandlers;
};
