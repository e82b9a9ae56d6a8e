// Something that happens, and those who want to know.
#pragma once

#include "engine/object/callback.h"

// What events have in common, whatever they tell: compiled once, as with callbacks.
class EventBase {
 public:
  void Clear();
  bool Empty() const;

 protected:
  EventBase() = default;
  EventBase(const EventBase& other);
  EventBase& operator=(const EventBase& other);
  ~EventBase();

  void AddHandler(CallbackBase handler);
  void RemoveHandler(const CallbackBase& handler);

  std::vector<CallbackBase> mHandlers;
};

// Handlers run in the order in which they were added, over a copy of the list: they may add and remove while
// the event is being raised. A subscription ends with its owner.
//
//   ScreenManager::ScreenChanged.Add(this, &HomeScreen::OnScreenChanged);
template <class... Args>
class Event : public EventBase {
 public:
  template <std::derived_from<Object> T, class Method>
  void Add(T* object, Method method) {
    Add(Callback<Args...>(object, method));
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
  void Add(Callback<Args...> handler) { AddHandler(std::move(handler)); }
  template <class T, class Method>
  void Remove(T* object, Method method) {
    Remove(Callback<Args...>(object, method));
  }
  // The last one that was added and equals this; nothing when there is none.
  void Remove(const Callback<Args...>& handler) { RemoveHandler(handler); }

  void operator()(Args... args) {
    if (mHandlers.empty()) return;
    const Event now = *this;
    for (const CallbackBase& handler : now.mHandlers) Callback<Args...>::Run(handler, args...);
  }
};
