/*
 * Runs the home screen: its row of tiles, the sign-in buttons, and what the player is told on
 * arrival. OnActivate either slides the screen in or, on the way back from another screen, puts it
 * in place at once, and then sets up the networks. OnFrame does the waiting: it starts the
 * greeting when the tiles stand, repeats the legal checks and brings up the feature cars when
 * nothing else wants attention. The sign-in buttons follow the login state, which events report
 * while the screen is active. The Play tile leads on through OnStartButton, where waiting cards, a
 * story, a boss or an objective can change the way.
 */
#include "screens/home/home_screen.h"

#include "career/boost_nitrous.h"
#include "career/feature_car_controller.h"
#include "career/social_database.h"
#include "core/metrics_log.h"
#include "core/scene/template_placeholder.h"
#include "data/kill_switch_database.h"
#include "data/legal_database.h"
#include "economy/currency_utils.h"
#include "economy/derev_a_durad_rewards_manager.h"
#include "economy/notification_manager.h"
#include "economy/special_offers_controller.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "guidance/feature_car_prompts.h"
#include "guidance/objective_manager.h"
#include "handover/frontend.h"
#include "handover/game_systems.h"
#include "offers/agent_deals_database.h"
#include "offers/vexa_ad_manager.h"
#include "platform/base_platform.h"
#include "platform/ios_events.h"
#include "profile/player_profile.h"
#include "profile/topics/player_offers.h"
#include "profile/topics/player_seen.h"
#include "profile/topics/player_sharing.h"
#include "screens/garage/background_manager.h"
#include "screens/home/home_notices.h"
#include "screens/home/server_intro_message.h"
#include "screens/profile/multiplayer_profile_screen.h"
#include "screens/story/crew_progression_setup.h"
#include "social/google_play_games_controller.h"
#include "social/social_controller.h"
#include "social/social_game_platform_selector.h"
#include "social/social_utils.h"
#include "texts/localisation_manager.h"
#include "ui/attention.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/lists/static_list.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/prizes_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/nav_bar_animation_manager.h"
#include "widgets/tiles/vexa_carousel_item_builder.h"
#include "widgets/title/movie_poster.h"
#include "widgets/title/movie_poster_piece.h"
#include "widgets/title/vexa_logo.h"

COMPONENT(HomeScreen)

namespace {

constexpr Vector3 kOptionsHideOffset{0, 0.7f, 0};

struct Tile {
  HomeScreen::MenuItems Item;
  const char* Text;
  GenericListItem::Options Options;
};
constexpr auto kUpper = GenericListItem::ShouldToUpper;
constexpr auto kMiddle = kUpper | GenericListItem::ShowRightDivider;
// The order matters. PopulateItemLists takes the pictures by place, greys out tiles 0, 1 and 2 by
// number, and selects the last one for Enter.
const Tile kTiles[] = {
    {HomeScreen::MenuItems::MyProfile, "TEXT_MENU_ICON_MYPROFILE", kMiddle | GenericListItem::RoundLeft},
    {HomeScreen::MenuItems::Leaderboards, "TEXT_MENU_ICON_LEADERBOARDS", kMiddle},
    {HomeScreen::MenuItems::Achievements, "TEXT_MENU_ICON_ACHIEVEMENTS", kMiddle},
    {HomeScreen::MenuItems::Settings, "TEXT_HEADING_OPTIONS", kMiddle},
    {HomeScreen::MenuItems::Play, "TEXT_MENU_ICON_NEXT", kUpper | GenericListItem::RoundRight},
};

}  // namespace

// None before the first race of a visit.
static void PutOffAgentsDeal() {
  PlayerProfile* profile = PlayerProfile::Active();
  if (!profile) return;
  const int interval = AgentDealsDatabase::Instance().Configuration.RaceIntervalAgentDealOpportunity;
  int& races = profile->Offers().NumberOfRacesSinceLastAgentDealOpportunity;
  // Caps the count at one below the interval, so at least one more race is needed to reach it.
  // With an interval of 5, a count of 7 becomes 4, and a count of 2 stays.
  races = std::min(races, interval - 1);
}

void HomeScreen::OnActivate(bool alreadyOnStack) {
  BackgroundManager::Instance()->ShowBackground(ScreenBackground, true);
  VexaCarouselScreen::OnActivate(alreadyOnStack);
  // The leading colons are needed because the member of the same name hides the class.
  if (const Ref poster = MoviePoster->GetBehaviourOnTemplate<::MoviePoster>()) poster->AdjustPosition();
  if (const Ref logo = Logo->GetBehaviourOnTemplate<VexaLogo>()) logo->MakeStatic(1);
  SocialController::DoesTwitterUserFollowUsEvent.Add(this, &HomeScreen::TwitterUserFollowedUsCallback);
  // This must come before SetUpNetworks, which calls OnFrame, and OnFrame acts on the animation
  // state set here.
  alreadyOnStack ? StandAtOnce() : SlideIn();
  iOSEvents::fbDidLoginEvent.Add(this, &HomeScreen::DisplayFacebookButtonsAndText);
  iOSEvents::fbDidLogoutEvent.Add(this, &HomeScreen::DisplayFacebookButtonsAndText);
  ObjectiveManager::Instance()->OnHomeScreenNextOverride();
  SetUpNetworks();
  HomeNotices::Instance().CheckForWelcomeMessage();
  if (!alreadyOnStack) {
    SpecialOffersController::UpdateAllOffers();
    FeatureCarPrompts::UpdateLocalNotifs();
  }
  // Set after SetUpNetworks, whose call of OnFrame has already moved this clock on. It starts
  // below zero, so the pieces' time reaches 0 only after 0.15 of Time::Delta has been added up.
  MoviePosterPiece::AnimTime = -0.15f;
  if (const PlayerProfile* profile = PlayerProfile::Active(); profile &&
                                                              !profile->Sharing().HasFollowedUsOnTwitter &&
                                                              SocialController::TwitterSupportedAndLoggedIn())
    SocialController::CheckHasFollowedUsOnTwitter({this, &HomeScreen::TwitterUserFollowedUsCallback});
  VexaAdManager::Instance()->Precache(AdSpace::MOTD);
}

void HomeScreen::StandAtOnce() {
  CurrentAnimState = AnimState::IN;
  NavBarAnimationManager::Instance()->ShowNow();
  // Counts the greeting as given, so TriggerShowProgress does nothing even if a trigger is still
  // set from a slide that was cut short.
  mHasShownProgress = true;
}

// What is to be said comes when the tiles stand.
void HomeScreen::SlideIn() {
  // OnFrame uses this up once the state is IN, and then gives the greeting.
  mTriggerStoryOnAnimationCompleted = true;
  NavBarAnimationManager::Instance()->HideNow();
  // An IN left over from before would let OnFrame give the greeting while the tiles are still on
  // their way.
  CurrentAnimState = AnimState::OUT;
  StartAnimIn();
  NavBarAnimationManager::Instance()->ShowAnimate();
  CommonUI::Instance()->GetXPStats()->SetToCurrentKnown();
  CommonUI::Instance()->TriggerShowFirstTime();
  PutOffAgentsDeal();
}

void HomeScreen::SetUpNetworks() {
  // Comes before the buttons are set up, as they are shown by the login state.
  if (KillSwitchDatabase::Instance().IsSwitchedOffAtBootTime(KillSwitchDatabase::KS_FACEBOOK) &&
      SocialController::LoggedIntoFacebook)
    BasePlatform::ActivePlatform().FacebookLogout();
  SetUpSignInButtons();
  // Does the work of a frame already now, so the options have their place before the first regular
  // one.
  OnFrame();
  // The request is good for one time only. OnFacebookLogin is a switch, so for a player who is
  // already signed in it means signing out.
  if (std::exchange(Handover::TriggerFacebookSignInOnLoad, false)) OnFacebookLogin();
}

void HomeScreen::OnDeactivate() {
  // Takes back the three subscriptions of OnActivate. Without this, each return to the screen
  // would add them again, and events would reach a screen that isn't active.
  iOSEvents::fbDidLoginEvent.Remove(this, &HomeScreen::DisplayFacebookButtonsAndText);
  iOSEvents::fbDidLogoutEvent.Remove(this, &HomeScreen::DisplayFacebookButtonsAndText);
  SocialController::DoesTwitterUserFollowUsEvent.Remove(this, &HomeScreen::TwitterUserFollowedUsCallback);
  VexaCarouselScreen::OnDeactivate();
}

void HomeScreen::OnFrame() {
  // The state is tested first, so the trigger stays set until the tiles stand, and the exchange
  // then clears it for good.
  if (CurrentAnimState == AnimState::IN && std::exchange(mTriggerStoryOnAnimationCompleted, false))
    TriggerShowProgress();
  // The offset grows with the interpolator: at 0 the options are in their place, at 0.5 they are
  // 0.35 higher, and at 1 the full 0.7.
  if (OptionsContainer) OptionsContainer->SetLocalPosition(kOptionsHideOffset * CarouselInterpolator());
  // The agreement goes first, so that once it is settled the migration check can go on in the same
  // frame.
  HomeNotices::Instance().DoLegalAgreementCheck();
  HomeNotices::Instance().DoLegalMigrationCheck();
  VexaAdManager::TriggerMOTDIfPossible();
  // Asked again in every free frame until there is a car to show, because only showing one sets
  // the flag.
  if (!mHaveSeenFeatureCarPopup && !NotificationManager::HaveLaunchedWaiter && Attention::IsFree())
    ShowFeatureCars();
  MoviePosterPiece::AnimTime += Time::Delta();
  // The player may have signed in elsewhere.
  if (GooglePlayGamesLoginButton && GooglePlayGamesLoginButton->Owner()->IsActive() &&
      SocialGamePlatformSelector::Instance().IsPlayerLoggedIn())
    RefreshGooglePlayGamesButtons();
}

// Once for each time that the player arrives here anew.
void HomeScreen::TriggerShowProgress() {
  // The exchange returns the old value, so the first call goes on and later ones end here.
  if (std::exchange(mHasShownProgress, true)) return;
  NotificationManager::Active().CheckForInactivityStartup();
  ServerIntroMessage::TryShowMessage();
}

// The car of the moment, and the next one of the same maker. The cutscene that follows must not be cut off.
void HomeScreen::ShowFeatureCars() {
  if (ShouldShowFeatureCarPopup()) {
    mHaveSeenFeatureCarPopup = true;
    if (FeatureCarPrompts::ShowFeatureCarPopupAndCutscene()) GameSystems::KickbackDisabled = true;
  }
  // Not an alternative to the block above: both can run in one call, the present car before the
  // future one.
  if (FeatureCarConfig* next = FeatureCarPrompts::GetFutureManufacturerFeatureCarForIntro()) {
    mHaveSeenFeatureCarPopup = true;
    if (FeatureCarPrompts::ShowFutureFeatureCarPopupAndCutscene(next)) GameSystems::KickbackDisabled = true;
  }
}

bool HomeScreen::ShouldShowFeatureCarPopup() {
  FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  // A feature car is introduced once for each profile, and SeenTutorial holds that. The profile is
  // tested before anything is read from it.
  if (!feature || !PlayerProfile::Active() || feature->GetProfileData().SeenTutorial ||
      !feature->IsFeatureCarEligbleForIntroductions())
    return false;
  // Later cars of a maker need no introduction to who has them.
  if (FeatureCarController::GetManufacturerFeatureIndex(feature) != 0 && Player().IsCarOwned(feature->Car)) {
    feature->GetProfileData().SeenTutorial = true;
    return false;
  }
  return true;
}

// ---- Tiles

void HomeScreen::PopulateItemLists() {
  VexaCarouselScreen::PopulateItemLists();
  BaseList* list = CarouselList();
  size_t icon = 0;
  for (const Tile& tile : kTiles) {
    // With fewer pictures than tiles, the remaining tiles get none instead of reading past the
    // end.
    const Asset<Texture> picture = icon < MenuItemTexturesHit.size() ? MenuItemTexturesHit[icon++] : nullptr;
    VexaCarouselItemBuilder::AddBasicMenuItemToList(list, static_cast<int>(tile.Item), tile.Text, picture,
                                                    tile.Options);
  }
  GetStaticList()->SetSelectedIndex(list->MaxIndex());  // Enter leads into the game
  MarkAllItemsAddedToCarousels();
  CreateCrosshair("Misc/Buckle");
  const PlayerProfile* profile = PlayerProfile::Active();
  // A best time of 0 means that there is none yet, so the profile tile is greyed out, as it is
  // without a profile.
  if (!profile || profile->BestOverallQuarterMileTime == 0) list->GetItem(0)->GreyOutThisItem(true);
  if (SocialGamePlatformSelector::Instance().IsGamePlatformDisabled())
    for (int item : {1, 2}) list->GetItem(item)->GreyOutThisItem(true);
}

void HomeScreen::OnItemClick(ListItem* item) {
  const auto* tile = dynamic_cast<BasicMenuListItem*>(item);
  // Without a profile no tile does anything, not even the settings. The cast gives null for list
  // items of another kind, and they are ignored.
  if (!PlayerProfile::Active() || !tile) return;
  // The index is the number that PopulateItemLists gave the tile from the same enum, so the cast
  // leads back to the item.
  switch (static_cast<MenuItems>(tile->Index())) {
    case MenuItems::MyProfile:
      MultiplayerProfileScreen::OnPlayerProfileActivate();
      VexaScreenManager::Instance()->PushScreen(ScreenID::MultiplayerProfile);
      break;
    case MenuItems::Leaderboards:
      SocialGamePlatformSelector::Instance().ShowLeaderboard(std::nullopt);
      break;
    case MenuItems::Achievements:
      SocialGamePlatformSelector::Instance().ShowAchievements();
      break;
    case MenuItems::Settings:
      VexaScreenManager::Instance()->PushScreen(ScreenID::Options);
      break;
    case MenuItems::Play:
      if (OnTryCanLeaveScreen()) OnStartButton();
      break;
  }
}

// More than a question: a yes also releases the level and XP displays from their locked state, so
// call it only when the player really leaves.
bool HomeScreen::OnTryCanLeaveScreen() {
  if (!PlayerProfile::Active()) return false;
  CommonUI::Instance()->GetXPStats()->LevelUpLockedState(false);
  CommonUI::Instance()->GetXPStats()->XPLockedState(false);
  return true;
}

void HomeScreen::OnStartButton() {
  // Waiting cards go before everything else, and the workshop isn't pushed in that case.
  if (DerevADuradRewardsManager::AreCardsWaiting())
    return VexaScreenManager::Instance()->PushScreen(ScreenID::DerevADurad);
  const bool hasStory = Player().Seen().StoryToTell.Scene != StoryScene::None;
  // A story that waits to be told skips both questions, so neither a boss nor an objective can get
  // in before it. Otherwise the boss is asked first, and the objectives only if he has no claim.
  // Whichever says yes ends the call, and the workshop isn't pushed from here.
  if (!hasStory &&
      (BoostNitrous::CheckShouldBossChallenge() || ObjectiveManager::Instance()->OnHomeScreenNextOverride()))
    return;
  VexaScreenManager::Instance()->PushScreen(ScreenID::Workshop);
  CrewProgressionSetup::GoOn();
}

// ---- Signing in

void HomeScreen::SetUpSignInButtons() {
  // The buttons and texts may be missing, so each is tested before use. Switched off, they are all
  // hidden here, because DisplayFacebookButtonsAndText returns at once in that case and would
  // leave them as they are.
  if (SocialController::FacebookIsDisabled()) {
    for (DummyTextButton* button : {FacebookLoginButton.Get(), SmallFacebookLoginButton.Get()})
      if (button) button->Show(false);
    for (TextSprite* text : {FacebookLoginText.Get(), FacebookLoginRewardText.Get()})
      if (text) text->Owner()->SetActive(false);
  } else {
    const std::string reward =
        CurrencyUtils::GetColouredGoldString(SocialDatabase::SocialData().FacebookSSOReward);
    if (FacebookLoginRewardText)
      FacebookLoginRewardText->Text = LocalisationManager::Format("TEXT_FACEBOOK_REWARD", reward);
    DisplayFacebookButtonsAndText();
  }
  RefreshGooglePlayGamesButtons();
}

void HomeScreen::DisplayFacebookButtonsAndText() {
  if (SocialController::FacebookIsDisabled()) return;
  // Still signed in from the last time: everybody hears of it, this screen, too.
  if (BasePlatform::ActivePlatform().TokensAreValid() && !SocialController::LoggedIntoFacebook &&
      !std::exchange(mHasToldOfLogin, true))
    iOSEvents::fbDidLogin();
  // Read only now, because the listeners of the event may have changed it.
  const bool signedIn = SocialController::LoggedIntoFacebook;
  const PlayerProfile* profile = PlayerProfile::Active();
  if (FacebookLoginRewardText)
    FacebookLoginRewardText->Owner()->SetActive(!signedIn && profile &&
                                                profile->Sharing().FacebookSSORewardAllowed);
  if (FacebookLoginText) FacebookLoginText->Owner()->SetActive(!signedIn);
  // The two buttons take turns: the large one offers to sign in, and the small one stands there
  // while the player is signed in.
  if (FacebookLoginButton) FacebookLoginButton->Show(!signedIn);
  if (SmallFacebookLoginButton) SmallFacebookLoginButton->Show(signedIn);
}

void HomeScreen::OnFacebookLogin() {
  if (KillSwitchDatabase::Instance().IsSwitchedOffAtBootTime(KillSwitchDatabase::KS_FACEBOOK)) return;
  // The same handler serves both buttons' purposes, so a press while signed in signs out and ends
  // here.
  if (SocialController::LoggedIntoFacebook) {
    BasePlatform::ActivePlatform().FacebookLogout();
    return;
  }
  SocialController::SetLoggedIntoFacebook(
      BasePlatform::ActivePlatform().PerformFacebookSSO(SocialController::GetFacebookPermissions()));
  // A sign-in that failed or was given up leaves no entry in the log and doesn't refresh the
  // screen.
  if (!SocialController::LoggedIntoFacebook) return;
  Log::AnEvent(Events::SocialInteraction,
               {{Parameters::Pltfrm, "Facebook"}, {Parameters::Intfrm, "FB Login"}});
  VexaScreenManager::Instance()->RefreshTopScreen();
}

void HomeScreen::OnFacebookPost() {
  SocialController::ShareLevelUp(SharePlatform::Facebook, std::to_string(Player().GetPlayerLevel()));
}

void HomeScreen::TwitterUserFollowedUsCallback(bool isFollowing) {
  const PlayerProfile* profile = PlayerProfile::Active();
  // Reached both from the event and from the answer to the check in OnActivate, so the profile is
  // asked again before the award is offered.
  if (isFollowing && profile && !profile->Sharing().HasFollowedUsOnTwitter)
    SocialUtils::ShowTwitterFollowFuelAwardPopUp();
}

void HomeScreen::RefreshGooglePlayGamesButtons() {
  const SocialGamePlatformSelector& platform = SocialGamePlatformSelector::Instance();
  if (GooglePlayGamesLoginButton)
    GooglePlayGamesLoginButton->Show(!platform.IsGamePlatformDisabled() && !platform.IsPlayerLoggedIn());
}

void HomeScreen::OnGooglePlayGamesSignIn() {
  // The plus turns the lambda into a plain function pointer. The refresh is added as a second step
  // that doesn't look at the result, so the button is also brought up to date after a failure.
  Callback<bool> onEnd = +[](bool success) {
    if (success) GooglePlayGamesController::InitialLogin();
  };
  onEnd += {this, &HomeScreen::RefreshGooglePlayGamesButtons};
  GooglePlayGamesController::AuthenticatePlayer(onEnd);
}

// ---- Terms

void HomeScreen::OnPrivacyPolicy() {
  BasePlatform::ActivePlatform().OpenURL(LegalDatabase::Instance().Configuration.PrivacyPolicyURL);
}

void HomeScreen::OnTermsOfService() {
  BasePlatform::ActivePlatform().OpenURL(LegalDatabase::Instance().Configuration.TermsOfServiceURL);
}

void HomeScreen::OnClickedLegalMessage() {
  // Stores the version in this profile alone. Unlike SaveLegalAgreementVersion, it leaves
  // AgreedLegal2024 and the version accepted for the run as they are.
  if (PlayerProfile* profile = PlayerProfile::Active())
    profile->Seen().LastLegalAgreementVersion = LegalDatabase::Instance().Configuration.LatestVersion;
}
