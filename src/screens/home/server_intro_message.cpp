/*
 * Shows the message kept in the current account as a pop-up, if its limit allows another showing.
 * TryShowMessage reads the JSON, lets ShouldShowMessage decide and count, decodes the text and
 * passes it to ShowMessage. The id and count live in the player's Seen data.
 */
#include "screens/home/server_intro_message.h"

#include "engine/base/digest.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "net/user_manager.h"
#include "platform/base_platform.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "ui/attention.h"

namespace {

constexpr const char* idTag = "id";
constexpr const char* timesToDisplayTag = "max_times";
constexpr const char* messageTag = "text";
constexpr const char* linkTag = "link";

}  // namespace

bool ServerIntroMessage::TryShowMessage() {
  const Account* account = UserManager::CurrentAccount();
  if (!account || !PlayerProfile::Active() || account->IntroMessageJson.empty()) return false;
  try {
    JsonDict message;
    if (!message.Read(account->IntroMessageJson) || !ShouldShowMessage(message)) return false;
    const std::optional<std::string> body = FromBase64(message.GetString(messageTag));
    if (!body || body->empty()) return false;
    ShowMessage(*body, message.GetString(linkTag));
    return true;
  } catch (const JsonError& error) {
    LogWarning("The server's message can't be read: {0}", error.what());
    return false;
  }
}

bool ServerIntroMessage::ShouldShowMessage(const JsonDict& message) {
  if (!message.Find(idTag)) return false;
  const int id = message.GetInt(idTag);
  // With a limit of 3, the count goes to 1, 2 and 3, and the fourth call finds 3 >= 3 and refuses.
  // Zero is refused outright, and a negative limit skips the comparison.
  const int limit = message.Find(timesToDisplayTag) ? message.GetInt(timesToDisplayTag) : 1;
  if (limit == 0) return false;
  PlayerProfile* player = PlayerProfile::Active();
  // Only the last id is remembered, so an older message that comes back after another one starts
  // again from zero.
  if (player->Seen().LastServerMessageDisplayedID != id)
    player->Seen().LastServerMessageDisplayedCount = 0;
  else if (limit > 0 && player->Seen().LastServerMessageDisplayedCount >= limit)
    return false;
  player->Seen().LastServerMessageDisplayedID = id;
  ++player->Seen().LastServerMessageDisplayedCount;
  return true;
}

void ServerIntroMessage::ShowMessage(const std::string& body, const std::string& link) {
  PopUp popUp = PopUp::Named("Home/ServerMessage");
  popUp.BodyText = body;
  // The body is finished text from the server, not the key of a text.
  popUp.BodyAlreadyTranslated = true;
  if (!link.empty()) {
    popUp.ConfirmText = "TEXT_BUTTON_GO";
    // The link is captured by value, since the button is pressed after this function has returned.
    popUp.ConfirmAction = {nullptr, [link] { BasePlatform::ActivePlatform().OpenURL(link); }};
    popUp.CancelText = "TEXT_BUTTON_NO";
  }
  Attention::Await({.Says = popUp});
}
