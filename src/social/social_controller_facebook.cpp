// The sign-in to Facebook, what waits for it, and what the network says of the player.
#include "core/metrics_log.h"
#include "engine/base/json.h"
#include "net/user_manager.h"
#include "platform/base_platform.h"
#include "platform/ios_events.h"
#include "profile/player_profile.h"
#include "profile/topics/player_sharing.h"
#include "race/race_event_data.h"
#include "race/race_event_info.h"
#include "social/social_controller.h"
#include "social/social_metrics.h"
#include "social/social_settings.h"
#include "social/social_texts.h"
#include "texts/name_validater.h"
#include "ui/popups/pop_up_manager.h"

namespace {

using Text = const std::string&;

constexpr int kNotAllowedOnDevice = 2, kNotConnected = -1009;  // errors of the network

struct Story {
  std::string Name, Caption, Description, Icon;
};

Story gStory;
// What to send at the next sign-in. With both set, fbDidLogin sends the request and leaves the
// story waiting.
bool gAppRequestWaits = false, gStoryWaits = false;
fbFriendInfo gUser;
std::string gTokenForBusiness;
FacebookPermissions gPermissions;

BasePlatform& Platform() {
  return BasePlatform::ActivePlatform();
}

fbFriendInfo ReadPerson(const JsonDict& record) {
  return {record.GetString("id"), record.GetString("name"), record.GetString("first_name"),
          record.GetString("last_name"), record.GetString("email")};
}

void PostStory() {
  // Cleared before sending. fbDidLogin and PostToFacebookStream both look at this flag, and
  // whichever comes first posts the story, so it goes out once.
  gStoryWaits = false;
  Platform().PostToFacebook(gStory.Name, gStory.Caption, gStory.Description,
                            FileUtils::FixRedirectURL(SocialSettings::Get("GameLink")), gStory.Icon);
}

void Tell(PopUp popUp, PopUpPriority priority) {
  // Confirming brings back a popup that was put aside for this one.
  popUp.ConfirmAction = &SocialController::OnCloseButton;
  PopUpManager::Instance()->TryShowPopUp(popUp, priority);
}

void fbDidLogin() {
  if (UserManager::CurrentAccount()) UserManager::Instance().SaveCurrentAccount();
  SocialController::SetLoggedIntoFacebook(true);
  // Reading and clearing in one step keeps a later sign-in from sending the request again.
  if (std::exchange(gAppRequestWaits, false))
    Platform().SendFacebookAppRequest(
        SocialTexts::Compose("TEXT_FACEBOOK_APP_INVITE", SocialTexts::Device()));
  else if (gStoryWaits)
    PostStory();
  SocialController::GetFacebookUserInfo();
}

void fbDidLogout() {
  gUser = {};
  gPermissions = {};
  gTokenForBusiness.clear();
  if (Account* account = UserManager::CurrentAccount()) {
    // The account is saved with both fields empty, so the old token doesn't come back from
    // storage.
    account->FBAccessToken = account->FBExpirationDate = "";
    UserManager::Instance().SaveCurrentAccount();
  }
  SocialController::SetLoggedIntoFacebook(false);
}

void fbDidNotLogin(int errorCode) {
  // Other errors pass without a popup.
  if (errorCode == kNotAllowedOnDevice)
    Tell(PopUp::Named("Social/FacebookDisabled"), PopUpPriority::SystemUrgent);
}

void fbGotUserInfo(Text json) {
  const std::optional<JsonDict> record = JsonDict::TryRead(json);
  // An answer that can't be read leaves the earlier details in place.
  if (!record) return;
  gUser = ReadPerson(*record);
  PlayerProfile* profile = PlayerProfile::Active();
  // The avatar changes at the profile's first sign-in only. The exchange notes that sign-in and
  // returns the old value, so at later ones the player's own choice of avatar stays. Without a
  // profile nothing is noted.
  if (!profile || std::exchange(profile->Sharing().HasSignedIntoFacebookBefore, true)) return;
  profile->PreferredAvatarType = eAvatarType::FACEBOOK_AVATAR;
}

void fbGotTokenForBusiness(Text json) {
  if (const auto record = JsonDict::TryRead(json))
    gTokenForBusiness = record->GetString("token_for_business");
}

void fbGotUserPermissions(Text json) {
  if (const auto reply = JsonDict::TryRead(json)) gPermissions = FacebookPermissions(*reply);
}

void fbGotFriendInfo(Text json) {
  const std::optional<JsonDict> record = JsonDict::TryRead(json);
  if (!record) return;
  fbFriendInfo person = ReadPerson(*record);
  // Listeners get a friend's details without the address.
  person.email.clear();
  // For an id that isn't well formed this raises the picture's failure event at once, before
  // listeners hear of the friend.
  SocialController::GetFacebookFriendProfilePic(person.id);
  SocialController::fbGotFriendInfoEvent(person);
}

void fbPostSucceeded() {
  // The kind of share goes back to NotSet as it is logged, so a later post that names none isn't
  // counted under this one.
  Log::AnEvent(
      Events::SocialInteraction,
      {{Parameters::Pltfrm, SocialMetrics::FacebookEventName},
       {Parameters::Intfrm, std::exchange(SocialController::metricsSocialEvent, SocialMetrics::NotSet)}});
  if (PlayerProfile* profile = PlayerProfile::Active()) ++profile->Sharing().CumulativeFBPosts;
}

void fbSendingFailed(int /*errorCode*/) {
  Tell(PopUp::Named("Social/NoInternet"), PopUpPriority::SystemUrgent);
}

}  // namespace

void SocialController::ListenToFacebook() {
  // Args is deduced from the event and the handler alike, so a handler whose parameters differ
  // from its event's doesn't compile. Each listener is registered with this component as its
  // owner.
  const auto listen = [this]<class... Args>(Event<Args...>& event, void (*handler)(Args...)) {
    event.Add({this, [handler](Args... args) { handler(args...); }});
  };
  listen(iOSEvents::fbDidLoginEvent, &fbDidLogin);
  listen(iOSEvents::fbDidLogoutEvent, &fbDidLogout);
  listen(iOSEvents::fbDidNotLoginEvent, &fbDidNotLogin);
  listen(iOSEvents::fbGotUserInfoEvent, &fbGotUserInfo);
  listen(iOSEvents::fbGotTokenForBusinessEvent, &fbGotTokenForBusiness);
  listen(iOSEvents::fbGotUserPermissionsEvent, &fbGotUserPermissions);
  listen(iOSEvents::fbGotFriendInfoEvent, &fbGotFriendInfo);
  listen(iOSEvents::fbPostDialogueSucceededEvent, &fbPostSucceeded);
  listen(iOSEvents::fbPostDialogueFailedEvent, &fbSendingFailed);
  listen(iOSEvents::fbAppRequestDialogueFailedEvent, &fbSendingFailed);
  // This one is a member, for it needs the private PutPopUpAside.
  listen(iOSEvents::fbRequestFailedEvent, &fbRequestFailed);
}

void SocialController::fbRequestFailed(int errorCode) {
  // Must come before Tell, which shows a popup in the place of the one put aside.
  PutPopUpAside();
  // A lost connection says nothing against the sign-in, so the player keeps it. After any other
  // error he is signed out and has to sign in again.
  if (errorCode != kNotConnected) Platform().FacebookLogout();
  Tell(PopUp::Named(errorCode == kNotConnected ? "Social/NoInternet" : "Social/FacebookError"),
       PopUpPriority::Default);
}

void SocialController::SetLoggedIntoFacebook(bool loggedIn) {
  LoggedIntoFacebook = loggedIn;
  // Without a profile only the static flag changes.
  if (PlayerProfile* profile = PlayerProfile::Active()) profile->MetricsFaceBookIsLoggedIn = loggedIn;
}

// ---- Sending

// The platform may answer the sign-in before it returns.
void SocialController::PostToFacebookStream(Text name, Text caption, Text description, bool useBossIcon) {
  gStory = {name, caption, description, useBossIcon ? GetBossImageURL() : SocialSettings::Get("GameImage")};
  // Set before the sign-in, because fbDidLogin may run inside the next call and looks for it.
  gStoryWaits = true;
  Platform().PerformFacebookSSO(GetFacebookPermissions());
  // Three cases meet here. If fbDidLogin ran inside the call and posted, the flag is down and
  // nothing happens. If the player was signed in already and no event came, the story goes out
  // now. If the answer is still to come, LoggedIntoFacebook is false and fbDidLogin posts later.
  if (LoggedIntoFacebook && gStoryWaits) PostStory();
}

std::string SocialController::GetBossImageURL() {
  constexpr int kLastBossRace = 2;
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  if (!event || !event->IsBossRace() || event->BossRaceIndex() != kLastBossRace) return "";
  // The address holds a place for the tier's number, counted from one: a Tier with the value 3
  // gives 4.
  return Format(SocialSettings::Get("BossImage"), static_cast<int>(event->Tier) + 1);
}

void SocialController::InitiateFacebookAppRequest() {
  // Nothing is sent here; fbDidLogin does that, so the caller still has to start a sign-in.
  gAppRequestWaits = true;
}
void SocialController::CancelFacebookAppRequest() {
  gAppRequestWaits = false;
}
void SocialController::InitiateFacebookStreamPost() {
  // Unlike PostToFacebookStream this stores no text: whatever gStory holds at the sign-in is what
  // goes out.
  gStoryWaits = true;
}
void SocialController::CancelFacebookStreamPost() {
  gStoryWaits = false;
}

// ---- The player

void SocialController::GetFacebookUserInfo() {
  // Two separate questions, each answered by its own event; the id and name may be there while the
  // token is still empty.
  Platform().GetFacebookUserInfo();
  Platform().GetFacebookTokenForBusiness();
}
void SocialController::GetFacebookUserPermissions() {
  Platform().GetFacebookUserPermissions();
}
void SocialController::RequestFacebookUserPermissions(const std::vector<std::string>& permissions) {
  Platform().RequestFacebookUserPermissions(permissions);
}
void SocialController::RevokeFacebookUserPermission(Text permission) {
  Platform().RevokeFacebookUserPermission(permission);
}

std::string SocialController::GetFacebookID() {
  return gUser.id;
}
std::string SocialController::GetFacebookTokenForBusiness() {
  return gTokenForBusiness;
}
std::string SocialController::GetFacebookEmail() {
  return gUser.email;
}
std::string SocialController::GetFacebookName() {
  return NameValidater::ReplaceUnsupportedCharacters(gUser.name);
}
std::string SocialController::GetFacebookFirstName() {
  return NameValidater::ReplaceUnsupportedCharacters(gUser.first_name);
}
std::string SocialController::GetFacebookLastName() {
  return NameValidater::ReplaceUnsupportedCharacters(gUser.last_name);
}
bool SocialController::CanDisplayFacebookName() {
  // The check is on the name as the network gave it, not on the one with letters replaced that
  // GetFacebookName returns.
  return !gUser.name.empty() && NameValidater::GetIsNameValid(gUser.name);
}
std::string SocialController::GetFacebookNameToDisplay() {
  // A name may arrive or be missing independently of the sign-in, so both are asked.
  return LoggedIntoFacebook && CanDisplayFacebookName() ? GetFacebookName() : "";
}
FacebookPermissions SocialController::GrantedFacebookPermissions() {
  return gPermissions;
}
