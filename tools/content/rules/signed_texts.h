// Signed texts: the game's settings, and the career. Each becomes an asset of that name.
#pragma once

#include "content/kind.h"

struct SignedTexts {
  static void Write(Item& item, const std::string& name, const std::string& body);
};

// For prices, prizes and waits: whoever paid less than nothing would be given something.
void RefuseNegatives(Item& item, const JsonValue& value);
