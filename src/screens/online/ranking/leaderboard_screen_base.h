// A leaderboard as a list that scrolls: the top ten, and below them the player among his neighbours, unless he is
// one of the ten.
#pragma once

#include "ui/stack/vexa_carousel_screen.h"

class LeaderboardEntry;
class VerticalList;
class WindowPaneBatched;
struct EventLeaderboard;
struct EventPeerRanking;

class LeaderboardScreenBase : public VexaCarouselScreen {
 public:
  static constexpr int DUMMY_DATA_LEADERBOARDID = -1000;  // made up, without a server

  static std::string TitleOf(int leaderboardID);  // empty when its season isn't known
  static int PlayersUserID();

  void OnActivate(bool alreadyOnStack) override;

 protected:
  virtual int GetLeaderboardID() const = 0;
  virtual void PrePopulatedLeaderboard() = 0;
  virtual void PostPopulatedLeaderboard() = 0;  // also when there were no rows to be had
  virtual void OnLeaderboardError() = 0;        // no reply, or one without a top ten
  virtual void OnLeaderboardDoesNotExistForLeaderboardIDError() = 0;

  void RequestLeaderboard(bool active);  // or one that has ended
  VerticalList& PlayerList() const;

  void Update() override;

 private:
  // Rows on a pane of their own.
  struct Section {
    Ref<WindowPaneBatched> Background;
    std::vector<Ref<LeaderboardEntry>> Rows;
  };

  void OnLateFrame() override;
  void WatchRequest();
  std::optional<EventLeaderboard> GetLeaderboardData() const;
  void ConstructLeaderboard();
  bool AddTopTen(const EventLeaderboard& board);  // true when the player is among them
  void AddPlayerSection(const EventLeaderboard& board);
  LeaderboardEntry& AddRow(const Asset<Template>& look, Section* section);
  void AddPlayerRow(Section& section, int rank, int points);
  void ShowBackground(const Section& section) const;

  Asset<Template> PlayerEntryTemplate, OtherEntryTemplate, SeparatorTemplate;
  Ref<WindowPaneBatched> TopTenBackground, PlayerSectionBackground;

  Section mTopTen, mPlayerSection;
  Ref<LeaderboardEntry> mYou;
  bool mWaitingOnServer = false;

  FIELDS(VexaCarouselScreen, PlayerEntryTemplate, OtherEntryTemplate, SeparatorTemplate, TopTenBackground,
         PlayerSectionBackground)
};
