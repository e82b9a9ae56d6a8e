/*
 * Checks which reminders are scheduled, for when, and how they reach the player. Managers keep
 * them as records in a NotificationList, and most tests read those through Due, which measures on
 * WaitClock, so turning the device's clock moves nothing. Later tests close and reopen whole games
 * on one Computer, where the reminders are handed to the desktop's timers and must still be there
 * once, not twice, on return.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <thread>

#include "core/wait_clock.h"
#include "economy/arrival_manager.h"
#include "economy/spare/editor_notification_manager.h"
#include "engine/base/clock.h"
#include "engine/base/file.h"
#include "engine/object/world.h"
#include "platform/android_specific.h"
#include "platform/notification_list.h"
#include "profile/player_profile.h"
#include "social/rate_the_app_nagger.h"
#include "support/played_game.h"
#include "ui/stack/screens/home_screens.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
constexpr int kNever = NotificationManager::TimeFarInFuture;

// In how many seconds those with this id are due.
std::vector<int64_t> Due(const std::string& id) {
  // Records hold milliseconds since 1970, so they are cut to seconds before the present is taken
  // off. An id without records gives an empty list.
  std::vector<int64_t> seconds;
  for (const NotificationData& each : NotificationList::OfDesktop().Records)
    if (each.notificationType == id) seconds.push_back(each.time / 1000 - WaitClock::Now().UnixSeconds());
  return seconds;
}

DateTime In(double seconds) {
  return WaitClock::Now().AddSeconds(seconds);
}

class Notifications : public testing::Test {
 protected:
  Notifications() { EXPECT_TRUE(game.Reach(ScreenID::Home)); }

  PlayedGame game;
  NotificationManager& manager = NotificationManager::Active();
};

TEST_F(Notifications, AreAddedOrTakeThePlaceOfOneWithTheirBodyOrID) {
  constexpr auto kGroup = NotificationGroupType::NONE;
  const int first = manager.Add(1, "a", "one", "", kGroup);
  manager.Add(2, "a", "two", "", kGroup);
  // Finds its record by the body: "two" moves from 2 to 3 seconds, while "one" with the same id
  // stays.
  manager.FindMatchUpdate(3, "a", "two", "", kGroup);
  EXPECT_THAT(Due("a"), ElementsAre(1, 3));
  manager.Cancel(first);
  manager.FindMatchReplace("a", "three");
  EXPECT_THAT(manager.GetScheduledNotificationDebugLog(), testing::HasSubstr("TAGID:a\nMessage: three\n"));
  // This one goes by the id, so it takes the place of "three" although the body differs.
  manager.FindMatchUpdateID(4, "a", "four", "", kGroup);
  EXPECT_THAT(Due("a"), ElementsAre(4));

  Player().DisableNotifications = true;
  // With notifications switched off it returns -1 and leaves the old record alone; that "four" can
  // still be removed afterwards shows it.
  EXPECT_EQ(manager.FindMatchUpdateID(5, "a", "five", "", kGroup), -1);
  EXPECT_EQ(manager.FindMatchRemove("four"), 1);
  EXPECT_THAT(Due("a"), IsEmpty());
}

TEST_F(Notifications, OfTheEditorAreNumberedByTheirPlace) {
  EditorNotificationManager editor;
  EXPECT_EQ(editor.GetScheduledNotificationJSON(), R"({ "notifications": [] })");
  for (const char* body : {"one", "two"}) editor.Add(60, "a", body, "", NotificationGroupType::FUEL);
  EXPECT_EQ(editor.Cancel(0), 1);
  EXPECT_THAT(editor.GetScheduledNotificationJSON(),
              testing::EndsWith(R"("two","buttonText":"","number":1,"isFired":false,"groupId":5}] })"));
}

TEST_F(Notifications, RemindOfEachThingApartHoweverFarItIs) {
  manager.UpdateDailyRaceReminder();
  manager.UpdateUnlimitedFuelNotification(In(100));
  // The greatest date there is must end up as kNever and not overflow.
  manager.UpdateRaceTeamNotification(DateTime::Max());
  EXPECT_THAT(Due("UnlimitedFuel"), ElementsAre(100));
  // An empty date takes the reminder back, and that of the daily battle is not touched by it.
  manager.UpdateUnlimitedFuelNotification(DateTime());
  EXPECT_THAT(Due("UnlimitedFuel"), IsEmpty());
  EXPECT_EQ(Due("DailyBattle").size(), 1u);
  EXPECT_THAT(Due("RaceTeam"), ElementsAre(kNever));

  manager.UpdateFuelNotification(In(10));
  EXPECT_THAT(Due("FuelFilled"), ElementsAre(10));
  // Ten seconds ahead is still worth a reminder. Anything nearer removes the one that was set.
  manager.UpdateFuelNotification(In(9.9));
  EXPECT_THAT(Due("FuelFilled"), IsEmpty());
}

TEST_F(Notifications, RemindOfDailyBattlesAtSevenIfThePrizeCanStillGrowThen) {
  // Both dates are in UTC; hoursAhead is what the player's own clock adds to them.
  struct Case {
    const char* where;
    double hoursAhead;
    DateTime battle, due;
  };
  // Due is seven in the evening, local time, on the day after the battle, but kept between 0:00
  // and 23:00 of the UTC day after it. Berlin's 20:00 is 21:00 there, so 19:00 the next day is
  // 18:00 UTC. New York's 17:00 would give 0:00 on the 12th, a day too late, so it becomes 23:00
  // on the 11th. In summer 19:00 there is 23:00 UTC on the battle's own day, too early, so it
  // becomes 0:00.
  const Case cases[] = {
      {"Berlin", 1, {2026, 1, 10, 20}, {2026, 1, 11, 18}},
      {"Berlin, after midnight", 1, {2026, 1, 10, 23, 30}, {2026, 1, 11, 23}},
      {"New York", -5, {2026, 1, 10, 17}, {2026, 1, 11, 23}},
      {"New York, in the evening", -5, {2026, 1, 11, 1}, {2026, 1, 12, 0}},
      {"New York, on a summer's evening", -4, {2026, 7, 11, 1}, {2026, 7, 12, 0}},
      {"Los Angeles, in the evening", -8, {2026, 1, 11, 4}, {2026, 1, 12, 3}},
      {"Auckland, in the morning", 13, {2026, 1, 9, 19}, {2026, 1, 10, 23}},
      {"Auckland, in the evening, at the end of a year", 13, {2026, 12, 31, 6}, {2027, 1, 1, 6}},
      {"New York, while the battles' year ends", -5, {2026, 12, 31, 23, 59, 30}, {2027, 1, 1, 23}},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.where);
    const auto goTo = [&](DateTime utc) {
      DeviceClock::Set(utc, TimeSpan::FromHours(each.hoursAhead));
      // Setting the device's clock alone would leave WaitClock where it was; an empty state makes
      // it start from the new date.
      WaitClock::GoOnFrom({});
    };
    goTo(each.battle);
    Player().DoDailyBattle();
    // The reminder is set when the race is over, 40 seconds on. In the last case that is already
    // the new year, but the day the battle began still decides.
    const DateTime finish = each.battle.AddSeconds(40);
    goTo(finish);
    manager.UpdateDailyRaceReminder();
    ASSERT_EQ(Due("DailyBattle").size(), 1u);
    EXPECT_EQ(finish.AddSeconds(static_cast<double>(Due("DailyBattle")[0])).ToString(), each.due.ToString());
  }
}

TEST_F(Notifications, AreShownAtTheirTimeToWhoLooksAtSomethingElse) {
  std::vector<std::string> shown;
  bool isInFront = true;
  AndroidSpecific::IsInFront = [&] { return isInFront; };
  AndroidSpecific::ShowNotice = [&](std::string text) { shown.push_back(text); };
  const auto remindIn = [&](int seconds, const char* body) {
    manager.Add(seconds, "a", body, "", NotificationGroupType::NONE);
  };
  remindIn(20, "seen in the game");
  // This one falls due while the game is in front, so it is dropped without being shown.
  game.LeaveFor(30);
  game.Step(2);
  isInFront = false;
  remindIn(20, "soon");
  remindIn(60, "later");
  game.Step(2);
  // A day's jump doesn't make the 20 seconds pass.
  DeviceClock::Set(DeviceClock::UtcNow().AddDays(1));  // nothing has come sooner
  game.Step(2);
  EXPECT_THAT(shown, IsEmpty());
  DeviceClock::Set(DeviceClock::UtcNow().AddDays(-2));  // or comes later
  // 30 real seconds are enough for "soon" but not for "later", which stays as the one record left.
  game.LeaveFor(30);
  game.Step(2);
  EXPECT_THAT(shown, ElementsAre("soon"));
  EXPECT_EQ(Due("a").size(), 1u);
}

// Stand in for the desktop's programs: they note what they are asked for, and never answer while the test goes on. A game
// that waited for them would stand still.
class DeafPrograms {
 public:
  explicit DeafPrograms(std::string folder) : mFolder(std::move(folder)) {
    for (const char* name : {"systemd-run", "systemctl"}) {
      const std::string program = mFolder + "/" + name;
      // The script writes its arguments to a .part file and then renames it, so a reader never
      // meets half a file. The process number in the name keeps calls apart. It then runs until
      // its own program file is deleted.
      EXPECT_TRUE(WriteFile(program,
                            "#!/bin/sh\necho \"${0##*/}\" \"$@\" >\"$0.$$.part\"\n"
                            "mv \"$0.$$.part\" \"$0.$$.asked\"\nwhile [ -e \"$0\" ]; do sleep 0.1; done\n"));
      std::filesystem::permissions(program, std::filesystem::perms::owner_all);
    }
    // The folder comes first in the search path, so these two are found before the real programs
    // of the same names.
    setenv("PATH", (mFolder + ":" + std::getenv("PATH")).c_str(), 1);
  }
  // Since the last time.
  std::vector<std::string> Asked(size_t least) {
    // Looks every 50 milliseconds until enough calls are there, giving up after 200 looks, about
    // 10 seconds. It looks at least once, so Asked(0) still leaves time for an unwanted call to
    // show up. Files are deleted once read, which is how the next call gets the new ones alone.
    std::vector<std::string> asked;
    int tries = 0;
    do {
      std::this_thread::sleep_for(std::chrono::milliseconds(50));
      for (const std::string& file : ListFiles(mFolder)) {
        if (!file.ends_with(".asked")) continue;
        asked.push_back(*ReadFile(mFolder + "/" + file));
        DeleteFile(mFolder + "/" + file);
      }
    } while (asked.size() < least && ++tries < 200);
    return asked;
  }

 private:
  std::string mFolder;
};

TEST(NotificationsOfACareer, WaitWithTheDesktopWhileTheGameIsClosed) {
  using testing::HasSubstr;
  constexpr int kDay = 86400;
  Computer computer;
  // Stores a career with two things to remind of, a car on order and a tank that needs filling.
  // Without any races the reminder about inactivity is set to never.
  computer.StoreCareerUntil([](PlayerProfile& player) {
    ArrivalManager::Instance().AddArrival(
        {.deliveryTimeSecs = 3600, .arrivalType = ArrivalType::Car, .carId = "BMW125i"});
    player.SpendFuel(8);
    player.RacesSinceLastInactivityReward = 0;
    return true;
  });
  DeafPrograms programs(computer.Folder() + "/programs");
  const auto play = [](PlayedGame& game) {
    ASSERT_TRUE(game.Reach(ScreenID::Home));
    game.Step(2);
  };
  computer.Run(play);
  EXPECT_THAT(programs.Asked(0), IsEmpty()) << "by a game that nobody sees";

  // From here on the game may hand its reminders over when it closes; the run before had to leave
  // the desktop alone.
  AndroidSpecific::RemindsWhileClosed = [] { return true; };
  computer.Run([&](PlayedGame& game) {
    play(game);
    // The text has characters that a command line treats specially. It must arrive whole, with the
    // dollar doubled, because systemd takes a single one for the start of a variable.
    NotificationManager::Active().Add(kDay, "a", "For $5 & \"more\"", "", NotificationGroupType::NONE);
  });
  // The time of closing is read from the computer's folder, so the expected date is right whatever
  // the clock showed.
  const DateTime closed = DateTime::FromUnixSeconds(std::stoll(*ReadFile(computer.Folder() + "/clock")));
  const std::string tomorrow = closed.AddDays(1).ToString("yyyy-MM-dd");
  // Four calls: one that stops the timers of earlier runs, and one for each of the three
  // reminders. They run side by side and may be noted in any order.
  EXPECT_THAT(programs.Asked(4),
              testing::UnorderedElementsAre("systemctl --user stop vexa-reminder-*.timer\n",
                                            HasSubstr("has arrived"), HasSubstr("tank is full"),
                                            testing::AllOf(HasSubstr("--on-calendar=" + tomorrow),
                                                           HasSubstr("--notice For $$5 & \"more\"\n"))))
      << "and none that is set to never";

  // Opens the same computer again. Each reminder must have come back once, not beside a copy made
  // at loading.
  PlayedGame game(computer);
  play(game);
  EXPECT_THAT(Due("a"), ElementsAre(testing::Gt(kDay - 100)));
  EXPECT_EQ(Due("arrival").size(), 1u);
  EXPECT_EQ(Due("FuelFilled").size(), 1u);
  game.Close();
}

TEST(NotificationsOfACareer, SpeakOneLanguageAfterAChange) {
  Computer computer;
  computer.StoreCareerUntil([](PlayerProfile& player) {
    player.SpendFuel(8);
    return true;
  });
  // The second run finds the reminders that the first one stored in English. Going by their text
  // it would miss them and add German ones, and the counts would be 2.
  for (const char* language : {"en", "de"}) {
    setenv("LANGUAGE", language, 1);
    computer.Run([](PlayedGame& game) {
      ASSERT_TRUE(game.Reach(ScreenID::Home));
      game.Step(2);
      NotificationManager::Active().UpdateDailyRaceReminder();
      EXPECT_EQ(Due("FuelFilled").size(), 1u);
      EXPECT_EQ(Due("Inactivity").size(), 1u);
      EXPECT_EQ(Due("DailyBattle").size(), 1u);
    });
  }
}

TEST_F(Notifications, PromiseARewardOnlyToWhoCanGetIt) {
  PlayerProfile& player = Player();
  player.RacesSinceLastInactivityReward = 2;
  // Saving is what works out these reminders anew, so each change below is followed by it.
  player.Save();
  EXPECT_THAT(Due("Inactivity"), ElementsAre(kNever));
  ++player.RacesSinceLastInactivityReward;
  ++player.RacesEntered;
  player.Save();
  // The third race since the last reward makes the difference: the reminder moves from never to
  // three days. The date kept in the profile is 10 seconds earlier.
  EXPECT_THAT(Due("Inactivity"), ElementsAre(259200));
  EXPECT_EQ(player.NextInactivityNotificationTime, In(259190));
  EXPECT_THAT(Due("NewTierInactivity"), ElementsAre(168 * 3600));

  player.GiveCar("KazamaRaijin", 0, 0, false, false);  // of a tier that he hasn't opened
  player.NumberInactivityRewardsGiven = 5;
  player.Save();
  EXPECT_THAT(Due("NewTierInactivity"), IsEmpty());
  // After five rewards there is none left to promise.
  EXPECT_THAT(Due("Inactivity"), ElementsAre(kNever));
}

TEST_F(Notifications, TheWishForARatingComesSeldomAndNobodyWaitsForIt) {
  using enum RateTheAppTrigger;
  int prompts = 0, pages = 0;
  AndroidSpecific::NativePromptIfShould = [&](auto&&...) { ++prompts; };
  AndroidSpecific::NativeTriggerRateAppPage = [&] { ++pages; };
  RateTheAppNagger::Init();
  // Minutes count from the row before. Four after the start are too few, five are enough. An hour
  // after that prompt another trigger is still refused; after four hours BUYACAR, which has had
  // its turn, stays silent while BEATCREWMEMBER asks. TIERPROGRESS may ask twice, 181 minutes
  // apart.
  const struct {
    double MinutesLater;
    RateTheAppTrigger Trigger;
    bool Asks;
  } moments[] = {{4, BUYACAR, false},      {1, BUYACAR, true},        {60, BEATCREWMEMBER, false},
                 {180, BUYACAR, false},    {0, BEATCREWMEMBER, true}, {181, TIERPROGRESS, true},
                 {181, TIERPROGRESS, true}};
  for (const auto& moment : moments) {
    game.LeaveFor(moment.MinutesLater * 60);
    RateTheAppNagger::TryShowPrompt(moment.Trigger);
    // Takes the count and sets it back to 0 for the next row. Compared with a bool it also rules
    // out two prompts at once.
    EXPECT_EQ(std::exchange(prompts, 0), moment.Asks) << moment.MinutesLater;
    game.Step(2);
    EXPECT_FALSE(World::Find("NaggerWaiter"));
  }
  EXPECT_EQ(pages, 0);

  // An answer of 1 is what opens the rating page. In the rows above no answer was given, and no
  // page came.
  AndroidSpecific::NativePromptResult = [] { return 1; };
  RateTheAppNagger::DoShowPrompt();
  game.Step(3);
  EXPECT_EQ(pages, 1);
}

}  // namespace
