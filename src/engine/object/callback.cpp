#include "engine/object/callback.h"

#include <algorithm>

CallbackBase::CallbackBase(const CallbackBase& other) = default;
CallbackBase::CallbackBase(CallbackBase&& other) noexcept = default;
CallbackBase& CallbackBase::operator=(const CallbackBase& other) = default;
CallbackBase& CallbackBase::operator=(CallbackBase&& other) noexcept = default;
CallbackBase::~CallbackBase() = default;

CallbackBase::Call::Call(const Object* owner) : mHasOwner(owner) {
  mOwner.SetTarget(const_cast<Object*>(owner));
}
CallbackBase::Call::~Call() = default;

bool CallbackBase::HasEnded() const {
  return !mCalls.empty() && std::ranges::all_of(mCalls, [](const auto& call) { return call->HasEnded(); });
}

void CallbackBase::Add(std::unique_ptr<const Call> call) {
  mCalls.push_back(std::move(call));
}

void CallbackBase::Add(const CallbackBase& other) {
  const auto others = other.mCalls;
  mCalls.insert(mCalls.end(), others.begin(), others.end());
}

void CallbackBase::Remove(const CallbackBase& other) {
  for (const auto& gone : other.mCalls)
    for (size_t i = mCalls.size(); i-- > 0;)
      if (mCalls[i] == gone || mCalls[i]->Equals(*gone)) {
        mCalls.erase(mCalls.begin() + static_cast<std::ptrdiff_t>(i));
        break;
      }
}

bool CallbackBase::Equals(const CallbackBase& other) const {
  if (mCalls.size() != other.mCalls.size()) return false;
  for (size_t i = 0; i < mCalls.size(); ++i)
    if (mCalls[i] != other.mCalls[i] && !mCalls[i]->Equals(*other.mCalls[i])) return false;
  return true;
}
