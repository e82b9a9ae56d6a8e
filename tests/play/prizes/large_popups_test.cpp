/*
 * Plays two pop-ups, a choice between two saved games and a billboard, by pressing their keys and
 * buttons as a player would. The first test stores a richer profile as the server's copy and tells
 * by the player's cash which game has been kept. The second counts the calls of the close action
 * to learn from when on closing is accepted.
 */
#include "engine/kit/text_sprite.h"
#include "net/player_profile_file.h"
#include "net/user_manager.h"
#include "played_prizes.h"
#include "profile/player_profile_web.h"
#include "support/on_screen.h"
#include "ui/stack/screens/home_screens.h"
#include "widgets/popups/pop_up_restore.h"

namespace {

class LargePopUps : public PlayedPrizes {
 protected:
  // The server has his game with 700 more in cash.
  void OfferServersGame() {
    // The server's copy is read from the saved file, so the richer game must be saved before it is
    // copied, and the 700 spent and saved again afterwards.
    const std::string user = UserManager::CurrentAccount()->Username;
    Player().AddCash(700);
    Player().Save();
    PlayerProfileFile::WriteServerCopy(user, *PlayerProfileFile::ReadBinaryFile(user));
    Player().SpendCash(700);
    Player().Save();
    PlayerProfileWeb::AskOverwriteProfileEvent();
    ASSERT_TRUE(game->ReachPopUp());
  }
  static bool Asks(std::string_view side) { return World::Find(side)->Get<ProfileDescription>()->IsAsking(); }
};

TEST_F(LargePopUps, NeitherGameIsThrownAwayWithoutASecondYes) {
  Start();
  const int cash = Player().GetCurrentCash();
  OfferServersGame();
  game->Picture("PopUp-restore");
  for (const char* key : {"Return", "Return", "Escape"}) game->Press(key);
  // The right side is the server's game. Choosing it once puts the question on the left one, which
  // would be lost.
  TapBelow("descriptionRight", "RestoreButton");
  EXPECT_TRUE(Asks("descriptionLeft"));
  game->Picture("PopUp-restore-sure");
  game->Tap("CancelRestoreButton");
  EXPECT_FALSE(Asks("descriptionLeft"));

  for (const char* key : {"LeftArrow", "Return"}) game->Press(key);
  EXPECT_TRUE(Asks("descriptionRight"));
  game->Press("Return");
  EXPECT_FALSE(HasPopUp());
  EXPECT_FALSE(PlayerProfileWeb::RecoveredProfileExists());
  EXPECT_EQ(Player().GetCurrentCash(), cash);

  OfferServersGame();
  for (int press = 0; press < 2; ++press) TapBelow("descriptionRight", "RestoreButton");
  ASSERT_TRUE(game->Reach(ScreenID::Home));
  EXPECT_EQ(Player().GetCurrentCash(), cash + 700);
}

TEST_F(LargePopUps, TheBillboardCanOnlyBeClosedAfterAMoment) {
  Start();
  int closed = 0;
  PopUp billboard;
  billboard.IsMultiplayerBillboard = billboard.hasCloseButton = true;
  billboard.Title = "TEXT_PRIZE_GALLERY_TITLE";
  billboard.BodyText = "TEXT_PRIZE_GALLERY_EMPTY";
  billboard.CloseAction = {nullptr, [&] { ++closed; }};
  ASSERT_TRUE(PopUpManager::Instance()->TryShowPopUp(billboard));
  for (const char* key : {"Return", "Escape"}) game->Press(key);
  game->Picture("PopUp-billboard-logo");
  EXPECT_EQ(closed, 0);
  // Neither key has closed it in the first moments; after the wait one tap must call the action
  // exactly once.
  game->Wait(6);
  game->Picture("PopUp-billboard");
  game->Tap("DummyCloseButton");
  EXPECT_EQ(closed, 1);
  EXPECT_FALSE(HasPopUp());
}

}  // namespace
