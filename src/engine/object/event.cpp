/*
 * Keeps an event's handlers in the order of adding; those that have ended count as absent and are
 * swept out at the next addition.
 */
#include "engine/object/event.h"

#include <algorithm>

EventBase::EventBase(const EventBase& other) = default;
EventBase& EventBase::operator=(const EventBase& other) = default;
EventBase::~EventBase() = default;

void EventBase::Clear() {
  mHandlers.clear();
}

bool EventBase::Empty() const {
  return std::ranges::all_of(mHandlers, &CallbackBase::HasEnded);
}

void EventBase::AddHandler(CallbackBase handler) {
  std::erase_if(mHandlers, [](const CallbackBase& former) { return former.HasEnded(); });
  if (handler) mHandlers.push_back(std::move(handler));
}

void EventBase::RemoveHandler(const CallbackBase& handler) {
  // Searched from the back: with A, B, A in the list, removing A leaves A, B.
  for (size_t i = mHandlers.size(); i-- > 0;)
    if (mHandlers[i].Equals(handler)) {
      mHandlers.erase(mHandlers.begin() + static_cast<std::ptrdiff_t>(i));
      return;
    }
}
