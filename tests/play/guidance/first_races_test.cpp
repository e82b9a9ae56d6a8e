// What a new player is told in his first ten races.
#include <gtest/gtest.h>

#include <set>

#include "engine/base/lists.h"
#include "engine/object/frame.h"
#include "profile/player_profile.h"
#include "support/played_career.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"

namespace {

// Of what he hasn't asked for: where he buys, he has.
class Listener : public PlainObject {
 public:
  // Listens at the end of every frame, so a popup is noticed whichever step of the career brought
  // it up.
  Listener() { Frame::Ended.Add(this, &Listener::Listen); }

  std::vector<std::string> Heard;

 private:
  void Listen() {
    static constexpr ScreenKey kShops[] = {ScreenID::Showroom, ScreenID::Tuning};
    const PopUpDialogue* shown = PopUpManager::Instance()->PopUpScreenInstance();
    // A popup stays for many frames but counts once, when the pointer changes. The exchange comes
    // first in the condition so that mLast is also kept up to date in the shops.
    if (shown != std::exchange(mLast, shown) && shown && !IsAmong(PlayedGame::CurrentScreen(), kShops))
      Heard.push_back("\n" + PlayedCareer::Where());
  }

  const PopUpDialogue* mLast = nullptr;
};

TEST(FirstRaces, TellANewPlayerNothingTwice) {
  PlayedGame game(Guidance::Followed);
  PlayedCareer somebody(game);
  ASSERT_TRUE(somebody.PlayTo(ObjectiveEnum::RegulationRaces)) << PlayedCareer::Where();
  // Created after the first stretch, so what was said up to there isn't counted.
  const Listener listener;
  ASSERT_TRUE(somebody.PlayUntil([] { return Player().RacesEntered == 10; }, 300)) << PlayedCareer::Where();
  // The set drops repeats: seven popups with one told twice leave six, and the sizes differ.
  const std::set different(listener.Heard.begin(), listener.Heard.end());
  EXPECT_EQ(different.size(), listener.Heard.size()) << testing::PrintToString(listener.Heard);
}

}  // namespace
