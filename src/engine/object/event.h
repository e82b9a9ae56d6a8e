// Something that happens, and those who want to know.
#pragma once

#include <algorithm>

#include "engine/object/callback.h"

// Handlers run in the order in which they were added, over a copy of the list: they may add and remove while
// the event is being raised. A subscription ends with its owner.
//
//   ScreenManager::ScreenChanged.Add(this, &HomeScreen::OnScreenChanged);
template <class... Args>
class Event {
 public:
  template <std::derived_from<Object> T, class Method>
  void Add(T* object, Method method) {
    const Callback<Args...> handler(object, method);
    handler.LetGo();  // two that listen to each other would never be freed
    Add(handler);
  }
  template <class T, class Method>
  void Add(const Ref<T>& object, Method method) {
    Add(&*object, method);
  }
  // A lambda of nobody's stays as long as the event.
  template <class Function>
  void Add(std::nullptr_t, Function function) {
    Add(Callback<Args...>(nullptr, std::move(function)));
  }
  void Add(Callback<Args...> handler) {
    std::erase_if(mHandlers, [](const Handler& former) { return former.HasEnded(); });
    if (handler) mHandlers.emplace_back(std::move(handler));
  }
  template <class T, class Method>
  void Remove(T* object, Method method) {
    Remove(Callback<Args...>(object, method));
  }
  // The last one that was added and equals this; nothing when there is none.
  void Remove(const Callback<Args...>& handler) {
    for (size_t i = mHandlers.size(); i-- > 0;)
      if (!mHandlers[i].HasEnded() && mHandlers[i].Call == handler) {
        mHandlers.erase(mHandlers.begin() + static_cast<std::ptrdiff_t>(i));
        return;
      }
  }
  void Clear() { mHandlers.clear(); }
  bool Empty() const {
    return std::all_of(mHandlers.begin(), mHandlers.end(),
                       [](const Handler& handler) { return handler.HasEnded(); });
  }

  void operator()(Args... args) {
    if (mHandlers.empty()) return;
    const std::vector<Handler> handlers = mHandlers;
    for (const Handler& handler : handlers)
      if (!handler.HasEnded()) handler.Call(args...);
  }

 private:
  struct Handler {
    Callback<Args...> Call;
    bool HasOwner;
    RefBase Owner;

    explicit Handler(Callback<Args...> call) : Call(std::move(call)), HasOwner(Call.Owner() != nullptr) {
      Owner.SetTarget(const_cast<Object*>(Call.Owner()));
    }
    bool HasEnded() const { return HasOwner && !Owner.Target(); }
  };

  std::vector<Handler> mHandlers;
};
