// Where the player stands after a streak: his row among his neighbours on the season's leaderboard, the prize
// that he is in line for, and how his rank has moved. The result of a season is shown in the same way.
#pragma once

#include "engine/object/template.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen.h"

class AnimLoader;
class DummyTextButton;
class LeaderboardEntry;
class TextSprite;
struct EventLeaderboard;

class RespectRankingScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::RespectRanking; }
  bool HasBackButton() const override { return IsDebugging(); }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;

  void OnContinue();
  void OnAnimationSkipTap();

 protected:
  virtual void StartNetworkRequest(int leaderboardId);
  virtual int GetRealLeaderboardId() const;
  virtual void SetupUI(int leaderboardId);
  virtual void OnNetworkRequestFinished();  // without an error
  virtual const EventLeaderboard* GetLeaderboardData() const;
  virtual void OnGotoNextScreen();

  static bool IsDebugging();
  int GetLeaderboardId() const { return GetRealLeaderboardId(); }
  void SetTitleText(const std::string& text);  // translated already
  void HideRankChangeArrow();
  void PopulateEntries();
  void AnimPlay();
  void ShowUnavailablePopUp();  // its button goes on

  void OnCreate() override;
  void OnFrame() override;

  Ref<TextSprite> TitleText, SubtitleText;
  Ref<DummyTextButton> ButtonNext;

 private:
  enum Row { kAhead, kPlayer, kBehind, kSecondBehind };
  enum class Show { NotBegun, Playing, Over };

  void FitToScreen();
  Routine OfferToGoOnWithoutData();
  void OnRequestOver();
  void ShowPopUpThatGoesOn(const char* name);
  bool ExplainRespect();
  void SetupPositionSticker(int rank);
  void SetupRankChangeArrow();
  void AnimFinish();
  Routine ShowTweetPopupOrContinue();
  void ShowContinueButton(bool show);

  Ref<TextSprite> PositionStickerText;
  Ref<SceneObject> Sticker, LoadingInfo, MainContainer;
  Ref<AnimLoader> Animations;
  std::vector<Ref<SceneObject>> EntryParents;  // by Row
  Asset<Template> PlayerEntryTemplate, OtherEntryTemplate;

  std::vector<Ref<LeaderboardEntry>> mEntries;
  float mHalfWidth = 0;  // of the rows with the arrow, at their full size
  Show mShow = Show::NotBegun;
  bool mWaitingOnData = false, mGotoNextScreen = false;

  FIELDS(VexaScreen, TitleText, SubtitleText, PositionStickerText, Sticker, LoadingInfo, MainContainer,
         ButtonNext, Animations, EntryParents, PlayerEntryTemplate, OtherEntryTemplate)
  METHODS(VexaScreen, OnContinue, OnAnimationSkipTap)
};
