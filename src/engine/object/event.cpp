#include "engine/object/event.h"

#include <algorithm>

EventBase::EventBase(const EventBase& other) = default;
EventBase& EventBase::operator=(const EventBase& other) = default;
EventBase::~EventBase() = default;

EventBase::Handler::Handler(CallbackBase call) : Call(std::move(call)), HasOwner(Call.Owner() != nullptr) {
  Owner.SetTarget(const_cast<Object*>(Call.Owner()));
}

void EventBase::Clear() {
  mHandlers.clear();
}

bool EventBase::Empty() const {
  return std::all_of(mHandlers.begin(), mHandlers.end(),
                     [](const Handler& handler) { return handler.HasEnded(); });
}

void EventBase::AddHandler(CallbackBase handler) {
  std::erase_if(mHandlers, [](const Handler& former) { return former.HasEnded(); });
  if (handler) mHandlers.emplace_back(std::move(handler));
}

void EventBase::AddListener(CallbackBase handler) {
  handler.LetGo();  // two that listen to each other would never be freed
  AddHandler(std::move(handler));
}

void EventBase::RemoveHandler(const CallbackBase& handler) {
  for (size_t i = mHandlers.size(); i-- > 0;)
    if (!mHandlers[i].HasEnded() && mHandlers[i].Call.Equals(handler)) {
      mHandlers.erase(mHandlers.begin() + static_cast<std::ptrdiff_t>(i));
      return;
    }
}
