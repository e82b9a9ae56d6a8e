/*
 * Joins a text and its checksum in a JSON list, and gives the text back only when the checksum
 * fits. Both ways use the Client_Everything type, and the checksum covers the body exactly as it
 * stands.
 */
#include "platform/signed_text.h"

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "platform/base_platform.h"

std::string SignedText::Write(const std::string& body, const Signing& signing) {
  JsonDict header;
  header.Set("checkSum", signing.Sign(body, eSigningType::Client_Everything));
  JsonList pair;
  pair.Add(header.ToString());
  pair.Add(body);
  return pair.ToString();
}

std::optional<std::string> SignedText::Read(std::string_view text) {
  try {
    JsonList pair;
    if (!pair.Read(text) || pair.Count() < 2) return {};
    const std::string* header = pair.Values()[0].As<std::string>();
    const std::string* body = pair.Values()[1].As<std::string>();
    JsonDict signature;
    if (!header || !body || !signature.Read(*header)) return {};
    const std::string expected =
        BasePlatform::ActivePlatform().HMACSHA1_Hash(*body, eSigningType::Client_Everything);
    if (BasePlatform::ChecksumsAreEqual(signature.GetString("checkSum"), expected)) return *body;
  } catch (const JsonError& error) {
    // Ends with nothing, like a wrong checksum, but leaves a line in the log.
    LogWarning("A signed text can't be read: {0}", error.what());
  }
  return {};
}
