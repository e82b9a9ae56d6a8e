// The other game platform's service, and the events by which it answers. On a desktop it isn't there, and none of
// them is ever raised.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/event.h"

// What the service tells about an achievement in general; GameCenterAchievement, which carries
// just the identifier, arrives through an event of its own.
struct GameCenterAchievementMetadata {
  std::string identifier, title;
  bool isHidden = false;
};
struct GameCenterAchievement {
  std::string identifier;
};
struct GameCenterScore {
  std::string alias, category;
};

// The base class is itself the service that isn't there: questions are answered with no or an
// empty text, and requests do nothing. A real platform overrides what it supports, and callers
// needn't ask first whether there is one.
class GameCenterBinding {
 public:
  using Text = const std::string&;

  virtual ~GameCenterBinding() = default;
  static GameCenterBinding& Active() { return *Slot(); }
  // Destroys the binding before it, so a reference from Active mustn't be kept across this call.
  // Active dereferences the slot unchecked, so null must not be passed.
  static void SetActive(std::unique_ptr<GameCenterBinding> binding) { Slot() = std::move(binding); }

  virtual bool isGameCenterAvailable() const { return false; }
  virtual bool isPlayerAuthenticated() const { return false; }
  virtual bool arePlayerPicturesAvailable() const { return false; }
  virtual std::string playerIdentifier() const { return ""; }
  virtual void setDisabled(bool disabled) {}

  virtual void authenticateLocalPlayer() {}
  virtual void retrieveAchievementMetadata() {}
  virtual void loadLeaderboardTitles() {}
  virtual void getAchievements() {}
  virtual void retrieveScoresForPlayerId(Text player) {}
  virtual void loadPlayerData(const std::vector<std::string>& players) {}
  virtual void reportScore(int64_t score, Text category) {}
  virtual void showAchievements() {}
  virtual void showLeaderboardOfAllTime() {}

 private:
  // Made at the first call, so Active works even during static initialisation, whichever file
  // comes first.
  static std::unique_ptr<GameCenterBinding>& Slot() {
    static auto binding = std::make_unique<GameCenterBinding>();
    return binding;
  }
};

// The events are static and apart from the binding, so handlers stay registered when SetActive
// puts another one in place.
class GameCenterManager {
 public:
  using Text = const std::string&;

  static inline Event<> playerAuthenticated, playerLoggedOut;
  static inline Event<Text> playerFailedToAuthenticate, loadPlayerDataFailed;  // error
  // Lists come by reference; a handler copies what it wants to keep.
  static inline Event<const std::vector<GameCenterScore>&> scoresLoaded, scoresForPlayerIdLoaded;
  static inline Event<const std::vector<GameCenterAchievementMetadata>&> achievementMetadataLoaded;
  static inline Event<const std::vector<GameCenterAchievement>&> achievementsLoaded;
  static inline Event<Text> reportScoreFinished, reportAchievementFinished;  // category
  static inline Event<Text, Text>
      loadPlayerPhotoDidLoad;  // player, and a path or a name among the friends' pictures
  static inline Event<Text, Text> loadPlayerPhotoFailed;  // player, error
};
