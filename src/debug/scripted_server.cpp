/*
 * Answers the game's web requests inside the process, from seasons, rankings and races that it
 * makes up. The constructor puts Receive in place of the web transport. Receive reads a request
 * into a Call, notes it in mCalls and passes it to Answer, which takes an override if there is one
 * and UsualReply otherwise. The replies share RP, Rank, Leaderboards and Standings, so a result
 * that is sent in shows in later rankings. Opponents' runs come from the real car physics:
 * RecordRun drives them, DrivenBy puts other players' names on them and TimeOf drives a recorded
 * one again.
 */
#include "debug/scripted_server.h"

#include <algorithm>
#include <climits>

#include "cars/car_database.h"
#include "cars/car_physics_setup_creator.h"
#include "cars/car_rules.h"
#include "cars/physics/car_physics.h"
#include "cars/trials/network_replay.h"
#include "debug/signed_answer.h"
#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "net/race_server.h"
#include "net/web_client.h"

namespace {

using Fault = ScriptedServer::Fault;

// The half hour on top, 433800 seconds in all, keeps the time left at five whole days for a while
// after a season starts.
constexpr int kFiveDays = 5 * 24 * 3600 + 1800, kStepsOnGrid = 200;
constexpr const char* kNames[] = {"NightOwl",     "Redline Rita", "TurboTom",     "Mika_R",    "Ghostshift",
                                  "Señor Nitro",  "ApexAnna",     "Big Block Bo", "LunaDrift", "Kaz 86",
                                  "Slipstream",   "Jo Burnout",   "Clutch Cleo",  "V8 Viktor", "Neon Nadia",
                                  "Quarter King", "Zoë Zero"};

// Starts over after the 17 names, so 17 gives the same as 0. The same number gives the same name
// in matches, peers and the top ten.
const char* NameNumber(int number) {
  return kNames[static_cast<size_t>(number) % std::size(kNames)];
}

JsonDict With(std::initializer_list<std::pair<const char*, JsonValue>> members) {
  JsonDict object;
  for (const auto& [key, value] : members) object.Set(key, value);
  return object;
}

template <class Items, class Write>
JsonList ListOf(const Items& items, Write write) {
  JsonList list;
  for (const auto& item : items) list.Add(write(item));
  return list;
}

// For numbers that travel as text. What does not parse counts as 0.
float Number(const JsonDict& fields, const std::string& key) {
  return ParseFloat(fields.GetString(key)).value_or(0);
}

ScriptedServer::Call ReadCall(const WebRequest& request) {
  // The last part of the URL names the call: one that ends in /ziz_utc is ziz_utc.
  ScriptedServer::Call call{Split(request.Url, "/", true).back(), {}};
  if (request.Form.empty() || request.Form.back().first != "param") {
    for (const auto& [name, value] : request.Form) call.Fields.Set(name, value);
    return call;
  }
  BasePlatform& platform = BasePlatform::ActivePlatform();
  JsonList names;
  // In this form the fields are matched by position, not by their own names. The last one, param,
  // holds a list of names once FX has been applied: its first name belongs to the first field's
  // value, its second to the second. It has to hold strings, and no more of them than there are
  // fields before param.
  names.Read(platform.FX(request.Form.back().second));
  for (size_t i = 0; i < names.Values().size(); ++i)
    call.Fields.Set(*names.Values()[i].As<std::string>(), platform.FX(request.Form[i].second));
  return call;
}

// Rebuilds the value from the inside out, so that the damage reaches nested objects and lists as
// well. Objects keep their keys under every fault; a list turns into an empty object where the
// kinds are to be wrong.
JsonValue Damaged(const JsonValue& value, Fault fault) {
  if (const JsonDictPtr* object = value.As<JsonDictPtr>()) {
    JsonDict damaged;
    for (const auto& [key, member] : (*object)->Keys()) damaged.Set(key, Damaged(member, fault));
    return damaged;
  }
  if (const JsonListPtr* list = value.As<JsonListPtr>()) {
    if (fault == Fault::WrongKinds) return JsonDict();
    const int most = fault == Fault::EmptyLists ? 0 : fault == Fault::ShortLists ? 1 : INT_MAX;
    JsonList damaged;
    for (const JsonValue& element : (*list)->Values())
      if (damaged.Count() < most) damaged.Add(Damaged(element, fault));
    return damaged;
  }
  // Numbers become text, and whatever else is left becomes a number. The faults after this touch
  // numbers alone, and CutShort changes nothing here, since Damage halves the finished text.
  if (fault == Fault::WrongKinds) return value.IsNumber() ? JsonValue("seven") : JsonValue(7);
  if (!value.IsNumber()) return value;
  return fault == Fault::TooLarge   ? JsonValue(INT_MAX)
         : fault == Fault::Negative ? JsonValue(INT_MIN)
                                    : value;
}

// A car as the race sets up an opponent's.
struct CarOnStrip {
  explicit CarOnStrip(const PlayerInfo& card) : Creator(*CarDatabase::Instance().GetCar(card.CarDBKey), Car) {
    CarUpgradeSetup setup{.CarDBKey = card.CarDBKey,
                          .UpgradeStatus = card.CarUpgradeStatus,
                          .EngineConsumableActive = card.ConsumableEngine == 1,
                          .TyreConsumableActive = card.ConsumableTyre == 1,
                          .NitrousConsumableActive = card.ConsumableN2O == 1};
    // The order from here on matters: consumables go into the setup before the physics are built
    // from it, upgrades go on top of that, and the performance index is worked out last, from the
    // upgraded car. RecordRun copies that index to the card.
    setup.SetupConsumableParams(Creator.carInfo, card.PPIndex);
    Creator.InitialiseCarPhysics(setup, CarRules::Current().CarGearLightData);
    Creator.ApplyCarUpgrades(setup);
    Creator.CalculatePerformanceIndex(CarRules::Current().CarPPData, false);
    Car.ResetPhysics();
  }

  // The driver says what is pressed in each step: on the grid, and then in the race.
  template <class OnGrid, class InRace>
  float Drive(NetworkReplay& replay, OnGrid onGrid, InRace inRace) {
    // The driver comes first, as it notes or reads the frame that this step belongs to.
    // FixedUpdate comes last and moves physicsFrameIndex on, which both loops rely on to end.
    const auto step = [&](auto driver) {
      driver(Car.DriverInputs);
      Car.RunCarPhysics();
      replay.FixedUpdate();
    };
    for (replay.Start(); replay.physicsFrameIndex < kStepsOnGrid;) step(onGrid);
    Car.RaceStartedEventHandler();
    replay.SetPhase(eReplayPhase::RACE_PHASE);
    while (Car.SpeedMileStoneTimer.QuarterMileTime() <= 0 && replay.physicsFrameIndex < 5000) step(inRace);
    // Still 0 or less if the car has not covered the quarter mile when the frame limit of 5000
    // ends the loop.
    return Car.SpeedMileStoneTimer.QuarterMileTime();
  }

  // Has to be declared before Creator: members are built in the order of their declaration, and
  // Creator is handed this one.
  CarPhysics Car;
  CarPhysicsSetupCreator Creator;
};

// The same run, by the number-th of the server's other players.
PlayerReplay DrivenBy(const PlayerReplay& run, int number) {
  // The card is a copy and can be changed freely, while the recorded frames are shared with the
  // run that was passed in.
  const PlayerReplay replay{std::make_shared<PlayerInfo>(*run.playerInfo), run.replayData};
  PlayerInfo& card = *replay.playerInfo;
  card.VexaUserName = Format("user{0}", 9000 + number);
  card.DisplayName = NameNumber(number);
  card.PreferredVexaAvatarPic = 1 + number % 6;
  card.AppliedColourIndex = number % 4;
  // Points run from 400 to 2999, so the world rank stays positive and falls as they rise. Number
  // 10 gives 3770 % 2600 = 1170, hence 1570 points, rank 1630 and 62 races won.
  card.RankPoints = 400 + number * 377 % 2600;
  card.WorldRank = 3200 - card.RankPoints;
  card.TotalOnlineRacesWon = card.RankPoints / 25;
  card.TotalOnlineRacesLost = 9 + number * 7 % 40;
  // Between 8 and 30; money, play time and distance grow with it. Number 10 is at level 12 and has
  // 258000 in cash.
  card.Level = 8 + number * 5 % 23;
  card.TotalCash = card.Level * 21500;
  card.TotalGold = card.Level * 9;
  card.TotalPlayTime = card.Level * 47;
  card.TotalDistanceTravelled = static_cast<float>(card.Level) * 9200;
  card.QuarterMile = run.replayData->finishTime;
  card.CarsOwned = 1;
  card.Top10CarsDBKey = {card.CarDBKey};
  card.Top10CarsPPIndex = {card.PPIndex};
  return replay;
}

// Two others have raced the player's run of 16 seconds; the later one is named first.
JsonDict Challenges(int rp) {
  // Driven once for both challengers, who differ in their cards but not in their time.
  const PlayerReplay run = ScriptedServer::RecordRun("MiniCooperS", 2);
  const auto challenge = [&](int number) {
    return With({{"utc", 100 * number},
                 {"challenger_uid", 9000 + number},
                 {"replay_time", 16.0},
                 {"challenger_replay_time", run.replayData->finishTime},
                 {"rp_awarded", 20},
                 {"challenger_replay_data", DrivenBy(run, number).ToJson()},
                 {"match_id", Format("match{0}", number)}});
  };
  // The 40 points won match the two challenges at 20 each.
  return With({{"rp_season", rp},
               {"rp_won", 40},
               {"rp_lost", 15},
               {"challenges", ListOf(std::array{2, 1}, challenge)}});
}

JsonDict StoredRun() {
  const PlayerReplay run = DrivenBy(ScriptedServer::RecordRun("MiniCooperS", 2), 1);
  // The same player as DrivenBy's number 1, whose user name is user9001.
  return With({{"uid", 9001},
               {"replay_time", run.replayData->finishTime},
               {"replay_finish_speed", run.replayData->finishSpeed},
               {"replay_data", run.ToJson()}});
}

}  // namespace

// ---- Calls

ScriptedServer::ScriptedServer() {
  // One season runs and one waits behind it. StartNextSeason counts on the waiting one being last
  // in the list.
  AddSeason(true);
  AddSeason(false);
  // The transport holds on to this object, so it has to stay at its address until the destructor
  // puts Refuse there.
  WebRequest::Transport = [this](WebRequest& request) { Receive(request); };
}

ScriptedServer::~ScriptedServer() {
  WebRequest::Transport = &WebRequest::Refuse;
}

void ScriptedServer::Receive(WebRequest& request) {
  // Noted before it is answered, so that Calls also tells of requests that are refused or held
  // back.
  mCalls.push_back(ReadCall(request));
  // Passes a copy. An answer can set off the next request, which would be added to mCalls and
  // could move the entry that a reference points to.
  Answer(request, Call(mCalls.back()));
}

void ScriptedServer::Answer(WebRequest& request, const Call& call) {
  const bool isSigned = call.Name.starts_with("ziz_") || call.Name.starts_with("acc_");
  const auto scripted = mOverrides.find(call.Name);
  // Without an override, calls of other kinds are refused. A signed call that UsualReply does not
  // know gets an empty object instead.
  if (!isSigned && scripted == mOverrides.end()) return WebRequest::Refuse(request);
  const Reply reply =
      scripted != mOverrides.end() ? scripted->second(call) : Reply{.Content = UsualReply(call).ToString()};
  if (!reply.Comes)
    mHeld.emplace_back(request.shared_from_this(), call);
  else if (isSigned && reply.Status == 200)
    AnswerSigned(request, reply.Content, WebClient::GetSigningTypeForRequest(call.Name));
  else
    request.Answer(reply.Status, reply.Content);
}

void ScriptedServer::AnswerHeldCalls() {
  // The list is emptied before the first answer. A call whose override still holds it back goes
  // into the new list and waits for the next time, without disturbing this loop.
  for (const auto& [request, call] : std::exchange(mHeld, {})) Answer(*request, call);
}

std::vector<ScriptedServer::Call> ScriptedServer::Calls(const std::string& name) const {
  std::vector<Call> calls = mCalls;
  std::erase_if(calls, [&](const Call& call) { return call.Name != name; });
  return calls;
}

void ScriptedServer::Override(const std::string& call, std::function<Reply(const Call&)> answer) {
  mOverrides[call] = std::move(answer);
}

// Starts from the usual reply as it is when the call comes, not when the change was asked for. A
// second change or override for the same call replaces this one.
void ScriptedServer::Change(const std::string& call, std::function<void(JsonDict& reply)> change) {
  Override(call, [this, change](const Call& asked) {
    JsonDict reply = UsualReply(asked);
    change(reply);
    return Reply{.Content = reply.ToString()};
  });
}

void ScriptedServer::Damage(const std::string& call, Fault fault) {
  // These faults replace the reply altogether. The map is copied into the override, which outlives
  // this function.
  const std::map<Fault, Reply> whole = {{Fault::Empty, {}},
                                        {Fault::NoObject, {.Content = "[1,2]"}},
                                        {Fault::NoKeys, {.Content = "{}"}},
                                        {Fault::Refused, {.Status = 404}},
                                        {Fault::Broken, {.Status = 503}},
                                        {Fault::NeverComes, {.Comes = false}}};
  Override(call, [this, fault, whole](const Call& asked) {
    if (whole.contains(fault)) return whole.at(fault);
    // UsualReply runs all the same, so a damaged ziz_results still adds its points to RP. Under
    // the faults above it does not run, and RP stays as it was.
    const std::string text = Damaged(UsualReply(asked), fault).ToString();
    return Reply{.Content = fault == Fault::CutShort ? text.substr(0, text.size() / 2) : text};
  });
}

// ---- The usual replies

JsonDict ScriptedServer::UsualReply(const Call& call) {
  const auto& [name, fields] = call;
  if (name == "acc_connect_127")
    return With({{"username", Format("user{0}", kUserID)},
                 {"password", "for tests"},
                 {"mpt", "token"},
                 {"ziz_status_poll_freq", "600"},
                 {"ktm_v2", "1"}});
  if (name == "ziz_utc") return With({{"utc", DeviceClock::UtcNow().UnixSeconds()}});
  if (name == "ziz_status") return Seasons();
  if (name == "ziz_match_123") return Matches(fields);
  if (name == "ziz_results") return Results(fields);
  if (name == "ziz_challenges") return Challenges(RP);
  if (name == "ziz_make_challenge") return StoredRun();
  if (name == "ziz_past_leaderboard") return Rankings(RoundToInt(Number(fields, "leaderboard_id")), true);
  if (name != "ziz_active_leaderboards") return {};
  // The points do not go down here: with 300 on the server, a player who reports 450 raises them
  // to 450, and one who reports 200 or nothing readable leaves them at 300.
  RP = std::max(RP, RoundToInt(Number(fields, "rp_season")));
  return Rankings(CurrentLeaderboard(), fields.GetString("send_leaders") == "1");
}

JsonDict ScriptedServer::Seasons() const {
  const auto prize = [](const ZizLeaderboardPrizeData& data) {
    return With({{"prize_id", data.prize_id}, {"type", data.type}, {"requirement", data.requirement}});
  };
  const auto status = [&](const ZizLeaderboardStatusItem& item) {
    // The two flags go out as 0 or 1, not as true or false.
    return With({{"leaderboard_id", item.leaderboard_id},
                 {"event_id", item.event_id},
                 {"active", int{item.active}},
                 {"finished", int{item.finished}},
                 {"finishing_in", item.finishing_in},
                 {"prizes", ListOf(item.prizes, prize)}});
  };
  const auto standing = [](const ZizLeaderboardStanding& item) {
    return With({{"leaderboard_id", item.leaderboard_id},
                 {"percentile", item.percentile},
                 {"rp", item.rp},
                 {"rank", item.rank},
                 {"did_compete", item.did_compete},
                 {"prizes", ListOf(item.prizes, std::identity())}});
  };
  return With(
      {{"leaderboard_status", ListOf(Leaderboards, status)}, {"standings", ListOf(Standings, standing)}});
}

JsonDict ScriptedServer::Matches(const JsonDict& fields) {
  // The first match drives every car but the bosses at three upgrade levels and keeps the runs for
  // later calls. Cars without upgrades also change up earlier, at 0.75 of the gear's top speed,
  // which adds slow times to choose from.
  if (mRuns.empty())
    for (const CarInfo* car : CarDatabase::Instance().GetAllCars())
      for (const int level : {0, 2, 4})
        if (!car->Key.ends_with("Boss"))
          mRuns.push_back(RecordRun(car->Key, level, level == 0 ? 0.75f : 0.95f));

  // A copy, so that a run given out is struck off for this reply but is there again for the next.
  std::vector<PlayerReplay> runs = mRuns;
  JsonList players;
  for (int i = 0; i < RoundToInt(Number(fields, "num_replays")); ++i) {
    // For a time of 14 seconds, slow opponents are looked for around 15 and fast ones around 11.
    const float wanted = Number(fields, Format("replay_time_{0}", i)) + (Opponents == Slow   ? 1.0f
                                                                         : Opponents == Fast ? -3.0f
                                                                                             : 0);
    const auto miss = [&](const PlayerReplay& run) {
      const float late = run.replayData->finishTime - wanted;
      // A run on the wrong side of the wanted time counts a hundredfold: with slow opponents, one
      // that is 0.1 seconds too quick weighs as much as one 10 seconds too late. It is still taken
      // if nothing better is left.
      return std::abs(late) *
             ((Opponents == Slow && late < 0) || (Opponents == Fast && late > 0) ? 100.0f : 1.0f);
    };
    const auto nearest = std::ranges::min_element(runs, {}, miss);
    players.Add(With({{"replay_data", DrivenBy(*nearest, mMatches).ToJson()},
                      {"match_id", Format("match{0}", mMatches)}}));
    // Counts on across calls, so that names and match IDs change from one opponent to the next.
    ++mMatches;
    if (miss(*nearest) < 1.5f) runs.erase(nearest);  // where few are so slow or fast, they come again
  }
  JsonDict reply = Seasons();
  reply.Set("player_list", std::move(players));
  return reply;
}

JsonDict ScriptedServer::Results(const JsonDict& fields) {
  JsonList races;
  races.Read(fields.GetString("results"));
  int won = 0;
  for (int i = 0; i < races.Count(); ++i) {
    const JsonDict& race = *races.GetJsonDict(i);
    // A race with 20 points, a tier multiplier of 1.5 and a multiplier of 2 brings 60. This comes
    // before the test for a win, so the race that ends the streak is in the sum too.
    won += RoundToInt(race.GetFloat("triple_streak_rp") * race.GetFloat("tier_multiplier") *
                      Number(race, "multiplier"));
    if (Number(race, "replay_time") < Number(race, "challenger_replay_time")) continue;
    // The first race that is not won, a tie included, scales the whole sum and ends the count.
    // Sums of 60, 40 and 10 with a blogger of 0.5 leave 55. If all are won, blogger is not
    // applied.
    won = RoundToInt(static_cast<float>(won) * Number(fields, "blogger"));
    break;
  }
  // Comes before the rankings are put together, so that they show the new total.
  RP += won;
  JsonList rankings;
  rankings.Add(With({{"leaderboard_id", CurrentLeaderboard()},
                     {"rp", RP},
                     {"percentile", Percentile},
                     {"rp_needed_for_percentile_above", 40}}));
  JsonDict reply = Seasons();
  reply.Set("rp_season_delta", won);
  reply.Set("rankings", std::move(rankings));
  return reply;
}

JsonDict ScriptedServer::Rankings(int leaderboardID, bool withLeaders) const {
  // A finished season keeps the rank and points of its standing; any other board shows the current
  // ones.
  const auto past = std::ranges::find(Standings, leaderboardID, &ZizLeaderboardStanding::leaderboard_id);
  const int rank = past == Standings.end() ? Rank : past->rank, rp = past == Standings.end() ? RP : past->rp;
  JsonList peers, best, personal, leaders;
  // Starts no higher than first place: at rank 4 the peers begin at -3. The player, at 0, is left
  // out, and those ahead have 7 points more for each place.
  for (int delta = std::max(-10, 1 - rank); delta <= 10; ++delta)
    if (delta != 0)
      peers.Add(With({{"delta_rank", delta},
                      {"display_name", NameNumber(rank + delta)},
                      {"rp", std::max(0, rp - 7 * delta)}}));
  // At rank 4 the leader has 3 * 63 = 189 points more than the player, whose own place shows
  // exactly his points.
  for (int place = 1; place <= 10; ++place)
    best.Add(With({{"dname", place == rank ? "Me" : NameNumber(place)},
                   {"uid", place == rank ? kUserID : 9000 + place},
                   {"rp", std::max(0, rp + (rank - place) * 63)},
                   {"rank", place}}));
  personal.Add(With({{"leaderboard_id", leaderboardID},
                     {"rank", rank},
                     {"percentile", Percentile},
                     {"rp", rp},
                     {"peers", peers}}));
  leaders.Add(With({{"leaderboard_id", leaderboardID}, {"top_ten", best}}));
  JsonDict rankings = With({{"personal", personal}});
  if (withLeaders) rankings.Set("leaders", leaders);
  return With({{"rankings", rankings}});
}

// ---- Seasons

void ScriptedServer::AddSeason(bool isActive) {
  const int season = static_cast<int>(Leaderboards.size()) + 1;
  // IDs rise by one from kFirstLeaderboard, in step with the list; FinishSeason works out its
  // index from that. The prizes have to stay sorted by requirement for its search. The first
  // prize's ID differs by season: 202 in the second.
  Leaderboards.push_back({.leaderboard_id = kFirstLeaderboard + season - 1,
                          .finishing_in = isActive ? kFiveDays : -1,
                          .event_id = season,
                          .active = isActive,
                          .prizes = {{season * 100 + 2, "rank", 9},
                                     {13, "rank", 9},
                                     {12, "rank", 99},
                                     {3, "rank", 99},
                                     {11, "rank", 999},
                                     {2, "rank", 999},
                                     {1, "rank", 999999}}});
}

// Gives -1 when no season is running, as between FinishSeason and StartNextSeason.
int ScriptedServer::CurrentLeaderboard() const {
  const auto current = std::ranges::find(Leaderboards, true, &ZizLeaderboardStatusItem::active);
  return current == Leaderboards.end() ? -1 : current->leaderboard_id;
}

void ScriptedServer::FinishSeason(int rank) {
  ZizLeaderboardStatusItem& season =
      Leaderboards.at(static_cast<size_t>(CurrentLeaderboard() - kFirstLeaderboard));
  season.active = false;
  season.finished = true;
  season.finishing_in = 0;
  // The points move into the standing, and the next season starts from 0.
  ZizLeaderboardStanding standing{season.leaderboard_id, Percentile, std::exchange(RP, 0), rank, {}, 1};
  // Requirements count ranks from 0, hence the minus one: rank 10 falls in the band of 9, rank 11
  // in that of 99. A rank beyond the last band finds the end and gets no prize.
  const auto band =
      std::ranges::lower_bound(season.prizes, rank - 1, {}, &ZizLeaderboardPrizeData::requirement);
  // Takes the prizes of that one band and not those of the wider ones: rank 10 gets two, rank 11
  // the next two.
  for (auto prize = band; prize != season.prizes.end() && prize->requirement == band->requirement; ++prize)
    standing.prizes.push_back(prize->prize_id);
  Standings.push_back(standing);
}

void ScriptedServer::StartNextSeason() {
  // FinishSeason has to come first, or two seasons would be active and CurrentLeaderboard would go
  // on finding the older one.
  Leaderboards.back().active = true;
  Leaderboards.back().finishing_in = kFiveDays;
  // Keeps one season waiting until there are three; after that the list stops growing.
  if (Leaderboards.size() < 3) AddSeason(false);
}

// ---- Runs

// He blips the throttle early, and so starts from idle however long the countdown is.
PlayerReplay ScriptedServer::RecordRun(const std::string& car, int level, float changeUpAt) {
  NetworkReplay recorder("1.0");
  // Shares its data with the recorder, so the frames added during the drive end up in the run that
  // is returned.
  const PlayerReplay run{.replayData = recorder.ReplayData};
  PlayerInfo& card = *run.playerInfo;
  card.CarDBKey = car;
  card.DisplayName = NameNumber(0);
  card.CarUpgradeStatus.fill({0, level});
  // Reads the car and its upgrades from the card, so these have to be filled in before. Index and
  // tier go the other way, from the finished car back to the card.
  CarOnStrip strip(card);
  const CarPhysics& physics = strip.Car;
  card.PPIndex = strip.Creator.NewPerformanceIndex;
  card.CarTier = physics.CarTier;
  int lastChange = 0;
  const auto onGrid = [&](DriverInputs& inputs) {
    inputs = {.Throttle = recorder.physicsFrameIndex < 10 ? 1.0f : 0.0f};
    recorder.AddGridFrameData(inputs);
  };
  const auto inRace = [&](DriverInputs& inputs) {
    const int step = recorder.physicsFrameIndex;
    // At least 41 steps lie between two changes, which gives the speed limit of the new gear time
    // to apply.
    const bool isTime =
        step > lastChange + 40 && physics.SpeedMS > changeUpAt * physics.TheoreticalMaxSpeedForThisGear;
    // The first step of the race puts the car into gear, without waiting for the speed. Upgraded
    // cars fire the nitrous once, at step 200.
    inputs = {.Throttle = 1, .GearChangeUp = step == 0 || isTime, .Nitrous = level > 0 && step == 200};
    if (isTime) lastChange = step;
    recorder.AddRaceFrameData(inputs);
  };
  run.replayData->finishTime = strip.Drive(recorder, onGrid, inRace);
  run.replayData->finishSpeed = physics.SpeedMS;
  return run;
}

float ScriptedServer::TimeOf(const PlayerReplay& replay) {
  NetworkReplay player;
  player.ReplayData = replay.replayData;
  // Builds the car anew from the card and plays the recorded inputs to it. The result comes from
  // the physics, not from the finishTime in the replay, so the two can be compared.
  return CarOnStrip(*replay.playerInfo)
      .Drive(
          player, [&](DriverInputs& inputs) { player.FillCarInputsGrid(inputs); },
          [&](DriverInputs& inputs) {
            player.FillCarInputsRace(inputs);
            // Set after the frame has been read: gear changes and nitrous come from the recording,
            // while the throttle is held down as it was in RecordRun.
            inputs.Throttle = 1;
          });
}
