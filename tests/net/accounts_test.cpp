/*
 * Checks how player accounts are kept in the keychain and found again. Most tests fill one
 * Accounts object and then build a second, which reads the store afresh and so shows what was
 * really saved. The others look at selection by last use and Game Center id, and at what a single
 * account tells about itself.
 */
#include "net/accounts.h"

#include <gmock/gmock.h>

#include "engine/base/file.h"
#include "platform/keychain.h"
#include "support/test_game.h"

namespace {

// Saves after the fields are set, so the time of last use and the id are in the store too.
// Whatever a test changes on the returned account needs a Save() of its own.
AccountPtr Add(Accounts& accounts, const std::string& name, int lastUsed, const std::string& gcID = "") {
  const AccountPtr account = accounts.NewAccount(name);
  account->Password = "secret";
  account->LastUsed = lastUsed;
  account->GCid = gcID;
  accounts.Save(account);
  return account;
}

TEST(Accounts, ComeBackFromTheStore) {
  TestGame game;
  game.ExpectError("/dev/null/nowhere");
  Accounts accounts;
  const AccountPtr account = Add(accounts, "abcd42", 5, "ann@x");
  account->Gold = 7;
  account->MPToken = "token";
  account->forcedBranchName = "Beta";
  EXPECT_TRUE(accounts.Save(account));

  const Accounts later;
  ASSERT_EQ(later.Count(), 1);
  const Account& back = *later.Find("abcd42");
  EXPECT_EQ(back.Password, "secret");
  EXPECT_EQ(back.Gold, 7);
  EXPECT_EQ(back.MPToken, "token");
  EXPECT_EQ(back.AssetDatabaseBranch(), "Beta");

  // From here on nothing can be written, and Save() must report that instead of passing over it.
  SetDataFolder("/dev/null/nowhere");
  EXPECT_FALSE(accounts.Save(account));  // and whoever asked knows
}

TEST(Accounts, TakeOverThoseOfAnEarlierVersionAndDropDamagedOnes) {
  TestGame game;
  const std::string complete =
      R"({"username":"abcd42","password":"p","lastused":1,"gamecenterid":"","gold":1,"cash":2,)"
      R"("supernitrous":3})";
  // It is valid JSON, but the time of last use is a text and several fields are missing.
  const std::string damaged = R"({"username":"abcd43","password":"p","lastused":"1"})";
  Keychain::WriteAccount("vexauser3", complete);
  Keychain::WriteAccount("vexaostreluser5", damaged);
  Keychain::WriteAccount("vexaostreluser6", "no JSON");
  // Building the object does the taking over, so the entries below are looked at only after this.
  EXPECT_EQ(Accounts().Find("abcd42")->Cash, 2);
  EXPECT_EQ(Keychain::ReadAccount("vexaostreluser5"), "");
  // The account is copied under the new name with the same number, and the old entry stays as it
  // was. With that one emptied, the copy alone still gives one account.
  EXPECT_THAT(Keychain::ReadAccount("vexaostreluser3"), testing::HasSubstr("abcd42"));
  EXPECT_EQ(Keychain::ReadAccount("vexauser3"), complete);
  Keychain::WriteAccount("vexauser3", "");
  EXPECT_EQ(Accounts().Count(), 1);
}

TEST(Accounts, MakeRoomByForgettingTheOneUsedLeastRecently) {
  TestGame game;
  Accounts accounts;
  // Number 3 was used at 1 and the others from 10 upwards, so the one to go is neither the first
  // nor the last added.
  for (int i = 0; i < Accounts::MAX_ACCOUNTS; i++)
    Add(accounts, "abcd" + std::to_string(i), i == 3 ? 1 : 10 + i);
  Add(accounts, "abcd99", 50);
  EXPECT_EQ(accounts.Count(), Accounts::MAX_ACCOUNTS);
  // Asked of a new object, so the account must be gone from the store and not just from memory.
  EXPECT_FALSE(Accounts().Find("abcd3"));
  EXPECT_TRUE(Accounts().Find("abcd99"));
}

TEST(Accounts, AreFoundByWhoseTheyAreAndWhenTheyWereUsed) {
  TestGame game;
  Accounts accounts;
  EXPECT_FALSE(accounts.Default());
  // It has the latest use of all and still must not become the default.
  Add(accounts, "temp", 99);
  Add(accounts, "abcd1", 3, "ann@x");
  Add(accounts, "abcd2", 2);
  Add(accounts, "abcd3", 4, "bob@x");
  EXPECT_EQ(accounts.Default()->Username, "abcd3");
  // With true, only accounts without a Game Center id count. That leaves "abcd2", although two
  // others were used later.
  EXPECT_EQ(accounts.Default(true)->Username, "abcd2");
  EXPECT_EQ(accounts.FindGameCenterAccount({"ann@x"})->Username, "abcd1");
  // Both ids match, and the later use decides: 4 against 3.
  EXPECT_EQ(accounts.FindGameCenterAccount({"ann@x", "bob@x"})->Username, "abcd3");
  // An empty id must not match "abcd2", which has none.
  EXPECT_FALSE(accounts.FindGameCenterAccount({"", "eve@x"}));
  EXPECT_TRUE(accounts.FindTemp());
}

TEST(Accounts, HoldTheNumberOfTheUserInTheirName) {
  TestGame game;
  Account account;
  // The number begins after four letters. A name without digits there, or one too short, gives 0.
  for (const auto& [name, number] : {std::pair("abcd12345", 12345), {"abcd", 0}, {"abcdxyz", 0}, {"", 0}}) {
    account.Username = name;
    EXPECT_EQ(account.UserID(), number) << name;
  }
}

TEST(Accounts, TellNoSecrets) {
  TestGame game;
  Account account;
  account.Username = "abcd42";
  // One value for all four secrets, so a single search finds whichever of them gets into the text.
  account.Password = account.FBAccessToken = account.DeviceToken = account.MPToken = "secret";
  account.Gold = 12'345;
  for (const std::string& text : {account.AsString(), account.DumpAccount()}) {
    EXPECT_THAT(text, testing::HasSubstr("abcd42"));
    EXPECT_THAT(text, testing::HasSubstr("***"));
    EXPECT_THAT(text, testing::Not(testing::HasSubstr("secret")));
  }
  EXPECT_THAT(account.DumpAccount(), testing::HasSubstr("Gold 12,345"));
}

}  // namespace
