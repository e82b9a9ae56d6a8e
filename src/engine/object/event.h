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

  struct Handler {
    CallbackBase Call;
    bool HasOwner;
    RefBase Owner;

    explicit Handler(CallbackBase call);
    bool HasEnded() const { return HasOwner && !Owner.Target(); }
  };

  void AddHandler(CallbackBase handler);
  void AddListener(CallbackBase handler);  // one that ends with its owner, and doesn't keep its memory
  void RemoveHandler(const CallbackBase& handler);

  std::vector<Handler> mHandlers;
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
    AddListener(Callback<Args...>(object, method));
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
    for (const Handler& handler : now.mHandlers)
      if (!handler.HasEnded()) Callback<Args...>::Run(handler.Call, args...);
  }
};
