/*
 * Checks the way by which outside code calls the game by name. EntrypointCallback takes a target
 * such as "AndroidSpecific:fbDidLogoutProxy" and its arguments as texts, and the matching event of
 * iOSEvents is raised in the next frame. The fixture listens to four of these events and writes
 * down what it hears, so that the order and the converted arguments can be compared. The last test
 * follows a login through to the player's gold and the stored profile.
 */
#include "platform/spare/native_to_cs_callback.h"

#include "platform/ios_events.h"
#include "profile/topics/player_sharing.h"
#include "support/test_player.h"

namespace {

using Texts = std::vector<std::string>;

class CallsFromOutside : public testing::Test, public PlainObject {
 protected:
  CallsFromOutside() {
    iOSEvents::fbDidLogoutEvent.Add(this, &CallsFromOutside::OnLogout);
    iOSEvents::fbRequestPermissionEvent.Add(this, &CallsFromOutside::OnPermission);
    iOSEvents::fbInviteFriendsSucceededEvent.Add(this, &CallsFromOutside::OnInvited);
    iOSEvents::fbGotFriendProfilePicEvent.Add(this, &CallsFromOutside::OnPicture);
  }
  void OnLogout() { mHeard.push_back("logout"); }
  void OnPermission(bool granted) { mHeard.push_back(granted ? "yes" : "no"); }
  void OnInvited(int count) { mHeard.push_back(std::to_string(count)); }
  void OnPicture(const std::string& friendID, const std::string& json) { mHeard.push_back(friendID + json); }

  TestGame mGame;
  Texts mHeard;
};

TEST_F(CallsFromOutside, ReachTheirTargetsInTheNextFrame) {
  NativeToCSCallback::EntrypointCallback("AndroidSpecific:fbDidLogoutProxy");
  NativeToCSCallback::EntrypointCallback("AndroidSpecific:fbRequestPermissionProxy", {"1"});
  // Only "1" is a yes among these two; "true" is heard as "no".
  NativeToCSCallback::EntrypointCallback("AndroidSpecific:fbRequestPermissionProxy", {"true"});
  NativeToCSCallback::EntrypointCallback("AndroidSpecific:fbInviteFriendsSucceededProxy", {"12"});
  NativeToCSCallback::EntrypointCallback("AndroidSpecific:fbGetFriendProfilePicProxy", {"ann", "{}"});
  // The calls are held back until the game steps, so listeners don't run inside the outside
  // caller.
  EXPECT_TRUE(mHeard.empty());
  mGame.Step();
  EXPECT_EQ(mHeard, (Texts{"logout", "yes", "no", "12", "ann{}"}));
}

// A wrong number of arguments, a text that isn't a number, an unknown method, a colon too many and
// a missing class are all dropped without raising an event. The step is needed before the check,
// as even a good call would not be heard earlier.
TEST_F(CallsFromOutside, ReachNothingElse) {
  const std::pair<const char*, Texts> calls[] = {
      {"AndroidSpecific:fbInviteFriendsSucceededProxy", {"1", "2"}},
      {"AndroidSpecific:fbInviteFriendsSucceededProxy", {"many"}},
      {"AndroidSpecific:fbDidLogoutProxy", {"1"}},
      {"AndroidSpecific:Quit", {}},
      {"AndroidSpecific:fbDidLogoutProxy:", {}},
      {"fbDidLogoutProxy", {}},
      {"", {}}};
  for (const auto& [target, arguments] : calls) NativeToCSCallback::EntrypointCallback(target, arguments);
  mGame.Step();
  EXPECT_TRUE(mHeard.empty());
}

TEST(CallsFromFacebook, RewardAProfilesFirstLogin) {
  TestPlayer game;
  ASSERT_TRUE(game.Player().Sharing().FacebookSSORewardAllowed);
  NativeToCSCallback::EntrypointCallback("AndroidSpecific:fbDidLoginProxy");
  EXPECT_EQ(game.Player().GetCurrentGold(), 0);
  game.Step();
  EXPECT_EQ(game.Player().GetCurrentGold(), 1);  // the game's data, which says how much it is, isn't loaded
  iOSEvents::fbDidLogin();
  // The first login used up the reward, so a second one leaves the gold at 1.
  EXPECT_EQ(game.Player().GetCurrentGold(), 1);
  game.Step();
  // A second profile object with the same name reads what was stored, which shows that the used-up
  // reward was saved and not just changed in memory.
  PlayerProfile stored(game.Player().Name());
  ASSERT_TRUE(stored.Load());
  EXPECT_FALSE(stored.Sharing().FacebookSSORewardAllowed);
}

}  // namespace
