/*
 * Keeps a list of advert services, sorted by priority, and plays an advert through the first that
 * has one fetched for the wanted space. Showing has two halves: ForceTriggerAdvert marks the
 * service as showing and keeps the caller's callback; the service's event then only notes the
 * outcome, and Step delivers it. Initialise must run first, as the list is empty without it and
 * nothing can be shown.
 */
#include "offers/ad_manager.h"

#include <algorithm>

#include "data/ad_database.h"

std::string AdManager::AdProvider::GetAdUnitFromAdSpace(AdSpace space) const {
  // An empty name means that the service can't show this space, and EnabledFor relies on it; a
  // priority of 0 switches the service off.
  if (Priority == 0 || !Service->IsEnabled()) return "";
  return AdDatabase::Instance().GetAdSpace(Service->Name(),
                                           EnumName(space) + Service->GetRuntimeAdSpaceAppends());
}

void AdManager::Initialise() {
  const auto& settings = AdDatabase::Instance().Configuration.AdProviderConfiguration;
  for (const std::shared_ptr<IAdProvider>& service : KnownProviders) {
    const auto own = settings.find(service->Name());
    if (own == settings.end() || !IsProviderEnabled(service->Name()) ||
        std::ranges::count(mProviders, service, &AdProvider::Service) > 0)
      continue;
    mProviders.push_back(std::make_unique<AdProvider>(AdProvider{service, own->second.GetPriority()}));
    // The captured pointer survives the sort below, which moves the unique_ptrs and not what they
    // own. An outcome that arrives while nothing is showing is dropped.
    service->AdFinished.Add(this, [provider = mProviders.back().get()](AdStatus status) {
      if (provider->IsShowing) provider->Outcome = status;
    });
  }
  // Services of equal priority keep their order in KnownProviders.
  std::ranges::stable_sort(mProviders, std::greater(), &AdProvider::Priority);
}

void AdManager::Shutdown() {
  for (const auto& provider : mProviders) provider->Service->Reset();
}

void AdManager::Step() {
  for (const auto& provider : mProviders) {
    if (!provider->Outcome) continue;
    // OnEnd is emptied before the call, so it can't run twice. IsShowing still holds during it, so
    // a callback that asks this service for another advert gets FAIL_NOT_IDLE.
    std::exchange(provider->OnEnd, {})(*provider->Outcome);
    provider->Outcome.reset();
    provider->IsShowing = false;
  }
}

// ---- Who has what

std::vector<AdManager::AdProvider*> AdManager::EnabledFor(AdSpace space) const {
  std::vector<AdProvider*> enabled;
  for (const auto& provider : mProviders)
    if (!provider->GetAdUnitFromAdSpace(space).empty()) enabled.push_back(provider.get());
  return enabled;
}

AdManager::AdProvider* AdManager::FirstIn(AdPrecachingState state, AdSpace space) const {
  for (AdProvider* provider : EnabledFor(space))
    if (provider->Service->PrecachingStatus(provider->GetAdUnitFromAdSpace(space)) == state) return provider;
  return nullptr;
}

bool AdManager::IsPrecaching(AdSpace space) const {
  return !HasAdvertToDisplay(space) && FirstIn(AdPrecachingState::Precaching, space);
}

bool AdManager::AdIsDisplaying() const {
  return std::ranges::any_of(mProviders, &AdProvider::IsShowing);
}

std::string AdManager::ProviderFor(AdSpace space) const {
  const AdProvider* provider = FirstIn(AdPrecachingState::Precached, space);
  return provider ? provider->Service->Name() : "";
}

// ---- Fetching and showing

void AdManager::Precache(AdSpace space) {
  for (AdProvider* provider : EnabledFor(space))
    provider->Service->Precache(provider->GetAdUnitFromAdSpace(space));
}

bool AdManager::ForceTriggerAdvert(AdSpace space, const OnAdFinished& onEnd) {
  AdProvider* provider = FirstIn(AdPrecachingState::Precached, space);
  if (!provider) {
    std::vector<std::string> names;
    for (const AdProvider* each : EnabledFor(space)) names.push_back(each->Service->Name());
    OnTriggerAdvertFailed(names, "FAIL_NO_CONTENT", space);
    return false;
  }
  if (provider->IsShowing) {
    OnTriggerAdvertFailed({provider->Service->Name()}, "FAIL_NOT_IDLE", space);
    return false;
  }
  provider->OnEnd = onEnd;
  AdvertStarting();
  // Set before Show, since the handler would drop an outcome that arrives during that call.
  provider->IsShowing = true;
  provider->Service->Show(provider->GetAdUnitFromAdSpace(space));
  OnAdvertTriggered(provider->Service->Name(), space);
  return true;
}
