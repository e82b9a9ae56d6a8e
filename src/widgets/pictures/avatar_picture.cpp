/*
 * Shows a racer's picture, taken from his card, from the game's own files or from a social source.
 * The setters choose a kind, and LoadAvatarPicture starts a fetch for it or loads a numbered file
 * instead. The sources answer through events, which lead to GotPicture or Failed. mWaitingFor
 * names the one fetch whose answer still counts, so late answers to earlier ones are dropped. A
 * picture ends up in TextureLoaded, which puts it on the card, if that still exists, and on the
 * sprite.
 */
#include "widgets/pictures/avatar_picture.h"

#include "engine/base/text.h"
#include "engine/kit/sprite.h"
#include "online/replays/player_info.h"
#include "profile/player_profile_data.h"
#include "social/google_play_games_controller.h"
#include "social/kettleby_game_center_controller.h"
#include "social/social_controller.h"
#include "social/social_game_platform_selector.h"

COMPONENT(AvatarPicture)

namespace {

using enum eAvatarType;

bool CanFetchFrom(eAvatarType source) {
  if (source == FACEBOOK_AVATAR) return SocialController::LoggedIntoFacebook;
  if (source == GAME_CENTER_AVATAR)
    return Kettleby_GameCenterController::PlayerLoggedInAndGameCenterPicsAvailable();
  return source == GOOGLE_PLAY_GAMES_AVATAR &&
         SocialGamePlatformSelector::Instance().IsPlayerLoggedInAndSocialGamePlatformPicsAvailable();
}

// What the player here can get, whatever the other would like.
eAvatarType TypeForStranger(const PlayerInfo& card) {
  if (SocialController::LoggedIntoFacebook && !card.FacebookID.empty()) return FACEBOOK_AVATAR;
  // GameCenterID also serves as the user's ID on Google Play Games. GAME_CENTER_AVATAR itself is
  // not chosen for a stranger.
  return CanFetchFrom(GOOGLE_PLAY_GAMES_AVATAR) && !card.GameCenterID.empty() ? GOOGLE_PLAY_GAMES_AVATAR
                                                                              : VEXA_AVATAR;
}

}  // namespace

std::pair<eAvatarType, int> AvatarPicture::FirstAvailable() {
  for (const eAvatarType source : {FACEBOOK_AVATAR, GAME_CENTER_AVATAR, GOOGLE_PLAY_GAMES_AVATAR})
    if (CanFetchFrom(source)) return {source, 0};
  return {VEXA_AVATAR, 1};
}

void AvatarPicture::SetAvatarPictureToPreferredAvatar(const std::shared_ptr<PlayerInfo>& card,
                                                      bool isLocalPlayer) {
  mCardToFill = card;
  if (!card->Avatar)
    return LoadAvatarPicture(*card, isLocalPlayer ? card->AvatarType : TypeForStranger(*card),
                             card->PreferredVexaAvatarPic);
  // The card has its picture already, so a fetch begun for an earlier card must not replace it
  // when it answers.
  mWaitingFor.reset();
  TextureLoaded(card->Avatar);
}

void AvatarPicture::SetAvatarPictureToPreferredAvatar(const PlayerInfo& stranger) {
  // The copy lives only as long as this call, and mCardToFill holds it weakly. A picture that
  // comes later finds no card to fill, and the caller's card is not changed.
  SetAvatarPictureToPreferredAvatar(std::make_shared<PlayerInfo>(stranger), false);
}

void AvatarPicture::SetAvatarPictureToSpecifiedAvatar(const PlayerInfo& card, eAvatarType type, int number) {
  // Otherwise the texture would be stored on the card of an earlier call.
  mCardToFill.reset();
  LoadAvatarPicture(card, type, number);
}

void AvatarPicture::LoadAvatarPicture(const PlayerInfo& card, eAvatarType type, int number) {
  // NO_AVATAR and the values after it leave the present picture alone.
  if (type >= NO_AVATAR) return;
  const Fetch fetch{type, type == FACEBOOK_AVATAR ? card.FacebookID : card.GameCenterID};
  // A VEXA_AVATAR takes this way as well: StartFetch drops the fetch before it, finds no source to
  // ask and returns false, so the numbered file is loaded.
  if (mWaitingFor != fetch && StartFetch(fetch, card.VexaUserName)) return;
  LoadVexaAvatarFromResources(number);
}

void AvatarPicture::LoadVexaAvatarFromResources(int number) {
  TextureLoaded(Texture::Load(Format("VexaAvatars/avatar_v{0}", std::clamp(number, 1, NumberOfVexaAvatars))));
}

// ---- Fetching

// The answer may come before the question has returned.
bool AvatarPicture::StartFetch(const Fetch& fetch, Text userName) {
  mWaitingFor.reset();
  if (!CanFetchFrom(fetch.Source)) return false;
  // Listening and mWaitingFor both come before the question, because an answer within the call
  // would otherwise be missed or dropped as unexpected.
  Listen();
  mWaitingFor = fetch;
  const auto idAt = [&](eAvatarType source) { return source == fetch.Source ? fetch.UserID : ""; };
  const bool hasAsked = SocialController::GetPlayerProfilePic(
      userName, idAt(FACEBOOK_AVATAR), idAt(GAME_CENTER_AVATAR), idAt(GOOGLE_PLAY_GAMES_AVATAR));
  if (!hasAsked) mWaitingFor.reset();
  // An answer within the call has already cleared mWaitingFor, and the wheel must not start after
  // it.
  if (mWaitingFor) ShowLoading(true);
  return hasAsked;
}

void AvatarPicture::Listen() {
  // The handlers are added once and stay for later fetches. They hear of other users' pictures
  // too, which is why GotPicture and Failed compare with mWaitingFor.
  if (std::exchange(mIsListening, true)) return;
  const auto listen = [this](eAvatarType source, Event<Text, Text>& loaded) {
    loaded.Add({this, [=, this](Text userID, Text file) { GotPicture({source, userID}, file); }});
  };
  listen(FACEBOOK_AVATAR, SocialController::fbGotProfilePicEvent);
  listen(GAME_CENTER_AVATAR, GameCenterManager::loadPlayerPhotoDidLoad);
  listen(GOOGLE_PLAY_GAMES_AVATAR, GooglePlayGamesController::PlayerPhotoLoaded);
  SocialController::fbGotProfilePicFailedEvent.Add({this, [this](Text) { Failed(FACEBOOK_AVATAR, {}); }});
  GameCenterManager::loadPlayerDataFailed.Add({this, [this](Text) { Failed(GAME_CENTER_AVATAR, {}); }});
  GameCenterManager::loadPlayerPhotoFailed.Add(
      {this, [this](Text userID, Text) { Failed(GAME_CENTER_AVATAR, userID); }});
  GooglePlayGamesController::PlayerPhotoLoadFailed.Add(
      {this, [this](Text userID, Text) { Failed(GOOGLE_PLAY_GAMES_AVATAR, userID); }});
}

void AvatarPicture::GotPicture(const Fetch& fetch, Text file) {
  if (mWaitingFor != fetch) return;
  mWaitingFor.reset();
  // Game Center may give a bare file name: "p7.png" is looked up in FriendsPicsPath(), while
  // "/tmp/p7.png" is used as it stands.
  const bool isOnlyName = fetch.Source == GAME_CENTER_AVATAR && !file.starts_with('/');
  TextureLoaded(SocialController::LoadProfilePicFromCache(
      isOnlyName ? SocialController::FriendsPicsPath() + "/" + file : file));
}

void AvatarPicture::Failed(eAvatarType source, std::optional<std::string> userID) {
  // A failure without a user ID counts against whatever fetch is pending from that source.
  if (!mWaitingFor || mWaitingFor->Source != source || (userID && *userID != mWaitingFor->UserID)) return;
  mWaitingFor.reset();
  LoadVexaAvatarFromResources(1);
}

// ---- Showing

void AvatarPicture::TextureLoaded(const Asset<Texture>& texture) {
  constexpr float kUsualSize = 0.52f;
  // Stored before ShowLoading, which enables the sprite only when there is a texture.
  mAvatarTexture = texture;
  if (const auto card = mCardToFill.lock()) card->SetAvatarTexture(texture);
  ShowLoading(false);
  if (!Picture || !texture) return;
  // The sprite's own width is read once and kept, since SetSize below changes it.
  if (AvatarSize == 0) AvatarSize = Picture->Width() > 0 ? Picture->Width() : kUsualSize;
  const Vector2 pixels(texture->Width(), texture->Height());
  // The longer side gets AvatarSize and the shape is kept: 200 by 100 pixels at 0.5 become 0.5 by
  // 0.25.
  const Vector2 size = pixels * AvatarSize / std::max(pixels.x, pixels.y);
  Picture->Picture = texture;
  Picture->SetSize(size.x, size.y);
}

void AvatarPicture::ShowLoading(bool isLoading) {
  if (LoadingAnimation) LoadingAnimation->Owner()->SetActive(isLoading);
  if (Picture) Picture->SetEnabled(!isLoading && mAvatarTexture);
}
