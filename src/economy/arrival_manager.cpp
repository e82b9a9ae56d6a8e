/*
 * Keeps the deliveries on order in the active profile, sorted by due time, and turns them into
 * cars and upgrades once their time is over. AddArrival works out the due time, books a reminder
 * for cars and files the arrival in its place; lookups, removals and countdowns go through
 * GetArrival. OnFrame gathers what is due and passes copies to DeliveryArrived, which removes,
 * gives and then announces them. With a video, RequestPriorityDelivery notes the arrival and
 * ReduceDeliveryTime brings it forward.
 */
#include "economy/arrival_manager.h"

#include <algorithm>

#include "cars/car_database.h"
#include "core/wait_clock.h"
#include "economy/notification_manager.h"
#include "engine/base/log.h"
#include "profile/player_profile.h"
#include "ui/attention.h"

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
  // upper_bound puts an arrival behind those with the same due time. Whoever changes a dueTime
  // must take the arrival out and file it again, or the order breaks.
  Queue().insert(std::ranges::upper_bound(Queue(), arrival.dueTime, {}, &Arrival::dueTime), arrival);
}

// The number of the reminder, or -1.
static int Remind(const Arrival& arrival, int seconds) {
  // Upgrades and overdue cars get no reminder, and the -1 tells CancelNotification that there is
  // nothing to cancel.
  if (seconds <= 0 || arrival.arrivalType != ArrivalType::Car) return -1;
  const CarInfo* car = CarDatabase::Instance().GetCar(arrival.carId);
  return NotificationManager::Active().Add(
      seconds, NotificationManager::ID_DELIVERY,
      LocalisationManager::Format("TEXT_NOTIFICATIONS_CARARRIVED",
                                  LocalisationManager::Translate(car->MediumName())),
      LocalisationManager::Translate("TEXT_NOTIFICATIONS_CARARRIVED_ACTION"),
      NotificationGroupType::DELIVERY);
}

void ArrivalManager::AddArrival(Arrival arrival) {
  arrival.dueTime = WaitClock::Now().AddSeconds(static_cast<double>(arrival.deliveryTimeSecs));
  arrival.AssociatedPushNotification = Remind(arrival, static_cast<int>(arrival.deliveryTimeSecs));
  Enqueue(std::move(arrival));
}

// Of two that are the same, the later one.
void ArrivalManager::RemoveArrival(const Arrival& arrival) {
  Arrival* found = GetArrival(arrival);
  if (!found) return LogWarning("{0} isn't on order", arrival.carId);
  CancelNotification(*found);
  // The pointer leads into the queue's own storage, so its distance from data() is the index to
  // erase: the third element gives 2.
  Queue().erase(Queue().begin() + (found - Queue().data()));
}
void ArrivalManager::RemoveCar(const std::string& carKey) {
  RemoveArrival(Car(carKey));
}
void ArrivalManager::RemoveUpgrade(const std::string& carKey, eUpgradeType upgrade) {
  RemoveArrival(Upgrade(carKey, upgrade));
}

// The pointer holds only until something is added to the queue or removed from it.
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
  // No arrival, or one whose time has passed, counts as 0 seconds; 125 seconds left become 2 and
  // 5.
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
  // Tells a car that isn't on order from one that is due, which reads 0:00.
  if (!arrival) return "";
  int minutes, seconds;
  Split(arrival, minutes, seconds);
  return Format("{0}:{1:00}", minutes, seconds);
}

void ArrivalManager::OnProfileChanged() {
  if (!PlayerProfile::Active()) return;
  NotificationManager::Active().OnProfileChanged();
  // Reminders end with the game, and deliveries don't.
  NotificationManager::Active().FindMatchRemoveID(NotificationManager::ID_DELIVERY);
  // The saved numbers belong to reminders that are gone, so each arrival gets a new one for the
  // time it has left, or -1.
  for (Arrival& arrival : Queue())
    arrival.AssociatedPushNotification = Remind(arrival, arrival.GetRemainingSeconds());
}

// ---- What is due

void ArrivalManager::OnFrame() {
  // The profile is checked first because Queue() reads from it without asking.
  if (!PlayerProfile::Active() || !CarDatabase::Instance().Ready() || !Attention::IsFreeForNews()) return;
  // Copies, gathered before anything is handed over: DeliveryArrived erases from the queue, which
  // would upset a loop over it.
  Arrivals arrived;
  for (const Arrival& arrival : Queue())
    if (arrival.dueTime <= WaitClock::Now()) arrived.push_back(arrival);
  if (!arrived.empty()) DeliveryArrived(arrived);
}

void ArrivalManager::DeliveryArrived(const Arrivals& arrived) {
  PlayerProfile& player = *PlayerProfile::Active();
  for (const Arrival& arrival : arrived) {
    RemoveArrival(arrival);  // first: who hears of the new car may count them all
    if (arrival.arrivalType == ArrivalType::Car)
      player.GiveCar(arrival.carId, arrival.ColourIndex, 0, false, arrival.Loved);
    if (arrival.arrivalType == ArrivalType::Upgrade) player.GiveUpgrade(arrival.carId, arrival.upgradeType);
  }
  // Once for the whole batch, after the player has been given what is in it.
  Delivered(arrived);
}

// ---- Videos that shorten the wait

void ArrivalManager::RequestPriorityDelivery(const Arrival& priorityItem) {
  mPriorityItem = priorityItem;
}
std::optional<Arrival> ArrivalManager::ReduceDeliveryTime(int seconds) {
  // Taken out at once, so one request shortens one wait; a second call without a new request
  // returns nothing.
  const std::optional<Arrival> wanted = std::exchange(mPriorityItem, std::nullopt);
  Arrival* found = wanted ? GetArrival(*wanted) : nullptr;
  if (!found) return std::nullopt;
  // Copied before the erase, which leaves the pointer dangling.
  Arrival arrival = *found;
  Queue().erase(Queue().begin() + (found - Queue().data()));
  arrival.dueTime = arrival.dueTime.AddSeconds(-seconds);
  Enqueue(arrival);
  // With 100 seconds left, a cut of 120 makes it due and returns it; a cut of 60 returns nothing.
  // Either way it stays in the queue, for OnFrame to hand over.
  return arrival.dueTime <= WaitClock::Now() ? std::optional(arrival) : std::nullopt;
}
