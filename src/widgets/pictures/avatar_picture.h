// A racer's picture: one of the game's own helmets, or the one that a social network or the game platform has of
// him. A wheel turns while that is fetched, and the first helmet stands for one that doesn't come.
#pragma once

#include <memory>
#include <optional>

#include "engine/object/asset.h"
#include "engine/object/component.h"

class PlayerInfo;
class Sprite;
class Texture;
enum class eAvatarType;

class AvatarPicture : public Component {
 public:
  static constexpr int NumberOfVexaAvatars = 6;

  static std::pair<eAvatarType, int> FirstAvailable();  // to the player: its kind, and the number of a helmet

  // What it loads is kept on the card, so that nobody fetches it again.
  void SetAvatarPictureToPreferredAvatar(const std::shared_ptr<PlayerInfo>& card, bool isLocalPlayer);
  // ---- These leave the card as it is.
  void SetAvatarPictureToPreferredAvatar(const PlayerInfo& stranger);
  void SetAvatarPictureToSpecifiedAvatar(const PlayerInfo& card, eAvatarType type, int number);

  void LoadVexaAvatarFromResources(int number);  // from 1; the nearest for one that there isn't

  const Asset<Texture>& AvatarTexture() const { return mAvatarTexture; }
  bool IsWaitingForPicture() const { return mWaitingFor.has_value(); }

 private:
  using Text = const std::string&;
  struct Fetch {
    eAvatarType Source;
    std::string UserID;

    bool operator==(const Fetch&) const = default;
  };

  void LoadAvatarPicture(const PlayerInfo& card, eAvatarType type, int number);
  bool StartFetch(const Fetch& fetch, Text userName);
  void Listen();
  void GotPicture(const Fetch& fetch, Text file);
  void Failed(eAvatarType source, std::optional<std::string> userID);  // some failures don't say whose
  void TextureLoaded(const Asset<Texture>& texture);
  void ShowLoading(bool isLoading);

  Ref<Sprite> Picture;
  OptionalRef<Sprite> LoadingAnimation;
  float AvatarSize = 0;  // the side of the square that it is fitted into; 0 for the sprite's own

  Asset<Texture> mAvatarTexture;
  std::weak_ptr<PlayerInfo> mCardToFill;
  std::optional<Fetch> mWaitingFor;
  bool mIsListening = false;

  FIELDS(Component, Picture, LoadingAnimation, AvatarSize)
};
