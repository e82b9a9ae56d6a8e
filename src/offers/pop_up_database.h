// Popups that several screens share: what they say stands in content/popups, the callers bring actions and
// numbers.
//
//   PopUpDatabase::Common.ShowTierUnlocked({this, &MapScreen::OnContinue});
#pragma once

#include "cars/physics/e_car_tier.h"
#include "ui/popups/pop_up.h"

class Arrival;

class PopUpDatabaseCommon {
 public:
  void ShowLeaderboardSkipWaitPopup(const PopUpButtonAction& actionSkip) const;
  void ShowLeaderboardErrorPopup(const PopUpButtonAction& actionSkip, const std::string& skipString) const;
  void ShowTierUnlocked(const PopUpButtonAction& action) const;
  void ShowInvalidIDFAPopup() const;

  // Verazaz gives advice. False when she was refused.
  PopUp NewStargazerPopup(const std::string& title, const std::string& body) const;  // for the caller to show
  bool ShowStargazerPopup(const std::string& title, const std::string& body,
                          const PopUpButtonAction& onPopupDismissed) const;
  bool ShowStargazerPopupCancelConfirm(const std::string& title, const std::string& body,
                                       const PopUpButtonAction& onCancel,
                                       const PopUpButtonAction& onConfirm) const;

  // Actions for popups: to the shop, and back from there to its overview.
  static void Callback_OnGetMoreGold();
  static void Callback_OnGetMoreCash();
};

class PopUpDatabaseUpgrades {
 public:
  void ShowConfirmBuyUpgradePopUp(float upgradePriceCash, float upgradePriceGold,
                                  const PopUpButtonAction& action) const;
  void ShowShouldFitPartChangeRankPopUp(eCarTier fromTier, eCarTier toTier, const PopUpButtonAction& cancel,
                                        const PopUpButtonAction& action) const;
  // `userSelected`: the player has asked for it, and needn't be told that he can wait.
  void ShowDeliverNowPopUp(const Arrival& arrival, const PopUpButtonAction& action, bool userSelected) const;
  void ShowCheckFitPart(const PopUpButtonAction& fitAction) const;
};

struct PopUpDatabase {
  static constexpr PopUpDatabaseCommon Common{};
  static constexpr PopUpDatabaseUpgrades Upgrades{};
};
