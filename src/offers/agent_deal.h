// The kinds of the agent's deals: when each is due, which cars it may be about, and how much it takes off.
//
// Where gold is on sale, a deal stays just beyond the player's purse. Where none is, that would only taunt him:
// the agent then names a car that he can pay for, at his best price, or keeps quiet.
#pragma once

#include <optional>
#include <vector>

class CarInfo;

class AgentDeal {
 public:
  using Cars = std::vector<const CarInfo*>;
  struct Terms {
    const CarInfo* Car = nullptr;
    float Discount = 0;
    bool OpensUnloved = false;
  };

  virtual ~AgentDeal() = default;
  virtual bool CanOffer() = 0;  // asking uses up what was due: see each kind
  void Offer() const;
  static bool OfferUnanswered();  // again, if the game was closed over it

  Cars Candidates() const;  // those that he hasn't been offered; once there are none, all of them anew
  std::optional<Terms> ChooseTerms(const Cars& cars) const;

 protected:
  virtual bool IsOfWantedTier(const CarInfo& car) const = 0;
  virtual std::optional<float> CalculateDiscount(const CarInfo& car) const = 0;
  virtual std::optional<float> BestDiscount() const = 0;

 private:
  std::optional<Terms> TermsBeyondReach(const Cars& cars) const;
  std::optional<Terms> TermsWithinReach(const Cars& cars) const;
  static void InitiateOffer(const Terms& terms);
};

// By chance, every few wins: a car of a tier in which he has none.
class AgentDealStandard : public AgentDeal {
 public:
  bool CanOffer() override;  // uses up the chance that was due, with a yes and with a no

 private:
  bool IsOfWantedTier(const CarInfo& car) const override;
  std::optional<float> CalculateDiscount(const CarInfo& car) const override;
  std::optional<float> BestDiscount() const override;
};

// Once in a tier, for somebody who has won the last boss's car with super nitrous.
class AgentDealPostSuperNitrous : public AgentDeal {
 public:
  bool CanOffer() override;  // a yes uses up the one deal of the tier

 private:
  bool IsOfWantedTier(const CarInfo& car) const override;
  std::optional<float> CalculateDiscount(const CarInfo&) const override { return BestDiscount(); }
  std::optional<float> BestDiscount() const override;
};
