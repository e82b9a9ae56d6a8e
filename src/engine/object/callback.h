// An object and its method, kept to be called later: what popups, buttons and requests answer through.
#pragma once

#include <concepts>
#include <memory>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/object/object.h"

// Several callbacks combine with += and run in order; two that name the same method of the same object are
// equal. It keeps the object's memory and is called even after the object was destroyed. A component that
// stores a callback to itself lets go of it in OnDestroy; otherwise the two keep each other. What is no
// component derives from PlainObject to have callbacks.
template <class... Args>
class Callback {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}

  // Callback<int>(this, &Shop::OnBought), or with values for the first arguments:
  // Callback<>(this, &Shop::Buy, 3). A method that takes fewer arguments than are given is fine.
  template <class T, class Method, class... Bound>
    requires std::is_member_function_pointer_v<Method> && std::derived_from<T, Object>
  Callback(T* object, Method method, Bound... values) {
    mCalls.push_back(std::make_shared<MethodCall<T, Method, Bound...>>(object, method, std::move(values)...));
  }
  template <class T, class Method, class... Bound>
    requires std::is_member_function_pointer_v<Method>
  Callback(const Ref<T>& object, Method method, Bound... values)
      : Callback(&*object, method, std::move(values)...) {}
  // A lambda that belongs to an object, or to nobody when it holds only values. Equal only to copies of itself.
  template <class Function>
    requires(std::is_class_v<Function>)
  Callback(const Object* owner, Function function) {
    mCalls.push_back(std::make_shared<FunctionCall<Function>>(owner, std::move(function)));
  }
  Callback(void (*function)(Args...)) {
    if (function) mCalls.push_back(std::make_shared<PlainCall>(function));
  }

  void operator()(Args... args) const {
    const std::vector<std::shared_ptr<const Call>> calls = mCalls;
    for (const auto& call : calls) {
      try {
        if (!call->HasLostOwner()) call->Invoke(args...);
      } catch (...) {
        ReportError(call->HasLostOwner() ? nullptr : call->Owner(), "callback");
      }
    }
  }

  explicit operator bool() const { return !mCalls.empty(); }
  Callback& operator+=(const Callback& other) {
    const auto others = other.mCalls;
    mCalls.insert(mCalls.end(), others.begin(), others.end());
    return *this;
  }
  // Takes out the last callbacks that equal the given ones.
  Callback& operator-=(const Callback& other) {
    for (const auto& gone : other.mCalls)
      for (size_t i = mCalls.size(); i-- > 0;)
        if (mCalls[i] == gone || mCalls[i]->Equals(*gone)) {
          mCalls.erase(mCalls.begin() + static_cast<std::ptrdiff_t>(i));
          break;
        }
    return *this;
  }
  bool operator==(const Callback& other) const {
    if (mCalls.size() != other.mCalls.size()) return false;
    for (size_t i = 0; i < mCalls.size(); ++i)
      if (mCalls[i] != other.mCalls[i] && !mCalls[i]->Equals(*other.mCalls[i])) return false;
    return true;
  }

  // The engine object behind the first call, if there is one.
  const Object* Owner() const {
    return mCalls.empty() || mCalls.front()->HasLostOwner() ? nullptr : mCalls.front()->Owner();
  }

 private:
  template <class...>
  friend class Event;

  class Call {
   public:
    explicit Call(const Object* owner)
        : mOwner(owner), mIsPlain(owner && !owner->CanBeHeld()), mHolds(owner && !mIsPlain) {
      if (mHolds) mOwner->Hold();
      if (mIsPlain) mPlain.SetTarget(const_cast<Object*>(owner));
    }
    Call(const Call&) = delete;
    Call& operator=(const Call&) = delete;
    virtual ~Call() { LetGo(); }
    void LetGo() const {
      if (std::exchange(mHolds, false)) mOwner->Release();
    }
    virtual void Invoke(Args... args) const = 0;
    virtual bool Equals(const Call& other) const { return this == &other; }
    const Object* Owner() const { return mOwner; }
    bool HasLostOwner() const { return mIsPlain && !mPlain.Target(); }

   private:
    const Object* mOwner;
    RefBase mPlain;
    bool mIsPlain;
    mutable bool mHolds;
  };

  // For one that nobody calls after its object was destroyed: it no longer keeps the memory.
  void LetGo() const {
    for (const auto& call : mCalls) call->LetGo();
  }

  template <class T, class Method, class... Bound>
  class MethodCall : public Call {
   public:
    MethodCall(T* object, Method method, Bound... values)
        : Call(object), mObject(object), mMethod(method), mValues(std::move(values)...) {}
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
      if (!same || same->mObject != mObject || same->mMethod != mMethod) return false;
      if constexpr ((std::equality_comparable<Bound> && ...)) return same->mValues == mValues;
      return false;
    }

   private:
    T* mObject;
    Method mMethod;
    std::tuple<Bound...> mValues;
  };

  template <class Function>
  class FunctionCall : public Call {
   public:
    FunctionCall(const Object* owner, Function function) : Call(owner), mFunction(std::move(function)) {}
    void Invoke(Args... args) const override {
      if constexpr (std::is_invocable_v<const Function&, Args...>)
        mFunction(args...);
      else
        mFunction();
    }

   private:
    Function mFunction;
  };

  class PlainCall : public Call {
   public:
    explicit PlainCall(void (*function)(Args...)) : Call(nullptr), mFunction(function) {}
    void Invoke(Args... args) const override { mFunction(args...); }
    bool Equals(const Call& other) const override {
      const auto* same = dynamic_cast<const PlainCall*>(&other);
      return same && same->mFunction == mFunction;
    }

   private:
    void (*mFunction)(Args...);
  };

  std::vector<std::shared_ptr<const Call>> mCalls;
};
