// Looking things up in vectors, arrays and the like.
//
//   if (IsAmong(screen, kUndisturbed)) return;
//   const Season* season = FindBy(seasons, &Season::ID, id);
#pragma once

#include <algorithm>
#include <iterator>

template <class Value, class List>
bool IsAmong(const Value& value, const List& list) {
  return std::find(std::begin(list), std::end(list), value) != std::end(list);
}

template <class List, class Value>
void AddOnce(List& list, const Value& value) {
  if (!IsAmong(value, list)) list.push_back(value);
}

// The first item whose field has this value; null when there is none.
template <class List, class Field, class Value>
auto* FindBy(List& list, Field field, const Value& value) {
  const auto found = std::ranges::find(list, value, field);
  return found == std::end(list) ? nullptr : &*found;
}

// Null beyond either end.
template <class List>
auto* ItemAt(List& list, int index) {
  return index >= 0 && index < std::ssize(list) ? &std::begin(list)[index] : nullptr;
}
