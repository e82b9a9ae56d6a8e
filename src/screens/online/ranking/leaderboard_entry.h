// One row of a leaderboard: a rank, a name and respect points. The player's own has his picture, too.
#pragma once

#include "ui/lists/list_item.h"

class AvatarPicture;
class RankChangeArrow;
class Sprite;
class TextSprite;
struct EventPeerRanking;

class LeaderboardEntry : public ListItem {
 public:
  static constexpr int kNoUser = -1;

  // `shiftIfTooLong`: a long rank moves to the left, away from the picture.
  void Populate(int rank, int rp, const std::string& name, int userID, bool shiftIfTooLong);
  void Populate(const EventPeerRanking* peer);  // cleared without one
  void Clear();
  void HideDivider();
  void ShowPlayersPicture();

  Ref<TextSprite> RankPosText, RPText, NameText;
  OptionalRef<::RankChangeArrow> RankChangeArrow;  // the player's own

 private:
  void ShowMedal(int rank);

  Ref<Sprite> Background, Divider, Medal;
  OptionalRef<AvatarPicture> Avatar;  // the player's own

  float mShift = 0;

  FIELDS(ListItem, Background, Divider, Medal, RankPosText, RPText, NameText, Avatar, RankChangeArrow)
};
