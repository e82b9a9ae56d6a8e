/*
 * Prepares the title and picture of a feature car's race on creation, and plays them in and out on
 * demand. OnCreate leaves mConfig null when the race is of another kind or no design is found, and
 * Show then just switches the background off. Hide has an effect only after a Show that had a
 * design.
 */
#include "race_scene/hud/race_hud_banner.h"

#include "career/feature_car_config.h"
#include "career/feature_car_controller.h"
#include "career/race_event_query.h"
#include "cars/car_database.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/template.h"
#include "race/race_event_info.h"
#include "texts/localisation_manager.h"
#include "ui/timelines/anim_loader.h"
#include "visuals/snapshots/banner_maker.h"

COMPONENT(RaceHUDBanner)

namespace {

// Each race has its own design; when they run out, they come round again.
Ref<BannerConfig> DesignFor(FeatureCarConfig& feature) {
  if (feature.BannerConfig.empty()) return nullptr;
  // The maker may not exist yet, and the lookup below needs its instance.
  if (!BannerMaker::IfThere()) BuildTemplate("Race/BannerMaker");
  const std::vector<BannerConfig*> designs =
      BannerMaker::Instance().GetConfigs({"FeatureCar", feature.BannerConfig});
  const auto completed = static_cast<size_t>(RaceEventQuery::GetFeatureCarEventsCompleted(feature));
  // With 3 designs and 7 completed events the remainder picks index 1. The check for an empty list
  // must come first, since a remainder by 0 is undefined.
  return designs.empty() ? nullptr : designs[completed % designs.size()];
}

}  // namespace

void RaceHUDBanner::OnCreate() {
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  if (!event || !event->IsFeatureCarEvent()) return;
  FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  if (!feature) return;
  const std::string car =
      LocalisationManager::Translate(CarDatabase::Instance().GetCar(feature->Car)->MediumName());
  mChampionship = ToUpper(LocalisationManager::Format("TEXT_FEATURE_CUP_MAIN_TITLE", car));
  mRace = LocalisationManager::Translate(event->EventName);
  mConfig = DesignFor(*feature);
  if (mConfig) mPicture = BannerMaker::Create(*mConfig);
}

void RaceHUDBanner::Show() {
  Background->Owner()->SetActive(mConfig != nullptr);
  if (!mConfig) return;
  Background->Show(mPicture);
  // Each title goes to two sprites, the line and its shadow, which differ in colour but need the
  // same text and fitting.
  const auto write = [this](TextSprite* line, const std::string& text, Colour colour) {
    line->Text = text;
    line->Tint = colour;
    LocalisationManager::AdjustText(*line, WidestText);
  };
  write(TopText, mChampionship, mConfig->ChampionshipTextColour);
  write(TopTextShadow, mChampionship, mConfig->ChampionshipShadowColour);
  write(BottomText, mRace, mConfig->RaceTextColour);
  write(BottomTextShadow, mRace, mConfig->RaceShadowColour);
  Animations->Reset();  // after a restart it may still be leaving
  Animations->Play("Appear");
  mIsShowing = true;
}

void RaceHUDBanner::Hide() {
  // Tests and clears the flag in one step, so a second Hide does not play the clip again.
  if (!std::exchange(mIsShowing, false)) return;
  Animations->Play("Disappear");
}
