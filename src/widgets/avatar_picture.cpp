/*
 * Chooses the kind of picture a player can have, and puts one on the sprite: the card's own if it
 * has one, or else a numbered helmet from the resources.
 */
#include "widgets/avatar_picture.h"

#include "engine/base/text.h"
#include "engine/kit/sprite.h"
#include "profile/player_profile_data.h"
#include "race/player_info.h"
#include "social/social_controller.h"
#include "social/social_game_platform_selector.h"

COMPONENT(AvatarPicture)

std::pair<eAvatarType, int> AvatarPicture::FirstAvailable() {
  // The first login that is found wins, Facebook before the game platform. The number is 0 for
  // both, as it only counts for helmets.
  if (SocialController::LoggedIntoFacebook) return {eAvatarType::FACEBOOK_AVATAR, 0};
  if (SocialGamePlatformSelector::Instance().IsPlayerLoggedIn())
    return {eAvatarType::GOOGLE_PLAY_GAMES_AVATAR, 0};
  return {eAvatarType::VEXA_AVATAR, 1};
}

void AvatarPicture::SetAvatarPictureToPreferredAvatar(const PlayerInfo& card) {
  if (card.Avatar)
    Picture->Picture = card.Avatar;
  else
    LoadVexaAvatarFromResources(card.PreferredVexaAvatarPic);
}

void AvatarPicture::LoadVexaAvatarFromResources(int number) {
  // Numbers outside 1 to 6, such as 0 or 7, load avatar_v1.
  const bool exists = number >= 1 && number <= NumberOfVexaAvatars;
  Picture->Picture = Texture::Load(Format("VexaAvatars/avatar_v{0}", exists ? number : 1));
}
