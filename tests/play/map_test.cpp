// The map of the career, as a player meets it.
#include "career/feature_car_controller.h"
#include "career/feature_car_database.h"
#include "career/race_event_query.h"
#include "core/date_time_utils.h"
#include "core/scene/scene_object_helper.h"
#include "core/wait_clock.h"
#include "data/currency_database.h"
#include "economy/fuel_manager.h"
#include "economy/special_offers_database.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/world.h"
#include "handover/game_systems.h"
#include "profile/player_profile.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "screens/map/feature_cup_pop_ups.h"
#include "screens/map/map_screen_cache.h"
#include "screens/map/map_title_graphic.h"
#include "screens/map/pins/map_pin_selected.h"
#include "support/on_screen.h"
#include "support/played_map.h"
#include "support/played_objectives.h"
#include "support/played_race.h"
#include "support/played_results.h"
#include "ui/cameras/gui_camera.h"
#include "ui/popups/bubble_manager.h"
#include "ui/popups/bubble_message.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/event_summary.h"

namespace {

using Kind = eRaceEventKind;
using Change = std::function<void(PlayerProfile&)>;
using enum eCarTier;

// Somebody with a car of this tier, who has opened the map.
struct OnTheMap {
  // The player is stored on the computer before the game starts from it. A constructor can't use
  // ASSERT_TRUE, so a map that doesn't open ends the test by an exception.
  explicit OnTheMap(eCarTier tier, const Change& change = {})
      : game(PlayedMap::StorePlayer(computer, tier, change)) {
    if (!map.Enter()) throw std::runtime_error("the map doesn't open");
  }
  // Selects the panel that is already shown, which makes the map choose its pins again after a
  // test has changed the profile or the offers.
  void ShowPanelAnew() {
    PlayedMap::Screen()->OnPanelSelected(CareerModeMapScreen::mapPaneSelected());
    game.Wait(0.5f);
  }

  // The order matters: the game is built from the computer and the map from the game.
  Computer computer;
  PlayedGame game;
  PlayedMap map{game};
};

int Fuel() {
  return FuelManager::Instance().GetFuel();
}
// Panels count from zero, so tier 2 is panel 1.
int Panel() {
  return CareerModeMapScreen::mapPaneSelected();
}
// Needs a selected race. It returns the event itself and not a copy, so tests can compare
// addresses to see whether the selection is still the same.
const RaceEventData& Shown() {
  return *PlayedMap::Pane()->SelectedRaceEvent();
}
bool OffersRace() {
  return PlayedMap::Pane()->RaceButton->IsActive();
}
std::string Reason() {
  return PlayedMap::Pane()->RestrictionMessageBox()->GetTextSprite()->Text;
}
std::string OnPane(std::string_view name) {
  return TextOf(*PlayedMap::Pane()->Owner(), name);
}
// Compares the pins themselves, so another pin with a race of the same kind wouldn't pass.
bool IsMarked(Kind kind) {
  return PlayedMap::Screen()->PinSelected()->CurrentPin().Get() == PlayedMap::Pin(kind).Get();
}

// The middle of the race button in whole pixels, written as "x,y" for the scripts of Play(). It is
// worked out at each call, since the button moves with the window and the panel.
std::string PlaceOfRace() {
  const Vector2 place =
      GUICamera::Instance()->WorldToScreenSpace(PlayedMap::Pane()->RaceButton->Owner()->Position());
  return Format("{0},{1}", RoundToInt(place.x), RoundToInt(place.y));
}

// A feature with one race for this car, which ends in two days.
FeatureCarConfig& StartFeature(const std::string& car) {
  // Built in the live database, so callers have to show the panel anew before its pin appears.
  FeatureCarConfig& feature = FeatureCarDatabase::Instance().Data().FeatureCars.emplace_back();
  feature.Car = car;
  feature.StartDate = "01/01/2020";
  feature.EndDate =
      DateTimeUtils::GetStringFromUnixTimeStamp(DateTimeUtils::GetUnixTimeStampNow() + 2 * 24 * 3600);
  // An event that he has already completed unlocks the feature at once.
  feature.TutorialUnlockEventID = Player().EventsCompleted.front();
  feature.FeatureCarTierUnlock = 1;
  feature.EventOverTitleString = feature.EventOverBodyString = "TEXT_FCAR_EVENT_EXPIRED";
  // The race is a copy of the ladder's. It gets its own ID and name so that it isn't taken for the
  // ladder race.
  feature.RaceEvents = {*PlayedMap::Pin(Kind::Ladder)->EventData()};
  feature.RaceEvents[0].EventID = 70001;
  feature.RaceEvents[0].EventName = "TEXT_EVENT_FEATHERWEIGHTS";
  // Runs after all the fields are set, so that it works on the finished data.
  feature.PostProcess();
  // Marks the start and the tutorial as past, so that no introduction comes between the map and
  // the test.
  feature.GetProfileData().StartDateElapsed = feature.GetProfileData().SeenTutorial = true;
  // Without this the controller could go on answering from before the feature existed.
  FeatureCarController::InvalidateFeatureCarCache();
  return feature;
}

// Both arrive in one frame, whichever way he presses the button.
TEST(Map, WhoLeavesWhileHePressesRaceEitherRacesOrKeepsHisFuel) {
  Computer computer;
  PlayedMap::StorePlayer(computer, TIER_2);
  // Both orders are tried, by mouse and by key. In the second script Escape comes one frame after
  // the release, in the others there is no gap between the two inputs.
  for (const char* race : {"press {0}\n+2 release\nkey Escape", "press {0}\n+2 release\n+1 key Escape",
                           "key Return\nkey Escape", "key Escape\nkey Return"})
    computer.Run([=](PlayedGame& game) {
      PlayedMap map(game);
      ASSERT_TRUE(map.Enter() && map.Pick(Kind::RegulationRace));
      const int fuel = Fuel();
      game.Play(Format(race, PlaceOfRace()));
      game.Wait(4);
      // Either key may win, but the outcome must be whole: still in the frontend with the fuel
      // untouched, or away from it with the fuel spent. Fuel lost without a race fails, and so
      // does a race for nothing.
      EXPECT_EQ(SceneLoadManager::IsIn(SceneLoadManager::Scene::Frontend), Fuel() == fuel) << race;
    });
}

}  // namespace

// Goes from the pin into the race and back twice: once by loading the frontend, once by a full
// reload to the splash screen.
TEST(Map, APinAndEnterStartOneRaceAndTheMapOpensOnItsPinAgain) {
  OnTheMap at(TIER_2);
  EXPECT_EQ(Panel(), 1);
  EXPECT_TRUE(Shown().IsCrewBattle() && IsMarked(Kind::CrewBattle));
  at.game.Picture("CareerModeMap");
  ASSERT_TRUE(at.map.Pick(Kind::Ladder));
  EXPECT_TRUE(IsMarked(Kind::Ladder));
  EXPECT_EQ(OnPane("NameSpriteT"), "RACE 1 OF " + std::to_string(Shown().Group->NumOfEvents()));
  // Kept as a reference, because the race below has to run this very event.
  const RaceEventData& event = Shown();
  const int fuelLeft = Fuel() - CurrencyDatabase::FuelCostForEvent(&event);

  // The second Return must not charge or start anything again, and neither Escape nor the arrow
  // may lead away any more.
  for (const char* key : {"Return", "Return", "Escape"}) at.game.Press(key);
  at.game.Play("key RightArrow");
  ASSERT_TRUE(PlayedMap::Screen() && Panel() == 1) << "on the way into a race nothing else counts";
  at.game.Picture("CareerModeMap-start");
  PlayedRace race(at.game);
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::race));
  EXPECT_EQ(RaceEventInfo::Instance().CurrentEvent, &event);
  // The price has been taken once, in spite of two presses.
  EXPECT_EQ(Fuel(), fuelLeft);
  // The cached map is gone during the race, so the choice of the ladder has to survive elsewhere.
  EXPECT_FALSE(MapScreenCache::Map());

  SceneLoadManager::Instance().LoadScene(SceneLoadManager::Scene::Frontend);
  ASSERT_TRUE(race.ReachFrontend() && at.game.Reach(ScreenID::Workshop) && at.map.Enter());
  EXPECT_TRUE(Shown().IsLadderEvent() && IsMarked(Kind::Ladder));

  // The reload may replace the career's events, so the selection is checked by its kind and no
  // longer against the reference from above.
  GameSystems::KickBackToSafePlaceAndReload(KickbackReason::AssetDBChanged);
  ASSERT_TRUE(at.game.Reach(ScreenID::Splash) && at.map.Enter());
  EXPECT_TRUE(Shown().IsLadderEvent() && IsMarked(Kind::Ladder)) << "also when the career was read anew";
}

TEST(Map, ASlowDoubleClickOnTheWayThereStartsNoRace) {
  OnTheMap at(TIER_2);
  for (const char* second : {"key Return", "press {0}\n+6 release", "press {0}\n+30 release"}) {
    // Refreshing puts the map back to the moment of arrival. Half a second later a second click,
    // by key or by a short or long press, must still not start a race.
    VexaScreenManager::Instance()->RefreshTopScreen();
    at.game.Wait(0.5f);
    at.game.Play(Format(second, PlaceOfRace()));
    at.game.Wait(0.5f);
    EXPECT_FALSE(PlayedMap::Screen()->GoToRaceAnimating()) << second;
  }
  VexaScreenManager::Instance()->RefreshTopScreen();
  at.game.Wait(0.1f);
  // Choosing a pin himself lifts that delay: 0.1 seconds after the refresh he can already press
  // race.
  EXPECT_TRUE(at.map.Pick(Kind::RegulationRace)) << "whoever knows his way";
  EXPECT_TRUE(at.map.PressRace());
}

TEST(Map, GoesOnWithTheDailyBattlesAsLongAsThereAreAny) {
  OnTheMap at(TIER_2);
  ASSERT_TRUE(at.map.Pick(Kind::DailyBattle));
  // The map goes on with the kind of the last race, so this stands for a battle just driven.
  RaceEventInfo::Instance().CurrentEvent = &Shown();  // the last race
  // Each round uses up one of the day's three battles. With 2 and 1 left the daily pin stays
  // chosen, with 0 the crew battle takes over.
  for (int left = 2; left >= 0; --left) {
    Player().DoDailyBattle();
    at.ShowPanelAnew();
    const Kind next = left > 0 ? Kind::DailyBattle : Kind::CrewBattle;
    EXPECT_TRUE(Shown().Kind == next && IsMarked(next)) << left;
  }
}

TEST(Map, DoesNotGoOnWithADailyBattleThatHasMovedToTheNextDistrict) {
  // His first car belongs to another tier than the career has reached, so the map opens on panel
  // 0, where the daily battle is crossed out.
  OnTheMap at(TIER_2, [](PlayerProfile& player) {
    player.SetCurrentlySelectedCarDBKey(player.CarsOwned.front()->CarDBKey);
  });
  const Ref crossedOut = PlayedMap::Pin(Kind::DailyBattle);
  ASSERT_TRUE(Panel() == 0 && crossedOut->IsCompleted());
  RaceEventInfo::Instance().CurrentEvent = crossedOut->EventData();  // the last race
  // The last race was a daily battle, but its pin here is completed, so the map has to choose
  // another one.
  at.ShowPanelAnew();
  EXPECT_TRUE(!Shown().IsDailyBattle() && IsMarked(Shown().Kind)) << EnumName(Shown().Kind);
}

TEST(Map, ANewDayOpensTheDailyBattlesUnderHisEyes) {
  // Three battles use up the day, so the pin starts out completed.
  OnTheMap at(TIER_2, [](PlayerProfile& player) {
    for (int battle = 0; battle < 3; ++battle) player.DoDailyBattle();
  });
  ASSERT_TRUE(at.map.Pick(Kind::Ladder));
  ASSERT_TRUE(PlayedMap::Pin(Kind::DailyBattle)->IsCompleted());
  at.game.LeaveFor(24 * 3600);
  at.game.Wait(0.5f);
  EXPECT_FALSE(PlayedMap::Pin(Kind::DailyBattle)->IsCompleted());
  // The pin opens again without taking the selection from the ladder he had chosen.
  EXPECT_TRUE(Shown().IsLadderEvent() && IsMarked(Kind::Ladder));
}

TEST(Map, PromisesADailyPrizeThatIsPaidThoughTheComputerSleepsThroughTwoMidnights) {
  OnTheMap at(TIER_2, [](PlayerProfile& player) {
    // Three days in a row, the last of them yesterday by the game's own clock, keep the run alive
    // and double today's prize.
    player.DailyBattlesInARow = 3;
    player.DailyBattleLastEventDayOfYear = WaitClock::Now().AddDays(-1).DayOfYear();
  });
  ASSERT_TRUE(at.map.Pick(Kind::DailyBattle));
  const int promised = EventSummary::PrizeOf(Shown()).Cash;
  EXPECT_EQ(promised, 2 * Shown().RaceReward.GetCashReward());
  ASSERT_TRUE(at.map.PressRace());
  PlayedRace race(at.game);
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::race));
  // Read after the start, so the difference holds just what the finish pays. Other rewards may
  // come on top, hence "at least".
  const int cash = Player().GetCurrentCash();
  // Two midnights pass between the promise and the finish. Were the run judged at the finish, it
  // would be broken and the prize smaller.
  at.game.LeaveFor(48 * 3600);
  ASSERT_TRUE(race.DriveToResult());
  ASSERT_TRUE(RaceResultsTracker::You()->IsWinner);
  EXPECT_GE(Player().GetCurrentCash() - cash, promised);
  ASSERT_TRUE(PlayedResults(at.game).Skip());
  at.game.Picture("RaceRewards-after-midnights");
}

TEST(Map, AnOffersBonusStandsBesideThePrizeAndNotInIt) {
  OnTheMap at(TIER_2);
  ASSERT_TRUE(at.map.Pick(Kind::RegulationRace));
  const std::string prize = OnPane("CashValueSpriteT");
  // Replaces all offers by a single one whose dates enclose the present, so no other bonus can mix
  // in.
  SpecialOffersDatabase::Instance().Configuration.Offers = {{.Name = "now",
                                                             .Type = SpecialOffer::OfferType::RegRaceBonus,
                                                             .Amount = 50,
                                                             .StartDate = "01/01/2000",
                                                             .EndDate = "01/01/2037"}};
  at.ShowPanelAnew();
  ASSERT_TRUE(at.map.Pick(Kind::RegulationRace));
  at.game.Picture("CareerModeMap-bonus");
  // The bonus of 50 has its own place, so the text of the prize must stay the same as without the
  // offer.
  EXPECT_EQ(OnPane("CashValueSpriteT"), prize);

  const Ref title = World::FindAll<MapTitleGraphic>().front();
  title->Initialise("Tier 2", "", 5);  // who has reached every aim has none
  at.game.Picture("CareerModeMap-no-objective");
  EXPECT_FALSE(title->Owner()->Child("Left")->Get<Sprite>()->IsShown());
}

TEST(Map, TheObjectiveWithItsExceptionsCanBeReadOnANarrowScreenInEachLanguage) {
  Computer computer;
  PlayedMap::StorePlayer(computer, TIER_2, [](PlayerProfile& player) {
    PlayedObjectives::StartAt(player, ObjectiveEnum::DoRacesTier2);
  });
  for (const char* language : {"en", "de", "fr", "es", "it"}) {
    // Set before the run begins, so that the game starts in this language.
    setenv("LANGUAGE", language, true);
    computer.Run([=](PlayedGame& game) {
      ASSERT_TRUE(PlayedMap(game).Enter());
      game.Play("resize 960x720");
      game.Wait(0.5f);
      constexpr float kReadable = 0.11f;
      // A long text is set smaller to fit its space, so the size of the letters tells whether it
      // can still be read in a narrow window.
      EXPECT_GT(World::Find("ObjectiveString")->Get<TextSprite>()->CharacterSize, kReadable) << language;
    });
  }
}

TEST(Map, TurnsByFlickArrowsAndWheelWithinItsTiers) {
  OnTheMap at(TIER_1);
  // Each input with the panel it must lead to, starting from panel 0. Past either end the map
  // stays where it is: the left arrow on 0, the right arrow and the wheel on 4. A slow drag of 60
  // pixels turns nothing, while a flick does.
  const std::pair<const char*, int> kSteps[] = {{"key LeftArrow", 0},
                                                {"flick 300,200 700,200", 0},
                                                {"flick 700,200 300,200", 1},
                                                {"key RightArrow", 2},
                                                {"wheel -1", 3},
                                                {"tap NextTier", 4},
                                                {"key RightArrow", 4},
                                                {"wheel -1", 4},
                                                {"drag 300,200 360,200 2s", 4},
                                                {"flick 300,200 700,200", 3},
                                                {"wheel 1", 2},
                                                {"key LeftArrow", 1}};
  for (const auto& [input, panel] : kSteps) {
    at.game.Play(input);
    at.game.Wait(0.8f);
    EXPECT_EQ(Panel(), panel) << input;
    // The map must come to rest exactly on the panel's place, without a remainder from the drag or
    // the flick.
    EXPECT_EQ(PlayedMap::Screen()->EventSelect->Owner()->LocalPosition().x,
              SceneObjectHelper::To2DP(CareerModeMapScreen::GetPanelPositionOffset(panel).x));
  }
  // The last step ended on panel 1, which is locked for a player of tier 1.
  EXPECT_TRUE(PlayedMap::Screen()->EventSelect->EventPins().empty()) << "the second tier is locked";
  EXPECT_FALSE(OffersRace());
  at.game.Picture("CareerModeMap-locked");
  // With no race selected, Enter has to do nothing.
  at.game.Press("Return");
  EXPECT_FALSE(PlayedMap::Screen()->GoToRaceAnimating());

  ASSERT_TRUE(at.map.TurnTo(TIER_1));
  EXPECT_TRUE(OffersRace() && IsMarked(Shown().Kind));
  at.game.Picture("CareerModeMap-tier1");
}

TEST(Map, EveryPinHasItsPicturesAndStaysOnItsPanelInAnyWindow) {
  OnTheMap at(TIER_5);
  at.game.Picture("CareerModeMap-tier5");
  // In the tiers below his own the crew battles are won, so their pins are completed and can't be
  // picked.
  for (const eCarTier tier : {TIER_4, TIER_3, TIER_2, TIER_1}) {
    ASSERT_TRUE(at.map.TurnTo(tier));
    EXPECT_TRUE(PlayedMap::Pin(Kind::CrewBattle)->IsCompleted());
    EXPECT_FALSE(at.map.Pick(Kind::CrewBattle)) << "what is won can't be chosen";
    // A pin shows either an overlay or a boss, never both and never neither.
    for (const EventPin* pin : PlayedMap::Screen()->EventSelect->EventPins())
      EXPECT_TRUE(pin->Owner()->Child("OverlaySprite")->Get<Sprite>()->IsShown() !=
                  pin->Owner()->Child("BossSprite")->Get<Sprite>()->IsShown())
          << pin->Path();
    if (tier == TIER_3 || tier == TIER_4) at.game.Picture(Format("CareerModeMap-tier{0}", Panel() + 1));
  }
  ASSERT_TRUE(at.map.TurnTo(TIER_5) && at.map.Pick(Kind::RegulationRace));
  for (const char* size : {"resize 960x720", "resize 1680x720"}) {
    // The address is taken before the window changes, to prove that a new layout doesn't choose
    // the race again.
    const RaceEventData& chosen = Shown();
    at.game.Play(size);
    at.game.Wait(1);
    EXPECT_TRUE(&Shown() == &chosen && IsMarked(chosen.Kind)) << size << ": his choice stays";
    for (const Kind kind : {Kind::Ladder, Kind::RegulationRace, Kind::CrewBattle, Kind::Restriction})
      EXPECT_TRUE(at.map.Pick(kind)) << size << ", " << EnumName(kind);
  }
}

TEST(Map, ThePaneExplainsInTurnWhatStandsInTheWay) {
  OnTheMap at(TIER_2);
  // A copy, so the restrictions below leave the career's own event untouched.
  RaceEventData event = Shown();
  using Type = eRaceEventRestrictionType;
  event.Restrictions = {{.RestrictionType = Type::CAR_WEIGHT_MORE_THAN, .Weight = 1},  // which is met
                        {.RestrictionType = Type::CAR_WEIGHT_LESS_THAN, .Weight = 1500},
                        {.RestrictionType = Type::CAR_HORSEPOWER_MORE_THAN, .Horsepower = 900},
                        {.RestrictionType = Type::CAR_CONCOURSE}};
  FuelManager::Instance().EmptyTank();
  PlayedMap::Screen()->OnEventSelected(event);
  at.game.Wait(1);
  EXPECT_FALSE(OffersRace());
  // The reasons take turns, fuel first, then the two restrictions he fails, then fuel again. The
  // weight he meets isn't mentioned, and no message comes for the concourse either.
  for (const std::string& reason :
       {std::string("Not enough fuel"), event.Restrictions[1].ToLocalisedString(),
        event.Restrictions[2].ToLocalisedString(), std::string("Not enough fuel")}) {
    EXPECT_EQ(Reason(), reason);
    // A little longer than one message stays, so each look meets the next one.
    at.game.Wait(1.5f);
  }
  at.game.Picture("CareerModeMap-restricted");

  ASSERT_TRUE(at.map.Pick(Kind::Ladder));
  EXPECT_FALSE(OffersRace());
  at.game.LeaveFor(24 * 3600);
  at.game.Wait(2);
  EXPECT_TRUE(OffersRace()) << "the tank has filled meanwhile";
}

TEST(Map, OnlyRegulationRacesTakeACarOfAnotherTier) {
  // A tier 3 car on the tier 2 panel: a restricted race refuses it, a regulation race takes it.
  OnTheMap at(TIER_3);
  ASSERT_TRUE(at.map.TurnTo(TIER_2) && at.map.Pick(Kind::Restriction));
  EXPECT_EQ(Reason(), "You need a TIER 2 car");
  EXPECT_FALSE(PlayedMap::Pane()->Owner()->FindBelow("DifficultySpriteT")->IsActive());
  at.game.Picture("CareerModeMap-tier");
  // Called directly, past the hidden button: the pane itself has to refuse the race too.
  PlayedMap::Pane()->StartRace();
  EXPECT_FALSE(OffersRace() || PlayedMap::Screen()->GoToRaceAnimating());

  ASSERT_TRUE(at.map.Pick(Kind::RegulationRace));
  at.game.Tap("HardButton");
  // The three difficulties are the events of one group, and hard is the one at index 2.
  EXPECT_EQ(&Shown(), &Shown().Group->RaceEvents.at(2));
  at.game.Picture("CareerModeMap-regulation");
  // Leaving the pin and coming back must keep the difficulty.
  ASSERT_TRUE(at.map.Pick(Kind::Restriction) && at.map.Pick(Kind::RegulationRace));
  EXPECT_EQ(&Shown(), &Shown().Group->RaceEvents.at(2)) << "the choice is remembered";
  EXPECT_TRUE(at.map.PressRace());
}

TEST(Map, ARaceThatIsOfferedStartsWithACarThatWasBoughtInAnotherTier) {
  // The owned car carries another tier than its model. What the pane offers and what the start
  // accepts have to judge it alike.
  OnTheMap at(TIER_2, [](PlayerProfile& player) { player.GetCurrentCar()->CurrentTier = TIER_1; });
  ASSERT_TRUE(at.map.Pick(Kind::Ladder) && OffersRace());
  EXPECT_TRUE(at.map.PressRace());
}

TEST(Map, TheLastFuelStartsARace) {
  OnTheMap at(TIER_2);
  ASSERT_TRUE(at.map.Pick(Kind::Ladder));
  // Leaves exactly the price of this race, so the tank is at 0 once it has started.
  FuelManager::Instance().SpendFuel(Fuel() - CurrencyDatabase::FuelCostForEvent(&Shown()));
  EXPECT_TRUE(at.map.PressRace());
  EXPECT_EQ(Fuel(), 0);
}

TEST(Map, GivesWayToTheFuelScreenWhenAPipIsMissing) {
  OnTheMap at(TIER_2);
  // One pip less than the race costs. The pane still offers the race, so the check has to come at
  // the moment of the press.
  const int tooLittle = CurrencyDatabase::FuelCostForEvent(&Shown()) - 1;
  FuelManager::Instance().SpendFuel(Fuel() - tooLittle);  // behind the pane's back
  at.game.Press("Return");
  ASSERT_TRUE(at.game.Reach(ScreenID::GetMoreFuel));
  // The refused start must not take the fuel that is there.
  EXPECT_EQ(Fuel(), tooLittle);
  EXPECT_FALSE(VexaScreenManager::Instance()->IsScreenOnStack(ScreenID::CareerModeMap));
}

TEST(Map, AnEmptyTankHidesNoOpponent) {
  OnTheMap at(TIER_2);
  FuelManager::Instance().SpendFuel(Fuel());
  // The message about the empty tank comes when the map is shown anew.
  VexaScreenManager::Instance()->RefreshTopScreen();
  at.game.Wait(2);
  at.game.Picture("CareerModeMap-empty");
  const auto& bubbles = BubbleManager::Instance()->Messages();
  const auto bubble = std::ranges::find_if(bubbles, [](const BubbleMessage* each) {
    return std::string(each->GetTextSprite()->Text) ==
           LocalisationManager::Translate("TEXT_NAVBAR_POPDOWN_FUEL_EMPTY");
  });
  ASSERT_NE(bubble, bubbles.end());
  const Ref<Sprite> portrait = World::Find("EventSpriteBossFrame")->Get<Sprite>();
  // Compares the right edge of the bubble with the left edge of the portrait. The portrait's
  // position is its middle, so half its width is taken off: at 3 with a width of 1 the edge is at
  // 2.5.
  EXPECT_LT((*bubble)->GetParentTransform()->Position().x + (*bubble)->Window().X + (*bubble)->Window().Width,
            portrait->Owner()->Position().x - portrait->Width() / 2);
}

TEST(Map, TheMechanicsPinLeadsToHerAndBack) {
  OnTheMap at(TIER_2);
  at.map.Tap(*PlayedMap::Screen()->EventSelect->GetPinFor(CustomPin::CustomType::Mechanic)->Owner());
  ASSERT_TRUE(at.game.Reach(ScreenID::Mechanic));
  // The map is kept but switched off under the mechanic's screen. On the way back it is used
  // again, and its pins have to react.
  EXPECT_FALSE(MapScreenCache::Map()->IsActive());
  at.game.Press("Escape");
  ASSERT_TRUE(at.game.Reach(ScreenID::CareerModeMap));
  at.game.Wait(1);
  EXPECT_TRUE(at.map.Pick(Kind::Ladder) && IsMarked(Kind::Ladder));
}

TEST(Map, AFeatureCupExplainsItselfOnceAndEndsWhileItIsShown) {
  OnTheMap at(TIER_2);
  // The feature is for the car he is driving, so he may race in it at once.
  FeatureCarConfig& feature = StartFeature(Player().CurrentlySelectedCarDBKey());
  at.ShowPanelAnew();
  at.game.Picture("CareerModeMap-feature");
  const Ref popUps = PopUpManager::Instance();
  // The first tap brings the explanation, the second goes straight to the race.
  for (const bool isFirst : {true, false}) {
    at.map.Tap(*PlayedMap::Pin(Kind::FeatureCar)->Owner());
    EXPECT_EQ(popUps->CurrentPopUpMatchesID(PopUpID::FeatureCar), isFirst);
    if (isFirst) at.game.Picture("CareerModeMap-feature-cup");
    at.game.CloseNotices();
    EXPECT_TRUE(Shown().IsFeatureCarEvent() && OffersRace());
  }
  EXPECT_TRUE(OnPane("FeatureExpiredText").starts_with("Ends in"));
  // Ends the feature while its race is selected. The pin must be completed and the selection must
  // move elsewhere without any input.
  feature.GetProfileData().FeatureExpired = true;
  at.game.Wait(0.5f);
  EXPECT_TRUE(PlayedMap::Pin(Kind::FeatureCar)->IsCompleted());
  EXPECT_FALSE(Shown().IsFeatureCarEvent());
}

TEST(Map, TheBackKeyWorksAfterAFeatureRaceWasRefused) {
  OnTheMap at(TIER_2);
  // Another car than his own, so the race has to be refused and the pin leads to the showroom
  // instead.
  const FeatureCarConfig& feature = StartFeature("KazamaRaijin");
  at.ShowPanelAnew();
  const int fuel = Fuel();
  // Starts the race directly, without the pane. The refusal must cost no fuel and must not leave
  // the map waiting for a race, or Escape would stay blocked below.
  PlayedMap::Screen()->OnEventStart(&feature.RaceEvents.front());
  EXPECT_EQ(Fuel(), fuel);
  at.map.Tap(*PlayedMap::Screen()->EventSelect->GetPinFor(CustomPin::CustomType::FeatureCar)->Owner());
  ASSERT_TRUE(at.game.ReachPopUp());
  EXPECT_EQ(CurrentPopUp()->ConfirmText, "TEXT_MENU_ICON_SHOWROOM");
  at.game.Cancel();
  at.game.Press("Escape");
  EXPECT_TRUE(at.game.Reach(ScreenID::Workshop));
}

TEST(Map, FeatureCupsCountTheirTimeInTheFittingUnit) {
  PlayedGame game;
  ASSERT_TRUE(game.Reach(ScreenID::Home));
  using namespace FeatureCupPopUps;
  // Values on both sides of each change of unit. An hour is still 60 minutes, a second more is
  // hours. 2939 minutes are cut to 48 hours, 2940 are "for long". The next car never comes in less
  // than 2 minutes, 7199 seconds are cut to 119 minutes, and from 691200 seconds, eight days, it
  // is "soon".
  const std::pair<std::string, const char*> kCases[] = {
      {TimeLeftText(3600), " 60 minutes"},     {TimeLeftText(3601), " 1 hours"},
      {TimeLeftText(2939 * 60), " 48 hours"},  {TimeLeftText(2940 * 60), "for long"},
      {NextCarText("X", 0), " 2 minutes"},     {NextCarText("X", 7199), " 119 minutes"},
      {NextCarText("X", 172799), " 47 hours"}, {NextCarText("X", 691199), " 7 days"},
      {NextCarText("X", 691200), " soon"}};
  // The space at the start of most parts keeps " 2 minutes" from being found in "12 minutes".
  for (const auto& [text, part] : kCases) EXPECT_TRUE(text.find(part) != text.npos) << text;
}
