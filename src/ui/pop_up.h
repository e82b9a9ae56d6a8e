// A message that the player answers: filled by whoever has something to say, and handed to the PopUpManager.
#pragma once

#include <string>
#include <vector>

#include "engine/draw/texture.h"
#include "engine/object/callback.h"
#include "ui/button_details.h"

ENUM(PopUpID, Invalid, Default, DailyBattle, DeviceOlderThanProfileVersion, RestoreProfile, NitrousTutorial,
     Reserved6, WelcomeMessageFromData, FeatureCar, SpecialOffer, LegalAgreement, LegalMigrationNotice,
     ManufacturerFeature, StarterPack, MiniStore, BundleOffers, QuitApp)

using PopUpButtonAction = Callback<>;

struct PopUp {
  PopUpID ID = PopUpID::Default;
  std::string Title, BodyText, CancelText, ConfirmText;  // text ids, or finished texts where said below
  PopUpButtonAction CancelAction, ConfirmAction;
};
