/*
 * Sets up the social component and holds the switches for the networks. OnCreate hooks it to the
 * platform's events and starts from a clean state: no nag, signed out, no stored pictures. A
 * switch that was set by hand wins over the kill switch, until the runtime kill switches load and
 * clear both set values.
 */
#include "social/social_controller.h"

#include "data/kill_switch_database.h"
#include "handover/identity.h"
#include "platform/base_platform.h"
#include "platform/ios_events.h"
#include "social/social_game_platform_selector.h"

COMPONENT(SocialController)

AT_START {
  Ask::FacebookName.AnswerWith(&SocialController::GetFacebookNameToDisplay);
  Ask::FacebookEmail.AnswerWith(&SocialController::GetFacebookEmail);
  Ask::IsTwitterSupported.AnswerWith(&SocialController::TwitterSupported);
  Ask::IsFacebookDisabled.AnswerWith(&SocialController::FacebookIsDisabled);
}

static bool IsSwitchedOff(const char* network) {
  return KillSwitchDatabase::Instance().IsSwitchedOffAtRuntime(network);
}

void SocialController::OnCreate() {
  ClearSocialNagTrigger();
  ListenToFacebook();
  ListenForPictures();
  // Passed on as the controller's own event, so listeners needn't know the platform's.
  iOSEvents::twitterUserIsFollowingUsEvent.Add(
      {this, [](bool follows) { DoesTwitterUserFollowUsEvent(follows); }});
  KillSwitchDatabase::OnRuntimeKillswitchesLoaded.Add({this, [] { CheckSocialKillswitches(); }});
  SetLoggedIntoFacebook(false);
  ClearProfilePicCache();
}

bool SocialController::FacebookIsDisabled() {
  return sFacebookIsDisabled.value_or(IsSwitchedOff(KillSwitchDatabase::KS_FACEBOOK));
}

bool SocialController::TwitterSupported() {
  // The stored value says disabled, hence the negation: unset with the kill switch on gives false.
  return !sTwitterIsDisabled.value_or(IsSwitchedOff(KillSwitchDatabase::KS_TWITTER));
}

bool SocialController::TwitterSupportedAndLoggedIn() {
  return TwitterSupported() && BasePlatform::ActivePlatform().CanSendTweet();
}

void SocialController::CheckSocialKillswitches() {
  // Empty means nobody has decided, so the next question reads the kill switches afresh.
  sFacebookIsDisabled = sTwitterIsDisabled = std::nullopt;
}

void SocialController::ShutdownSocialMedia() {
  sFacebookIsDisabled = sTwitterIsDisabled = true;
  SocialGamePlatformSelector::Instance().SetGamePlatformDisabled(true);
}

void SocialController::SetNewSocialNagTrigger(SocialTriggers trigger, Text value) {
  sNag = trigger;
  sNagValue = value;
}
