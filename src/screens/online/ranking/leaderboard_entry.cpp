/*
 * Fills one leaderboard row from a rank, points and a name, or blanks it when there is no peer to
 * show. Rows can be filled again and again: Populate undoes what Clear hid and takes back its own
 * earlier shift.
 */
#include "screens/online/ranking/leaderboard_entry.h"

#include "core/scene/scene_object_helper.h"
#include "economy/currency_utils.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "online/leaderboard_manager.h"
#include "online/replays/player_info.h"
#include "screens/online/ranking/rank_change_arrow.h"
#include "texts/number_format.h"
#include "widgets/pictures/avatar_picture.h"

COMPONENT(LeaderboardEntry)

void LeaderboardEntry::Populate(int rank, int rp, const std::string& name, int userID, bool shiftIfTooLong) {
  constexpr int kDigitsThatFit = 4;
  constexpr float kDigitWidth = 0.1f;
  const bool canDraw =
      std::ranges::all_of(ToCharacters(name), [&](char32_t letter) { return NameText->CanDraw(letter); });
  if (Background) Background->Owner()->SetActive(true);
  RankPosText->Text = NumberFormat::Thousands(rank);
  ShowMedal(rank);
  RPText->Text = CurrencyUtils::GetRankPointsString(rp, true);
  // One letter that the font can't draw replaces the whole name: user 42 becomes "user42". Without
  // an ID the name stays.
  NameText->Text = canDraw || userID == kNoUser ? name : "user" + std::to_string(userID);

  const int digits = shiftIfTooLong ? static_cast<int>(std::to_string(std::max(rank, 0)).size()) : 0;
  // Four digits fit. Rank 12345 moves by 0.1 and 123456 by 0.2.
  const float shift = kDigitWidth * static_cast<float>(std::max(0, digits - kDigitsThatFit));
  SceneObject* text = RankPosText->Owner();
  // Adding the old shift back first keeps repeated calls from pushing the text ever further left.
  SceneObjectHelper::SetLocalX(text, text->LocalPosition().x + std::exchange(mShift, shift) - shift);
}

void LeaderboardEntry::Populate(const EventPeerRanking* peer) {
  peer ? Populate(peer->rank, peer->rp, peer->dname, peer->uid, false) : Clear();
}

void LeaderboardEntry::Clear() {
  if (Background) Background->Owner()->SetActive(false);
  RankPosText->Text = RPText->Text = NameText->Text = "";
  Medal->SetShown(false);
}

void LeaderboardEntry::ShowMedal(int rank) {
  // Frame 0 belongs to rank 1, so there are as many medals as frames.
  const bool hasOne = rank >= 1 && rank <= std::ssize(Medal->Animations.at(0).Frames);
  Medal->SetShown(hasOne);
  if (hasOne) Medal->ShowFrame(rank - 1);
}

void LeaderboardEntry::HideDivider() {
  if (Divider) Divider->Owner()->SetActive(false);
}

void LeaderboardEntry::ShowPlayersPicture() {
  const auto card = std::make_shared<PlayerInfo>();
  card->PopulateFromLocalProfile();
  Avatar->SetAvatarPictureToPreferredAvatar(card, true);
}
