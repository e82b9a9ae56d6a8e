#include "offers/agent_deals_manager.h"

#include "offers/agent_deal.h"

bool AgentDealsManager::DoAgentCarDeal() {
  if (std::exchange(sBlockNextAgentDeal, false)) return false;
  if (AgentDeal::OfferUnanswered()) return true;
  const std::unique_ptr<AgentDeal> deal = AgentDealOffered();
  if (!deal) return false;
  deal->Offer();
  return true;
}

std::unique_ptr<AgentDeal> AgentDealsManager::AgentDealOffered() {
  if (auto deal = std::make_unique<AgentDealPostSuperNitrous>(); deal->CanOffer()) return deal;
  if (auto deal = std::make_unique<AgentDealStandard>(); deal->CanOffer()) return deal;
  return nullptr;
}
