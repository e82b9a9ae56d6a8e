/*
 * Shows popups that several screens share and reads their texts and buttons back from the popup
 * manager. The fixture's game comes up first, then the texts and the UI template, and two steps
 * let them settle before a test starts. One popup is up at a time, so a test kills the current one
 * before it asks for the next.
 */
#include "offers/pop_up_database.h"

#include "core/vexa_date_time.h"
#include "engine/object/template.h"
#include "handover/shop.h"
#include "profile/records/arrival.h"
#include "support/test_player.h"
#include "texts/localisation_manager.h"
#include "ui/popups/pop_up_dialogue.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/vexa_screen_manager.h"

class SharedPopUps : public testing::Test {
 protected:
  SharedPopUps() {
    LocalisationManager::OnAssetSystemLoad();
    BuildTemplate("UI");
    mGame.Step(2);
  }
  // Dereferences the current popup, so one must be showing.
  static const PopUp& Shown() { return *PopUpManager::Instance()->GetCurrentPopUp(); }

  TestPlayer mGame;
};

TEST_F(SharedPopUps, NameWhatIsAtStake) {
  PopUpDatabase::Upgrades.ShowShouldFitPartChangeRankPopUp(eCarTier::TIER_1, eCarTier::TIER_2, {}, {});
  EXPECT_NE(Shown().BodyText.find("from TIER 1 to TIER 2"), std::string::npos) << Shown().BodyText;
  PopUpManager::Instance()->KillPopUp();

  mGame.Player().AddGold(12);
  Arrival arrival;
  // Remaining time is rounded up to whole minutes: 61 seconds, less the moment the test takes,
  // reads "in 2 min".
  arrival.dueTime = VexaDateTime::UtcNow() + TimeSpan::FromSeconds(61);
  PopUpDatabase::Upgrades.ShowDeliverNowPopUp(arrival, {}, false);
  EXPECT_EQ(Shown().CancelText, "TEXT_BUTTON_ILLWAIT");
  EXPECT_NE(Shown().BodyText.find("in 2 min"), std::string::npos) << Shown().BodyText;
  EXPECT_NE(Shown().BodyText.find("✪12"), std::string::npos) << Shown().BodyText;
}

TEST_F(SharedPopUps, VerazazWaitsForHerTurn) {
  EXPECT_TRUE(PopUpDatabase::Common.ShowStargazerPopup("TEXT_BUTTON_OK", "TEXT_LOADING", {}));
  // Refused, not queued, while the first is up; the same call succeeds once that has been killed.
  EXPECT_FALSE(PopUpDatabase::Common.ShowStargazerPopup("TEXT_LOADING", "TEXT_LOADING", {}));
  PopUpManager::Instance()->KillPopUp();
  EXPECT_TRUE(PopUpDatabase::Common.ShowStargazerPopup("TEXT_LOADING", "TEXT_LOADING", {}));
  EXPECT_TRUE(Shown().Graphic);
}

TEST_F(SharedPopUps, LeadToTheShopAndItsOverview) {
  PopUpDatabaseCommon::Callback_OnGetMoreGold();
  EXPECT_EQ(VexaScreenManager::Instance()->DumpStack(), "::Shop::ShopOverview");
  EXPECT_EQ(Handover::Shop.ItemTypeToShow, ShopItemType::Gold);
}
