/*
 * Stores shader values for everything in one list, indexed by the number of the name, so that
 * finding one takes no search.
 */
#include "engine/draw/shading/global_values.h"

static std::vector<GlobalValue> gValues;  // by the number of their name

const GlobalValue* GlobalValues::Find(ShaderName name) {
  const auto number = static_cast<size_t>(name.Number());
  return number < gValues.size() && gValues[number].IsSet ? &gValues[number] : nullptr;
}

GlobalValue& GlobalValues::Change(ShaderName name) {
  ++sVersion;
  const auto number = static_cast<size_t>(name.Number());
  // Growing moves the list, so pointers and references handed out earlier don't outlast a later
  // Change.
  if (number >= gValues.size()) gValues.resize(number + 16);
  gValues[number].IsSet = true;
  return gValues[number];
}
