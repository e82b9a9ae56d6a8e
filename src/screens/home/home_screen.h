// The hub of the frontend: the player's profile, leaderboards, achievements, options, and the way on to
// the garage. What a player must see on entering the game is raised here.
#pragma once

#include "engine/draw/pictures/texture.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_carousel_screen.h"

class DummyTextButton;
class TemplatePlaceholder;
class TextSprite;
class VexaLogo;

class HomeScreen : public VexaCarouselScreen {
 public:
  CLASS_ENUM(MenuItems, Play, MyProfile, Leaderboards, Achievements, Settings)

  ScreenKey ID() const override { return ScreenID::Home; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;

  void OnStartButton();  // on to the garage
  void OnFacebookLogin();
  void OnFacebookPost();
  void OnGooglePlayGamesSignIn();
  void OnPrivacyPolicy();
  void OnTermsOfService();
  void OnClickedLegalMessage();
  Vector3 GetPositionForFacebookBubble() const;

 protected:
  void PopulateItemLists() override;
  void OnItemClick(ListItem* item) override;
  void OnFrame() override;

 private:
  void StandAtOnce();
  void SlideIn();
  void SetUpNetworks();
  bool OnTryCanLeaveScreen();
  void TriggerShowProgress();
  void ShowFeatureCars();
  static bool ShouldShowFeatureCarPopup();
  void TwitterUserFollowedUsCallback(bool isFollowing);
  void SetUpSignInButtons();
  void DisplayFacebookButtonsAndText();
  void RefreshGooglePlayGamesButtons();

  std::vector<Asset<Texture>> MenuItemTexturesHit;  // by tile, in the order of the row
  Ref<SceneObject> OptionsContainer;                // buttons that slide with the tiles
  Ref<DummyTextButton> FacebookLoginButton, SmallFacebookLoginButton, GooglePlayGamesLoginButton;
  Ref<TextSprite> FacebookLoginText, FacebookLoginRewardText;
  Ref<TemplatePlaceholder> MoviePoster;
  Ref<TemplatePlaceholder> Logo;

  bool mTriggerStoryOnAnimationCompleted = false;
  bool mHasShownProgress = false;
  bool mHaveSeenFeatureCarPopup = false;
  bool mHasToldOfLogin = false;

  FIELDS(VexaCarouselScreen, MenuItemTexturesHit, OptionsContainer, FacebookLoginButton,
         SmallFacebookLoginButton, GooglePlayGamesLoginButton, FacebookLoginText, FacebookLoginRewardText,
         MoviePoster, Logo)
  METHODS(VexaCarouselScreen, OnStartButton, OnFacebookLogin, OnFacebookPost, OnGooglePlayGamesSignIn,
          OnPrivacyPolicy, OnTermsOfService, OnClickedLegalMessage)
};
