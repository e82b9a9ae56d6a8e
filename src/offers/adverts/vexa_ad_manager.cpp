/*
 * Adds the game's rules to the plain advert manager: when an advert between races is due, when the
 * daily one may come, and what gets logged. PrepareAdForDefaultInterstitialFlow counts a race and
 * fetches an advert once one is due; TriggerAdvert checks the rules again before showing it. The
 * rules and the log share the counters of races and adverts. AdvertClock drives Step, without
 * which no outcome would reach its callback.
 */
#include "offers/adverts/vexa_ad_manager.h"

#include "core/metrics_log.h"
#include "core/vexa_date_time.h"
#include "core/wait_clock.h"
#include "data/ad_database.h"
#include "engine/base/at_start.h"
#include "engine/base/text.h"
#include "handover/frontend.h"
#include "handover/guidance.h"
#include "platform/application_manager.h"
#include "profile/player_profile.h"
#include "ui/popups/attention.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

// Gives the adverts their step in every frame.
class AdvertClock : public Component {
  void OnFrame() override { VexaAdManager::Instance()->Step(); }
};

void AddASession() {
  if (PlayerProfile* player = PlayerProfile::Active()) ++player->SessionCounter;
}

}  // namespace

COMPONENT(AdvertClock)

AT_START {
  Ask::IsAdvertShowing.AnswerWith([] { return VexaAdManager::Instance()->AdIsDisplaying(); });
}

Ref<VexaAdManager> VexaAdManager::Instance() {
  static VexaAdManager manager;
  return &manager;
}

void VexaAdManager::Initialise() {
  AdManager::Initialise();
  // However often this runs, the handler is added once; a second one would count each session
  // double.
  if (!std::exchange(mCountsSessions, true)) ApplicationManager::DidBecomeActiveEvent.Add(&AddASession);
}

bool VexaAdManager::IsProviderEnabled(const std::string& name) const {
  // A service needs an entry here, and its switch must say that it isn't off; an unknown name
  // counts as disabled.
  const auto isOff = KillSwitches.find(name);
  return isOff != KillSwitches.end() && !isOff->second();
}

// ---- Between races

bool VexaAdManager::IsInterstitialDue() {
  const AdConfiguration& rules = AdDatabase::Instance().Configuration;
  const DateTime now = WaitClock::Now();
  if (Player().HasPaidForSomething() ||
      now < Player().UserStartedPlaying.AddHours(rules.HoursBeforeFirstAdvert))
    return false;
  // More than a day after its start a session begins anew, and the count of races is overwritten,
  // not added to. With a start of 2 and 5 races per advert, for example, one is due three races
  // later.
  if (mSessionStartTime.AddDays(1) < now) {
    mSessionStartTime = now;
    mAdsShownThisSession = 0;
    mRacesSinceLastAd = rules.RacesPerAdSessionStartCounter;
  }
  return mRacesSinceLastAd >= rules.RacesPerAd;
}

void VexaAdManager::PrepareAdForDefaultInterstitialFlow(bool dueInWorkshop) {
  mTriggerAdInWorkshop |= dueInWorkshop;
  ++mRacesSinceLastAd;
  if (IsInterstitialDue()) Precache(AdSpace::Default);
}

bool VexaAdManager::TriggerAdvert(AdSpace space, const OnAdFinished& onEnd) {
  if (space == AdSpace::Default) {
    // Cleared even when no advert turns out to be due. Other spaces skip the rules between races.
    mTriggerAdInWorkshop = false;
    if (!IsInterstitialDue()) return false;
  }
  return ForceTriggerAdvert(space, onEnd);
}

// ---- Once a day

bool VexaAdManager::ShouldShowMOTDAdSpace() const {
  const PlayerProfile* player = PlayerProfile::Active();
  return mShownMOTDWhen != VexaDateTime::Today() && player && !player->EventsCompleted.empty() &&
         player->HasBoughtFirstCar && !Ask::IsInLesson() &&
         Ask::IsObjectiveComplete(ObjectiveEnum::IntroduceMechanic);
}

void VexaAdManager::TriggerMOTDIfPossible() {
  const Ref adverts = Instance();
  // Leaving early doesn't mark the day, so a later call can still show the advert.
  if (!adverts->HasAdvertToDisplay(AdSpace::MOTD) || !Attention::IsFree()) return;
  const ScreenKey top = VexaScreenManager::Instance()->PeekScreen();
  if ((top != ScreenID::Workshop && top != ScreenID::Home) || !adverts->ShouldShowMOTDAdSpace()) return;
  adverts->ForceTriggerAdvert(AdSpace::MOTD);
  adverts->mShownMOTDWhen = VexaDateTime::Today();
}

// ---- Counting

void VexaAdManager::OnAdvertTriggered(const std::string& provider, AdSpace space) {
  // Counted before logging, so that the log includes this advert; the races are reset only
  // afterwards, so that it shows how many led up to it.
  LogAdvert(provider, "SUCCESS", space, ++mAdsShownThisSession);
  if (space == AdSpace::Default) mRacesSinceLastAd = 0;
  mTriggerAdInWorkshop = false;
}

void VexaAdManager::OnTriggerAdvertFailed(const std::vector<std::string>& providers, const char* failure,
                                          AdSpace space) {
  // A failure leaves the counters alone, so an advert that was due stays due.
  LogAdvert(Join(providers, ":"), failure, space, mAdsShownThisSession);
}

void VexaAdManager::LogAdvert(const std::string& provider, const char* result, AdSpace space,
                              int adsOfSession) const {
  Log::AnEvent(Events::AdStaticInterstitialDisplayed,
               {{Parameters::AdNwk, provider},
                {Parameters::Result, result},
                {Parameters::AdSpace, EnumName(space)},
                {Parameters::AdRaces, std::to_string(mRacesSinceLastAd)},
                {Parameters::AdsPerSession, std::to_string(adsOfSession)}});
}
