// What happens to the application as a whole, whatever the platform. To tell everybody, call the event:
//
//   iOSEvents::ApplicationDidBecomeActiveEvent.Add(this, &ReplayManager::OnResume);
//   iOSEvents::fbGotUserInfoEvent(json);
#pragma once

#include "engine/object/event.h"

class iOSEvents {
 public:
  using Text = const std::string&;

  // ---- The application. It is put away when it is minimised, and when it ends: App::Closing tells that before.
  static inline Event<> ApplicationWillResignActiveEvent, ApplicationDidEnterBackgroundEvent;
  static inline Event<> ApplicationWillEnterForegroundEvent, ApplicationDidBecomeActiveEvent;
  static inline Event<> ApplicationDidRecieveMemoryWarningEvent, ApplicationDidReceiveLowBatteryWarningEvent;
  static inline Event<> LocaleChangedEvent;

  static void PauseApp();   // the first two of them
  static void ResumeApp();  // the next two

  // ---- Pictures and tweets
  static inline Event<> ApplicationDidFinishCopyingSnapshotToCameraRollEvent,
      ApplicationDidFailCopyingSnapshotToCameraRollEvent, ApplicationDidFinishWithTweetComposerEvent;
  static inline Event<bool> twitterUserIsFollowingUsEvent;  // is following

  // ---- Facebook
  static inline Event<> fbDidLoginEvent, fbDidLogoutEvent;
  static inline Event<int> fbDidNotLoginEvent, fbRequestFailedEvent;  // error code
  static inline Event<Text> fbGotFriendsEvent, fbGotFriendInfoEvent, fbGotUserInfoEvent,
      fbGotTokenForBusinessEvent,
      fbGotUserPermissionsEvent;                                                        // JSON
  static inline Event<Text, Text> fbGotFriendProfilePicEvent;                           // friend, JSON
  static inline Event<Text> fbGotFriendProfilePicFailedEvent;                           // friend
  static inline Event<bool> fbGotUserLikedUsFacebookEvent;                              // likes us
  static inline Event<bool> fbRequestPermissionEvent, fbRequestFriendsPermissionEvent;  // approved
  static inline Event<int> fbInviteFriendsSucceededEvent;                               // how many
  static inline Event<> fbAppRequestDialogueCancelledEvent, fbAppRequestDialogueSucceededEvent;
  static inline Event<> fbPostDialogueCancelledEvent, fbPostDialogueSucceededEvent;
  static inline Event<int> fbAppRequestDialogueFailedEvent, fbPostDialogueFailedEvent;  // error code

  static inline Event<> AfterFbDidLoginEvent;  // for the reward, once everybody has heard
  static void fbDidLogin();                    // raises both

  // ---- Adverts
  static inline Event<Text> FlurryAdSucceededCallbackEvent, FlurryAdFailedCallbackEvent;  // place
};

// Whether the game's window is the one that hears the keys.
class OSXEvents {
 public:
  static inline Event<> ApplicationDidBecomeKeyEvent, ApplicationDidResignKeyEvent;
};
