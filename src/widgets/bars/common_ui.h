// What stays on the screen whichever screen of the frontend is shown: the bar at the top with all that stands
// on it, and the bands behind the menus. It is built from the template "CommonUI".
#pragma once

#include "engine/object/component.h"
#include "ui/stack/menu_background.h"
#include "widgets/bars/car_name_stats.h"
#include "widgets/bars/cash_stats.h"
#include "widgets/bars/fuel_nav_bar_ui.h"
#include "widgets/bars/navigation_bar.h"
#include "widgets/bars/rp_bonus_stats.h"
#include "widgets/bars/rp_stats.h"
#include "widgets/bars/xp_stats.h"

class NetworkActivity;
class OfferSticker;
class TemplatePlaceholder;

ENUM(eRankBarMode, XP_RANK, MULTIPLAYER_RANK)

class CommonUI : public Component {
 public:
  static Ref<CommonUI> Instance();  // built when there is none yet
  static Ref<CommonUI> IfThere();

  void HideAll();
  void ShowAll();
  void TriggerShowFirstTime();  // the player has arrived at the home screen

  // Which of the two bars shows how far the player has come. Nothing changes while all is hidden.
  void SetRankBars(eRankBarMode mode, bool updateRP);
  void UpdateRankBars(ScreenKey id);
  eRankBarMode RankBarMode() const { return mRankBarMode; }

  // ---- The sticker of a special offer, with the time that is left
  void ShowSpecialOfferSticker(Vector3 position, const std::string& text, float size = 1);
  void ShowDiscountSticker(Vector3 position, int perCent, float size = 1);
  void HideSpecialOfferSticker();
  void SetSpecialOfferStickerParent(SceneObject* parent);  // until it is hidden

  // ---- The hint at the back button
  void ShowBackMessage();
  void HideBackMessage();

  // ---- The parts
  Ref<NavigationBar> NavBar() const;
  Ref<NetworkActivity> GetNetworkActivity() const;
  Ref<CashStats> GetCashStats() const;
  Ref<CarNameStats> GetCarNameStats() const;
  Ref<MenuBackground> GetMenuBackground() const;
  Ref<XPStats> GetXPStats() const;
  Ref<RPStats> GetRPStats() const;
  Ref<FuelNavBarUI> FuelStats() const;
  Ref<RPBonusStats> GetRPBonusStats() const;

 private:
  void OnCreate() override;
  void OnStart() override;
  void OnScreenChanged(ScreenKey newScreen);
  void Sign(bool picture);
  OfferSticker& Sticker();

  Ref<TemplatePlaceholder> NavBarPlaceholder, NetworkActivityPlaceholder, CashStatsPlaceholder,
      CarNamePlaceholder, MenuBackgroundPlaceholder, XPStatsPlaceholder, RPStatsPlaceholder, FuelPlaceholder,
      RPBonusStatsHolder;

  std::vector<IPersistantUI*> mParts;  // they live as long as this does
  bool mHideAll = false;
  eRankBarMode mRankBarMode = eRankBarMode::XP_RANK;
  Ref<OfferSticker> mSticker;
  Ref<SceneObject> mSignature;  // of a picture that is being taken
  Ref<BubbleMessage> mBackMessage;

  FIELDS(Component, NavBarPlaceholder, NetworkActivityPlaceholder, CashStatsPlaceholder, CarNamePlaceholder,
         MenuBackgroundPlaceholder, XPStatsPlaceholder, RPStatsPlaceholder, FuelPlaceholder,
         RPBonusStatsHolder)
};
