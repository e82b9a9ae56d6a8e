/*
 * Plays the career through its screens. Each step looks at popup, screen and objective, does one
 * thing, and then waits until the game is ready for the next. Before CrewRaceFirst the choices
 * follow the objectives; from there on, popups go to AnswerOffer and most screens to FollowPlan.
 * PlayUntil and PlayTo repeat such steps up to a limit.
 */
#include "support/played_career.h"

#include "career/race_event_query.h"
#include "data/currency_database.h"
#include "engine/kit/text_sprite.h"
#include "race_scene/race/race_controller.h"
#include "screens/garage/scene_manager_garage.h"
#include "screens/showroom/showroom_screen.h"
#include "support/on_screen.h"
#include "support/played_dealer.h"
#include "support/played_garage.h"
#include "support/played_map.h"
#include "support/played_story.h"
#include "ui/lists/base_list.h"
#include "ui/lists/list_item.h"
#include "ui/popups/bubble_manager.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

using enum ObjectiveEnum;
using Tile = WorkshopScreen::MenuItems;

static const PopUp* ShownPopUp() {
  const Ref popUps = PopUpManager::Instance();
  // The manager may hold a popup that still waits to be shown; it counts once its screen exists.
  return popUps->PopUpScreenInstance() ? popUps->GetCurrentPopUp() : nullptr;
}

// ---- What he sees

bool PlayedCareer::IsSaid(const std::string& popUp) {
  return ShownPopUp() && ShownPopUp()->BodyText == PopUp::Named(popUp).BodyText;
}

bool PlayedCareer::IsPointedAt(const std::string& textId) {
  return std::ranges::any_of(BubbleManager::Instance()->Messages(), [&](const Ref<BubbleMessage>& bubble) {
    // A bubble that has begun to hide no longer counts. The text on it is already translated, so
    // the id is translated too.
    return bubble && bubble->IsActive() && bubble->CurrentState() < BubbleMessage::AnimState::HIDE &&
           bubble->GetTextSprite()->Text == LocalisationManager::Translate(textId);
  });
}

std::string PlayedCareer::Where() {
  return Format("{0} on {1} {2}", EnumName(Ask::CurrentObjective()), EnumName(PlayedGame::CurrentScreen()),
                ShownPopUp() ? std::string(ShownPopUp()->Title) : "");
}

// ---- Playing on

bool PlayedCareer::PlayUntil(const std::function<bool()>& condition, int mostSteps) {
  // Waits first, so that the condition is asked of a settled screen. It is asked again after the
  // last step, so one that comes true just then still counts.
  AwaitHisTurn();
  while (!condition() && mostSteps-- > 0) TakeStep();
  return condition();
}

bool PlayedCareer::PlayTo(ObjectiveEnum objective, int mostSteps) {
  // Objectives are compared by their order, so having gone past the one wanted is enough.
  return PlayUntil([=] { return Ask::CurrentObjective() >= objective; }, mostSteps);
}

// Films and loading pass by themselves, and a screen has a second in which to send him on or to say something.
void PlayedCareer::AwaitHisTurn() {
  constexpr int kLongestFilm = 3600;
  const auto isHisTurn = [] {
    const ScreenKey screen = PlayedGame::CurrentScreen();
    if (screen == ScreenID::Invalid || screen == ScreenID::Splash) return false;
    // A popup can be answered even while the race or the garage behind it isn't ready.
    if (ShownPopUp()) return true;
    if (screen == ScreenID::Dummy) return PlayedRace::State() >= RaceStateEnum::enter;
    if (screen == ScreenID::Workshop) return SceneManagerGarage::Instance()->CarIsLoaded();
    return screen != ScreenID::WorkshopCutscene && screen != ScreenID::ShowroomCutscene;
  };
  // He may act when two looks in a row, a second apart, find the same screen. Invalid can't be his
  // turn, so the first look is followed by at least one wait. It also ends if no turn comes within
  // the limit.
  for (ScreenKey before = ScreenID::Invalid; mGame.StepUntil(isHisTurn, kLongestFilm);) {
    if (std::exchange(before, PlayedGame::CurrentScreen()) == PlayedGame::CurrentScreen()) return;
    mGame.Wait(1);
  }
}

void PlayedCareer::TakeStep() {
  if (std::getenv("VEXA_TRACE")) std::puts(Where().c_str());
  const ScreenKey screen = PlayedGame::CurrentScreen();
  const bool isOnHisOwn = Ask::CurrentObjective() >= CrewRaceFirst;
  // The order matters: a popup is answered before the screen under it, and a race is driven
  // whatever the objective. CarSelect stands twice: before OfferFreeLivery the car is tapped,
  // later he backs out.
  if (ShownPopUp())
    isOnHisOwn ? AnswerOffer(*ShownPopUp()) : AnswerPopUp();
  else if (screen == ScreenID::Dummy)
    Race.DriveUntil([this] {
      return ShownPopUp() || PlayedGame::CurrentScreen() != ScreenID::Dummy || StopsDrivingWhen();
    });
  else if (screen == ScreenID::CrewProgression)
    PlayedStory(mGame).ReadToTheEnd();
  else if (isOnHisOwn)
    FollowPlan();
  else if (screen == ScreenID::Workshop)
    InWorkshop();
  else if (screen == ScreenID::Showroom)
    AtDealers();
  else if (screen == ScreenID::CarSelect && Ask::CurrentObjective() < OfferFreeLivery)
    mGame.Tap(Player().CurrentlySelectedCarDBKey());
  else if (screen == ScreenID::Tuning)
    AtUpgrades();
  else if (screen == ScreenID::CareerModeMap)
    OnMap();
  else if (screen == ScreenID::Customise || screen == ScreenID::LiveryCustomise)
    AtPainters();
  else if (screen == ScreenID::CarSelect || screen == ScreenID::Mechanic || screen == ScreenID::Manufacturer)
    mGame.Press("Escape");
  else
    GoOn();
  // Leaves a settled screen for the next decision and for the caller's condition.
  AwaitHisTurn();
}

void PlayedCareer::GoOn() {
  if (mGame.HasKeyboard) return mGame.Press("Return");
  if (PlayedGame::CurrentScreen() == ScreenID::RaceRewards) return LeaveResults();
  if (PlayedGame::CurrentScreen() == ScreenID::LevelUp) return mGame.Tap("CollectButton");
  // Without a keyboard, other screens must be carousels here; the cast in Live throws if one
  // isn't.
  const auto& screen = Live<VexaCarouselScreen>();
  PlayedMap(mGame).Tap(*screen.CarouselList()->SelectedItem()->Owner());
}

void PlayedCareer::AnswerPopUp() {
  const bool isLivery = IsSaid("Objectives/FreeLivery") || IsSaid("Objectives/FreeLiveryAreYouSure");
  // On the results, a popup that offers a way to cancel is taken as advice and declined.
  const bool isAdvice =
      PlayedGame::CurrentScreen() == ScreenID::RaceRewards && !ShownPopUp()->CancelText.empty();
  if ((isLivery && !TakesFreeLivery) || isAdvice || IsNagged() || IsSaid("Objectives/BetterCar"))
    mGame.Cancel();
  else
    mGame.Confirm();
}

void PlayedCareer::InWorkshop() {
  // For these objectives he takes another tile; otherwise he goes racing.
  constexpr std::pair<ObjectiveEnum, Tile> kDetours[] = {{OfferFreeLivery, Tile::Customise},
                                                         {BuyFirstBodyUpgrade, Tile::Tuning},
                                                         {IntroduceCarDealer, Tile::Showroom}};
  Tile tile = Tile::Race;
  for (const auto& [objective, detour] : kDetours)
    if (objective == Ask::CurrentObjective()) tile = detour;
  PlayedGarage(mGame).PressTile(tile);
}

void PlayedCareer::AtDealers() {
  PlayedDealer dealer(mGame);
  if (Ask::CurrentObjective() == BuyFirstCar) {
    // Each part needs the one before it. If one fails nothing is bought, and the next step tries
    // again.
    if (dealer.Choose(FirstCar) && dealer.ShowSide(false)) dealer.Buy(CostType::CASH);
  } else if (Ask::CurrentObjective() == DeliverFirstCar) {
    if (dealer.AwaitCar()) mGame.Tap("BlueButton");
  } else {
    mGame.Press("Escape");
  }
}

void PlayedCareer::AtPainters() {
  if (Ask::CurrentObjective() != OfferFreeLivery) return mGame.Press("Escape");
  // Moves on by one livery and gives the list a second before confirming.
  if (PlayedGame::CurrentScreen() == ScreenID::LiveryCustomise) {
    mGame.Press("RightArrow");
    mGame.Wait(1);
  }
  mGame.Press("Return");
}

void PlayedCareer::AtUpgrades() {
  // The purchase is checked too, so that he doesn't buy twice while the objective still stands.
  const bool isBuying = Ask::CurrentObjective() == BuyFirstUpgrade && !Player().HasBoughtFirstUpgrade;
  mGame.Press(isBuying ? "Return" : "Escape");
  mGame.Wait(1);
}

eRaceEventKind PlayedCareer::WantedRace() {
  const ObjectiveEnum objective = Ask::CurrentObjective();
  // Relies on the order of the objectives: regulation races up to the first crew race, ladder
  // races within their range, a daily battle for its own objective, and crew battles for the rest.
  if (objective < FirstCrewRace) return eRaceEventKind::RegulationRace;
  if (objective >= FirstLadderRace && objective <= SecondLadderRace) return eRaceEventKind::Ladder;
  return objective == DailyBattleRaces ? eRaceEventKind::DailyBattle : eRaceEventKind::CrewBattle;
}

void PlayedCareer::OnMap() {
  PlayedMap map(mGame);
  // The mechanic's pin needs no fuel, so he taps it before any waiting.
  if (Ask::CurrentObjective() == IntroduceMechanic)
    return map.Tap(*PlayedMap::Screen()->EventSelect->GetPinFor(CustomPin::CustomType::Mechanic)->Owner());
  // Waits for the fuel of a crew battle, whichever kind of race is wanted.
  AwaitFuel(CurrencyDatabase::CurrencyData().Fuel.CrewBattleCost);
  // If no such race can be started, he leaves the map.
  if (!map.StartRace(WantedRace())) mGame.Press("Escape");
}
