/*
 * Plays the crew story in the running game and checks which lines are spoken, what stands on the
 * stage and which screen comes next. The fixture stores a career that has beaten a given boss,
 * starts the game with it and lays a reader of stories over that game. A test then enters a scene
 * through a race event, through StoryToTell in the profile or by pushing a screen, and clicks on
 * from button to button. Helpers and expectations read the singletons of the running game, so
 * Begin has to come before them. The chatter tests at the end look at pop-ups instead of the
 * stage.
 */
#include <gmock/gmock.h>

#include <set>

#include "career/boost_nitrous.h"
#include "cars/car_database.h"
#include "economy/notification_manager.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/sound/sound.h"
#include "handover/race.h"
#include "handover/story.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "race/boss_events.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/states/chatter.h"
#include "race_scene/states/crew_chatter.h"
#include "screens/garage/scene_manager_garage.h"
#include "screens/home/credits_controller.h"
#include "screens/story/crew_leader_graphic.h"
#include "screens/story/crew_progression_setup.h"
#include "screens/story/crews/crew_container.h"
#include "screens/story/pre_crew_progression_screen.h"
#include "screens/story/states/crew_states.h"
#include "support/on_screen.h"
#include "support/played_garage.h"
#include "support/played_race.h"
#include "support/played_results.h"
#include "support/played_story.h"
#include "texts/localisation_manager.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals.h"
#include "widgets/bars/common_ui.h"

namespace {

using Lines = std::vector<std::string>;

const BaseCarTierEvents& EventsOf(int tier) {
  return *RaceEventDatabase::Instance().EventData()->GetTierEvents(static_cast<eCarTier>(tier));
}

// The four members, then the boss's three.
const RaceEventData& CrewRace(int tier, int place) {
  // Tier and place count from 0, while the chatter counts from 1: CrewRace(2, 6) is the third
  // boss's third race, whose line is GetBossPreRace(3, 3). A place beyond the group makes at()
  // throw instead of reading past the end.
  return EventsOf(tier).CrewBattleEvents.FirstGroup()->RaceEvents.at(static_cast<size_t>(place));
}

// Leaves the same note in the profile that a won race would be told from, then lets GoOn find it.
// No race is driven, so nothing is added to EventsCompleted here.
void TellAfter(const RaceEventData& event) {
  Player().Seen().StoryToTell = {StoryScene::RaceWon, event.EventID};
  CrewProgressionSetup::GoOn();
}

// The setup takes no argument and learns of the race from RaceEventInfo, which therefore has to be
// filled first. The result says whether there is a story to tell before this race.
bool TellBefore(const RaceEventData& event) {
  RaceEventInfo::Instance().PopulateFromRaceEvent(event);
  return CrewProgressionSetup::PreRaceSetupCrewProgressionScreen();
}

// Compares the name of the parent of the object that holds the piece, since the pictures hang one
// level below the thing that is counted. A thing with two pictures directly below it would count
// twice.
int CountOnStage(std::string_view name) {
  const std::vector pieces = CrewProgressionScreen::Instance()->Owner()->GetAllBelow<UiPiece>();
  return static_cast<int>(std::ranges::count_if(
      pieces, [&](UiPiece* piece) { return piece->Owner()->Parent()->Name() == name; }));
}

// Somebody who has just beaten the boss of a tier, at home.
class Story : public testing::Test {
 protected:
  // The career is played on until the final event of this boss is among the completed ones; the
  // count serves as the condition, so 0 means to go on. With beatenTier 0 the first boss is
  // beaten, with 4 the last.
  void Begin(int beatenTier = 0) {
    mComputer.StoreCareerUntil([=](PlayerProfile& player) {
      return std::ranges::count(player.EventsCompleted,
                                BossEvents::FinalBossEvents[static_cast<size_t>(beatenTier)]);
    });
    // The order matters: the career has to be stored before the game starts from it, and the story
    // works on the game that was just made.
    game.emplace(mComputer);
    story.emplace(*game);
    ASSERT_TRUE(game->ReachHome());
  }

  // PushScreen is given nothing but the screen's ID, so the tier has to be in the handover before
  // the screen comes up.
  void OfferRematch(int tier) {
    Handover::Story.TierForChallenge = static_cast<eCarTier>(tier);
    VexaScreenManager::Instance()->PushScreen(ScreenID::HighStakesChallenge);
  }

  // A picture at each of these buttons, from 1.
  void Read(const std::map<int, std::string>& pictures) {
    // Ends when no further button comes. Buttons without a picture are pressed all the same: with
    // pictures at 1 and 3, the second is just clicked away.
    for (int button = 1; story->WaitForButton(); ++button) {
      if (pictures.contains(button)) game->Picture(pictures.at(button));
      story->PressButton();
    }
  }

  // Members are destroyed in reverse order, so the story goes before the game that it refers to,
  // and the game before its computer.
  Computer mComputer;
  std::optional<PlayedGame> game;
  std::optional<PlayedStory> story;
};

// Tells of the same race twice, with a real win in between: the first time with the introduction,
// the second time without it.
TEST_F(Story, TheFirstCrewRaceIsIntroducedOnceAndAWinCrossesTheMemberOff) {
  Begin();
  // The stored career is already past the first boss. Clearing both flags makes him a newcomer
  // again, whatever the career has set.
  Player().Seen().CrewProgressionIntroductionPlayed = Player().Seen().AttemptedFirstCrewRace = false;
  ASSERT_TRUE(TellBefore(CrewRace(0, 0)));
  // A round lasts 4.5 seconds, 2.5 before the picture and 2 after it, so that the five pictures
  // are taken at the same point of their scenes.
  for (const char* picture : {"tour1", "tour2", "tour3", "tour4", "tour5"}) {
    game->Wait(2.5f);
    game->Picture(std::string("CrewProgression-") + picture);
    game->Wait(2);
  }
  ASSERT_TRUE(story->WaitForButton());
  game->Picture("CrewProgression-intro");
  // The two flags change at different moments: the introduction counts as played by the time its
  // button shows, the race as attempted only once that button is pressed.
  EXPECT_TRUE(Player().Seen().CrewProgressionIntroductionPlayed);
  EXPECT_FALSE(Player().Seen().AttemptedFirstCrewRace);
  story->PressButton();
  EXPECT_TRUE(Player().Seen().AttemptedFirstCrewRace);

  ASSERT_TRUE(PlayedRace(*game).DriveToResult());
  ASSERT_TRUE(PlayedResults(*game).LeaveForFrontend());
  ASSERT_TRUE(story->WaitForButton());
  // One member is beaten, so one cross hangs on the board.
  EXPECT_EQ(CountOnStage("CrewCross(Clone)"), 1);
  game->Picture("CrewProgression-member");
  game->Press("Return");
  EXPECT_TRUE(game->Reach(ScreenID::Workshop));

  game->CloseNotices();
  ASSERT_TRUE(TellBefore(CrewRace(0, 0)));
  game->Wait(3);
  story->PressButton();
  // The parentheses make a list of two equal lines, one from before the race and one from now.
  // Neither the introduction nor the scene after the win, which was left with Return, adds a line.
  EXPECT_EQ(story->Heard, Lines(2, CrewChatter::GetCrewPreRace(1, 1)));
}

// A ladder race has no crew story: nothing is set up before it, and after it GoOn leaves the home
// screen on top of the stack.
TEST_F(Story, NothingIsToldOfOtherEvents) {
  Begin();
  const RaceEventData& ladder = EventsOf(0).LadderEvents.FirstGroup()->RaceEvents.front();
  EXPECT_FALSE(TellBefore(ladder));
  TellAfter(ladder);
  EXPECT_EQ(VexaScreenManager::Instance()->PeekScreen(), ScreenID::Home);
}

TEST_F(Story, TheAgentBriefsHimAndTheBossCollectsStrikes) {
  Begin();
  // Races 0 and 1 are places 4 and 5, the boss's first two. They leave one and two strikes on the
  // stage; what follows his third race is another scene, tested below.
  for (const int race : {0, 1}) {
    TellAfter(CrewRace(3, 4 + race));
    ASSERT_TRUE(story->WaitForButton());
    EXPECT_EQ(CountOnStage("BossStrike(Clone)"), race + 1);
    story->PressButton();
    ASSERT_TRUE(game->Reach(ScreenID::Home));
  }
  // The boss has spoken in the scenes above, and the comparison below wants the lines of this
  // briefing alone.
  story->Heard.clear();
  ASSERT_TRUE(TellBefore(CrewRace(2, 6)));
  // Three lines make three buttons: the agent has the first two, the boss the third.
  Read({{1, "CrewProgression-agent"}, {3, "CrewProgression-boss"}});
  EXPECT_EQ(story->Heard, (Lines{CrewChatter::GetAgentStory(3, 3, 'A'), CrewChatter::GetAgentStory(3, 3, 'B'),
                                 CrewChatter::GetBossPreRace(3, 3)}));
  // The last button leads straight into the race, without another screen to confirm.
  EXPECT_TRUE(PlayedRace(*game).WaitFor(RaceStateEnum::enter));
}

// Follows the way from the boss's last race through the new tier to the offer of a rematch, and
// tries the ways of leaving that offer before he really declines.
TEST_F(Story, ABeatenBossLeadsToTheNextTierAndToHisRematch) {
  Begin();
  constexpr int kADay = 24 * 3600;
  NotificationManager& reminders = NotificationManager::Active();
  // Planted by hand with a text that names the first leader, a day ahead so that it is still
  // waiting when the list is read below.
  reminders.Add(kADay, NotificationManager::ID_TRASHTALK, "In the words of an older version, Flint waits.",
                "", NotificationGroupType::TRASHTALK);
  TellAfter(CrewRace(0, 6));
  Read({{3, "CrewProgression-banter"}});
  EXPECT_EQ(story->Heard.size(), 4u);
  ASSERT_TRUE(game->Reach(ScreenID::TierUnlocked));
  // Late enough for the sound to have begun and early enough for it to be still playing; exactly
  // one may run.
  game->Wait(1.2f);
  EXPECT_EQ(Sound::CountPlaying("Misc/TierUnlock"), 1);
  game->Picture("TierUnlocked-flash");
  game->Wait(2);
  game->Picture("TierUnlocked");
  EXPECT_EQ(TextOf(LiveScreen(), "TierNumber"), "T2");
  // The reminder has to be written anew for the next tier: it names the second leader, and the
  // planted text is gone.
  EXPECT_THAT(reminders.GetScheduledNotificationDebugLog(),
              testing::AllOf(testing::HasSubstr(CrewChatter::GetLeaderName(2)),
                             testing::Not(testing::HasSubstr("Flint"))));

  game->Tap("ContinueButton");
  ASSERT_TRUE(game->Reach(ScreenID::HighStakesChallenge));
  game->Picture("HighStakesChallenge");
  // Twelve presses stand for somebody who clicks on without reading. They may leave a question
  // open, which is closed before the test goes on.
  for (int presses = 0; presses < 12; ++presses) game->Press("Return");
  EXPECT_FALSE(BoostNitrous::TierBossChallengeFinished(eCarTier::TIER_1))
      << "Enter alone neither stakes gold nor declines";
  while (game->CurrentScreen() == ScreenID::PopUp) game->Press("Escape");
  // Escape at the offer doesn't decline yet but asks first, and Escape at that question leads back
  // to the offer.
  game->Press("Escape");
  EXPECT_EQ(TextOf(LiveScreen(), "Body"),
            LocalisationManager::Translate("TEXT_HIGHSTAKES_CHALLENGE_DECLINE"));
  game->Press("Escape");
  ASSERT_TRUE(game->Reach(ScreenID::HighStakesChallenge));
  game->Tap("BlueButton");
  EXPECT_EQ(TextOf(LiveScreen(), "Body"),
            LocalisationManager::Translate("TEXT_HIGHSTAKES_CHALLENGE_ACCEPTED_NONITRO"))
      << "nothing is offered that can't be bought";
  game->Picture("HighStakesChallenge-sure");
  // He takes back his yes, so the offer is still open and can be declined for good in the next
  // step.
  game->Tap("BlackButton");
  ASSERT_TRUE(story->DeclineRematch());
  EXPECT_TRUE(game->Reach(ScreenID::Home));
  // Declining settles the challenge just as racing would, so the tier counts as finished.
  EXPECT_TRUE(BoostNitrous::TierBossChallengeFinished(eCarTier::TIER_1));
}

// The question that a button opens must not have its answer under the same spot, or a hasty player
// would settle the rematch without reading.
TEST_F(Story, WhoClicksOnInOnePlaceNeitherDeclinesNorStakesARematch) {
  Begin();
  OfferRematch(0);
  for (const char* button : {"BlackButton", "BlueButton"}) {
    ASSERT_TRUE(game->Reach(ScreenID::HighStakesChallenge)) << button;
    game->Tap(button);
    EXPECT_EQ(game->CurrentScreen(), ScreenID::PopUp) << button;
    // With the tap above this makes twelve clicks on one spot. Whatever they open and close, the
    // state has to stay at BEGIN, and the next round has to find the offer again.
    for (int clicks = 1; clicks < 12; ++clicks) game->TapAgain();
    EXPECT_EQ(Player().GetBossChallengeState(eCarTier::TIER_1), BossChallengeStateEnum::BEGIN) << button;
  }
}

// Tells of the last boss's defeat up to the final challenge, in which the leader of the first tier
// is the opponent.
TEST_F(Story, TheEndingTurnsTheFirstBossIntoTheLast) {
  Begin();
  TellAfter(CrewRace(4, 6));
  Read({{1, "CrewProgression-arrest"},
        {3, "CrewProgression-sentence"},
        {5, "CrewProgression-strip"},
        {10, "CrewProgression-farewell"},
        {13, "CrewProgression-doubt"},
        {17, "CrewProgression-visitor"},
        {19, "CrewProgression-ending"}});
  // The set drops repeated lines, so this counts 19 different ones, however often one of them is
  // heard.
  EXPECT_EQ(std::set(story->Heard.begin(), story->Heard.end()).size(), 19u);
  ASSERT_TRUE(game->Reach(ScreenID::HighStakesChallenge));
  EXPECT_EQ(TextOf(LiveScreen(), "Caption"), ToUpper(CrewChatter::GetLeaderName(1)));
  // The name on the screen isn't enough: the driver in the event's own data has to be the same
  // man.
  EXPECT_TRUE(EventsOf(4).WinACarEvent.AIDriver.starts_with("Flint/"));
  game->Picture("HighStakesChallenge-last");
}

// Declining the last rematch ends the career: the picture of the bosses comes first, then the
// rolling credits, then home.
TEST_F(Story, ThatIsOverEndsWithAllBossesOnOnePictureAndTheCredits) {
  Begin(4);
  OfferRematch(4);
  ASSERT_TRUE(story->DeclineRematch());
  ASSERT_TRUE(game->Reach(ScreenID::Credits));
  // Held from here to the end of the test, because the same button has to be gone during the
  // credits and back at home.
  const Ref shop = CommonUI::Instance()->NavBar()->ShopButton;
  EXPECT_FALSE(shop->Owner()->IsActive());
  game->Wait(3);
  game->Picture("Credits-five-stern");
  game->Wait(2.7f);
  game->Picture("Credits-five-flash");
  game->Wait(2);
  // Narrow, wide and then the usual 1280x720 again, so that the pictures further down are taken at
  // the normal size.
  for (const auto& [window, picture] : {std::pair{"resize 960x720", "Credits-five-narrow"},
                                        {"resize 1680x720", "Credits-five-wide"},
                                        {"resize 1280x720", "Credits-five"}}) {
    game->Play(window);
    game->Wait(0.5f);
    game->Picture(picture);
    const Ref kade = LiveScreen().FindBelow("Leader(Clone)");
    // The middle of the screen is 0 and its left edge lies at -0.5 of the width. Beyond -0.42 the
    // leader stands at least 8 percent of the width away from that edge.
    EXPECT_GT(kade->Position().x, ScreenSizeInUnits().x * -0.42f) << window;
  }
  game->Wait(5);
  // The pictures are 17 seconds apart, to catch the beginning, the middle and the end of the roll.
  for (const char* picture : {"Credits-begin", "Credits", "Credits-end"}) {
    game->Picture(picture);
    game->Wait(17);
  }
  game->Tap("BackButton");
  ASSERT_TRUE(game->Reach(ScreenID::Home));
  EXPECT_TRUE(shop->Owner()->IsActive());
}

TEST_F(Story, TheLastPictureKnowsWhoHasWonTheLastStakeAndIsTakenOnce) {
  Begin(4);
  // The open ending has to come first: the win is added to EventsCompleted in the second round and
  // stays there.
  for (const auto& [hasWon, headline] :
       {std::pair{false, "THE STRIP IS OPEN"}, {true, "YOU BEAT THEM ALL"}}) {
    if (hasWon) Player().EventsCompleted.push_back(BoostNitrous::GetChallengeRaceIDForTier(eCarTier::TIER_5));
    // Set anew in both rounds, since telling the story uses the note up. The last part of the test
    // relies on that: credits opened without a note show no headline.
    Player().Seen().StoryToTell = {StoryScene::LastPicture};
    CrewProgressionSetup::GoOn();
    ASSERT_TRUE(game->Reach(ScreenID::Credits));
    game->Wait(9);
    EXPECT_EQ(TextOf(LiveScreen(), "Headline"), headline);
    game->Picture(hasWon ? "Credits-five-beaten" : "Credits-five-open");
    // Return cuts the picture short, and a second later the credits have taken over.
    game->Press("Return");
    game->Wait(1);
    EXPECT_TRUE(LiveScreen().GetBelow<CreditsController>()->IsEnabled()) << "he has seen enough of it";
    game->Tap("BackButton");
    ASSERT_TRUE(game->Reach(ScreenID::Home));
  }
  VexaScreenManager::Instance()->PushScreen(ScreenID::Credits);  // as the options do
  ASSERT_TRUE(game->Reach(ScreenID::Credits));
  EXPECT_FALSE(LiveScreen().FindBelow("Headline"));
}

TEST_F(Story, TheRaceTeamIsIntroducedAndThePreviewPlaysScripts) {
  Begin();
  // Seven lines, after which he is home again; the picture is taken at the second button.
  PreCrewProgressionScreen::OnRaceTeamIntro();
  Read({{2, "CrewProgression-team"}});
  EXPECT_EQ(story->Heard.size(), 7u);
  ASSERT_TRUE(game->Reach(ScreenID::Home));

  VexaScreenManager::Instance()->PushScreen(ScreenID::PreCrewProgression);
  ASSERT_TRUE(game->Reach(ScreenID::PreCrewProgression));
  game->Picture("PreCrewProgression");
  // The preview's buttons count from 1, so C2 and M4 give the line for crew 2, member 4. When the
  // script is over the preview is back, and another can be chosen below.
  for (const char* button : {"C2", "M4", "OnCrewMemberDefeated"}) game->Tap(button);
  ASSERT_TRUE(story->ReadToTheEnd());
  EXPECT_EQ(story->Heard.back(), CrewChatter::GetCrewWonRace(2, 4));

  game->Tap("C1");
  game->Tap("M1");
  game->Tap("OnRaceAgainstLeader");
  ASSERT_TRUE(story->WaitForButton());
  game->Picture("CrewProgression-board");
}

// The window shrinks in the middle of a scene, when the figures have already taken their places.
TEST_F(Story, KeepsToAWindowThatIsMadeNarrower) {
  Begin();
  TellAfter(CrewRace(0, 0));
  ASSERT_TRUE(story->WaitForButton());
  game->Play("resize 960x720");
  game->Step(2);
  const Ref flint = BaseCrewState::GetLeader(0);
  // GetPosition is asked after the change, so the leader is compared with the place that belongs
  // to the new width, not with the one he came in at.
  EXPECT_NEAR(flint->Owner()->Position().x, BaseCrewState::GetPosition(BaseCrewState::RIGHT, *flint).x,
              0.02f);
  const Ref badge = CrewProgressionScreen::Instance()->Crew(0)->Logo;
  // The badge keeps to the left edge of the window, which is half the width from the middle.
  EXPECT_NEAR(badge->WorldBounds().Min.x, -ScreenSizeInUnits().x / 2, 0.1f);
}

// A story that breaks must still lead where its StoryEnd says, or the player would be stuck on an
// empty stage.
TEST_F(Story, WhatIsMissingOrFailsNeverHoldsThePlayer) {
  Begin();
  // The game reports the missing picture as an error, which has to be announced beforehand. The
  // same goes for the failing scripts further down.
  game->ExpectError("failed to load \"StoryGraphics/StoryGraphic_Nothing\"");
  CrewProgressionSetup::Tell(
      [](CrewProgressionScreen& screen) {
        const Portrait nobody = screen.CustomLeaderGraphic("Nothing", "");
        // Both states of this step ask for a graphic that doesn't exist. The step has to finish
        // nevertheless, which the line spoken after it proves.
        screen.AddStep({CrewStateShowStoryGraphic("Nothing"), CrewStateSwapLeaderGraphic(nobody, "Nothing")});
        screen.AddStep({CrewStateTalk(nobody, BaseCrewState::RIGHT, "Still here")});
        screen.AddStep({CrewStateDismissScreen()});
        screen.OnSetup();
      },
      StoryEnd::Back);
  ASSERT_TRUE(story->ReadToTheEnd());
  EXPECT_EQ(story->Heard, Lines{"Still here"});

  game->ExpectError("The story");
  // The two scripts fail at different points: this one throws before it has added a step, the
  // other one sets up a step with no leader to work on.
  const auto cantStart = [](CrewProgressionScreen&) { throw std::runtime_error("no script"); };
  const auto breaksOff = [](CrewProgressionScreen& screen) {
    screen.AddStep({CrewStateLeaderGrayOut(nullptr)});
    screen.OnSetup();
  };
  // Three ends with two scripts each make six failures. The plus signs turn the lambdas, which
  // capture nothing, into plain function pointers, so that both have one type and fit in one list.
  for (const auto& [end, screen] : {std::pair{StoryEnd::Back, ScreenID::Home},
                                    {StoryEnd::TierUnlocked, ScreenID::TierUnlocked},
                                    {StoryEnd::FinalChallenge, ScreenID::HighStakesChallenge}})
    for (void (*script)(CrewProgressionScreen&) : {+cantStart, +breaksOff}) {
      CrewProgressionSetup::Tell(script, end);
      EXPECT_TRUE(game->Reach(screen, 5));
      // Back to the same start, so that the next failure can't profit from a screen that the last
      // one has reached.
      VexaScreenManager::Instance()->PopToScreen(ScreenID::Home);
      ASSERT_TRUE(game->Reach(ScreenID::Home));
    }
  // This end leads to a race instead of a screen, so it stands apart from the loop and needs an
  // event to be filled in first.
  RaceEventInfo::Instance().PopulateFromRaceEvent(CrewRace(0, 1));
  CrewProgressionSetup::Tell(cantStart, StoryEnd::Race);
  EXPECT_TRUE(PlayedRace(*game).WaitFor(RaceStateEnum::enter));
}

TEST_F(Story, ThatAnotherScreenHasInterruptedStillLeadsToItsEnd) {
  Begin();
  TellAfter(CrewRace(0, 6));
  ASSERT_TRUE(story->WaitForButton());
  // Pushed over the scene while it waits for a click. Leaving the shop has to bring the new tier,
  // not a story that hangs halfway.
  VexaScreenManager::Instance()->PushScreen(ScreenID::ShopOverview);
  ASSERT_TRUE(game->Reach(ScreenID::ShopOverview));
  game->Press("Escape");
  EXPECT_TRUE(game->Reach(ScreenID::TierUnlocked));
}

TEST_F(Story, ALostRematchCostsTheStakeOnceAndNeverMoreThanHeHas) {
  Begin();
  const int stake = BoostNitrous::GetGoldPunishmentFromTierBossRace(eCarTier::TIER_1);
  // Leaves him the stake and 2 more. With 100 gold and a stake of 30 he spends 68 and keeps 32;
  // the first loss takes 30 of them, the second just the last 2.
  Player().SpendGold(Player().GetCurrentGold() - stake - 2);
  for (const int left : {2, 0}) {
    BoostNitrous::DoRaceReward(false);
    CrewProgressionSetup::GoOn();
    game->Wait(0.5f);
    // A detour through the shop shows the result screen a second time, which must not cost the
    // stake again.
    game->Tap("ShopButton");
    ASSERT_TRUE(game->Reach(ScreenID::ShopOverview));
    game->Press("Escape");
    game->Wait(0.5f);
    EXPECT_EQ(Player().GetCurrentGold(), left);
    game->Picture("HighStakesFinished-lost");
    game->Tap("BlueButton");
    ASSERT_TRUE(game->Reach(ScreenID::Home));
  }
}

// The parameter is the tier, from 0 to 4, as Begin and OfferRematch take it.
class Rematch : public Story, public testing::WithParamInterface<int> {};

// There is no workshop between the boss's last race and this one.
TEST_P(Rematch, IsWonWithoutSuperNitrousInTheCarThatBeatTheBoss) {
  Begin(GetParam());
  ASSERT_FALSE(BoostNitrous::HaveBoostNitrous());
  OfferRematch(GetParam());
  ASSERT_TRUE(story->AcceptRematch());
  ASSERT_TRUE(PlayedRace(*game).DriveToResult());
  // Reaching the result isn't enough, he has to win. If he doesn't, both times are printed to show
  // how close it was.
  ASSERT_TRUE(RaceResultsTracker::You()->IsWinner)
      << RaceResultsTracker::You()->RaceTime << " against " << RaceResultsTracker::Them->RaceTime;
  const std::string& car = EventsOf(GetParam()).WinACarEvent.AICar;
  // Taken while the opponent's car is still there, for the comparison in the workshop at the end
  // of the test.
  const Colour paint =
      CompetitorManager::Instance()->OtherCompetitor()->CarVisuals->CurrentBaseColorPrimary();
  ASSERT_TRUE(PlayedResults(*game).Skip());
  game->Picture("RaceRewards-rematch");
  EXPECT_EQ(TextOf(LiveScreen(), "TotalAddedText"), CarDatabase::Instance().GetCarShortName(car));
  ASSERT_TRUE(PlayedResults(*game).LeaveForFrontend());
  ASSERT_EQ(VexaScreenManager::Instance()->PeekScreen(), ScreenID::HighStakesFinished);
  game->Wait(1);
  game->Picture("HighStakesFinished");
  game->Tap("BlueButton");
  EXPECT_TRUE(Player().IsCarOwned(car));
  // After the last tier comes one more story with the credits behind it; in the other tiers the
  // way to the workshop is free.
  if (GetParam() == 4) {
    EXPECT_TRUE(story->ReadToTheEnd());
    EXPECT_TRUE(game->Reach(ScreenID::Credits));
    game->Press("Escape");
  }
  ASSERT_TRUE(PlayedGarage(*game).ReachWorkshop());
  game->Picture("Workshop-boss-car");
  // He gets the very car he raced against, in the boss's colour and not in a stock one.
  EXPECT_EQ(SceneManagerGarage::Instance()->currentCarVisuals->CurrentBaseColorPrimary(), paint);
}
// Range leaves out its end, so this gives the tiers 0, 1, 2, 3 and 4.
INSTANTIATE_TEST_SUITE_P(Tiers, Rematch, testing::Range(0, 5));

// ---- Chatter

TEST_F(Story, TheOfficialHoldsTheRaceOnlyWhileHeIsSeen) {
  Begin();
  const RaceEventData& final = EventsOf(0).LadderEvents.FirstGroup()->RaceEvents.back();
  PlayedRace race(*game);
  race.Start(final);
  ASSERT_TRUE(race.WaitFor(RaceStateEnum::enter));
  ASSERT_TRUE(game->ReachPopUp(300));
  const Ref popUps = PopUpManager::Instance();
  EXPECT_EQ(popUps->GetCurrentPopUp()->BodyText, LadderChatter::GetPreRace(1, true));
  EXPECT_TRUE(Handover::Pause.isGamePaused);
  game->Picture("Chatter-official");
  game->Confirm();
  EXPECT_FALSE(Handover::Pause.isGamePaused);

  // Another pop-up now takes the place. The official still reports that he has something to say,
  // but the race must not pause for words that nobody can see or confirm.
  popUps->TryShowPopUp(PopUp::Named("Kit/Wide"), PopUpPriority::System);
  EXPECT_TRUE(Chatter::PreRace({}, &final));
  EXPECT_FALSE(Handover::Pause.isGamePaused);
}

TEST_F(Story, ALeaderTauntsOnlyALoserAndHisTauntsTakeTurns) {
  Begin();
  const Ref popUps = PopUpManager::Instance();
  // No taunt for a winner, and none for a race without an event.
  EXPECT_FALSE(Chatter::PostRace({}, &CrewRace(1, 0), true));
  EXPECT_FALSE(Chatter::PostRace({}, nullptr, false));
  // A member's race has five taunts and a boss's race three. If one came again before its turn,
  // the set would stay smaller than the number of losses.
  for (const auto& [place, taunts] : {std::pair{0, 5u}, {4, 3u}}) {
    std::set<std::string> heard;
    for (size_t loss = 0; loss < taunts; ++loss) {
      ASSERT_TRUE(Chatter::PostRace({}, &CrewRace(1, place), false));
      ASSERT_TRUE(game->ReachPopUp());
      heard.insert(popUps->GetCurrentPopUp()->BodyText);
      // CrewRace(1, ...) is the second tier, which the pop-up counts from 1.
      EXPECT_EQ(popUps->GetCurrentPopUp()->BossTier, 2);
      game->Picture("Chatter-leader");
      game->Confirm();
    }
    EXPECT_EQ(heard.size(), taunts);
  }
}

}  // namespace
