// One car that is promoted for a while: with races of its own, at a lower price. Several of one manufacturer
// may follow one another.
#pragma once

#include <memory>

#include "profile/records/feature_car_profile_data.h"
#include "race/race_event_database.h"

// Its races are a group of the career by themselves.
class FeatureCarConfig : public RaceEventGroup {
 public:
  std::string Car;           // the key, by which the feature is known
  std::string BannerConfig;  // the banners of its races
  std::string StartDate, EndDate;
  int TutorialUnlockEventID = -1;  // the player has to win this event first
  int FeatureCarTierUnlock = -1;   // and to open this tier, from 1, before he may race
  int FeatureCarPriceDiscount = 0, FeatureCarLovedPriceDiscount = 0;  // per cent
  int ShowroomExplanationCount = 0;
  float EventPaneIconScale = 1, EventPaneIconOffset = 0;
  float EventPinIconScale = 1, EventPinIconOffset = 0;
  float PopupCarScale = 1, PopupCarOffsetX = 0, PopupCarOffsetY = 0;
  int PopupCarColorIndex = 0;
  int ExpiryWarningHours = 0;  // whoever buys the car later than that is warned
  float ShowroomCarScale = 1;
  TextId IntroPopupTitleString;  // of the first car of a manufacturer
  TextId IntroTitleString, IntroBodyString;
  TextId DealerIntroString1, DealerIntroString2, DealerIntroString3;
  TextId EventOverTitleString, EventOverBodyString;
  TextId RestrictionString;
  TextId ShowroomExplanationTitleString, ShowroomExplanationBodyString;
  std::string ManufacturerFeature;  // the manufacturer's name; empty for a car by itself
  float ManufacturerPopupLogoScale = 1, ManufacturerPopupLogoOffsetX = 0, ManufacturerPopupLogoOffsetY = 0;
  bool HideInShowroomUntilFeatured = true;
  int ManufacturerCompletionGoldReward = 0;
  bool IsBringback = false;  // it was featured before

  RECORD(Car, BannerConfig, StartDate, EndDate, TutorialUnlockEventID, FeatureCarTierUnlock,
         FeatureCarPriceDiscount, FeatureCarLovedPriceDiscount, ShowroomExplanationCount, EventPaneIconScale,
         EventPaneIconOffset, EventPinIconScale, EventPinIconOffset, PopupCarScale, PopupCarOffsetX,
         PopupCarOffsetY, PopupCarColorIndex, ExpiryWarningHours, ShowroomCarScale, IntroPopupTitleString,
         IntroTitleString, IntroBodyString, DealerIntroString1, DealerIntroString2, DealerIntroString3,
         EventOverTitleString, EventOverBodyString, RestrictionString, ShowroomExplanationTitleString,
         ShowroomExplanationBodyString, ManufacturerFeature, ManufacturerPopupLogoScale,
         ManufacturerPopupLogoOffsetX, ManufacturerPopupLogoOffsetY, HideInShowroomUntilFeatured,
         ManufacturerCompletionGoldReward, RaceEvents, IsBringback)

  // Makes its races known. They hang under the first tier of the career, which must be there.
  void PostProcess();
  const DateTime& StartDateTime() const { return mStartDateTime; }
  std::string ManufacturerID() const;
  std::string LocalisedManufacturerName() const;

  // ---- How far it is, and how far the player is with it
  FeatureCarProfileData& GetProfileData();  // made when he has none
  int BestDiscount() const { return std::max(FeatureCarPriceDiscount, FeatureCarLovedPriceDiscount); }
  // The server's clock starts a feature, and the game's ends it. Neither is ever taken back.
  bool StartDateElapsed();
  bool FeatureExpired();
  int FeatureTimeRemainingInSeconds() const;  // negative after the end
  int TimeToFeatureStartInSeconds() const;
  std::string FeatureTimeRemainingText() const;  // 3:02:01, or 59:05 in the last hour
  std::string TimeUntilCarUnlocksText() const;
  bool HaveCompletedUnlockEvent() const;
  bool IsFeatureCarEligbleForIntroductions();
  bool IsFeatureCompleted();
  void SetFeatureCompleted();
  bool ShowEventOnMap();
  bool PlayerCanRace();

  bool operator==(const FeatureCarConfig& other) const {
    return Car == other.Car && StartDate == other.StartDate && EndDate == other.EndDate;
  }

 private:
  std::shared_ptr<RaceEventTopLevelCategory> mCategory;
  DateTime mStartDateTime;
};
