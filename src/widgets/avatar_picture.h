// A racer's picture: one of the game's own helmets.
//
// STAND-IN: pictures from the social networks and the game platform aren't fetched; his helmet stands for them.
#pragma once

#include "engine/object/component.h"

class PlayerInfo;
class Sprite;
enum class eAvatarType;

class AvatarPicture : public Component {
 public:
  static constexpr int NumberOfVexaAvatars = 6;

  static std::pair<eAvatarType, int> FirstAvailable();  // to the player: its kind, and the number of a helmet

  void SetAvatarPictureToPreferredAvatar(const PlayerInfo& card);
  void LoadVexaAvatarFromResources(int number);  // from 1; the first for one that there isn't

 private:
  Ref<Sprite> Picture;

  FIELDS(Component, Picture)
};
