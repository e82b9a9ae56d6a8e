// The leaderboard of the season that is on. The online map leads here.
#pragma once

#include "screens/online/ranking/leaderboard_screen_base.h"
#include "ui/stack/screens/online_screens.h"

class Sprite;
class TextSprite;

class LeaderboardsScreen : public LeaderboardScreenBase {
 public:
  ScreenKey ID() const override { return ScreenID::Leaderboards; }
  void OnActivate(bool alreadyOnStack) override;

 private:
  // Asked of the season database at each call, not kept from OnActivate.
  int GetLeaderboardID() const override;
  void PrePopulatedLeaderboard() override;
  // Nothing is left to do: PrePopulatedLeaderboard has already changed the loading notice for the
  // list.
  void PostPopulatedLeaderboard() override {}
  void OnLeaderboardError() override;
  void OnLeaderboardDoesNotExistForLeaderboardIDError() override;

  void OnFrame() override;
  void MoveBackground();
  // Shared by the pop-ups for a failed request and for an ended season; both close this screen.
  void OnConfirmError();
  void OnDataOutOfDatePopUpDismissed();

  Ref<TextSprite> LeaderboardTitleText;
  Ref<SceneObject> LoadingInfo;
  Ref<Sprite> BackgroundSprite, BackBar;

  FIELDS(LeaderboardScreenBase, LeaderboardTitleText, LoadingInfo, BackgroundSprite, BackBar)
};
