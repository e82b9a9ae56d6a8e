/*
 * Checks the text records that are built from logged events and the values that go into them. A
 * listener keeps what the integration builds, while single parameters are calculated directly from
 * the player, the current race event and the race results. The integration has to exist before an
 * event is logged, because earlier events are dropped. It also keeps the session count and the
 * history of events, so the order of calls within a test matters.
 */
#include <gmock/gmock.h>

#include "engine/base/file.h"
#include "metrics/events_lists.h"
#include "metrics/metrics_calculate.h"
#include "metrics/metrics_integration.h"
#include "platform/base_platform.h"
#include "platform/file_utils.h"
#include "profile/topics/online_record.h"
#include "race/race_event_data.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "support/test_player.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Creates the integration and listens to it, so it must be declared after the game. It starts
// listening only once the integration has been added: the record of the session's start isn't
// among those kept.
struct Records : PlainObject {
  Records() {
    (new SceneObject("Metrics"))->Add<MetricsIntegration>()->RecordBuilt.Add(this, &Records::Keep);
  }
  // The kinds of all records are kept, but the text of the last one only.
  void Keep(Events event, const std::string& record) { Logged.push_back(event), Last = record; }

  std::vector<Events> Logged;
  std::string Last;
};

std::string Value(Parameters parameter) {
  return MetricsCalculate::Get(parameter);
}

}  // namespace

TEST(Metrics, ARecordHasThreeGroupsInTheOrderOfItsList) {
  TestPlayer game;
  Records records;
  game.PlayersAccount().forcedBranchName = "Trial";
  game.PlayersAccount().ABTestCode = "T7";
  game.Player().MetricsProgression = "Crew1";
  const std::string platform = BasePlatform::ActivePlatform().GetDeviceOS();

  // "Itm" isn't in this event's list and is left out, while "Progression" wasn't passed and is
  // taken from the player.
  Log::AnEvent(Events::HeyYou,
               {{Parameters::Ver, "9:9"}, {Parameters::Snapshot, "9"}, {Parameters::Itm, "stray"}});
  // Groups are parted by "///", entries by "|/|", and a name from its value by "||". An empty
  // value therefore gives three strokes in a row: "bckt||" followed by "|/|".
  EXPECT_EQ(records.Last,
            "brnch||Trial|/|bckt|||/|tst||T7///Ver||9:9|/|Snapshot||9|/|Progression||Crew1///Platform||" +
                platform);
  Log::AnEvent(Events::SeasonPrize);
  // This event has nothing in its first group, but the separator stays. Parameters that nobody
  // passed get their own defaults, here "0" and "NA".
  EXPECT_EQ(records.Last, "///SsnAwded||0|/|SsnPID||NA|/|SsnAwdT||NA///Platform||" + platform);
  Log::AnEvent(Events::TuneNOS);
  // TuneNOS built no record.
  EXPECT_THAT(records.Logged, ElementsAre(Events::HeyYou, Events::SeasonPrize));
  // Three empty groups still need their two separators.
  EXPECT_EQ(MetricsIntegration::listToString({}), "//////");
}

TEST(Metrics, EveryEventCanBeLoggedBeforeThereIsAPlayerOrACar) {
  TestGame game;
  Log::AnEvent(Events::SwitchPlayMode);  // dropped: nobody takes it yet
  Records records;
  EXPECT_EQ(Value(Parameters::H2), "NA");
  // Results of the opponent without any of the player: calculating must cope with one side alone.
  RaceResultsTracker::Them = std::make_shared<RaceResultsData>();
  for (const EnumInfo::Value& event : EnumValues<Events>()) Log::AnEvent(static_cast<Events>(event.Number));

  // Every event gives one record, except those on the list of ignored ones.
  EXPECT_EQ(records.Logged.size(), EnumValues<Events>().size() - EventsLists::IgnoreEventsForValidate.size());
  EXPECT_EQ(MetricsIntegration::ValidateAllMetricsEvents(), "");
  using enum Parameters;
  // Without a player, a car or a race these are empty rather than "NA" or "0", which the two below
  // give.
  for (Parameters absent :
       {BCsh, CmlCsh, brnch, Eng, PerfTime, PCr, RTier, Rname, OpFin, PBstAwd, OpponentID})
    EXPECT_EQ(Value(absent), "") << EnumName(absent);
  EXPECT_EQ(Value(PLvl), "NA");
  EXPECT_EQ(Value(PCrPP), "0");
}

TEST(Metrics, EachReturnToTheGameIsASession) {
  TestPlayer game;
  FileUtils::WriteLocalStorage("KtM/old", "records");
  Records records;
  (new SceneObject("Second"))->Add<MetricsIntegration>();
  // A second integration doesn't start a second session, and further down each event of pausing
  // and resuming still comes only once.
  EXPECT_EQ(game.Player().CumulativeSessions, 1);
  // The folder of records written before the start is gone.
  EXPECT_FALSE(FolderExists(FileUtils::GetLocalStorageFilePath("KtM")));

  iOSEvents::PauseApp();
  iOSEvents::ResumeApp();
  EXPECT_THAT(records.Logged, ElementsAre(Events::EndVexa, Events::StartVexa, Events::PlayerStat));
  EXPECT_THAT(records.Last, HasSubstr("SessionNum||2"));
}

TEST(Metrics, TheHistoryHoldsTheEightEventsBeforeThisOne) {
  TestPlayer game;
  Records records;  // the start of the session is the first
  Log::AnEvent(Events::HeyYou);
  Log::AnEvent(Events::SwitchPlayMode);
  // H1 is the oldest entry, not the latest. HeyYou doesn't appear: H2 still reads "NA".
  EXPECT_THAT(records.Last, HasSubstr("H1||PlayerStat|/|H2||NA"));
  // SwitchPlayMode and seven ListRefresh fill H1 to H8 exactly, so PlayerStat has dropped out at
  // the front.
  for (int i = 0; i < 7; ++i) Log::AnEvent(Events::ListRefresh);
  EXPECT_EQ(Value(Parameters::H1), "SwitchPlayMode");
  EXPECT_EQ(Value(Parameters::H8), "ListRefresh");
}

TEST(Metrics, CardsCountFromTheLoginAndRatesRoundToEven) {
  TestPlayer game;
  Records records;
  game.Player().TotalCardCount = 5;
  // The player has 5 cards, but before the login there is no count to compare with. The login
  // remembers the 5, and 7 cards later make 2 for the session.
  EXPECT_EQ(Value(Parameters::SessionCardCount), "0");
  Log::AnEvent(Events::UserLogin);
  game.Player().TotalCardCount = 7;
  EXPECT_EQ(Value(Parameters::SessionCardCount), "2");
  EXPECT_EQ(Value(Parameters::lgdin), "yes");

  // A half goes to the even neighbour: 1 of 8 is 12.5 and becomes 12, 3 of 8 is 37.5 and becomes
  // 38. No races at all give 0 instead of a division by zero.
  for (const auto& [won, lost, rate] : {std::tuple{0, 0, "0"}, {1, 7, "12"}, {3, 5, "38"}}) {
    game.Player().Online().OnlineRacesWon = won;
    game.Player().Online().OnlineRacesLost = lost;
    EXPECT_EQ(Value(Parameters::MPWinRate), rate);
  }
}

TEST(Metrics, ARaceIsDescribedByItsEventAndItsResults) {
  TestPlayer game;
  game.Player().GiveInitialCar();
  // The order counts from zero, so 2 appears as 3 in the names of crew battles and ladder races.
  // Only the regulation race uses the event's own name.
  RaceEventData event{.EventName = "TEXT_RACE", .EventOrder = 2};
  RaceEventInfo::Instance().CurrentEvent = &event;
  using enum eRaceEventKind;
  for (const auto& [kind, name] : {std::pair{RegulationRace, "TEXT_RACE"},
                                   {Challenge, "Challenge"},
                                   {CrewBattle, "CrewBoss3"},
                                   {Ladder, "Ladder3"}}) {
    event.Kind = kind;
    EXPECT_EQ(Value(Parameters::Rname), name);
  }

  const auto you = std::make_shared<RaceResultsData>(
      RaceResultsData{.RaceTime = 12.3456789f, .Nought100Time = -1, .HadBoostNitrousAvailable = true});
  RaceResultsTracker::SetYou(you);
  // Times keep seven significant digits. The opponent's results are missing: his time reads "0.0",
  // and the difference stays empty.
  for (const auto& [parameter, text] : {std::pair{Parameters::PFin, "12.34568"},
                                        {Parameters::P0to100, "-1"},
                                        {Parameters::OpFin, "0.0"},
                                        {Parameters::PPDelta, ""},
                                        {Parameters::Pntrs, "0"},
                                        {Parameters::PResult, "lose"},
                                        {Parameters::Rlength, ".25"}})
    EXPECT_EQ(Value(parameter), text) << EnumName(parameter);
  // The tracker shares this object, so the change counts without another SetYou(). Nitrous that
  // was available gives "0" while unused and "2" once used.
  you->UsedNitrous = true;
  EXPECT_EQ(Value(Parameters::Pntrs), "2");
}
