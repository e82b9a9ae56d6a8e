/*
 * Fetches a leaderboard and lays it out as a list of rows over two background panes: the top ten
 * and, when the player isn't among them, a section around his own place. RequestLeaderboard starts
 * the request, Update polls it through WatchRequest, and ConstructLeaderboard builds the rows once
 * it is over. mYou, the player's row, links the steps: it decides whether the second section is
 * needed and which row goes without a divider.
 */
#include "screens/online/ranking/leaderboard_screen_base.h"

#include "core/scene/scene_object_helper.h"
#include "net/account.h"
#include "net/polled_network_state.h"
#include "net/user_manager.h"
#include "online/network_replay_manager.h"
#include "online/seasons/season_server_database.h"
#include "profile/player_profile.h"
#include "screens/online/ranking/leaderboard_entry.h"
#include "screens/online/ranking/rank_change_arrow.h"
#include "texts/localisation_manager.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/lists/vertical_list.h"

COMPONENT(LeaderboardScreenBase)

namespace {

constexpr float kBackgroundOffsetY = 0.06f, kBackgroundExpandHeight = 0.15f;
constexpr int kTop = 10, kNeighbours = 2;  // on each side of the player

LeaderboardManager& Leaderboard() {
  return NetworkReplayManager::Instance().Leaderboard;
}

// Takes a signed index so that callers may count past either end; they get null, which Populate
// turns into a blank row.
const EventPeerRanking* PeerAt(const std::vector<EventPeerRanking>& peers, ptrdiff_t index) {
  return index >= 0 && index < std::ssize(peers) ? &peers[static_cast<size_t>(index)] : nullptr;
}

}  // namespace

std::string LeaderboardScreenBase::TitleOf(int leaderboardID) {
  const SeasonEventMetadata* season = SeasonServerDatabase::GetEventForLeaderboard(leaderboardID);
  return season ? LocalisationManager::Format("TEXT_LEADERBOARD_TITLE",
                                              ToUpper(LocalisationManager::Translate(season->EventTitle)))
                : "";
}

int LeaderboardScreenBase::PlayersUserID() {
  const Account* account = UserManager::CurrentAccount();
  return account ? account->UserID() : LeaderboardEntry::kNoUser;
}

VerticalList& LeaderboardScreenBase::PlayerList() const {
  // The cast is to a reference, so a carousel that isn't a VerticalList throws here.
  return dynamic_cast<VerticalList&>(*CarouselList());
}

void LeaderboardScreenBase::OnActivate(bool alreadyOnStack) {
  // Set before the base class activates, so that a RequestLeaderboard with dummy data made during
  // that call could still clear it.
  mWaitingOnServer = true;
  mTopTen.Background = TopTenBackground;
  mPlayerSection.Background = PlayerSectionBackground;
  VexaCarouselScreen::OnActivate(alreadyOnStack);
}

// ---- The server

void LeaderboardScreenBase::RequestLeaderboard(bool active) {
  const int id = GetLeaderboardID();
  if (id == DUMMY_DATA_LEADERBOARDID) {
    mWaitingOnServer = false;
    ConstructLeaderboard();
  } else if (active) {
    Leaderboard().RequestActiveLeaderboards(true);
  } else {
    Leaderboard().RequestPastTopTenLeaderboard(id);
  }
}

void LeaderboardScreenBase::Update() {
  VexaCarouselScreen::Update();
  if (mWaitingOnServer) WatchRequest();
}

void LeaderboardScreenBase::WatchRequest() {
  const bool isOffline = !PolledNetworkState::IsNetworkConnected();
  // Being offline ends the wait at once, even if a request is still marked as running.
  if (!isOffline && Leaderboard().IsRequestingLeaderboards()) return;
  // Cleared before the result is handled, so Update does this once for each wait.
  mWaitingOnServer = false;
  isOffline || Leaderboard().HadError() ? OnLeaderboardError() : ConstructLeaderboard();
}

std::optional<EventLeaderboard> LeaderboardScreenBase::GetLeaderboardData() const {
  const int id = GetLeaderboardID();
  if (id == DUMMY_DATA_LEADERBOARDID) return LeaderboardManager::CreateDummyLeaderboardData(id);
  const EventLeaderboard* board = Leaderboard().GetLeaderboard(id);
  // Nothing at all means an unknown board, which ConstructLeaderboard reports differently from a
  // board without entries.
  return board ? std::optional(*board) : std::nullopt;
}

// ---- The rows

void LeaderboardScreenBase::ConstructLeaderboard() {
  PrePopulatedLeaderboard();
  const std::optional<EventLeaderboard> board = GetLeaderboardData();
  const bool hasRows = board && !board->topTenEntries.empty();
  // AddTopTen returns whether the player has a row already; only without one does he get his own
  // section.
  if (hasRows && !AddTopTen(*board)) AddPlayerSection(*board);
  ShowBackground(mTopTen);
  ShowBackground(mPlayerSection);
  const float edge = TopTenBackground->Width / 2 + 0.12f;
  PlayerList().SetXLimits(-edge, edge);
  MarkAllItemsAddedToCarousels();
  PostPopulatedLeaderboard();
  if (!hasRows) board ? OnLeaderboardError() : OnLeaderboardDoesNotExistForLeaderboardIDError();
}

bool LeaderboardScreenBase::AddTopTen(const EventLeaderboard& board) {
  int place = 0;
  for (const EventPeerRanking& racer : board.topTenEntries) {
    ++place;
    // His own points come from the profile, not from the board, whose figure for him is not used
    // here. The place is counted from the order of the entries.
    if (racer.uid == PlayersUserID())
      AddPlayerRow(mTopTen, place, Player().GetPlayerRP());
    else
      AddRow(OtherEntryTemplate, &mTopTen).Populate(place, racer.rp, racer.dname, racer.uid, false);
  }
  return mYou != nullptr;
}

// Neighbours who are among the top ten aren't shown again.
void LeaderboardScreenBase::AddPlayerSection(const EventLeaderboard& board) {
  AddRow(SeparatorTemplate, nullptr);
  // How many neighbours fit between the top ten and him: rank 11 gives 0, rank 12 gives 1, rank 13
  // and beyond give 2.
  const int ahead = std::clamp(board.currentSeasonRank, kTop + 1, kTop + 1 + kNeighbours) - (kTop + 1);
  // peersBelow fills the rows above his, the last entry being nearest to him. With two entries, i
  // = 2 reads index 0 and i = 1 reads index 1; with one entry, i = 2 reads -1 and the row is
  // blank.
  for (int i = ahead; i > 0; --i)
    AddRow(OtherEntryTemplate, &mPlayerSection)
        .Populate(PeerAt(board.peersBelow, std::ssize(board.peersBelow) - i));
  AddPlayerRow(mPlayerSection, board.currentSeasonRank, board.currentSeasonRP);
  for (int i = 0; i < kNeighbours; ++i)
    AddRow(OtherEntryTemplate, &mPlayerSection).Populate(PeerAt(board.peersAbove, i));
}

// A row's divider is above it. The edge of a pane, or of the player's row, does as well.
LeaderboardEntry& LeaderboardScreenBase::AddRow(const Asset<Template>& look, Section* section) {
  const Ref row = look->Build(PlayerList().Owner())->Get<LeaderboardEntry>();
  row->Owner()->SetName(Format("{0:D2} - LeaderboardEntry", PlayerList().NumItems()));
  row->Owner()->SetLayerOfAll(Owner()->Layer());
  AddListItem(0, row);
  // The separator belongs to no section, so it neither stretches a pane nor loses a divider.
  if (!section) return *row;
  if (section->Rows.empty() || section->Rows.back() == mYou) row->HideDivider();
  section->Rows.push_back(row);
  return *row;
}

void LeaderboardScreenBase::AddPlayerRow(Section& section, int rank, int points) {
  // mYou is set only after AddRow returns, so it is the row after his that finds him at the back
  // and hides its divider.
  mYou = &AddRow(PlayerEntryTemplate, &section);
  mYou->ShowPlayersPicture();
  // The arrow and the avatar are optional in a row but used here without a test, so
  // PlayerEntryTemplate has to have both.
  mYou->RankChangeArrow->ShowRankChangeArrow(false);
  mYou->Populate(rank, points, Player().DisplayName(), PlayersUserID(), true);
}

void LeaderboardScreenBase::ShowBackground(const Section& section) const {
  section.Background->Owner()->SetActive(!section.Rows.empty());
  section.Background->Height = kBackgroundExpandHeight;
  // Ten rows of height 0.2 would make a pane of 0.15 + 2 = 2.15.
  for (const LeaderboardEntry* row : section.Rows) section.Background->Height += row->ListItemHeight;
}

// The panes move with their rows.
void LeaderboardScreenBase::OnLateFrame() {
  for (const Section* section : {&mTopTen, &mPlayerSection}) {
    // A section without rows, or whose first row is gone, has nothing to follow.
    if (section->Rows.empty() || !section->Rows[0]) continue;
    const LeaderboardEntry& first = *section->Rows[0];
    SceneObjectHelper::SetLocalY(
        section->Background->Owner(),
        first.Owner()->LocalPosition().y + first.ListItemHeight / 2 + kBackgroundOffsetY);
  }
}
