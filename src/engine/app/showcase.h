// Shows one thing by itself, for those who make it: ./play --show Screens/HomeScreen. Whenever a file of the
// content is saved, the content is built and the thing shown again.
#pragma once

#include <string>

#include "engine/object/event.h"

class Showcase {
 public:
  // Builds what stands at this path in an empty world. False when there is nothing of its kind.
  using Shower = bool (*)(const std::string& path);
  static bool AddKind(Shower shower);

  // The content has been built anew: what is shown leaves now, and whoever keeps something that he has read forgets it.
  static inline Event<> Leaving, ContentChanged;

  static void Show(const std::string& path);  // throws std::runtime_error when no kind has it
};

// In the .cpp of whatever can be shown: SHOWN_IN_SHOWCASE(Car, [](const std::string& path) { ... })
#define SHOWN_IN_SHOWCASE(Name, shower) static const bool k##Name##IsShown = Showcase::AddKind(shower);
