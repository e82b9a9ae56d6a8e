// What a profile's file holds, and what is made of one that is old, short or damaged.
#include <gmock/gmock.h>

#include "core/stored_record.h"
#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "profile/all_topics.h"
#include "profile/player_profile_data.h"
#include "profile/player_profile_mapper.h"
#include "profile/topics/online_record.h"
#include "profile/topics/player_seen.h"
#include "profile/topics/player_sharing.h"

using testing::ElementsAre;

namespace {

// Fills every field with a value that it doesn't have by itself.
void Fill(const FieldType& type, void* field, int& number) {
  // The counter is shared by reference through all the recursion and goes up for containers as
  // well as for plain values, so neighbouring fields get different numbers and a swap of two keys
  // shows. Starting from 0, the profile record itself takes 1, and an Int as its first field would
  // get 1000 + 2 = 1002.
  number++;
  switch (type.Kind) {
    // Flipping works whichever default the flag has; a fixed value would equal the default of some
    // flags.
    case FieldKind::Bool:
      *static_cast<bool*>(field) = !*static_cast<bool*>(field);
      break;
    case FieldKind::Int:
      *static_cast<int*>(field) = 1000 + number;
      break;
    // An eighth is exact in binary and needs three decimals, so it can pass through text and back
    // without rounding.
    case FieldKind::Float:
      *static_cast<float*>(field) = static_cast<float>(number) + 0.125f;
      break;
    // The quotes have to be escaped in JSON and the accented letter takes more than one byte in
    // UTF-8, so both are put to the test with each text.
    case FieldKind::Text:
      *static_cast<std::string*>(field) = "text \"" + std::to_string(number) + "\" é";
      break;
    // Enums are written through an int pointer, so this relies on stored enums having the size of
    // an int.
    case FieldKind::Enum:
      *static_cast<int*>(field) = 1;
      break;
    // The remainder keeps the seconds within 0 to 59: number 75 gives second 15.
    case FieldKind::Date:
      *static_cast<DateTime*>(field) = DateTime(2015, 2, 28, 23, 59, number % 60);
      break;
    case FieldKind::Colour:
      *static_cast<Colour*>(field) = {0.25f, 0.5f, 0.75f, 0.125f};
      break;
    case FieldKind::BoolList:
      *static_cast<std::vector<bool>*>(field) = {true, false};
      break;
    case FieldKind::List:
      // Emptying the list first drops the entries that a new profile starts with, so what is
      // filled below is freshly made. The loop then asks for the size again instead of counting to
      // two.
      type.Resize(field, 0);
      type.Resize(field, 2);
      for (size_t i = 0; i < type.Size(field); i++) Fill(type.Item(), type.At(field, i), number);
      break;
    case FieldKind::Record:
      // A record has no value of its own: each inner field is found by its place inside this one
      // and filled in the same way, to whatever depth.
      for (const FieldInfo& inner : type.Record().Fields()) Fill(*inner.Type, inner.In(field), number);
      break;
    default:
      // FAIL returns from the function it stands in, which is possible only because Fill returns
      // void. It ends this call alone; the callers go on with their next field.
      FAIL() << "a kind of field that profiles don't have";
  }
}

// The profile is written, read and written again, and the two texts are compared, so that no field
// needs a comparison of its own. A field that is read wrongly differs from its filled value and
// changes the second text.
TEST(StoredProfile, ComesBackWhole) {
  PlayerProfileData data;
  int number = 0;
  Fill(FieldTypeOf<PlayerProfileData>(), &data, number);
  // Topics are filled separately from the profile's own fields, going on with the same counter.
  // The decay strips the reference from the lambda's parameter, since the field type is looked up
  // by the plain type.
  data.ForEachTopic([&](auto& topic) { Fill(FieldTypeOf<std::decay_t<decltype(topic)>>(), &topic, number); });
  // Numbers above 1000 wouldn't come back: a fitted level is cut to 5 on reading, as the test of
  // damaged files shows. So levels within the range replace what Fill wrote.
  for (const CarGaragePtr& car : data.CarsOwned) car->UpgradeStatus.fill({.levelOwned = 4, .levelFitted = 3});
  // Achievements and scores also need values that the reader keeps. The test of damaged files
  // drops achievement 40 and leaderboard 14, so 39 and 13 sit right at the edge.
  data.PlayerAchievements = {{.achievement = 39, .status = AchievementData::unlocked}};
  data.PlayerScores = {{.score = 12'345, .leaderboard = 13, .status = ScoreData::posted}};
  const std::string json = PlayerProfileMapper::ToJson(data);
  const std::optional<PlayerProfileData> back = PlayerProfileMapper::FromJson(json);
  ASSERT_TRUE(back);
  EXPECT_EQ(PlayerProfileMapper::ToJson(*back), json);
  EXPECT_EQ(back->CarsOwned.at(1)->NumberPlate.TextColor, (Colour{0.25f, 0.5f, 0.75f, 0.125f}));
}

// Files out there have these keys. A new field's key comes here, too; none goes.
TEST(StoredProfile, KeepsItsKeys) {
  // The pieces of this literal are joined before the split, so each line but the last must end in
  // a space; otherwise its last key would fuse with the first of the next line.
  std::vector<std::string> keys = Split(
      "name new2 date prvr boqt boht tdtr tplt tgrt tosm casp caea goea gosp dbdt dbla dbir bnou ful1 "
      "ful2 ful3 ful4 ful5 bcs1 bcs2 bcs3 bcs4 bcs5 mumu somu sort dnot nint ian5 raen tutr mfer rawo "
      "mpro mfli ig01 ig02 ig03 ig04 ig05 ig06 ic01 ic02 ic03 ic04 ic05 ic06 is01 ntwe nfbp ect1 ect2 "
      "ect3 ect4 ect5 t1cs t2cs t3cs t4cs t5cs t1ms t2ms t3ms t4ms t5ms hlof hfot hsif hsig hsip mtrr "
      "sfmp fapz fapf iowe colo cplo cplt ggsc hbfc hvuc hvlc lbut lbft llft lics hsfp fcpi hbfu lang "
      "lply lpld uspl scdb plxp pllv plrp plrk plwr rsli nirg ntcc ulcc ct2f relf scnt pavt pcap mpcp "
      "caow evcm obco arqu playerAchievements playerScores fupi fart gfrl cums cpip hafc lsmd lsmc sifc "
      "sift eifc eift fifc fift fsra fbid tifc tift tcfc tcft ratb ratc ludn msmi hsnt btnq sscp trhi "
      "ltgq rclq nqrg nqnt morw morl crld molr mort mlrt cone conp conn cont conw cnes cnps cnns cnts "
      "cnws care carp carn cart carw cnre cnrp cnrn cnrt cnrw cnem cnpm cnnm cntm cnwm abca duwt lrru "
      "lsru bmws bmsb tmsc tmsl sumr smb2 sms2 smg2 mscs mtvr mcmt mtsp mtms mtmu mtis mtig mtls mtlg "
      "mtfp mtnc mtmr mtfc mtps mtrb mtrd mttt mtrt mrps mtrp mcuc mmuc mcsl sgsp sgdp sgcp sgfu tgrr "
      "sgrr mgrr lgrr hgrr tcrr scrr mcrr lcrr hcrr sgfp sgft wmid wmco kool hcml lpli pcli lpei ftic "
      "spza ints fcpd sopd rmpd tncr llav spbe nrad acad psad csad snp1 snp2 snp3 snp4 snp5 ugas fgas "
      "lgas ngas tgas ufet ufes ufcm ufrp ufrt wtrc stvs bopd csop vexa2 hslm2024 al2024 lrmo trrp srrp "
      "mrrp lrrp hrrp nptr nnmr ntcr mtlw fcok fcoc fcol fcog wclk pcdn pcds pcdl pcdm auad adad stot",
      " ");
  std::vector<std::string> written;
  JsonDict dict;
  // A default profile is enough, because keys are written even where the value is a default. Only
  // the outermost keys are compared here.
  dict.Read(PlayerProfileMapper::ToJson({}));
  for (const auto& entry : dict.Keys()) written.push_back(entry.Key);
  // set_difference needs both ranges sorted. It also counts repeats, so a key listed twice but
  // written once would turn up as lost.
  std::ranges::sort(keys);
  std::ranges::sort(written);
  std::vector<std::string> lost, added;
  std::ranges::set_difference(keys, written, std::back_inserter(lost));
  std::ranges::set_difference(written, keys, std::back_inserter(added));
  EXPECT_THAT(lost, ElementsAre()) << "stored files have these, and nobody would read them";
  EXPECT_THAT(added, ElementsAre()) << "new: add them to the list above";
}

// This text is written by hand, not by the mapper, so a change made to reading and writing alike
// can't slip through. Dates are month first: 12/25/2014 is the 25th of December.
TEST(StoredProfile, ReadsEachKindOfValue) {
  const auto data = PlayerProfileMapper::FromJson(
      R"({"name":"ann7","new2":true,"date":"12/25/2014 18:30:05","caea":500,"boqt":12.346,
          "sort":"TierDecending","ful3":2,"ect5":4,"bcs2":"FINISHED","snp1":true,"t4cs":"FordGT",
          "conp":"01/02/2015 03:04:05","cnrw":7,
          "caow":[{"crdb":"FordGT","upst":[{"lvlo":1,"lvlf":0},{},{},{"lvlo":3,"lvlf":2}],"ctie":"TIER_3",
                   "nupl":{"txt":"VEXA","tc":[1.000,0.000,0.000,1.000]}}],
          "arqu":[{"arvt":"Upgrade","cari":"FordGT","upgt":"TYRES","duet":"12/26/2014 00:00:00"}],
          "mpcp":[{"wodb":"BMW1MCoupe","ppwo":[0,1,1],"npto":10}],"spza":[{"spld":3,"sppd":4}]})");
  ASSERT_TRUE(data);
  EXPECT_EQ(data->LastSaveDate, DateTime(2014, 12, 25, 18, 30, 5));
  EXPECT_EQ(data->CashEarned, 500);
  EXPECT_FLOAT_EQ(data->BestOverallQuarterMileTime, 12.346f);
  EXPECT_EQ(data->OptionGarageSortOrder, GarageSortOrder::TierDecending);
  // Numbered keys start at 1 and the lists at 0, so ful3 lands at index 2, and ect5 below at index
  // 4.
  EXPECT_THAT(data->FreeUpgrades, ElementsAre(0, 0, 2, 0, 0));
  EXPECT_THAT(data->EventsCompletedInTier, ElementsAre(0, 0, 0, 0, 4));
  EXPECT_EQ(data->BossChallengeState[1], BossChallengeStateEnum::FINISHED);
  EXPECT_TRUE(data->SuperNitrousPurchased[4]);  // its keys count down
  EXPECT_EQ(data->CarSpecificEventTarget[3], "FordGT");
  EXPECT_EQ(data->Consumables[static_cast<size_t>(eCarConsumables::PRAgent)].Expires,
            DateTime(2015, 1, 2, 3, 4, 5));
  EXPECT_EQ(data->Consumables[static_cast<size_t>(eCarConsumables::WholeTeam)].RacesLeft, 7);
  const CarGarageInstance& car = *data->CarsOwned.at(0);
  // Upgrades are matched by position: the two empty objects hold places 1 and 2, which puts the
  // fitted level 2 at the fourth place, nitrous.
  EXPECT_EQ(car.StatusOf(eUpgradeType::NITROUS).levelFitted, 2);
  EXPECT_EQ(car.CurrentTier, eCarTier::TIER_3);
  EXPECT_EQ(car.NumberPlate.Text, "VEXA");
  EXPECT_EQ(data->ArrivalQueue.at(0).upgradeType, eUpgradeType::TYRES);
  // The file has the pieces 0, 1 and 1; a repeated piece counts once.
  EXPECT_THAT(data->CarsWonInMultiplayer.at(0).PiecesWon, ElementsAre(0, 1));
  EXPECT_EQ(data->SeasonPrizesAwarded.at(0).PrizeID, 4);
}

TEST(StoredProfile, FillsInWhatAFileLacks) {
  // The clock has to be set before either profile is made, since both take dates from it.
  DeviceClock::Set(DateTime(2015, 6, 1));
  // Two sets of defaults are compared: what a missing key means in an existing file, and what a
  // new player starts with. They differ on purpose in the checks below, so one can't stand in for
  // the other.
  const PlayerProfileData data = *PlayerProfileMapper::FromJson("{}"), fresh;
  EXPECT_FALSE(data.NewProfile);
  EXPECT_EQ(data.ProductVersionLastSaved, "1.0.5");
  EXPECT_EQ(data.FuelPips, 10);
  EXPECT_EQ(data.PlayerLevel, 1);
  EXPECT_EQ(data.LastFuelAutoReplenishedTime, DateTime(2015, 6, 1));
  EXPECT_EQ(data.Sharing().BestTwitterNagTimeQtr, 0);
  EXPECT_EQ(fresh.Sharing().BestTwitterNagTimeQtr, 100);
  EXPECT_FALSE(data.UserStartedPlaying.IsSet());
  EXPECT_EQ(fresh.UserStartedPlaying, DateTime(2015, 6, 1));
  EXPECT_EQ(fresh.Seen().LastAgentNag, DateTime(2015, 5, 30, 12, 15));
  EXPECT_TRUE(data.Online().SeasonFirstTimeInCurrent);
  EXPECT_TRUE(data.PlayerAchievements.empty());
  EXPECT_EQ(fresh.PlayerAchievements.size(), 40u);
  EXPECT_EQ(fresh.PlayerScores.at(1).score, 3'600'000);
  EXPECT_TRUE(fresh.DifficultyNeedsReset);
  EXPECT_FALSE(data.DifficultyNeedsReset);
}

TEST(StoredProfile, LosesNoMoreThanTheBadEntry) {
  const auto data = PlayerProfileMapper::FromJson(
      R"({"caea":"500","gold":1,"casp":7,"fupi":-3,"sort":"Sideways","mumu":1,"date":"yesterday",
          "evcm":[3,"2",1,null,4.5],"trhi":["a",5,"b"],"obco":"none",
          "caow":[null,{"crdb":"FordGT","upst":[7,{"lvlo":2,"lvlf":2000}],"owlv":{}},"car"],
          "playerAchievements":[{"a":40,"s":1},{"a":3,"s":9},{"a":-1}],
          "playerScores":[{"sc":5,"c":14},{"sc":6,"c":2,"s":7}]})");
  ASSERT_TRUE(data);
  // A number in quotes is not taken as a number, and the unknown key after it is skipped without
  // stopping the keys that follow.
  EXPECT_EQ(data->CashEarned, 0);
  EXPECT_EQ(data->CashSpent, 7);
  // A negative count is raised to 0; it doesn't fall back to the 10 that a missing key gives.
  EXPECT_EQ(data->FuelPips, 0);
  EXPECT_EQ(data->OptionGarageSortOrder, GarageSortOrder::NameAscending);
  EXPECT_FALSE(data->OptionMusicMute);
  EXPECT_FALSE(data->LastSaveDate.IsSet());
  // Of the five entries just the whole numbers 3 and 1 are kept, and they come back in ascending
  // order.
  EXPECT_THAT(data->EventsCompleted, ElementsAre(1, 3));
  EXPECT_THAT(data->TransactionHistory, ElementsAre("a", "b"));
  ASSERT_EQ(data->CarsOwned.size(), 1u);
  EXPECT_EQ(data->CarsOwned[0]->UpgradeStatus[1].levelOwned, 2);   // each kind of upgrade keeps its place
  EXPECT_EQ(data->CarsOwned[0]->UpgradeStatus[1].levelFitted, 5);  // a car has no part beyond
  // Achievement 3 is the one that stays: 40 and -1 lie outside the range, while an unknown status
  // costs only the status, which falls back to locked.
  ASSERT_EQ(data->PlayerAchievements.size(), 1u);
  EXPECT_EQ(data->PlayerAchievements[0].status, AchievementData::locked);
  ASSERT_EQ(data->PlayerScores.size(), 1u);
  EXPECT_EQ(data->PlayerScores[0].score, 6);
  // The outermost value must be a complete object, and trailing space is allowed. The text is
  // turned into a std::string because == on two char pointers would compare addresses.
  for (const char* text : {"", "[1]", "7", "{\"caea\":", "{} "})
    EXPECT_EQ(PlayerProfileMapper::FromJson(text).has_value(), std::string(text) == "{} ") << text;
}

}  // namespace
