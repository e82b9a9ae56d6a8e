// Signatures of texts: what the game stores or is given carries one, and so do its calls to the servers. The
// keys stand in content/settings/signing.json, which the game and its content builder share.
#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/base/reflect.h"

// Who checks the signature, and so which key makes it.
ENUM(eSigningType, Client_Everything, Server_Accounts, Server_ZIZ)

class Signing {
 public:
  explicit Signing(std::string_view settings);  // the text of the file; throws when a key is missing

  std::string Sign(std::string_view text, eSigningType type) const;  // lower-case hexadecimal digits

  // With the keys of the built content.
  static const Signing& Active();

 private:
  std::array<std::string, 3> mKeys;
};
