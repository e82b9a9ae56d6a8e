// A message that the player answers. What it says and looks like is written down in content/popups; code
// names it, adds what its buttons do, and hands it to the PopUpManager:
//
//   PopUp popUp = PopUp::Named("Home/QuitApp");
//   popUp.ConfirmAction = &BaseScreen::OnAndroidQuit;
//   PopUpManager::Instance()->TryShowPopUp(popUp);
//
// A button with a text and no action only closes the popup.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/pictures/texture.h"
#include "engine/object/callback.h"
#include "texts/localisation_manager.h"
#include "ui/popups/button_details.h"

class PlayerProfile;
struct BundleOfferDetails;
struct DerevaduradPrize;
struct MiniStoreLayout;
struct MiniStoreMetricData;
struct StarterPackOfferDetails;

// So that others can ask whether theirs is the one on the screen. Some have a template of their own.
ENUM(PopUpID, Invalid, Default, DailyBattle, DeviceOlderThanProfileVersion, RestoreProfile, NitrousTutorial,
     WelcomeMessageFromData = 7, FeatureCar, SpecialOffer, LegalAgreement, LegalMigrationNotice,
     ManufacturerFeature, StarterPack, MiniStore, BundleOffers, QuitApp)

// A popup takes the place of one that is less urgent. Confirmations, errors and offers; what tutors and
// advisors say; network, season and profile; what can't wait.
ENUM(PopUpPriority, Default, Objective, System, SystemUrgent)

using PopUpButtonAction = Callback<>;

struct PopUp {
  // The record Name of content/popups/File.json, as "File/Name".
  static PopUp Named(const std::string& name);
  static bool Exists(const std::string& name);

  // ---- What the file says
  PopUpID ID = PopUpID::Default;
  PopUpPriority Priority = PopUpPriority::Default;
  TextId Title, BodyText, CancelText, ConfirmText;  // or finished texts where said below; no text, no button
  TextId ImageCaption;
  Asset<Texture> Graphic;  // an advisor, a screenshot, an offer: it chooses a template with room for it
  float ImageWidth = 0, ImageHeight = 0;  // 0 for the template's
  float BodyTextSize = -1;                // of the legal popups; -1 for the template's
  bool hasCloseButton = false;            // the back key then closes, too
  bool AllowBackButton = true;     // the back key may answer: no, or what there is where nothing says no
  bool CloseOnButtonPress = true;  // before the button's action runs
  bool Stays = false;              // it has no button: something else removes it, or the game ends with it
  int DelayKillPopupByFrames = 0;  // closes only after so many frames were drawn

  // Its look: the first of them that is set, without a picture...
  bool IsSocial = false, IsBig = false, IsWide = false, IsCard = false, IsMultiplayerBillboard = false,
       IsLegal = false, IsLegalMigration = false, IsProfileRestore = false;
  bool IsCrewLeader = false, IsFeatureRaceScreenshot = false;  // ...and with one
  int BossTier = -1;                                           // of the crew whose leader speaks, from 1
  bool IsWaitSpinner = false;
  bool ShouldCoverNavBar = false;

  // ---- What the code adds
  PopUpButtonAction CancelAction, ConfirmAction;
  PopUpButtonAction SocialAction;  // without one there is no share button, and it never closes the popup
  PopUpButtonAction CloseAction;   // without one the close button does nothing
  PopUpButtonAction CloseActionHACKFORBILLBOARDMAP;  // before the popup closes
  bool SpendsGold = false;       // or buys a car: Enter does so only once the player has chosen that button
  PopUpButtonAction KillAction;  // when anything but its own buttons removes it, even before it is shown

  // Puts a finished text in the place of the body's, with values for its {0}, {1}...
  template <class... Values>
  void FillBody(const Values&... values) {
    BodyText = LocalisationManager::Format(BodyText, values...);
    BodyAlreadyTranslated = true;
  }
  bool TitleAlreadyTranslated = false, BodyAlreadyTranslated = false;
  bool CancelTextAlreadyTranslated = false, ConfirmTextAlreadyTranslated = false;
  std::map<ISO6391, float> BodyTextSizeOverride;  // for languages that need another one

  std::string TwitterRewardText, FacebookRewardText;
  std::string PrivacyPolicyURL, TermsOfServiceURL;
  std::vector<ButtonDetails> Buttons;  // with a picture: a choice of several

  // For the popups of other parts of the game.
  std::shared_ptr<DerevaduradPrize> CardReward;
  std::string CarRewardCarDBKey;
  Asset<Texture> CarPartTexture;
  int League = 0;
  std::vector<const PlayerProfile*> profiles;  // to choose from: left, right
  std::shared_ptr<::BundleOfferDetails> BundleOfferDetails;
  std::shared_ptr<::StarterPackOfferDetails> StarterPackOfferDetails;
  std::shared_ptr<MiniStoreLayout> MiniStoreLayoutToShow;
  int MiniStoreAffordableGold = 0;
  std::shared_ptr<::MiniStoreMetricData> MiniStoreMetricData;
  PopUpButtonAction MiniStoreUseGoldAction, MiniStoreBuyButtonAction, MiniStoreShopButtonAction,
      MiniStoreCloseButtonAction;

  std::string ToString() const;  // for the log

  RECORD(ID, Priority, Title, BodyText, CancelText, ConfirmText, ImageCaption, Graphic, ImageWidth,
         ImageHeight, BodyTextSize, hasCloseButton, AllowBackButton, CloseOnButtonPress, Stays,
         DelayKillPopupByFrames, IsSocial, IsBig, IsWide, IsCard, IsMultiplayerBillboard, IsLegal,
         IsLegalMigration, IsProfileRestore, IsCrewLeader, IsFeatureRaceScreenshot, BossTier, IsWaitSpinner,
         ShouldCoverNavBar)
};
