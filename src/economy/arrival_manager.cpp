#include "economy/arrival_manager.h"

#include <algorithm>

#include "core/scene_load_manager.h"
#include "data/car_database.h"
#include "economy/deliver_now.h"
#include "engine/base/log.h"
#include "offers/vexa_ad_manager.h"
#include "offers/video_for_rewards_manager.h"
#include "online/multiplayer_utils.h"
#include "profile/player_profile_manager.h"
#include "screens/career/career_mode_map_screen.h"
#include "screens/garage/car_select_screen.h"
#include "screens/garage/loading_screen_manager.h"
#include "screens/garage/scene_manager_showroom.h"
#include "screens/garage/tuning_screen.h"
#include "social/notification_manager.h"
#include "social/social_controller.h"
#include "ui/pop_up_manager.h"
#include "ui/vexa_screen_manager.h"

COMPONENT(ArrivalManager)

static ArrivalManager::Arrivals& Queue() {
  return PlayerProfile::Active()->ArrivalQueue;
}
static Arrival Car(const std::string& carKey) {
  return {.arrivalType = ArrivalType::Car, .carId = carKey};
}
static Arrival Upgrade(const std::string& carKey, eUpgradeType upgrade) {
  return {.arrivalType = ArrivalType::Upgrade, .carId = carKey, .upgradeType = upgrade};
}
static void CancelNotification(const Arrival& arrival) {
  if (arrival.AssociatedPushNotification >= 0)
    NotificationManager::Active().Cancel(arrival.AssociatedPushNotification);
}

// ---- What is on its way

static void Enqueue(Arrival arrival) {
  Queue().insert(std::ranges::upper_bound(Queue(), arrival.dueTime, {}, &Arrival::dueTime), arrival);
}

void ArrivalManager::AddArrival(Arrival arrival) {
  arrival.dueTime = VexaDateTime::UtcNow().AddSeconds(static_cast<double>(arrival.deliveryTimeSecs));
  if (arrival.deliveryTimeSecs > 0 && arrival.arrivalType == ArrivalType::Car) {
    const CarInfo* car = CarDatabase::Instance().GetCar(arrival.carId);
    arrival.AssociatedPushNotification = NotificationManager::Active().Add(
        static_cast<int>(arrival.deliveryTimeSecs), "arrival",
        LocalisationManager::Format("TEXT_NOTIFICATIONS_CARARRIVED",
                                    LocalisationManager::Translate(car->MediumName())),
        LocalisationManager::Translate("TEXT_NOTIFICATIONS_CARARRIVED_ACTION"),
        NotificationGroupType::DELIVERY);
  }
  Enqueue(std::move(arrival));
}

// Of two that are the same, the later one.
void ArrivalManager::RemoveArrival(const Arrival& arrival) {
  Arrival* found = GetArrival(arrival);
  if (!found) return LogWarning("{0} isn't on order", arrival.carId);
  CancelNotification(*found);
  Queue().erase(Queue().begin() + (found - Queue().data()));
}
void ArrivalManager::RemoveCar(const std::string& carKey) {
  RemoveArrival(Car(carKey));
}
void ArrivalManager::RemoveUpgrade(const std::string& carKey, eUpgradeType upgrade) {
  RemoveArrival(Upgrade(carKey, upgrade));
}
void ArrivalManager::ResetAllArrivals() {
  for (const Arrival& arrival : Arrivals(std::exchange(Queue(), {}))) {
    CancelNotification(arrival);
    AddArrival(arrival);
  }
}

Arrival* ArrivalManager::GetArrival(const Arrival& matches) {
  if (!PlayerProfile::Active()) return nullptr;
  const auto found = std::find_if(Queue().rbegin(), Queue().rend(),
                                  [&](const Arrival& arrival) { return arrival.Equals(matches); });
  return found == Queue().rend() ? nullptr : &*found;
}
Arrival* ArrivalManager::GetArrivalForCar(const std::string& carKey) {
  return GetArrival(Car(carKey));
}
Arrival* ArrivalManager::GetArrivalForUpgrade(const std::string& carKey, eUpgradeType upgrade) {
  return GetArrival(Upgrade(carKey, upgrade));
}
int ArrivalManager::HowManyCarsAreOnOrder() const {
  if (!PlayerProfile::Active()) return 0;
  return static_cast<int>(std::ranges::count(Queue(), ArrivalType::Car, &Arrival::arrivalType));
}

static void Split(const Arrival* arrival, int& minutes, int& seconds) {
  const int left = arrival ? std::max(0, arrival->GetRemainingSeconds()) : 0;
  minutes = left / 60;
  seconds = left % 60;
}
void ArrivalManager::GetTimeUntilDelivery(const std::string& carKey, int& minutes, int& seconds) {
  Split(GetArrivalForCar(carKey), minutes, seconds);
}
void ArrivalManager::GetTimeUntilDelivery(const std::string& carKey, eUpgradeType upgrade, int& minutes,
                                          int& seconds) {
  Split(GetArrivalForUpgrade(carKey, upgrade), minutes, seconds);
}
std::string ArrivalManager::getTimeStringTilCarDelivery(const std::string& carKey) {
  const Arrival* arrival = GetArrivalForCar(carKey);
  if (!arrival) return "";
  int minutes, seconds;
  Split(arrival, minutes, seconds);
  return Format("{0}:{1:00}", minutes, seconds);
}

void ArrivalManager::OnProfileChanged() {
  if (PlayerProfile::Active()) NotificationManager::Active().OnProfileChanged();
}

// ---- What is due

bool ArrivalManager::CanCheckForArrival() {
  static constexpr ScreenID kUndisturbed[] = {ScreenID::Splash,
                                              ScreenID::HighStakesChallenge,
                                              ScreenID::Credits,
                                              ScreenID::CrewProgression,
                                              ScreenID::PreCrewProgression,
                                              ScreenID::LevelUp,
                                              ScreenID::ShowroomFeatureCarCutscene,
                                              ScreenID::ShowroomManufacturerFeatureCarCutscene};
  if (SceneLoadManager::Instantiated() &&
      SceneLoadManager::Instance().CurrentScene() != SceneLoadManager::Scene::Frontend)
    return false;
  if (PopUpManager::Instance()->isShowingPopUp() || MultiplayerUtils::IsPlayingMultiplayer() ||
      LoadingScreenManager::Instance()->IsShowingLoading())
    return false;
  const VexaScreenManager* screens = VexaScreenManager::Instance();
  if (!screens) return true;
  if (std::ranges::find(kUndisturbed, screens->CurrentScreen()) != std::end(kUndisturbed)) return false;
  const auto* map = dynamic_cast<const CareerModeMapScreen*>(screens->ActiveScreen());
  return !map || !map->GoToRaceAnimating();
}

void ArrivalManager::OnFrame() {
  if (!PlayerProfile::Active() || !CarDatabase::Instance().Ready() || !CanCheckForArrival()) return;
  Arrivals arrived;
  for (const Arrival& arrival : Queue())
    if (arrival.dueTime <= VexaDateTime::UtcNow()) arrived.push_back(arrival);
  if (!arrived.empty()) DeliveryArrived(arrived);
  if (mDeferredPopup && PopUpManager::Instance()->TryShowPopUp(*mDeferredPopup)) mDeferredPopup.reset();
}

void ArrivalManager::OnDestroy() {
  mDeferredPopup.reset();  // its buttons hold this
  Singleton::OnDestroy();
}

void ArrivalManager::DeliveryArrived(const Arrivals& arrived) {
  PlayerProfile& player = *PlayerProfile::Active();
  for (const Arrival& arrival : arrived) {
    RemoveArrival(arrival);  // first: whoever hears of a new car may save the profile
    if (arrival.arrivalType == ArrivalType::Car)
      player.GiveCar(arrival.carId, arrival.ColourIndex, 0, false, arrival.Loved);
    if (arrival.arrivalType == ArrivalType::Upgrade) player.GiveUpgrade(arrival.carId, arrival.upgradeType);
  }
  NotifyUserOfDelivery(arrived);
  PlayerProfileManager::Instance()->RequestImmediateSaveActiveProfile();
}

// ---- Telling the player

// The first three names, and what fits on one more line.
static std::string ListOfCars(const std::vector<std::string>& cars) {
  constexpr size_t kLines = 4;
  std::string list;
  for (size_t i = 0; i < std::min(cars.size(), kLines); i++)
    list += cars[i] + (i + 1 == kLines && cars.size() > kLines ? " ...\n" : "\n");
  return list;
}
static std::string ListOfAll(const std::vector<std::string>& cars,
                             const std::vector<std::string>& upgradedCars) {
  constexpr size_t kLines = 5;
  std::vector<std::string> lines = cars;
  for (const std::string& car : upgradedCars) {
    const std::string line = LocalisationManager::Format("TEXT_ARRIVAL_UPGRADE_ARRIVED", car);
    if (std::ranges::find(lines, line) == lines.end()) lines.push_back(line);
  }
  std::string list;
  for (size_t i = 0; i < std::min(lines.size(), kLines); i++) list += lines[i] + "\n";
  return list;
}

void ArrivalManager::NotifyUserOfDelivery(const Arrivals& arrived) {
  mDelegateArrival.reset();
  std::vector<std::string> cars, upgradedCars;
  bool isForCurrentCar = true;
  const auto priceOf = [](const Arrival& arrival) {
    return CarDatabase::Instance().GetCar(arrival.carId)->BuyPrice(false);
  };
  for (const Arrival& arrival : arrived) {
    if (arrival.arrivalType == ArrivalType::Void) continue;
    const std::string name = CarDatabase::Instance().GetCarShortName(arrival.carId);
    isForCurrentCar &= arrival.carId == PlayerProfile::Active()->CurrentlySelectedCarDBKey();
    if (arrival.arrivalType == ArrivalType::Upgrade) {
      upgradedCars.push_back(name);
      if (!mDelegateArrival) mDelegateArrival = arrival;
    } else if (mDelegateArrival && priceOf(*mDelegateArrival) >= priceOf(arrival)) {
      cars.push_back(name);
    } else {  // the most expensive one comes first, and is the one to look at
      cars.insert(cars.begin(), name);
      mDelegateArrival = arrival;
    }
  }
  if (cars.empty() && upgradedCars.empty()) return;

  const PopUpButtonAction confirm = {this, &ArrivalManager::delegateFunctionConfirm};
  const PopUpButtonAction fail = {this, &ArrivalManager::delegateFunctionFail};
  PopUp popUp;
  if (cars.empty() && upgradedCars.size() == 1) {
    popUp = PopUp::Named(isForCurrentCar ? "Deliveries/Upgrade" : "Deliveries/UpgradeOfAnotherCar");
    popUp.FillBody(upgradedCars.front());
    popUp.CancelAction = fail;
    popUp.ConfirmAction = isForCurrentCar ? confirm : fail;
  } else if (upgradedCars.empty()) {
    popUp = PopUp::Named(cars.size() == 1 ? "Deliveries/Car" : "Deliveries/Cars");
    popUp.FillBody(ListOfCars(cars));
    popUp.CancelAction = fail;
    popUp.ConfirmAction = confirm;
    popUp.SocialAction = {this, &ArrivalManager::delegateFunctionSocial};
    mTweetCar = cars.front();
  } else {
    popUp = PopUp::Named("Deliveries/Several");
    popUp.FillBody(ListOfAll(cars, upgradedCars));
    popUp.ConfirmAction = fail;
  }
  StartRoutine(DisplayArrivalPopupRoutine(std::move(popUp)));
}

Routine ArrivalManager::DisplayArrivalPopupRoutine(PopUp popUp) {
  co_await Until([] { return VideoForRewardsManager::Instance().IsIdle(); });
  co_await Until([] {
    const VexaScreenManager* screens = VexaScreenManager::Instance();
    return !screens || screens->CurrentState() == ScreenManager::State::IDLE;
  });
  co_await Until([] { return !VexaAdManager::Instance()->AdIsDisplaying(); });
  mDeferredPopup = std::move(popUp);
}

static void GoTo(ScreenID screen) {
  VexaScreenManager& screens = *VexaScreenManager::Instance();
  if (screens.CurrentScreen() == screen) return;
  screens.IsScreenOnStack(screen) ? screens.PopToScreen(screen) : screens.PushScreen(screen);
}

void ArrivalManager::delegateFunctionConfirm() {
  if (SceneManagerShowroom* showroom = SceneManagerShowroom::Instance())
    showroom->RemoveFeatureCarShowroomTemplateAndBunting();
  const std::optional<Arrival> arrival = std::exchange(mDelegateArrival, std::nullopt);
  if (!arrival) return LogError("There is nothing to show after this delivery");
  if (arrival->arrivalType == ArrivalType::Car) {
    CarSelectScreen::OnLoadCar = arrival->carId;
    return GoTo(ScreenID::CarSelect);
  }
  TuningScreen::StartScreenOnCurrentOwned = true;
  TuningScreen::StartScreenOn = arrival->upgradeType;
  if (auto* tuning = dynamic_cast<TuningScreen*>(VexaScreenManager::Instance()->ActiveScreen()))
    return tuning->GoViewUpgrade(arrival->upgradeType);
  GoTo(ScreenID::Tuning);
}
void ArrivalManager::delegateFunctionSocial() {
  SocialController::OnShareButton(SocialController::MessageType::NEW_CAR, mTweetCar, false);
}

// ---- Videos that shorten the wait

void ArrivalManager::RequestPriorityDelivery(const Arrival& priorityItem) {
  mPriorityItem = priorityItem;
  VideoForRewardsManager::Instance().StartFlow(
      VideoForRewardConfiguration::eRewardID::WatchToSkipDeliveryTime);
}
void ArrivalManager::ReduceDeliveryTime(int seconds) {
  const std::optional<Arrival> wanted = std::exchange(mPriorityItem, std::nullopt);
  Arrival* found = wanted ? GetArrival(*wanted) : nullptr;
  if (!found) return;
  Arrival arrival = *found;
  Queue().erase(Queue().begin() + (found - Queue().data()));
  arrival.dueTime = arrival.dueTime.AddSeconds(-seconds);
  Enqueue(arrival);
  PlayerProfileManager::Instance()->RequestImmediateSaveActiveProfile();
  if (arrival.dueTime <= VexaDateTime::UtcNow()) DeliverNow::doDeliver(arrival);
}
