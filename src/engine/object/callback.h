// An object and its method, kept to be called later: what popups, buttons and requests answer through.
#pragma once

#include <concepts>
#include <memory>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/object/object.h"

// What callbacks have in common, whatever they are called with. It is compiled once, not wherever one is used.
class CallbackBase {
 public:
  CallbackBase() = default;
  CallbackBase(const CallbackBase& other);
  CallbackBase(CallbackBase&& other) noexcept;
  CallbackBase& operator=(const CallbackBase& other);
  CallbackBase& operator=(CallbackBase&& other) noexcept;
  ~CallbackBase();

  explicit operator bool() const { return !mCalls.empty(); }
  bool HasEnded() const;  // all its objects are gone: calling it does nothing

 private:
  template <class...>
  friend class Callback;
  friend class EventBase;

  class Call {
   public:
    explicit Call(const Object* owner);
    Call(const Call&) = delete;
    Call& operator=(const Call&) = delete;
    virtual ~Call();
    virtual bool Equals(const Call& other) const { return this == &other; }
    const Object* Owner() const { return mOwner.Target(); }
    bool HasEnded() const { return mHasOwner && !Owner(); }

   private:
    RefBase mOwner;
    bool mHasOwner;
  };

  void Add(std::unique_ptr<const Call> call);
  void Add(const CallbackBase& other);
  void Remove(const CallbackBase& other);
  bool Equals(const CallbackBase& other) const;

  std::vector<std::shared_ptr<const Call>> mCalls;
};

// It ends with its object: called after that, it does nothing. What must happen even then (a reward that he was
// promised, a lock that must be taken off) belongs to nobody: see the lambda below.
//
// Several callbacks combine with += and run in order; two that name the same method of the same object are
// equal. What is no component derives from PlainObject to have callbacks.
template <class... Args>
class Callback : public CallbackBase {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}

  // Callback<int>(this, &Shop::OnBought), or with values for the first arguments:
  // Callback<>(this, &Shop::Buy, 3). A method that takes fewer arguments than are given is fine.
  template <class T, class Method, class... Bound>
    requires std::is_member_function_pointer_v<Method> && std::derived_from<T, Object>
  Callback(T* object, Method method, Bound... values) {
    Add(std::make_unique<MethodCall<T, Method, Bound...>>(object, method, std::move(values)...));
  }
  template <class T, class Method, class... Bound>
    requires std::is_member_function_pointer_v<Method>
  Callback(const Ref<T>& object, Method method, Bound... values)
      : Callback(&*object, method, std::move(values)...) {}
  // A lambda that ends with an object. With nullptr it belongs to nobody and is always called: then it holds values,
  // and a Ref to what may be gone. Equal only to copies of itself.
  template <class Function>
    requires(std::is_class_v<Function>)
  Callback(const Object* owner, Function function) {
    Add(std::make_unique<FunctionCall<Function>>(owner, std::move(function)));
  }
  Callback(void (*function)(Args...)) {
    if (function) Add(std::make_unique<PlainCall>(function));
  }

  void operator()(Args... args) const { Run(*this, args...); }

  Callback& operator+=(const Callback& other) {
    Add(other);
    return *this;
  }
  // Takes out the last callbacks that equal the given ones.
  Callback& operator-=(const Callback& other) {
    Remove(other);
    return *this;
  }
  bool operator==(const Callback& other) const { return Equals(other); }

 private:
  template <class...>
  friend class Event;

  class TypedCall : public Call {
   public:
    using Call::Call;
    virtual void Invoke(Args... args) const = 0;
  };

  // Of one that was made as a Callback<Args...>.
  static void Run(CallbackBase callback, Args... args) {
    for (const auto& call : callback.mCalls) {
      try {
        if (!call->HasEnded()) static_cast<const TypedCall&>(*call).Invoke(args...);
      } catch (...) {
        ReportError(call->Owner(), "callback");
      }
    }
  }

  template <class T, class Method, class... Bound>
  class MethodCall : public TypedCall {
   public:
    MethodCall(T* object, Method method, Bound... values)
        : TypedCall(object), mObject(object), mMethod(method), mValues(std::move(values)...) {}
    void Invoke(Args... args) const override {
      std::apply(
          [&](const Bound&... values) {
            if constexpr (std::is_invocable_v<Method, T*, const Bound&..., Args...>)
              (mObject->*mMethod)(values..., args...);
            else
              (mObject->*mMethod)(values...);
          },
          mValues);
    }
    bool Equals(const Call& other) const override {
      const auto* same = dynamic_cast<const MethodCall*>(&other);
      if (!same || same->Owner() != this->Owner() || same->mObject != mObject || same->mMethod != mMethod)
        return false;
      if constexpr ((std::equality_comparable<Bound> && ...)) return same->mValues == mValues;
      return false;
    }

   private:
    T* mObject;
    Method mMethod;
    std::tuple<Bound...> mValues;
  };

  template <class Function>
  class FunctionCall : public TypedCall {
   public:
    FunctionCall(const Object* owner, Function function) : TypedCall(owner), mFunction(std::move(function)) {}
    void Invoke(Args... args) const override {
      if constexpr (std::is_invocable_v<const Function&, Args...>)
        mFunction(args...);
      else
        mFunction();
    }

   private:
    Function mFunction;
  };

  class PlainCall : public TypedCall {
   public:
    explicit PlainCall(void (*function)(Args...)) : TypedCall(nullptr), mFunction(function) {}
    void Invoke(Args... args) const override { mFunction(args...); }
    bool Equals(const Call& other) const override {
      const auto* same = dynamic_cast<const PlainCall*>(&other);
      return same && same->mFunction == mFunction;
    }

   private:
    void (*mFunction)(Args...);
  };
};
