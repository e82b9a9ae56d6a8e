// Shows adverts through the services that bring them, the one with the highest priority first. Without any, there
// is never one to show.
#pragma once

#include <memory>
#include <optional>

#include "data/ad_configuration.h"
#include "engine/object/callback.h"
#include "offers/ad_provider.h"

class AdManager : public PlainObject {
 public:
  using OnAdFinished = Callback<AdStatus>;  // in a later step; never when none has started

  static inline std::vector<std::shared_ptr<IAdProvider>> KnownProviders;  // a service puts itself here
  static inline Event<> AdvertStarting;

  virtual void Initialise();  // takes on those that are enabled and configured, each once
  void Shutdown();
  void Step();  // in every frame

  bool AnyEnabled(AdSpace space) const { return !EnabledFor(space).empty(); }
  bool HasAdvertToDisplay(AdSpace space) const { return FirstIn(AdPrecachingState::Precached, space); }
  bool IsPrecaching(AdSpace space) const;
  bool AdIsDisplaying() const;
  std::string ProviderFor(AdSpace space) const;  // the name of the one that would show it

  void Precache(AdSpace space);                                            // fetches one ahead of its time
  bool ForceTriggerAdvert(AdSpace space, const OnAdFinished& onEnd = {});  // whatever the game's rules say

 protected:
  virtual bool IsProviderEnabled(const std::string& name) const = 0;
  virtual void OnAdvertTriggered(const std::string& provider, AdSpace space) = 0;
  virtual void OnTriggerAdvertFailed(const std::vector<std::string>& providers, const char* failure,
                                     AdSpace space) = 0;

 private:
  struct AdProvider {
    std::shared_ptr<IAdProvider> Service;
    int Priority = 0;
    bool IsShowing = false;
    std::optional<AdStatus> Outcome{};  // from its end to the next step
    OnAdFinished OnEnd{};

    std::string GetAdUnitFromAdSpace(AdSpace space) const;  // empty when it can't show that
  };

  std::vector<AdProvider*> EnabledFor(AdSpace space) const;
  AdProvider* FirstIn(AdPrecachingState state, AdSpace space) const;

  std::vector<std::unique_ptr<AdProvider>> mProviders;  // the highest priority first
};
