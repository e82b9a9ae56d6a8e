// Prizes that credit themselves to the player, and count down how many of their sort are left for him. The
// prize cards don't go through these: their screen credits what a DerevaduradPrize says.
//
//   AwardRPPrize prize(RewardSize::Medium);
//   prize.AwardPrize();
//   prize.SendMetricsEvent();
//
// Would be used by another screen that deals out prizes.
#pragma once

#include <string>

#include "cars/e_car_consumables.h"

ENUM(RewardSize, Invalid, Tiny, Small, Medium, Large, Huge)

class AwardPrizeBase {
 public:
  virtual ~AwardPrizeBase() = default;

  virtual void AwardPrize() {}
  virtual void TakePrizeAwayFromProfile() {}
  virtual std::string GetMetricsTypeString() const = 0;
  virtual std::string GetMetricsCarToAwardString() const { return ""; }
  virtual int GetMetricsFuelPipsToAward() const { return 0; }
  virtual std::string GetDebugString() const { return ""; }
  void SendMetricsEvent() const;
};

class AwardCarPrize : public AwardPrizeBase {  // one piece of a car
 public:
  explicit AwardCarPrize(std::string car) : carToAward(std::move(car)) {}

  void AwardPrize() override;
  std::string GetMetricsTypeString() const override { return "Car Part"; }
  std::string GetMetricsCarToAwardString() const override { return carToAward; }
  std::string GetDebugString() const override {
    return "Awarding Car: " + carToAward + GetPartsWonString(carToAward);
  }
  // " (4/10)" with the piece that is being awarded.
  static std::string GetPartsWonString(const std::string& carDBKey);

  const std::string carToAward;
};

class AwardConsumablePrize : public AwardPrizeBase {  // a member of the race team: engine, nitrous or tyres
 public:
  explicit AwardConsumablePrize(eCarConsumables type) : consumableType(type) {}

  void TakePrizeAwayFromProfile() override;
  std::string GetMetricsTypeString() const override;
  std::string GetDebugString() const override { return "Awarding " + GetMetricsTypeString(); }

  const eCarConsumables consumableType;
};

class AwardFreeUpgradePrize : public AwardPrizeBase {  // of the first stage
 public:
  void AwardPrize() override;
  void TakePrizeAwayFromProfile() override;
  std::string GetMetricsTypeString() const override { return "Free Upgrade"; }
  std::string GetDebugString() const override { return "Awarding Free Upgrade"; }
};

class AwardRPPrize : public AwardPrizeBase {  // a bonus on respect points
 public:
  explicit AwardRPPrize(RewardSize size) : prizeSize(size) {}

  void AwardPrize() override;
  std::string GetMetricsTypeString() const override { return "RP Multiplayer"; }

  const RewardSize prizeSize;
};
