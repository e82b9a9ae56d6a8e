// Who the player is on the networks and on the game's platform, for profile and accounts, which stand below them.
// Texts are empty while he isn't signed in there.
#pragma once

#include "core/question.h"

namespace Ask {

QUESTION(FacebookName, std::string());  // as it can be shown
QUESTION(FacebookEmail, std::string());
QUESTION(PlatformAlias, std::string());                         // as it can be shown
QUESTION(GameCenterAlias, std::string(const std::string& id));  // when that player is the one
QUESTION(NotificationToken, std::string());  // of the device, for notifications from the server

// ---- Where he could share something
QUESTION(IsTwitterSupported, bool());
QUESTION(IsFacebookDisabled, bool());

}  // namespace Ask
