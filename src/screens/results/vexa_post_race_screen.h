// What the screens after a race share: the row of restart, share, profile, mechanic and next. While a screen is
// still telling its story, a press only cuts that short.
#pragma once

#include "engine/draw/pictures/texture.h"
#include "ui/stack/vexa_carousel_screen.h"

class BasicMenuListItem;
class RaceReCommon;
struct RaceSummary;

class VexaPostRaceScreen : public VexaCarouselScreen {
 public:
  CLASS_ENUM(MenuItems, Restart, MultiplayerRestart, Share, Analysis, Tune, Next)

  void OnActivate(bool alreadyOnStack) override;
  virtual void ResetScreen() {}
  virtual void FinishScreen(bool /*finishAnims*/) {}
  virtual bool IsFinished() const { return true; }
  void ForceFinishScreen();

  BasicMenuListItem* Tile(MenuItems item) const;  // both restarts are one tile

 protected:
  void OnDestroy() override;
  void OnNextButton();
  virtual void OnScreenClick() {}
  void OnMoreInfo();

  virtual void KillTwitterNagger() {}
  static bool IsVideoShareAvailable();

  Ref<RaceReCommon> CommonReUIElements;
  bool FakeRaceData = false;           // there was no race: it shows a sample
  std::shared_ptr<RaceSummary> mRace;  // from its activation on

 private:
  void PopulateItemLists() override;
  void GreyOutTiles();
  void ShowPriceOfRestart();
  void OnItemClick(ListItem* item) override;

  void OnShare();
  void HideTiles(bool hide);
  bool ShowWinSharePopup();
  void TriggerStandardSocialFlow();
  void TriggerVideoWinSocialFlow();
  void DismissPopup();
  static void EndRecording();

  std::vector<Asset<Texture>> MenuItemTexturesHit;

  bool mHasBloggerConsumable = false;  // the restart of an online race then costs no gold

  FIELDS(VexaCarouselScreen, MenuItemTexturesHit, CommonReUIElements)
  METHODS(VexaCarouselScreen, OnScreenClick, OnMoreInfo)
};
