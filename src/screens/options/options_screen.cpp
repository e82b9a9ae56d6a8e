// Music, sound and the window, and the ways to the keys, the statistics, the credits and the legal notices.
#include "assets/asset_database_client.h"
#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "core/date_time_utils.h"
#include "economy/notification_manager.h"
#include "engine/app/screen.h"
#include "engine/kit/text_sprite.h"
#include "net/user_manager.h"
#include "offers/vexa_ad_manager.h"
#include "platform/android_specific.h"
#include "platform/application_version.h"
#include "platform/base_platform.h"
#include "platform/open_page.h"
#include "profile/player_profile.h"
#include "social/social_controller.h"
#include "social/social_game_platform_selector.h"
#include "texts/localisation_manager.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/controls/icon_buttons.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

// The profile's options are copied into members on activation, before anything is drawn from them.
// A switch flips its copy, then ApplySwitches writes the copies back, tells the audio manager and
// has ShowSwitches redraw. Full screen is the exception: its state belongs to the window, so
// OnFrame compares and redraws upon a change. The other buttons push a screen or open a page, and
// ButtonsSetup hides those that have nothing to lead to.
class OptionsScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::Options; }
  void OnActivate(bool alreadyOnStack) override;

  // Their buttons click by themselves.
  void OnMuteMusic();
  void OnMuteSFX();
  void OnNotifications();
  // Changes nothing on this screen by itself: OnFrame notices the window's new state and redraws,
  // the same way as for the key.
  void OnFullscreen() { Screen::SetFullScreen(!Screen::IsFullScreen()); }
  void OnKeys() { Open(ScreenID::KeyRemapping); }
  void OnStats() { Open(ScreenID::Stats); }
  void OnCredits() { Open(ScreenID::Credits); }
  void OnLegal() { Open(ScreenID::Legal); }
  void OnFriendInvite() { Open(ScreenID::SocialInvite); }
  void OnMakeSuggestion() { OpenPage(VexaPlatform::GetPlatformSuggestionURL()); }
  void OnReportProblem() { OpenPage(VexaPlatform::GetPlatformProblemURL()); }

 private:
  static void Open(ScreenKey screen) { VexaScreenManager::Instance()->PushScreen(screen); }
  // Level 19 is the first that passes; 18 still counts as too old.
  static bool FullscreenAvailable() { return AndroidSpecific::GetAPILevel() > 18; }
  static bool ShouldShowGetMoreFuelButton();
  static std::string BuildText();

  void OnFrame() override;
  void ButtonsSetup();
  void ShowNames();
  void ShowSwitches();
  void ApplySwitches();

  Ref<TwoIconTextButton> SoundMusicIcon, SoundFXIcon, NotificationsIcon,
      FullscreenIcon;  // each with its button
  Ref<SceneObject> InviteFriendsIcon, SuggestionIcon, ComplaintIcon;
  Ref<TextSprite> txtBuildVersion, txtUserID, txtFacebookName, txtGameCenterAlias;

  // What the screen shows at the moment. These defaults stand as long as no profile has been
  // active to read from.
  bool mMutedMusic = false, mMutedSfx = false, mNotificationsOn = true, mFullscreen = false;

  FIELDS(VexaScreen, SoundMusicIcon, SoundFXIcon, NotificationsIcon, FullscreenIcon, InviteFriendsIcon,
         SuggestionIcon, ComplaintIcon, txtBuildVersion, txtUserID, txtFacebookName, txtGameCenterAlias)
  METHODS(VexaScreen, OnMuteMusic, OnMuteSFX, OnNotifications, OnFullscreen, OnKeys, OnStats, OnCredits,
          OnLegal, OnFriendInvite, OnMakeSuggestion, OnReportProblem)
};
COMPONENT(OptionsScreen)

void OptionsScreen::OnActivate(bool) {
  // Without an active profile the copies stay as they are, and the screen can still be drawn from
  // them.
  if (const PlayerProfile* player = PlayerProfile::Active()) {
    mMutedMusic = player->OptionMusicMute;
    mMutedSfx = player->OptionSoundMute;
    mNotificationsOn = !player->DisableNotifications;
  }
  // Must be set before the first OnFrame, or that would take the difference for a change and
  // redraw once more.
  mFullscreen = Screen::IsFullScreen();
  ShowSwitches();
  ButtonsSetup();
  ShowNames();
}

// The window may also be switched by its key.
void OptionsScreen::OnFrame() {
  // With two possible states, a difference means that flipping the copy makes it equal to the
  // window again. The work below is thus done once per change and not in each frame.
  if (mFullscreen == Screen::IsFullScreen()) return;
  mFullscreen = !mFullscreen;
  ShowSwitches();
  CommonUI::Instance()->NavBar()->RevalidateBackButton();
}

// ---- Switches

void OptionsScreen::OnMuteMusic() {
  mMutedMusic = !mMutedMusic;
  ApplySwitches();
}

void OptionsScreen::OnMuteSFX() {
  mMutedSfx = !mMutedSfx;
  ApplySwitches();
  // Has to follow ApplySwitches: until then the audio manager hasn't been told that sounds are on
  // again.
  if (!mMutedSfx) AudioManager::PlaySound(AudioEvent::Frontend_Forward);  // the button's own click was muted
}

void OptionsScreen::OnNotifications() {
  mNotificationsOn = !mNotificationsOn;
  ApplySwitches();
}

// Writes the three options together, whichever of them was flipped, so the copies must be in step
// with the profile beforehand. With no active profile the switches still turn on the screen, but
// nothing is kept.
void OptionsScreen::ApplySwitches() {
  if (PlayerProfile* player = PlayerProfile::Active()) {
    player->OptionMusicMute = mMutedMusic;
    player->OptionSoundMute = mMutedSfx;
    // The profile stores the opposite of what the switch shows, as OnActivate also allows for.
    player->DisableNotifications = !mNotificationsOn;
  }
  // Comes after the writing, since the call is handed no values of its own.
  AudioManager::Instance()->OnProfileChanged();
  ShowSwitches();
}

void OptionsScreen::ShowSwitches() {
  // The icon and the text are set from one flag, so they can't disagree. The flag means that the
  // thing is on, which is why the two mute flags are passed inverted.
  const auto show = [](TwoIconTextButton& icons, bool isOn, const char* on, const char* off) {
    icons.Get<DummyTextButton>()->SetText(isOn ? on : off, false, true);
    icons.SetIcon(isOn);
  };
  show(*SoundMusicIcon, !mMutedMusic, "TEXT_BUTTON_MUTE_MUSIC", "TEXT_BUTTON_UNMUTE_MUSIC");
  show(*SoundFXIcon, !mMutedSfx, "TEXT_BUTTON_MUTE_SOUND_EFFECTS", "TEXT_BUTTON_UNMUTE_SOUND_EFFECTS");
  show(*NotificationsIcon, mNotificationsOn, "TEXT_BUTTON_NOTIFICATIONS_ON", "TEXT_BUTTON_NOTIFICATIONS_OFF");
  show(*FullscreenIcon, mFullscreen, "TEXT_BUTTON_FULLSCREEN_ON", "TEXT_BUTTON_FULLSCREEN_OFF");
  // More than drawing: while notifications are off, they are cleared at each redraw, so also when
  // the screen is activated or the window changes. The call has to bear being repeated.
  if (!mNotificationsOn) NotificationManager::Active().ClearAllNotifications();
}

// ---- What else is there

bool OptionsScreen::ShouldShowGetMoreFuelButton() {
  // One source of fuel is enough, a video or Twitter.
  return VexaAdManager::Instance()->AnyEnabled(AdSpace::VideoFuelPrompted) ||
         SocialController::TwitterSupported();
}

// Free fuel has the place of the full screen, the last of the switches. No button leads to a page that isn't there.
void OptionsScreen::ButtonsSetup() {
  // The first two conditions exclude each other, so two buttons can't share the one place. On
  // level 18 with neither a video nor Twitter, the place stays empty.
  FullscreenIcon->Owner()->SetActive(FullscreenAvailable());
  InviteFriendsIcon->SetActive(!FullscreenAvailable() && ShouldShowGetMoreFuelButton());
  SuggestionIcon->SetActive(!VexaPlatform::GetPlatformSuggestionURL().empty());
  ComplaintIcon->SetActive(!VexaPlatform::GetPlatformProblemURL().empty());
}

// Puts title, application version, data version, build time and locale in one line. If the
// application and its data are both 1.2, the version reads "1.2"; if the application is 1.2 and
// the data is for 1.1, it reads "!1.2!1.1!", so a mismatch stands out.
std::string OptionsScreen::BuildText() {
  const AssetDatabaseData& assets = AssetDatabaseClient::Instance().Data();
  const std::string running = ApplicationVersion::Current(), ofData = assets.GetAppVersion();
  return Format("{0} v{1}:{2}:{3}:{4}", LocalisationManager::Translate("TEXT_GAME_TITLE_FULL"),
                running == ofData ? ofData : Format("!{0}!{1}!", running, ofData), assets.GetVersion(),
                DateTimeUtils::GetBuildUnixTimeStamp(), BasePlatform::ActivePlatform().GetCurrentLocale());
}

// Read once per activation: a login while the screen is open doesn't change these lines. A line
// without a name is emptied along with its label, so that no text from the template or an earlier
// visit is left.
void OptionsScreen::ShowNames() {
  const Account* account = UserManager::CurrentAccount();
  const std::string onFacebook =
      SocialController::LoggedIntoFacebook ? SocialController::GetFacebookNameToDisplay() : "";
  const SocialGamePlatformSelector& platform = SocialGamePlatformSelector::Instance();
  txtBuildVersion->Text = BuildText();
  txtUserID->Text = account ? "UserID: " + account->Username : "";
  txtFacebookName->Text = onFacebook.empty() ? "" : "Facebook: " + onFacebook;
  txtGameCenterAlias->Text =
      platform.IsPlayerLoggedIn() ? "Google Play Games: " + platform.GetCurrentAlias() : "";
}
