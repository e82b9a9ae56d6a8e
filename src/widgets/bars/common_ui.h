// What stays on the screen whichever screen of the frontend is shown. It is built from the template
// "CommonUI".
//
// STAND-IN: of its nine parts only the menu background is there. The bars of respect points and the sticker
// of offers are missing.
#pragma once

#include "engine/object/component.h"
#include "ui/backgrounds/menu_background.h"
#include "ui/stack/i_persistant_ui.h"
#include "widgets/bars/navigation_bar.h"
#include "widgets/bars/rp_bonus_stats.h"
#include "widgets/bars/rp_stats.h"
#include "widgets/bars/xp_stats.h"

class TemplatePlaceholder;

ENUM(eRankBarMode, XP_RANK, MULTIPLAYER_RANK)

class CommonUI : public Component {
 public:
  static Ref<CommonUI> Instance();  // one without any parts when there is none yet

  void HideAll();
  void ShowAll();
  void TriggerShowFirstTime();  // the player has arrived at the home screen

  // Which of the two bars shows how far the player has come. Nothing changes while all is hidden.
  void SetRankBars(eRankBarMode mode, bool updateRP);
  eRankBarMode RankBarMode() const { return mRankBarMode; }

  // ---- The parts, each built when it is first asked for
  MenuBackground* GetMenuBackground() const;  // null when the template has none
  NavigationBar* NavBar() { return &mNavBar; }
  XPStats* GetXPStats() { return &mXPStats; }
  RPStats* GetRPStats() { return &mRPStats; }
  RPBonusStats* GetRPBonusStats() { return &mRPBonusStats; }

 private:
  void OnCreate() override;
  void OnStart() override;
  void OnScreenChanged(ScreenID newScreen);

  Ref<TemplatePlaceholder> MenuBackgroundPlaceholder;

  std::vector<IPersistantUI*> mParts;  // they live as long as this does
  bool mHideAll = false;
  eRankBarMode mRankBarMode = eRankBarMode::XP_RANK;
  NavigationBar mNavBar;
  XPStats mXPStats;
  RPStats mRPStats;
  RPBonusStats mRPBonusStats;

  FIELDS(Component, MenuBackgroundPlaceholder)
};
